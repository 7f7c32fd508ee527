namespace Content.Sounds;

/// <summary>Brings all effects to one loudness and all music to another, so that recipes can ignore volume.</summary>
public static class Loudness
{
    /// <summary>The level of an effect's loudest moment in decibels, as perceived by the ear.</summary>
    public const float EffectLevel = -18;

    /// <summary>Seconds over which the level of an effect is averaged, as the ear does.</summary>
    const float EffectWindow = 0.2f;

    const float MusicLevel = -21, MusicPeak = 0.9f, EffectPeak = 0.75f;

    public static float Gain(float decibels) => MathF.Pow(10, decibels / 20);

    /// <summary>Scales an effect to the common loudness.</summary>
    /// <param name="level">Decibels by which it is to be louder.</param>
    public static void LevelEffect(float[] sound, float level) =>
        Scale([sound], Gain(EffectLevel + level - OfEffect(sound)), EffectPeak);

    /// <summary>Returns the loudness of an effect, comparable to <see cref="EffectLevel"/>.</summary>
    public static float OfEffect(float[] sound) => MaxLevel(WeightFrequencies(sound), EffectWindow);

    /// <summary>Scales music to the common loudness, measured over its whole length without the bass.</summary>
    public static void LevelMusic(float[][] channels, float level)
    {
        double sum = 0;
        float smoothing = MathF.Tau * 200 / Synth.Rate;
        foreach (float[] channel in channels)
        {
            float bass = 0;
            foreach (float x in channel)
            {
                bass += (x - bass) * smoothing;
                sum += (x - bass) * (x - bass);
            }
        }
        float loudness = Decibels(sum / channels.Sum(static channel => channel.Length));
        Scale(channels, Gain(MusicLevel + level - loudness), MusicPeak);
    }

    public static float OfInstrument(float[] sound) => MaxLevel(WeightFrequencies(sound), 0.4f);

    /// <summary>Weights frequencies as in broadcasting: less deep bass, slightly more treble.</summary>
    public static float[] WeightFrequencies(float[] sound)
    {
        Filter highPass = Filter.At(38, 0.5f);
        float lowPass = 0;
        float smoothing = 1 - MathF.Exp(-MathF.Tau * 1900 / Synth.Rate);
        var weighted = new float[sound.Length];
        for (int i = 0; i < sound.Length; i++)
        {
            float x = highPass.High(sound[i]);
            lowPass += (x - lowPass) * smoothing;
            weighted[i] = x + 0.7f * (x - lowPass);
        }
        return weighted;
    }

    /// <summary>Returns the level in decibels of the loudest section of the given length.</summary>
    static float MaxLevel(float[] sound, float seconds)
    {
        int window = Synth.SampleCount(seconds);
        double sum = 0, max = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            sum += sound[i] * sound[i] - (i >= window ? sound[i - window] * sound[i - window] : 0);
            if (sum > max)
                max = sum;
        }
        return Decibels(max / window);
    }

    static float Decibels(double power) => 10 * (float)Math.Log10(power + 1e-12);

    /// <summary>Applies a gain, limited so that peaks can be rounded off gently below the ceiling.</summary>
    static void Scale(float[][] channels, float gain, float ceiling)
    {
        float knee = 0.7f * ceiling, headroom = ceiling - knee;
        gain = Math.Min(gain, 1.4f * ceiling / channels.Max(Peak));
        foreach (float[] sound in channels)
            for (int i = 0; i < sound.Length; i++)
            {
                float x = sound[i] * gain;
                float over = Math.Abs(x) - knee;
                sound[i] = over <= 0 ? x : MathF.CopySign(knee + headroom * MathF.Tanh(over / headroom), x);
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
