using Engine;
using Game;

namespace Library;

/// <summary>Changes all music or all effects that are heard now.</summary>
public static class SoundControls
{
    const string Music = "MusicEffect", Effects = "SoundEffect";

    /// <summary>As loud as the player has chosen since.</summary>
    public static void ChangeMusicVolume(this GameSoundManager sounds) =>
        Change(sounds, Music, static source => source.Volume = GameSoundManager.Options().musicVolume * 0.01f);

    public static void ChangeEffectVolume(this GameSoundManager sounds) =>
        Change(sounds, Effects, static source => source.Volume = GameSoundManager.Options().soundVolume * 0.01f);

    /// <param name="ratio">0 is the usual tempo, 1 twice as fast.</param>
    public static void SetMusicTempo(this GameSoundManager sounds, float ratio) => Change(sounds, Music, source => source.Pitch = 1 + ratio);
    public static void SetEffectTempo(this GameSoundManager sounds, float ratio) => Change(sounds, Effects, source => source.Pitch = 1 + ratio);

    static void Change(GameSoundManager sounds, string tag, Action<AudioSource> change)
    {
        foreach (var node in sounds.Node.Children) if (node.Tag == tag) change(node.Get<AudioSource>()!);
    }
}
