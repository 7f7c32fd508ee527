namespace Content.Sounds;

/// <summary>What surrounds a sound: its echo and a small room. Also removes any constant offset.</summary>
sealed class Space
{
    sealed class Delay(float seconds, int rate)
    {
        readonly float[] line = new float[Math.Max(1, (int)(seconds * rate))];
        int place;
        float soft;

        public float Comb(float x, float gain, float damping)
        {
            float old = line[place];
            soft += (old - soft) * (1 - damping);
            line[place] = x + gain * soft;
            place = (place + 1) % line.Length;
            return old;
        }

        public float Spread(float x)
        {
            float old = line[place], held = x + 0.6f * old;
            line[place] = held;
            place = (place + 1) % line.Length;
            return old - 0.6f * held;
        }
    }

    readonly Recipe recipe;
    readonly Delay echo;
    readonly Delay[] walls, corners;
    Filter offset;

    Space(Recipe recipe, int rate)
    {
        this.recipe = recipe;
        echo = new(recipe.Echo.Time, rate);
        walls = [new(0.0297f, rate), new(0.0371f, rate), new(0.0411f, rate), new(0.0437f, rate)];
        corners = [new(0.005f, rate), new(0.0017f, rate)];
        offset = new(rate);
        offset.Tune(30, 0.7f);
    }

    /// <summary>A sound that repeats runs through twice: the second time it starts with what still rings from its end.</summary>
    public static void Apply(Recipe recipe, float[] sound, int rate, bool repeats)
    {
        Space space = new(recipe, rate);
        if (repeats)
            foreach (float x in sound)
                space.Next(x);
        for (int i = 0; i < sound.Length; i++)
            sound[i] = space.Next(sound[i]);
    }

    float Next(float x)
    {
        x = offset.High(x);
        if (recipe.Echo.Gain > 0)
            x += recipe.Echo.Gain * echo.Comb(x, recipe.Echo.Gain, 0.3f);
        if (recipe.Room > 0)
        {
            float wet = 0;
            foreach (Delay wall in walls)
                wet += wall.Comb(x, 0.8f, 0.4f);
            foreach (Delay corner in corners)
                wet = corner.Spread(wet);
            x += recipe.Room * 0.4f * wet;
        }
        return x;
    }
}
