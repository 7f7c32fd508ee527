namespace Content.Sounds;

/// <summary>Synthesises the wave of a layer for one note.</summary>
static class Voice
{
    const int ControlInterval = 16; // samples between two updates of pitch, tremolo and filters
    const float VibratoFadeIn = 0.3f; // seconds until the vibrato of a sustained note reaches its full depth

    public static float[] RenderNote(
        Layer layer, FrequencyCurve pitch, float ratio, float length, float rate, int seed, float velocity)
    {
        float duration = layer.Duration(length);
        var output = new float[(int)(duration * rate)];
        var noise = new Random(output.Length + seed);
        Filter low = new(rate), high = new(rate);
        Filter[] formants = [new(rate), new(rate), new(rate)];
        float[] detuning = layer.Detuning > 0
            ? [1, Notes.Transpose(1, layer.Detuning), Notes.Transpose(1, -0.9f * layer.Detuning)]
            : [1];
        double[] phases = [0, 0.37, 0.71];
        float step = 0; // cycles per sample
        float tremolo = 1;
        float waveGain = layer.Detuning > 0 ? 0.6f : 1;
        float fullDrive = MathF.Tanh(layer.Drive);

        for (int i = 0; i < output.Length; i++)
        {
            float time = i / rate;
            float progress = time / duration;
            if (i % ControlInterval == 0)
            {
                step = Notes.Transpose(pitch.At(progress) * ratio, PitchOffset(layer, time, progress)) / rate;
                tremolo = 1 - layer.Tremolo.Depth * (0.5f + 0.5f * Sine(layer.Tremolo.Rate * time));
                if (layer.LowPass is { } l)
                    low.Tune(l.At(progress) * velocity, layer.Resonance);
                if (layer.HighPass is { } h)
                    high.Tune(h.At(progress), layer.Resonance);
                for (int f = 0; f < layer.Vowel.Length; f++)
                    formants[f].Tune(layer.Vowel[f].At(progress), 7);
            }

            float envelope = Envelope(layer, time, length);
            float x = 0;
            if (layer.Wave == Wave.Noise)
                x = noise.NextSingle() * 2 - 1;
            else
                for (int w = 0; w < detuning.Length; w++)
                {
                    x += waveGain * WaveAt(layer, phases[w], step * detuning[w], envelope * velocity, time, velocity);
                    phases[w] += step * detuning[w];
                }

            if (layer.Vowel.Length > 0)
                x = 3 * (formants[0].Band(x) + 0.6f * formants[1].Band(x) + 0.3f * formants[2].Band(x));
            if (layer.LowPass != null)
                x = low.Low(x);
            if (layer.HighPass != null)
                x = high.High(x);
            x *= envelope * tremolo;
            if (layer.Drive > 0)
                x = MathF.Tanh(layer.Drive * x) / fullDrive;
            output[i] = x * Math.Min(1, (output.Length - i) / (0.004f * rate)); // ends without a click
        }
        return output;
    }

    /// <summary>Returns the semitones by which vibrato and drop change the pitch of the note.</summary>
    static float PitchOffset(Layer layer, float time, float progress)
    {
        float depth = layer.Vibrato.Depth * (layer.Sustain > 0 ? Math.Min(1, time / VibratoFadeIn) : 1);
        return depth * Sine(layer.Vibrato.Rate * time) + layer.PitchDrop * MathF.Exp(-15 * progress);
    }

    /// <summary>Returns the envelope: attack, decay to the sustained level, and release after the note ends.</summary>
    static float Envelope(Layer layer, float time, float length)
    {
        if (time < layer.Attack)
            return time / layer.Attack;
        time -= layer.Attack;
        // after the seconds of the decay, a thousandth is left
        float strength = layer.Sustain + (1 - layer.Sustain) * MathF.Exp(-6.9f * time / layer.Decay);
        return layer.Sustain > 0 && time > length
            ? strength * MathF.Exp(-5 * (time - length) / layer.Release)
            : strength;
    }

    /// <summary>Returns the wave at a phase, which increases by 1 with each cycle.</summary>
    static float WaveAt(Layer layer, double phase, float step, float strength, float time, float velocity)
    {
        float p = Fraction(phase);
        switch (layer.Wave)
        {
            case Wave.Triangle:
                return 1 - 4 * MathF.Abs(p - 0.5f);
            case Wave.Saw:
                return 0.6f * (2 * p - 1 - PolyBlep(p, step));
            case Wave.Square:
                return 0.5f * ((p < 0.5f ? 1 : -1) + PolyBlep(p, step) - PolyBlep(Fraction(p + 0.5f), step));
            case Wave.Pluck:
                // a string: the higher a partial, the faster it fades
                float sum = 0;
                float amplitude = 1;
                float fade = MathF.Exp(-5 * time / (layer.Decay * velocity));
                for (int k = 1; k < 16 && k * step < 0.45f && amplitude > 0.002f; k++, amplitude *= fade)
                    sum += Sine(k * p) / k * amplitude;
                return 0.6f * sum;
            default:
                return Sine(layer.Modulation.Depth == 0
                    ? p
                    : p + layer.Modulation.Depth * strength / MathF.Tau * Sine(phase * layer.Modulation.Rate));
        }
    }

    static float Sine(double phase) => MathF.Sin(MathF.Tau * Fraction(phase));

    static float Fraction(double x) => (float)(x - Math.Floor(x));

    /// <summary>Smooths the jump of a wave over two samples (PolyBLEP), which avoids aliasing in high notes.</summary>
    static float PolyBlep(float p, float step)
    {
        if (p < step)
            return 2 * p / step - p * p / (step * step) - 1;
        if (p > 1 - step)
            return ((p - 1) / step + 2) * (p - 1) / step + 1;
        return 0;
    }
}
