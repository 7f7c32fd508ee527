namespace Content.Sounds;

/// <summary>
/// Brings every effect to one loudness and every piece of music to another, so that no recipe is written with the
/// volume in mind.
/// </summary>
public static class Loudness
{
    /// <summary>Decibels of an effect's loudest moment, as the ear weighs it.</summary>
    public const float EffectLevel = -18;

    /// <summary>How long the ear listens before it knows how loud an effect is.</summary>
    const float Moment = 0.2f;

    const float MusicLevel = -21, MusicPeak = 0.9f, EffectPeak = 0.75f;

    public static float Gain(float decibels) => MathF.Pow(10, decibels / 20);

    public static void LevelEffect(float[] sound, float level) => Scale([sound], Gain(EffectLevel + level - OfEffect(sound)), EffectPeak);

    public static float OfEffect(float[] sound) => Strongest(Weigh(sound), Moment);

    public static void LevelMusic(float[][] channels, float level)
    {
        double sum = 0;
        float pull = MathF.Tau * 200 / Synth.Rate;
        foreach (float[] channel in channels)
        {
            float deep = 0;
            foreach (float x in channel)
            {
                deep += (x - deep) * pull;
                sum += (x - deep) * (x - deep);
            }
        }
        Scale(channels, Gain(MusicLevel + level - Decibels(sum / channels.Sum(static channel => channel.Length))), MusicPeak);
    }

    public static float OfInstrument(float[] sound) => Strongest(Weigh(sound), 0.4f);

    /// <summary>As broadcasters do: less of the very deep, a little more of the high.</summary>
    public static float[] Weigh(float[] sound)
    {
        Filter deep = Filter.At(38, 0.5f);
        float dull = 0;
        float pull = 1 - MathF.Exp(-MathF.Tau * 1900 / Synth.Rate);
        var weighed = new float[sound.Length];
        for (int i = 0; i < sound.Length; i++)
        {
            float x = deep.High(sound[i]);
            dull += (x - dull) * pull;
            weighed[i] = x + 0.7f * (x - dull);
        }
        return weighed;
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
                float x = sound[i] * gain;
                float over = Math.Abs(x) - knee;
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
