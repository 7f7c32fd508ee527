using Engine;

namespace Game;

/// <summary>Waits for the tap that begins the game.</summary>
public sealed class Panel_Intro : Component
{
    public Action? eventTapToPlay;

    public void Click_TapToPlay()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_ui_title);
        eventTapToPlay?.Invoke();
        Node.Destroy();
    }
}
