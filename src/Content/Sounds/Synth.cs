namespace Content.Sounds;

/// <summary>Turns a recipe into samples.</summary>
public static class Synth
{
    public const int EffectRate = 22050, MusicRate = 32000;

    public static int Rate(Recipe recipe) => recipe.Score == null ? EffectRate : MusicRate;

    public static float[] Render(Recipe recipe)
    {
        int rate = Rate(recipe);
        float loop = recipe.Score?.Length ?? recipe.Loop;
        float[] sound = recipe.Score == null ? Play(recipe, 1, 0, rate) : Band.Play(recipe.Score, rate);
        sound = loop > 0 ? Fold(sound, (int)(loop * rate)) : [.. sound, .. new float[(int)(Tail(recipe) * rate)]];
        Space.Apply(recipe, sound, rate, loop > 0);
        Loudness.Level(sound, rate, recipe.Level, recipe.Score != null);
        return loop > 0 ? sound : Trim(sound);
    }

    /// <summary>Plays a recipe's layers as a note <paramref name="ratio"/> times as high as written, held for some seconds.</summary>
    public static float[] Play(Recipe recipe, float ratio, float length, float rate)
    {
        var output = new float[(int)(Duration(recipe, length) * rate) + 1];
        foreach (Layer layer in recipe.Layers)
            for (int i = 0; i < layer.Pitch.Length; i++)
            {
                Curve pitch = layer.Pitch[i];
                float held = layer.Length > 0 ? layer.Length : length;
                // a slower sample rate makes a whole sound shorter and higher, as a smaller creature is
                float[] note = layer.Source == null
                    ? Voice.Play(layer, pitch, ratio, held, rate)
                    : Play(layer.Source, ratio * pitch.At(0) / Notes.Middle, held, rate / layer.Speed);
                int start = (int)((layer.At + i * layer.Step) * rate);
                for (int n = 0; n < note.Length && start + n < output.Length; n++)
                    output[start + n] += note[n] * layer.Gain;
            }
        return output;
    }

    static float Duration(Recipe recipe, float length) => recipe.Layers.Max(layer =>
    {
        float held = layer.Length > 0 ? layer.Length : length;
        float note = layer.Source == null ? layer.Duration(held) : Duration(layer.Source, held) / layer.Speed;
        return layer.At + (layer.Pitch.Length - 1) * layer.Step + note;
    });

    static float Tail(Recipe recipe) =>
        (recipe.Echo.Gain > 0 ? recipe.Echo.Time * MathF.Log(0.01f) / MathF.Log(recipe.Echo.Gain) : 0) + (recipe.Room > 0 ? 0.9f : 0);

    /// <summary>Lays what rings on after the end over the beginning, so that the sound repeats without a seam.</summary>
    static float[] Fold(float[] sound, int length)
    {
        var output = new float[length];
        for (int i = 0; i < sound.Length; i++)
            output[i % length] += sound[i];
        return output;
    }

    static float[] Trim(float[] sound)
    {
        int end = Array.FindLastIndex(sound, x => Math.Abs(x) > 0.002f) + 1;
        int fade = Math.Min(end, 200);
        for (int i = 0; i < fade; i++)
            sound[end - 1 - i] *= i / (float)fade;
        return sound[..end];
    }
}
