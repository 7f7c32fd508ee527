namespace Content.Sounds;

/// <summary>What surrounds a sound: its echo and a room. Also removes any constant offset.</summary>
static class Space
{
    /// <summary>Seconds that a sound needs to each of the room's walls and back.</summary>
    static readonly float[] walls = [0.0113f, 0.0197f, 0.0251f, 0.0307f, 0.0373f, 0.0431f, 0.0497f, 0.0571f];

    const float LeadIn = 4;

    /// <summary>Seconds for which the surroundings ring on.</summary>
    public static float Tail(Recipe recipe) =>
        (recipe.Echo.Gain > 0 ? recipe.Echo.Time * MathF.Log(0.01f) / MathF.Log(recipe.Echo.Gain) : 0) + recipe.Room.Seconds + 0.02f;

    /// <summary>A sound that repeats sends its last seconds through first: it starts with what still rings from its end.</summary>
    public static void Apply(Recipe recipe, float[][] channels, bool repeats)
    {
        int lead = repeats ? Synth.Samples(LeadIn) : 0;
        foreach (float[] channel in channels)
            Echo(recipe.Echo, channel, lead);
        if (recipe.Room.Gain > 0)
            Room(recipe.Room, channels[0], channels[^1], lead);
    }

    static void Echo((float Time, float Gain) echo, float[] sound, int lead)
    {
        Filter offset = Filter.At(30, 0.7f);
        Delay delay = new(echo.Time, 1, 0.7f);
        for (int i = -lead; i < sound.Length; i++)
        {
            float x = offset.High(sound[Around(i, sound.Length)]);
            if (echo.Gain > 0)
                delay.Put(x += echo.Gain * delay.Take());
            if (i >= 0)
                sound[i] = x;
        }
    }

    /// <summary>Every wall throws back what it gets and passes some to all others; every second one stands on the right.</summary>
    static void Room((float Gain, float Seconds) room, float[] left, float[] right, int lead)
    {
        Delay[] delays = [.. walls.Select(seconds => new Delay(seconds, MathF.Pow(0.001f, seconds / room.Seconds), 0.6f))];
        Filter deep = Filter.At(180, 0.7f); // stays out of the room, where it would only rumble
        float gain = room.Gain * (left == right ? 0.25f : 0.35f);
        for (int i = -lead; i < left.Length; i++)
        {
            int at = Around(i, left.Length);
            float dry = deep.High((left[at] + right[at]) / 2), toLeft = 0, toRight = 0;
            for (int w = 0; w < delays.Length; w += 2)
            {
                toLeft += delays[w].Take();
                toRight += delays[w + 1].Take();
            }
            float all = dry - (toLeft + toRight) / 4;
            for (int w = 0; w < delays.Length; w++)
                delays[w].Put(all + delays[w].Last);
            if (i < 0)
                continue;
            left[i] += gain * toLeft;
            right[i] += gain * toRight;
        }
    }

    static int Around(int i, int length) => i >= 0 ? i : (i % length + length) % length;

    /// <summary>Gives back later what is put in, weaker and duller.</summary>
    struct Delay(float seconds, float gain, float brightness)
    {
        readonly float[] line = new float[Math.Max(1, Synth.Samples(seconds))];
        int place;
        public float Last;

        public float Take() => Last += (gain * line[place] - Last) * brightness;

        public void Put(float x)
        {
            line[place] = x;
            if (++place == line.Length)
                place = 0;
        }
    }
}
