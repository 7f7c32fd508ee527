using Engine;

namespace Game;

/// <summary>Plays a piece of music while its node is visible, then resumes the scene's music.</summary>
public sealed class MusicOnShow : Component
{
    public GameSoundManager.GameMusic music;

    protected override void OnEnabled() => GameSoundManager.Instance.PlayPageMusic(this, music);
    protected override void OnDisabled() => GameSoundManager.Instance.StopPageMusic(this);
}
