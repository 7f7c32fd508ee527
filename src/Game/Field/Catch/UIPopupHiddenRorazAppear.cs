using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>Announces the attack of a hidden monster. The player cannot avoid the fight that follows.</summary>
public class UIPopupHiddenRorazAppear : FieldPopup
{
    const float FightDelay = 1.5f;

    [Linked] Sprite imgAttack = null!;
    [Linked] CameraShake shake = null!;

    protected override void Refresh()
    {
        imgAttack.Image = CommonUtil.ByLanguage("Attack_Banner", "Attack_Banner_En");
        m_SoundManager.PlaySFX(GameSound.ef_attack);
    }

    /// <summary>Called by the template when the banner has landed.</summary>
    void OnComplete()
    {
        shake.Shake(1, 40, 5);
        CallAfter(FightDelay, Click_Popup);
    }

    void Click_Popup()
    {
        Field.fieldReceiver?.OnEvent(eFieldEventType.Start_Roraz_Battle);
        Show(false);
    }
}
