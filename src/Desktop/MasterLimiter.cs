using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop;

/// <summary>Makes the final mix of all sounds louder, and briefly lowers the volume where it would clip.</summary>
static unsafe class MasterLimiter
{
    /// <summary>The gain (+5 dB), and the highest output level (1.3 dB below full scale).</summary>
    const float Gain = 1.78f, Ceiling = 0.86f;

    /// <summary>The fraction of a volume reduction that is undone per sample: most of it within 0.2 s.</summary>
    const float ReleaseRate = 1 / 4800f;

    static float limiterGain = 1;
    static bool isAttached;

    /// <summary>How often an audio device has requested samples.</summary>
    public static int RequestCount { get; private set; }

    /// <summary>Attaches the limiter once. It then also applies to every device that is opened later.</summary>
    public static void Attach()
    {
        if (!isAttached) Raylib.AttachAudioMixedProcessor(&Process);
        isAttached = true;
    }

    /// <summary>Called on the audio thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Process(void* buffer, uint frames)
    {
        RequestCount++;
        Process(new(buffer, 2 * (int)frames));
    }

    /// <param name="samples">Stereo samples, left and right alternating.</param>
    public static void Process(Span<float> samples)
    {
        for (int i = 0; i < samples.Length; i += 2)
        {
            float peak = Gain * Math.Max(Math.Abs(samples[i]), Math.Abs(samples[i + 1]));
            limiterGain += (1 - limiterGain) * ReleaseRate;
            if (peak * limiterGain > Ceiling) limiterGain = Ceiling / peak;
            samples[i] *= Gain * limiterGain;
            samples[i + 1] *= Gain * limiterGain;
        }
    }
}
