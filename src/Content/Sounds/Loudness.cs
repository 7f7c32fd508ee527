namespace Content.Sounds;

/// <summary>Sets every effect equally far above the music of battles, so that no recipe is written with the volume in mind.</summary>
public static class Loudness
{
    /// <summary>Decibels by which an effect stands above the music, and how many of them a new player's volumes bring.</summary>
    const float Margin = 5, ByVolumes = 4.4f;
    const float MusicLevel = -21, MusicPeak = 0.9f, EffectPeak = 0.6f;

    /// <summary>
    /// How strong the music of battles is in each octave, and how well the ear hears there, in decibels. Deeper octaves do not
    /// count: small loudspeakers drop them. After a change to the battles' instruments, measure the music again.
    /// </summary>
    static readonly (float From, float Music, float Ear)[] octaves =
        [(250, -29.5f, -6), (500, -25, -1.5f), (1000, -28, 0.6f), (2000, -33, 1.2f), (4000, -38, 0.5f), (8000, -40, -3)];

    public static float Gain(float decibels) => MathF.Pow(10, decibels / 20);

    /// <summary>The ear knows an effect by its strongest octaves; the one of them in which the music is weakest decides.</summary>
    public static void LevelEffect(float[] sound, float level)
    {
        var heard = octaves.Select(octave => (Strength: Strongest(Octave(sound, octave.From), 0.1f), octave.Music, octave.Ear)).ToList();
        float best = heard.Max(o => o.Strength + o.Ear);
        float above = heard.Where(o => o.Strength + o.Ear >= best - 6).Max(o => o.Strength - o.Music);
        Scale([sound], Gain(Margin - ByVolumes - above + level), EffectPeak);
    }

    public static void LevelMusic(float[][] channels, float level)
    {
        double sum = 0;
        float deep = 0, pull = MathF.Tau * 200 / Synth.Rate;
        float[] left = channels[0], right = channels[1];
        for (int i = 0; i < left.Length; i++)
        {
            float x = (left[i] + right[i]) / 2;
            deep += (x - deep) * pull;
            sum += (x - deep) * (x - deep);
        }
        Scale(channels, Gain(MusicLevel + level - Decibels(sum / left.Length)), MusicPeak);
    }

    /// <summary>Decibels of the loudest moment, weighed as broadcasters do: less of the very deep, a little more of the high.</summary>
    public static float OfInstrument(float[] sound)
    {
        Filter deep = Filter.At(38, 0.5f);
        float dull = 0, pull = 1 - MathF.Exp(-MathF.Tau * 1900 / Synth.Rate);
        var weighed = new float[sound.Length];
        for (int i = 0; i < sound.Length; i++)
        {
            float x = deep.High(sound[i]);
            dull += (x - dull) * pull;
            weighed[i] = x + 0.7f * (x - dull);
        }
        return Strongest(weighed, 0.4f);
    }

    /// <summary>What a sound has in the octave from a frequency upwards; four filters in a row make each edge steep and the top flat.</summary>
    static float[] Octave(float[] sound, float from)
    {
        float[] band = [.. sound];
        foreach (float sharpness in (ReadOnlySpan<float>)[0.51f, 0.6f, 0.9f, 2.56f])
        {
            Filter lower = Filter.At(from, sharpness), upper = Filter.At(2 * from, sharpness);
            for (int i = 0; i < band.Length; i++)
                band[i] = upper.Low(lower.High(band[i]));
        }
        return band;
    }

    /// <summary>Decibels of the strongest stretch of so many seconds.</summary>
    static float Strongest(float[] sound, float seconds)
    {
        int window = Synth.Samples(seconds);
        double sum = 0, most = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            sum += sound[i] * sound[i] - (i >= window ? sound[i - window] * sound[i - window] : 0);
            if (sum > most)
                most = sum;
        }
        return Decibels(most / window);
    }

    static float Decibels(double power) => 10 * (float)Math.Log10(power + 1e-12);

    /// <summary>Peaks are rounded off below the ceiling. A sound that would lose too much of them stays softer instead.</summary>
    static void Scale(float[][] channels, float gain, float ceiling)
    {
        float knee = 0.7f * ceiling, room = ceiling - knee;
        gain = Math.Min(gain, 1.4f * ceiling / channels.Max(Peak));
        foreach (float[] sound in channels)
            for (int i = 0; i < sound.Length; i++)
            {
                float x = sound[i] * gain, over = Math.Abs(x) - knee;
                sound[i] = over <= 0 ? x : MathF.CopySign(knee + room * MathF.Tanh(over / room), x);
            }
    }

    static float Peak(float[] sound)
    {
        float peak = 0;
        foreach (float x in sound)
            if (Math.Abs(x) > peak)
                peak = Math.Abs(x);
        return peak;
    }
}
