using Engine;

namespace Game;

/// <summary>Waits for the tap that begins the game.</summary>
public sealed class Panel_Intro : Component
{
    /// <summary>Answers whether the game goes on; if not, the panel waits for another tap.</summary>
    public Func<bool>? eventTapToPlay;

    public void Click_TapToPlay()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_ui_title);
        if (eventTapToPlay?.Invoke() != false) Node.Destroy();
    }
}
