using Engine;

namespace Game;

/// <summary>Waits for the tap that begins the game.</summary>
public sealed class Panel_Intro : Component
{
    [Linked] Node m_goTap = null!;

    public Action? eventTapToPlay;

    protected override void OnStart() => Tween.Scale(m_goTap, new(1.07f), 0.9f).With(Ease.InOutSine).PingPong();

    public void Click_TapToPlay()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_ui_title);
        eventTapToPlay?.Invoke();
        Node.Destroy();
    }
}
