using Engine;

namespace Game;

/// <summary>Plays a sound whenever its node becomes visible.</summary>
public sealed class SoundOnShow : Component
{
    public GameSoundManager.GameSound sound = GameSoundManager.GameSound.snd_ui_open;
    bool isPending;

    // the sound waits for the end of the frame: a page that is just being created hides again before it is drawn
    protected override void OnEnabled() => isPending = true;

    protected override void OnLateUpdate()
    {
        if (isPending) GameSoundManager.Instance.PlaySFX(sound);
        isPending = false;
    }
}
