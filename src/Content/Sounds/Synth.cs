using System.Numerics;

namespace Content.Sounds;

/// <summary>Turns a recipe into samples.</summary>
public static class Synth
{
    public const int Rate = 32000;

    public static int Samples(float seconds) => (int)(seconds * Rate);

    /// <summary>One channel for an effect, two for music.</summary>
    /// <param name="take">0 is the sound as written.</param>
    public static float[][] Render(Recipe recipe, int take = 0)
    {
        if (recipe.Score is { } score)
        {
            float[][] music = new Band(score).Play();
            Space.Apply(recipe, music, repeats: true);
            Loudness.LevelMusic(music, recipe.Level);
            return music;
        }
        bool repeats = recipe.Loop > 0;
        float[] dry = Play(recipe, 1, 0, Rate, take);
        var sound = new float[repeats ? Samples(recipe.Loop) : dry.Length + Samples(Space.Tail(recipe))];
        AddAround(sound, 0, dry, 1);
        Space.Apply(recipe, [sound], repeats);
        Loudness.LevelEffect(sound, recipe.Level - (take > 0 ? recipe.Fainter : 0));
        return [repeats ? sound : Trim(sound)];
    }

    /// <summary>Plays a recipe's layers as a note <paramref name="ratio"/> times as high as written, held for some seconds.</summary>
    /// <param name="touch">Struck harder it is brighter, below 1 duller.</param>
    public static float[] Play(Recipe recipe, float ratio, float length, float rate, int take = 0, float touch = 1)
    {
        List<(int Start, float[] Samples, float Gain)> notes = [];
        foreach (var (number, layer) in recipe.Layers.Index())
        {
            float held = layer.Length > 0 ? layer.Length : length;
            var (speed, gain) = Vary(layer, number, take);
            // a slower sample rate makes a whole sound shorter and higher, as a smaller creature is
            float own = rate / (layer.Speed * speed);
            foreach (var (i, pitch) in layer.Pitch.Index())
                notes.Add(((int)((layer.At + i * layer.Step) * rate), layer.Source == null
                    ? Voice.Play(layer, pitch, ratio, held, own, seed: 31 * number + i, touch)
                    : Play(layer.Source, ratio * pitch.At(0) / Notes.Middle, held, own, take, touch), layer.Gain * gain));
        }
        var output = new float[notes.Max(note => note.Start + note.Samples.Length) + 1];
        foreach (var (start, samples, gain) in notes)
            AddAround(output, start, samples, gain);
        return output;
    }

    /// <summary>
    /// Later takes are mixed anew, and what has no pitch of its own is also higher and shorter: a note would leave the key.
    /// What drops in pitch is a blow's weight, and stays.
    /// </summary>
    static (float Speed, float Gain) Vary(Layer layer, int number, int take) => take == 0 || layer.Drop > 0 || layer.Source != null
        ? (1, 1) : (layer.IsTuned ? 1 : 1 + 0.07f * take, 1 + 0.3f * MathF.Sin(2.4f * number + 4.1f * take));

    /// <summary>Adds samples to a sound. What passes its end comes in at its beginning, so that a loop has no seam.</summary>
    public static void AddAround(float[] sound, int at, ReadOnlySpan<float> samples, float gain)
    {
        for (at %= sound.Length; samples.Length > 0; at = 0)
        {
            int count = Math.Min(samples.Length, sound.Length - at), i = 0;
            for (; i + Vector<float>.Count <= count; i += Vector<float>.Count)
                (new Vector<float>(sound, at + i) + new Vector<float>(samples[i..]) * gain).CopyTo(sound, at + i);
            for (; i < count; i++)
                sound[at + i] += samples[i] * gain;
            samples = samples[count..];
        }
    }

    static float[] Trim(float[] sound)
    {
        int end = Array.FindLastIndex(sound, x => Math.Abs(x) > 0.001f) + 1;
        int fade = Math.Min(end, 300);
        for (int i = 0; i < fade; i++)
            sound[end - 1 - i] *= i / (float)fade;
        return sound[..end];
    }
}
