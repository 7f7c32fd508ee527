namespace Content.Sounds;

/// <summary>Adds echo and reverb to a sound. Also removes any DC offset.</summary>
static class Reverb
{
    /// <summary>Seconds that a sound takes to each wall of the room and back.</summary>
    static readonly float[] wallDelays = [0.0113f, 0.0197f, 0.0251f, 0.0307f, 0.0373f, 0.0431f, 0.0497f, 0.0571f];

    /// <summary>How many seconds of a loop's end are processed before its start.</summary>
    const float LeadIn = 4;

    /// <summary>Returns how many seconds echo and reverb last after the end of the sound.</summary>
    public static float TailSeconds(Recipe recipe)
    {
        // until the echo has faded to a hundredth
        float echo = recipe.Echo.Gain > 0
            ? recipe.Echo.Time * MathF.Log(0.01f) / MathF.Log(recipe.Echo.Gain)
            : 0;
        return echo + recipe.Reverb.Seconds + 0.02f;
    }

    /// <summary>
    /// Adds echo and reverb. The last seconds of a loop are processed first, so that it starts with the echoes of its
    /// end.
    /// </summary>
    public static void Apply(Recipe recipe, float[][] channels, bool repeats)
    {
        int lead = repeats ? Synth.SampleCount(LeadIn) : 0;
        foreach (float[] channel in channels)
            AddEcho(recipe.Echo, channel, lead);
        if (recipe.Reverb.Gain > 0)
            AddReverb(recipe.Reverb, channels[0], channels[^1], lead);
    }

    static void AddEcho((float Time, float Gain) echo, float[] sound, int lead)
    {
        Filter offsetFilter = Filter.At(30, 0.7f);
        Delay delay = new(echo.Time, 1, 0.7f);
        for (int i = -lead; i < sound.Length; i++)
        {
            float x = offsetFilter.High(sound[WrapIndex(i, sound.Length)]);
            if (echo.Gain > 0)
                delay.Write(x += echo.Gain * delay.Read());
            if (i >= 0)
                sound[i] = x;
        }
    }

    /// <summary>
    /// Adds reverb by a feedback delay network: each wall reflects sound to itself and to all others. Every second
    /// wall is on the right.
    /// </summary>
    static void AddReverb((float Gain, float Seconds) room, float[] left, float[] right, int lead)
    {
        // after the seconds of the room, a thousandth of the sound is left
        Delay[] delays = [.. wallDelays.Select(seconds =>
            new Delay(seconds, MathF.Pow(0.001f, seconds / room.Seconds), 0.6f))];
        Filter bassFilter = Filter.At(180, 0.7f); // bass gets no reverb: it would only rumble
        float gain = room.Gain * (left == right ? 0.25f : 0.35f); // a mono sound gets both sides in one channel
        for (int i = -lead; i < left.Length; i++)
        {
            int index = WrapIndex(i, left.Length);
            float dry = bassFilter.High((left[index] + right[index]) / 2), toLeft = 0, toRight = 0;
            for (int w = 0; w < delays.Length; w += 2)
            {
                toLeft += delays[w].Read();
                toRight += delays[w + 1].Read();
            }
            // with 8 walls, subtracting a quarter of their sum neither adds nor removes energy
            float feedback = dry - (toLeft + toRight) / 4;
            for (int w = 0; w < delays.Length; w++)
                delays[w].Write(feedback + delays[w].Last);
            if (i < 0)
                continue;
            left[i] += gain * toLeft;
            right[i] += gain * toRight;
        }
    }

    static int WrapIndex(int i, int length) => i >= 0 ? i : (i % length + length) % length;

    /// <summary>A delay line: returns its input after the given time, quieter and duller.</summary>
    struct Delay(float seconds, float gain, float brightness)
    {
        readonly float[] line = new float[Math.Max(1, Synth.SampleCount(seconds))];
        int position;
        public float Last;

        public float Read() => Last += (gain * line[position] - Last) * brightness;

        public void Write(float x)
        {
            line[position] = x;
            if (++position == line.Length)
                position = 0;
        }
    }
}
