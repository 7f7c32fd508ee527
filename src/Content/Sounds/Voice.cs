namespace Content.Sounds;

/// <summary>Draws the wave of one layer for one note.</summary>
static class Voice
{
    const int Control = 16; // samples between two looks at everything that moves slowly

    public static float[] Play(Layer layer, Curve pitch, float ratio, float length, float rate)
    {
        float duration = layer.Duration(length);
        var output = new float[(int)(duration * rate)];
        var noise = new Random(output.Length);
        Filter low = new(rate), high = new(rate);
        Filter[] mouth = [new(rate), new(rate), new(rate)];
        float phase = 0, step = 0, tremble = 1;

        for (int i = 0; i < output.Length; i++)
        {
            float time = i / rate, share = time / duration;
            if (i % Control == 0)
            {
                step = Notes.Up(pitch.At(share) * ratio, layer.Vibrato.Depth * Turn(layer.Vibrato.Rate * time)) / rate;
                tremble = 1 - layer.Tremolo.Depth * (0.5f + 0.5f * Turn(layer.Tremolo.Rate * time));
                if (layer.Low is { } l)
                    low.Tune(l.At(share), 0.8f);
                if (layer.High is { } h)
                    high.Tune(h.At(share), 0.8f);
                for (int f = 0; f < layer.Vowel.Length; f++)
                    mouth[f].Tune(layer.Vowel[f].At(share), 7);
            }

            float strength = Strength(layer, time, length);
            float x = layer.Wave == Wave.Noise
                ? noise.NextSingle() * 2 - 1
                : Shape(layer, phase, step, strength, time);
            phase = (phase + step) % 4096;

            if (layer.Vowel.Length > 0)
                x = 3 * (mouth[0].Band(x) + 0.6f * mouth[1].Band(x) + 0.3f * mouth[2].Band(x));
            if (layer.Low != null)
                x = low.Low(x);
            if (layer.High != null)
                x = high.High(x);
            float end = Math.Min(1, (output.Length - i) / (0.004f * rate));
            output[i] = x * strength * tremble * end;
        }
        return output;
    }

    /// <summary>Rises, falls to the held level, and fades once the note is let go.</summary>
    static float Strength(Layer layer, float time, float length)
    {
        if (time < layer.Attack)
            return time / layer.Attack;
        time -= layer.Attack;
        float strength = layer.Sustain + (1 - layer.Sustain) * MathF.Exp(-6.9f * time / layer.Decay);
        return layer.Sustain > 0 && time > length ? strength * MathF.Exp(-5 * (time - length) / layer.Release) : strength;
    }

    static float Shape(Layer layer, float phase, float step, float strength, float time)
    {
        float p = phase % 1;
        switch (layer.Wave)
        {
            case Wave.Triangle:
                return 1 - 4 * MathF.Abs(p - 0.5f);
            case Wave.Saw:
                return 0.6f * (2 * p - 1 - Corner(p, step));
            case Wave.Square:
                return 0.5f * ((p < 0.5f ? 1 : -1) + Corner(p, step) - Corner((p + 0.5f) % 1, step));
            case Wave.Pluck:
                float sum = 0; // a string: the higher a partial, the sooner it is gone
                for (int k = 1; k < 10 && k * step < 0.45f; k++)
                    sum += Turn(k * p) / k * MathF.Exp(-(k - 1) * 5 * time / layer.Decay);
                return 0.6f * sum;
            default:
                return Turn(p + layer.Metal.Depth * strength / MathF.Tau * Turn(phase * layer.Metal.Rate));
        }
    }

    static float Turn(float turns) => MathF.Sin(MathF.Tau * (turns % 1));

    /// <summary>Rounds the jump of a wave over two samples, which keeps high notes free of false tones.</summary>
    static float Corner(float p, float step)
    {
        if (p < step)
            return 2 * p / step - p * p / (step * step) - 1;
        if (p > 1 - step)
            return ((p - 1) / step + 2) * (p - 1) / step + 1;
        return 0;
    }
}
