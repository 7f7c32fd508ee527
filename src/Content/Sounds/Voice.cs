namespace Content.Sounds;

/// <summary>Draws the wave of one layer for one note.</summary>
static class Voice
{
    const int Control = 16; // samples between two looks at everything that moves slowly
    const float VibratoGrows = 0.3f; // seconds, in a held note

    public static float[] Play(Layer layer, Curve pitch, float ratio, float length, float rate, int seed, float touch)
    {
        float duration = layer.Duration(length);
        var output = new float[(int)(duration * rate)];
        var noise = new Random(output.Length + seed);
        Filter low = new(rate), high = new(rate);
        Filter[] mouth = [new(rate), new(rate), new(rate)];
        float[] apart = layer.Spread > 0 ? [1, Notes.Up(1, layer.Spread), Notes.Up(1, -0.9f * layer.Spread)] : [1];
        double[] phases = [0, 0.37, 0.71];
        float step = 0;
        float tremble = 1;
        float each = layer.Spread > 0 ? 0.6f : 1;
        float fullDrive = MathF.Tanh(layer.Drive);

        for (int i = 0; i < output.Length; i++)
        {
            float time = i / rate;
            float share = time / duration;
            if (i % Control == 0)
            {
                step = Notes.Up(pitch.At(share) * ratio, Bend(layer, time, share)) / rate;
                tremble = 1 - layer.Tremolo.Depth * (0.5f + 0.5f * Turn(layer.Tremolo.Rate * time));
                if (layer.Low is { } l)
                    low.Tune(l.At(share) * touch, layer.Sharpness);
                if (layer.High is { } h)
                    high.Tune(h.At(share), layer.Sharpness);
                for (int f = 0; f < layer.Vowel.Length; f++)
                    mouth[f].Tune(layer.Vowel[f].At(share), 7);
            }

            float strength = Strength(layer, time, length);
            float x = 0;
            if (layer.Wave == Wave.Noise)
                x = noise.NextSingle() * 2 - 1;
            else
                for (int w = 0; w < apart.Length; w++)
                {
                    x += each * Shape(layer, phases[w], step * apart[w], strength * touch, time, touch);
                    phases[w] += step * apart[w];
                }

            if (layer.Vowel.Length > 0)
                x = 3 * (mouth[0].Band(x) + 0.6f * mouth[1].Band(x) + 0.3f * mouth[2].Band(x));
            if (layer.Low != null)
                x = low.Low(x);
            if (layer.High != null)
                x = high.High(x);
            x *= strength * tremble;
            if (layer.Drive > 0)
                x = MathF.Tanh(layer.Drive * x) / fullDrive;
            output[i] = x * Math.Min(1, (output.Length - i) / (0.004f * rate));
        }
        return output;
    }

    /// <summary>Semitones by which the note is off its pitch.</summary>
    static float Bend(Layer layer, float time, float share)
    {
        float depth = layer.Vibrato.Depth * (layer.Sustain > 0 ? Math.Min(1, time / VibratoGrows) : 1);
        return depth * Turn(layer.Vibrato.Rate * time) + layer.Drop * MathF.Exp(-15 * share);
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

    static float Shape(Layer layer, double phase, float step, float strength, float time, float touch)
    {
        float p = Fraction(phase);
        switch (layer.Wave)
        {
            case Wave.Triangle:
                return 1 - 4 * MathF.Abs(p - 0.5f);
            case Wave.Saw:
                return 0.6f * (2 * p - 1 - Corner(p, step));
            case Wave.Square:
                return 0.5f * ((p < 0.5f ? 1 : -1) + Corner(p, step) - Corner(Fraction(p + 0.5f), step));
            case Wave.Pluck:
                // a string: the higher a partial, the sooner it is gone
                float sum = 0;
                float left = 1;
                float fade = MathF.Exp(-5 * time / (layer.Decay * touch));
                for (int k = 1; k < 16 && k * step < 0.45f && left > 0.002f; k++, left *= fade)
                    sum += Turn(k * p) / k * left;
                return 0.6f * sum;
            default:
                return Turn(layer.Metal.Depth == 0 ? p : p + layer.Metal.Depth * strength / MathF.Tau * Turn(phase * layer.Metal.Rate));
        }
    }

    static float Turn(double turns) => MathF.Sin(MathF.Tau * Fraction(turns));

    static float Fraction(double x) => (float)(x - Math.Floor(x));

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
