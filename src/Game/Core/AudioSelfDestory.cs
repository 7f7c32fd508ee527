using Engine;

namespace Game;

/// <summary>Destroys a sound's node once the sound has ended.</summary>
public sealed class AudioSelfDestory : Component
{
    AudioSource? obj;

    protected override void OnStart() => obj = Get<AudioSource>();

    protected override void OnUpdate()
    {
        if (obj != null && !obj.IsPlaying) Node.Destroy();
    }
}
