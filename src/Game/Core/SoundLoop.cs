using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>A looping ambient sound whose volume follows a target.</summary>
sealed class SoundLoop(GameSound sound)
{
    const float FadeSpeed = 0.6f, SilentVolume = 0.02f;

    /// <summary>Target volume, from 0 to 1.</summary>
    public float TargetVolume;
    float currentVolume;
    bool isStarted;
    Node? node;

    /// <summary>Moves the volume towards <see cref="TargetVolume"/>. Must be called once per frame.</summary>
    public void Update()
    {
        var (_, _, isOn, volume) = Options();
        float maxChange = FadeSpeed * Clock.RealDelta;
        currentVolume += Math.Clamp(TargetVolume - currentVolume, -maxChange, maxChange);
        if (!isOn || currentVolume < SilentVolume && TargetVolume < SilentVolume)
        {
            End();
            return;
        }
        if (!isStarted)
        {
            isStarted = true;
            node = Instance.PlaySFX(sound, loop: true, isAudioSelfDestory: false);
        }
        if (node != null) node!.Get<AudioSource>()!.Volume = currentVolume * volume * 0.01f;
    }

    public void End()
    {
        if (node != null) Instance.DestroySound(sound);
        isStarted = false;
        node = null;
        currentVolume = 0;
    }
}
