namespace Content.Sounds;

/// <summary>Plays a score. Equal notes are drawn once and laid down wherever they come.</summary>
static class Band
{
    record struct Note(string Name, Chord Chord, float Start, float Length, float Gain);

    public static float[] Play(Score score, int rate)
    {
        var output = new float[(int)(score.Length * rate)];
        Dictionary<(Recipe, float, float), float[]> drawn = [];
        float start = 0;
        foreach (Part part in score.Order)
        {
            foreach (Track track in score.Always.Tracks.Concat(part.Tracks))
                foreach (Note note in Notes(score, part, track))
                {
                    float ratio = Frequency(note.Name, note.Chord) / Sounds.Notes.Middle;
                    var key = (track.Instrument, ratio, note.Length);
                    if (!drawn.TryGetValue(key, out float[]? samples))
                        drawn[key] = samples = Synth.Play(track.Instrument, ratio, note.Length, rate);
                    float gain = note.Gain * score.Mix.GetValueOrDefault(track.Instrument.Name, 1);
                    int at = (int)((start + note.Start) * rate);
                    for (int i = 0; i < samples.Length; i++)
                        output[(at + i) % output.Length] += samples[i] * gain;
                }
            start += part.Chords.Count * score.Bar;
        }
        return output;
    }

    static List<Note> Notes(Score score, Part part, Track track)
    {
        List<Note> notes = [];
        for (int bar = 0; bar < part.Chords.Count; bar++)
        {
            string[] names = track.Bars[bar % track.Bars.Count];
            float slot = score.Bar / names.Length;
            for (int i = 0; i < names.Length; i++)
            {
                float late = names.Length % 8 == 0 && i % 2 == 1 ? score.Swing * slot : 0;
                if (names[i] == "-" && notes.Count > 0)
                    notes[^1] = notes[^1] with { Length = notes[^1].Length + slot };
                else if (names[i] is not ("." or "-"))
                    foreach (string name in names[i].Split('+'))
                        notes.Add(new(name, part.Chords[bar], bar * score.Bar + i * slot + late, slot, i == 0 ? 1 : i % 2 == 0 ? 0.85f : 0.7f));
            }
        }
        return notes;
    }

    /// <summary>"x" is the instrument as written, a number a step of the bar's chord, anything else a note.</summary>
    public static float Frequency(string name, Chord chord) =>
        name == "x" ? Sounds.Notes.Middle
        : int.TryParse(name, out int step) && step > 0 ? chord.Frequency(step)
        : Sounds.Notes.Frequency(name) ?? 0;
}
