/*
 * Opens a popup with the icon, name and amount of a crafted item. A jackpot of 2 or 3 adds a
 * sparkle, a banner, a different sound and an effect, while any other value gives the plain popup.
 * The effect is started through the effect manager, so it is switched off there when the popup is
 * disabled.
 */
using Engine;

namespace Game;

/// <summary>Shows what was crafted, with fireworks if the amount was doubled or tripled.</summary>
public class UIPopupCraftResult : UIBase
{
    [Text] const int Made = 164;
    const string Fireworks = "ef_ui_030";

    [Linked] Sprite m_imageItemIcon = null!, m_imageJackPot = null!;
    [Linked] Node m_goSparkle = null!;
    [Linked] Label m_txtResultInfo = null!;

    public static void Open(CBaseItem item, int amount, int jackpot) =>
        UIManager.Instance.GetUI<UIPopupCraftResult>()!.SetResultInfo(item, amount, jackpot);

    void SetResultInfo(CBaseItem item, int amount, int jackpot)
    {
        bool bJackpot = jackpot is 2 or 3;
        m_imageItemIcon.Image = item.strIcon;
        m_txtResultInfo.Text = CommonUtil.Format(Made, item.strName, amount);
        m_imageJackPot.Node.SetActive(bJackpot);
        m_goSparkle.SetActive(bJackpot);
        Show(true);
        m_SoundManager.PlaySFX(bJackpot ? GameSoundManager.GameSound.ef_levelup : GameSoundManager.GameSound.ef_popup_one);
        if (!bJackpot) return;
        // A jackpot of 3 gives Event_X3_Txt or Event_X3_Txt_En, depending on the language.
        m_imageJackPot.Image = $"Event_X{jackpot}_Txt" + CommonUtil.ByLanguage("", "_En");
        m_EffManager.SetActiveUIPopupEffect(Fireworks, m_imageItemIcon.Node, true);
    }

    protected override void OnDisabled() { if (m_EffManager != null) m_EffManager.SetInactiveEffect(Fireworks); }
}
