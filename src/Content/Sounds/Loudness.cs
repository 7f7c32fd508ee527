namespace Content.Sounds;

/// <summary>Brings every sound to the same loudness, so that only the player's volume and a recipe's level decide.</summary>
public static class Loudness
{
    const float Effects = -19, Music = -20;

    public static void Level(float[] sound, int rate, float decibels, bool music)
    {
        float peak = sound.Max(Math.Abs);
        if (peak == 0)
            return;
        float wanted = MathF.Pow(10, ((music ? Music : Effects) + decibels) / 20);
        float gain = Math.Min(wanted / Measure(sound, rate, music ? sound.Length : rate / 10), 1.3f / peak);
        for (int i = 0; i < sound.Length; i++)
            sound[i] = Soften(sound[i] * gain);
    }

    /// <summary>The strength of the loudest stretch; deep tones count less, as they do to the ear.</summary>
    public static float Measure(float[] sound, int rate, int window)
    {
        float deep = 0, pull = MathF.Tau * 200 / rate;
        double sum = 0, most = 0;
        var energy = new float[sound.Length];
        for (int i = 0; i < sound.Length; i++)
        {
            deep += (sound[i] - deep) * pull;
            energy[i] = (sound[i] - deep) * (sound[i] - deep);
            sum += energy[i] - (i >= window ? energy[i - window] : 0);
            most = Math.Max(most, sum);
        }
        return (float)Math.Sqrt(most / window);
    }

    /// <summary>Rounds peaks that would leave the range.</summary>
    static float Soften(float x) =>
        Math.Abs(x) < 0.6f ? x : Math.Sign(x) * (0.6f + 0.3f * MathF.Tanh((Math.Abs(x) - 0.6f) / 0.3f));
}
