using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>A hidden monster leaps out. There is no way around the fight that follows.</summary>
public class UIPopupHiddenRorazAppear : FieldPopup
{
    const float Fright = 1.5f;

    [Linked] Sprite imgAttack = null!;
    [Linked] CameraShake shake = null!;

    protected override void Refresh()
    {
        imgAttack.Image = CommonUtil.ByLanguage("Attack_Banner", "Attack_Banner_En");
        m_SoundManager.PlaySFX(GameSound.ef_attack);
    }

    /// <summary>The banner has landed.</summary>
    void OnComplete()
    {
        shake.Shake(1, 8, 5);
        CallAfter(Fright, Click_Popup);
    }

    void Click_Popup()
    {
        Field.fieldReceiver?.OnEvent(eFieldEventType.Start_Roraz_Battle);
        Show(false);
    }
}
