namespace Content.Sounds;

/// <summary>
/// Plays a score, every track as loud as its level says, by players rather than machines: now and then late, never twice equally
/// strong, brighter where they strike harder. Equal notes are drawn once and laid down wherever they come.
/// </summary>
sealed class Band(Score score)
{
    record struct Note(float Frequency, float Start, float Length, float Gain, float Touch);

    const int BarsOfSoundCheck = 2;

    /// <summary>
    /// Seconds that a note may come late, the share by which its strength strays, and seconds between the strings of a
    /// chord.
    /// </summary>
    const float Late = 0.012f, Stray = 0.15f, Strum = 0.014f;

    /// <summary>Seconds by which a sound from one side reaches the other ear later.</summary>
    const float FartherEar = 0.0007f;

    readonly Dictionary<(Recipe, float, float, float), float[]> drawn = [];
    readonly Dictionary<Track, float> gains = [];

    /// <summary>The left and the right channel; what rings on after the end lies over the beginning.</summary>
    public float[][] Play()
    {
        float[] left = new float[Synth.Samples(score.Length)];
        float[] right = new float[left.Length];
        float start = 0;
        foreach (Part part in score.Order)
        {
            foreach (Track track in part.Tracks)
            {
                List<Note> notes = Notes(part, track);
                if (!gains.TryGetValue(track, out float gain))
                    gains[track] = gain = SoundCheck(track, notes);
                LayAside(left, track, notes, start, gain, track.Side);
                LayAside(right, track, notes, start, gain, -track.Side);
            }
            start += part.Chords.Count * score.Bar;
        }
        return [left, right];
    }

    /// <param name="away">How far the track stands from this ear, from -1 to 1: it comes softer and a little later there.</param>
    void LayAside(float[] channel, Track track, List<Note> notes, float start, float gain, float away)
    {
        away = Math.Max(0, away);
        Lay(channel, track.Instrument, notes, start + away * FartherEar, gain * (1 - away));
    }

    /// <summary>Listens to the first bars of a track alone, and returns the gain that brings it to its level.</summary>
    float SoundCheck(Track track, List<Note> notes)
    {
        if (notes.Count == 0)
            return 0;
        float first = notes[0].Start;
        float length = BarsOfSoundCheck * score.Bar;
        var alone = new float[Synth.Samples(length + 1)];
        Lay(alone, track.Instrument, notes.TakeWhile(note => note.Start < first + length), -first, 1);
        return Loudness.Gain(track.Level - Loudness.OfInstrument(alone));
    }

    void Lay(float[] channel, Recipe instrument, IEnumerable<Note> notes, float start, float gain)
    {
        foreach (Note note in notes)
        {
            var key = (instrument, note.Frequency, note.Length, note.Touch);
            if (!drawn.TryGetValue(key, out float[]? samples))
                drawn[key] = samples = Synth.Play(instrument, note.Frequency / Sounds.Notes.Middle, note.Length,
                    Synth.Rate, touch: note.Touch);
            Synth.AddAround(channel, Synth.Samples(start + note.Start), samples, gain * note.Gain);
        }
    }

    List<Note> Notes(Part part, Track track)
    {
        List<Note> notes = [];
        Random player = new(part.Chords.Count + track.Instrument.Name.Sum(static letter => letter));
        int held = 0; // where the notes begin that a "-" makes longer
        for (int bar = 0; bar < part.Chords.Count; bar++)
        {
            string[] names = track.Bars[bar % track.Bars.Count];
            float slot = score.Bar / names.Length;
            for (int i = 0; i < names.Length; i++)
            {
                if (names[i] == "-")
                {
                    for (int n = held; n < notes.Count; n++)
                        notes[n] = notes[n] with { Length = notes[n].Length + slot };
                    continue;
                }
                held = notes.Count;
                if (names[i] == ".")
                    continue;
                float late = names.Length % 8 == 0 && i % 2 == 1 ? score.Swing * slot : 0;
                float stress = (i == 0 ? 1 : i % 2 == 0 ? 0.9f : 0.8f) * (names[i] == "o" ? 0.5f : 1);
                late += Late * player.NextSingle();
                stress *= 1 + Stray * (2 * player.NextSingle() - 1);
                float touch = stress > 0.92f ? 1.25f : stress > 0.7f ? 1 : 0.8f;
                foreach (var (n, frequency) in part.Chords[bar].Frequencies(names[i]).Index())
                    notes.Add(new(Sounds.Notes.Up(frequency, 12 * track.Octave),
                        bar * score.Bar + i * slot + late + (track.Instrument.IsPlucked ? Strum * n : 0), slot, stress, touch));
            }
        }
        return notes;
    }
}
