using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop;

/// <summary>The last step before the loudspeaker: makes the whole game louder, and turns down for a moment what would be cut off.</summary>
static unsafe class Mastering
{
    /// <summary>5 decibels more, and a ceiling a little more than 1 decibel below the loudest that a device knows.</summary>
    const float Louder = 1.78f, Ceiling = 0.86f;

    /// <summary>The share of what is turned down that comes back with each sample: it takes about a tenth of a second.</summary>
    const float Back = 1 / 4800f;

    static float turned = 1;
    static bool begun;

    /// <summary>How often a device has asked for sound.</summary>
    public static int Questions { get; private set; }

    /// <summary>Every device after the first is heard through it too.</summary>
    public static void Begin()
    {
        if (!begun) Raylib.AttachAudioMixedProcessor(&Process);
        begun = true;
    }

    /// <summary>Called by the device's own thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Process(void* buffer, uint frames)
    {
        Questions++;
        Process(new(buffer, 2 * (int)frames));
    }

    /// <param name="samples">Left and right in turn.</param>
    public static void Process(Span<float> samples)
    {
        for (int i = 0; i < samples.Length; i += 2)
        {
            float peak = Louder * Math.Max(Math.Abs(samples[i]), Math.Abs(samples[i + 1]));
            turned += (1 - turned) * Back;
            if (peak * turned > Ceiling) turned = Ceiling / peak;
            samples[i] *= Louder * turned;
            samples[i + 1] *= Louder * turned;
        }
    }
}
