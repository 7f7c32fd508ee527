using Engine;

namespace Game;

/// <summary>Waits for the tap that starts the game.</summary>
public sealed class Panel_Intro : Component
{
    /// <summary>Called on a tap. If it returns false, the panel stays and waits for another tap.</summary>
    public Func<bool>? eventTapToPlay;

    public void Click_TapToPlay()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_ui_title);
        if (eventTapToPlay?.Invoke() != false) Node.Destroy();
    }
}
