using Engine;
using Game;

namespace Library;

/// <summary>Changes all music or all sound effects that are playing.</summary>
public static class SoundControls
{
    const string Music = "MusicEffect", Effects = "SoundEffect";

    /// <summary>Applies the music volume from the player's settings.</summary>
    public static void ChangeMusicVolume(this GameSoundManager sounds) =>
        Change(sounds, Music, static source => source.Volume = GameSoundManager.Options().musicVolume * 0.01f);

    public static void ChangeEffectVolume(this GameSoundManager sounds) =>
        Change(sounds, Effects, static source => source.Volume = GameSoundManager.Options().soundVolume * 0.01f);

    /// <param name="ratio">0 for the normal tempo, 1 for twice the tempo.</param>
    public static void SetMusicTempo(this GameSoundManager sounds, float ratio) =>
        Change(sounds, Music, source => source.Pitch = 1 + ratio);
    public static void SetEffectTempo(this GameSoundManager sounds, float ratio) =>
        Change(sounds, Effects, source => source.Pitch = 1 + ratio);

    static void Change(GameSoundManager sounds, string tag, Action<AudioSource> change)
    {
        foreach (var node in sounds.Node.Children) if (node.Tag == tag) change(node.Get<AudioSource>()!);
    }
}
