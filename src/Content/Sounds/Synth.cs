using System.Numerics;

namespace Content.Sounds;

/// <summary>Renders recipes to samples.</summary>
public static class Synth
{
    /// <summary>Samples per second.</summary>
    public const int Rate = 32000;

    /// <summary>Returns the number of samples in the given seconds.</summary>
    public static int SampleCount(float seconds) => (int)(seconds * Rate);

    /// <summary>Renders a recipe: one channel for an effect, two for music.</summary>
    /// <param name="take">0 for the sound as written, higher numbers for variations. Music has none.</param>
    public static float[][] Render(Recipe recipe, int take = 0)
    {
        if (recipe.Score is { } score)
        {
            float[][] music = new Sequencer(score).Render();
            Reverb.Apply(recipe, music, repeats: true);
            Loudness.LevelMusic(music, recipe.Level);
            return music;
        }
        bool repeats = recipe.Loop > 0;
        float[] dry = RenderNote(recipe, ratio: 1, length: 0, Rate, take);
        var sound = new float[repeats
            ? SampleCount(recipe.Loop)
            : dry.Length + SampleCount(Reverb.TailSeconds(recipe))];
        MixLooped(sound, 0, dry, 1);
        Reverb.Apply(recipe, [sound], repeats);
        Loudness.LevelEffect(sound, recipe.Level - (take > 0 ? recipe.TakeAttenuation : 0));
        return [repeats ? sound : Trim(sound)];
    }

    /// <summary>Renders a recipe's layers as one note.</summary>
    /// <param name="ratio">The frequency of the note relative to the recipe as written.</param>
    /// <param name="length">Seconds for which the note is held; layers may have a length of their own.</param>
    /// <param name="velocity">The strength of the stroke: above 1 the note is brighter, below 1 duller.</param>
    public static float[] RenderNote(
        Recipe recipe, float ratio, float length, float rate, int take = 0, float velocity = 1)
    {
        List<(int Start, float[] Samples, float Gain)> notes = [];
        foreach (var (number, layer) in recipe.Layers.Index())
        {
            float noteLength = layer.Length > 0 ? layer.Length : length;
            var (speed, gain) = Vary(layer, number, take);
            // rendered at a lower sample rate, the whole sound is shorter and higher, like that of a smaller creature
            float sampleRate = rate / (layer.Speed * speed);
            foreach (var (i, pitch) in layer.Pitch.Index())
            {
                float[] samples = layer.Source == null
                    ? Voice.RenderNote(layer, pitch, ratio, noteLength, sampleRate, seed: 31 * number + i, velocity)
                    : RenderNote(layer.Source, ratio * pitch.At(0) / Notes.MiddleC,
                        noteLength, sampleRate, take, velocity);
                notes.Add(((int)((layer.Start + i * layer.NoteInterval) * rate), samples, layer.Gain * gain));
            }
        }
        // + 1, because MixLooped cannot mix into an empty sound
        var output = new float[notes.Max(note => note.Start + note.Samples.Length) + 1];
        foreach (var (start, samples, gain) in notes)
            MixLooped(output, start, samples, gain);
        return output;
    }

    /// <summary>
    /// Returns how speed and gain of a layer differ in a take. Only layers without a pitch change their speed; tuned
    /// ones would leave the key. A layer that drops in pitch gives a hit its weight and never varies. One that plays
    /// another recipe leaves the variation to that recipe's layers.
    /// </summary>
    static (float Speed, float Gain) Vary(Layer layer, int number, int take)
    {
        if (take == 0 || layer.PitchDrop > 0 || layer.Source != null) return (1, 1);
        float speed = layer.IsTuned ? 1 : 1 + 0.07f * take;
        float gain = 1 + 0.3f * MathF.Sin(2.4f * number + 4.1f * take);
        return (speed, gain);
    }

    /// <summary>Mixes samples into a sound. Those beyond its end wrap to its start, for seamless loops.</summary>
    public static void MixLooped(float[] sound, int start, ReadOnlySpan<float> samples, float gain)
    {
        for (start %= sound.Length; samples.Length > 0; start = 0)
        {
            int count = Math.Min(samples.Length, sound.Length - start), i = 0;
            for (; i + Vector<float>.Count <= count; i += Vector<float>.Count)
                (new Vector<float>(sound, start + i) + new Vector<float>(samples[i..]) * gain)
                    .CopyTo(sound, start + i);
            for (; i < count; i++)
                sound[start + i] += samples[i] * gain;
            samples = samples[count..];
        }
    }

    /// <summary>Cuts off the silence at the end, and fades out the last samples before it.</summary>
    static float[] Trim(float[] sound)
    {
        int end = Array.FindLastIndex(sound, x => Math.Abs(x) > 0.001f) + 1;
        int fade = Math.Min(end, 300);
        for (int i = 0; i < fade; i++)
            sound[end - 1 - i] *= i / (float)fade;
        return sound[..end];
    }
}
