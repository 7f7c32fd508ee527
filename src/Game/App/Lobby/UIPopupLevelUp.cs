/*
 * Plays a timed celebration of a new level. SetData is the way in: it shows the popup with two
 * figures and starts DisplayLevelUp, which waits a moment, adds the messages, lets the level
 * number grow and finally hides the popup by itself. OnClickClose steers that routine through
 * m_bSkipped or closes the popup once m_bCloseable is set.
 */
using Engine;

namespace Game;

/// <summary>Celebrates a new account level and lists its benefits.</summary>
public class UIPopupLevelUp : UIBase
{
    [Text] const int MoreBananas = 148, BananasRefilled = 149, MoreDeckCost = 150, MoreFriends = 190;
    const string Effect = "ef_ui_012";

    [Linked] Node m_tfEffectPos = null!;
    [Linked] Label m_txtLevel = null!;
    [Linked] Layout m_GridMessage = null!;
    [Linked] Standee m_Summoner = null!, m_Strongest = null!;
    bool m_bCloseable, m_bSkipped;

    public void SetData(int beforeLevel, int curLevel)
    {
        Show(true);
        m_Summoner.Show(CommonUtil.GetModel(m_DataManager.GetAccount().ePlayerType));
        // Without any monster, MaxBy returns null and the path is empty.
        m_Strongest.Show(m_DataManager.GetInvenRorazList().MaxBy(static one => one.m_nCombatPoint)?.m_strModelPath ?? "");
        // Ends an earlier celebration, whose closing Show(false) would otherwise hide this one too
        // soon.
        StopAllRoutines();
        StartRoutine(DisplayLevelUp(beforeLevel, curLevel));
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) Clear();
    }

    void Clear()
    {
        m_EffManager.SetInactiveEffect(Effect);
        m_GridMessage.Node.DestroyChildren();
    }

    IEnumerator<Wait> DisplayLevelUp(int beforeLevel, int curLevel)
    {
        // The popup may still be open from an earlier level, whose messages would mix with the new
        // ones.
        Clear();
        m_bCloseable = m_bSkipped = false;
        m_txtLevel.Text = "";
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_levelup);
        m_EffManager.SetActiveUIPopupEffect(Effect, m_tfEffectPos, true);
        // Waits frame by frame instead of for a whole second, so that a click can cut it short.
        for (float time = 0; time < 1 && !m_bSkipped; time += Clock.Delta) yield return Wait.Frame;
        DisplayMessage(beforeLevel, curLevel);
        m_txtLevel.Text = $"{curLevel}";
        Tween.Stop(m_txtLevel.Node);
        m_txtLevel.Node.LocalScale = new(0.2f);
        Tween.Scale(m_txtLevel.Node, new(1), 0.5f).With(Ease.OutBack);
        yield return Wait.Seconds(1);
        m_bCloseable = true;
        // Left alone, the popup closes about 1 + 1 + 7 = 9 seconds after it opened.
        yield return Wait.Seconds(7);
        Show(false);
    }

    void DisplayMessage(int beforeLevel, int curLevel)
    {
        // If either level has no row, no message appears, but the caller still shows the level
        // number.
        if (TableManager.GetAccountLevel(beforeLevel) is not { } oldRow) return;
        if (TableManager.GetAccountLevel(curLevel) is not { } newRow) return;
        // Comparing the two end rows covers a jump over several levels: a maximum that goes from
        // 20 to 26 gives one message with 6.
        AddIncrease(MoreBananas, newRow._banana_max - oldRow._banana_max);
        AddMessage(TableManager.GetString(BananasRefilled));
        AddIncrease(MoreDeckCost, newRow._deck_cost_max - oldRow._deck_cost_max);
        AddIncrease(MoreFriends, newRow._friend_max - oldRow._friend_max);
    }

    void AddIncrease(int text, int increase) { if (increase > 0) AddMessage(CommonUtil.Format(text, increase)); }

    void AddMessage(string message) =>
        PrefabLoader.GetUISlot(EUIScrollSlot.LevelUpMessage)?.Instantiate(m_GridMessage.Node).Get<LevelUpMessage>()?.SetMessage(message);

    /// <summary>Closes the popup if its messages are a second old. Before they appear, it shows them now.</summary>
    public override void OnClickClose() { if (m_bCloseable) Show(false); else m_bSkipped = true; }
}
