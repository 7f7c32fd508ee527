using Engine;

namespace Game;

/// <summary>Plays a tune for as long as its node is on the screen; then that of the place is back.</summary>
public sealed class MusicOnShow : Component
{
    public GameSoundManager.GameMusic music;

    protected override void OnEnabled() => GameSoundManager.Instance.PlayOver(this, music);
    protected override void OnDisabled() => GameSoundManager.Instance.StopOver(this);
}
