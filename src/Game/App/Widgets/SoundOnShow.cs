using Engine;

namespace Game;

/// <summary>Sounds whenever its node comes onto the screen.</summary>
public sealed class SoundOnShow : Component
{
    public GameSoundManager.GameSound sound = GameSoundManager.GameSound.snd_ui_open;
    bool due;

    // not yet: a page that is only being loaded hides again before it is drawn
    protected override void OnEnabled() => due = true;

    protected override void OnLateUpdate()
    {
        if (due) GameSoundManager.Instance.PlaySFX(sound);
        due = false;
    }
}
