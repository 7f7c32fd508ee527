using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>A sound of the surroundings, which swells and fades to what is wanted of it.</summary>
sealed class SoundLoop(GameSound sound)
{
    const float Swell = 0.6f, Quiet = 0.02f;

    /// <summary>How loud it is to become, from 0 to 1.</summary>
    public float Wanted;
    float heard;
    bool begun;
    Node? node;

    /// <summary>Brings its volume closer to what is wanted. To be called once a frame.</summary>
    public void Follow()
    {
        var (_, _, isOn, volume) = Options();
        float most = Swell * Clock.RealDelta;
        heard += Math.Clamp(Wanted - heard, -most, most);
        if (!isOn || heard < Quiet && Wanted < Quiet)
        {
            End();
            return;
        }
        if (!begun)
        {
            begun = true;
            node = Instance.PlaySFX(sound, loop: true, isAudioSelfDestory: false);
        }
        if (node != null) node!.Get<AudioSource>()!.Volume = heard * volume * 0.01f;
    }

    public void End()
    {
        if (node != null) Instance.DestroySound(sound);
        begun = false;
        node = null;
        heard = 0;
    }
}
