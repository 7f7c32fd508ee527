namespace Content.Sounds;

/// <summary>
/// Renders a score with every track at its level. Notes vary as if played by people: each starts slightly late, its
/// strength varies, and stronger ones sound brighter. Identical notes are synthesised once and mixed in wherever they
/// occur.
/// </summary>
sealed class Sequencer(Score score)
{
    record struct Note(float Frequency, float Start, float Length, float Gain, float Velocity);

    const int MeasuredBars = 2;

    /// <summary>
    /// The longest delay of a note in seconds, the fraction by which its strength varies, and the seconds between the
    /// strings of a chord.
    /// </summary>
    const float MaxDelay = 0.012f, StrengthVariation = 0.15f, StrumInterval = 0.014f;

    /// <summary>Seconds by which a sound from one side reaches the opposite ear later.</summary>
    const float OppositeEarDelay = 0.0007f;

    readonly Dictionary<(Recipe, float, float, float), float[]> renderedNotes = [];
    readonly Dictionary<Track, float> gains = [];

    /// <summary>Returns the left and right channels. Notes that ring past the end continue at the beginning.</summary>
    public float[][] Render()
    {
        float[] left = new float[Synth.SampleCount(score.Seconds)];
        float[] right = new float[left.Length];
        float start = 0;
        foreach (Part part in score.Order)
        {
            foreach (Track track in part.Tracks)
            {
                List<Note> notes = CreateNotes(part, track);
                if (!gains.TryGetValue(track, out float gain))
                    gains[track] = gain = MeasureGain(track, notes);
                MixPanned(left, track, notes, start, gain, track.Pan);
                MixPanned(right, track, notes, start, gain, -track.Pan);
            }
            start += part.Chords.Count * score.BarSeconds;
        }
        return [left, right];
    }

    /// <param name="away">
    /// How far the track is on the other side, from -1 to 1. Above 0 it is quieter in this channel and slightly
    /// delayed.
    /// </param>
    void MixPanned(float[] channel, Track track, List<Note> notes, float start, float gain, float away)
    {
        away = Math.Max(0, away);
        Mix(channel, track.Instrument, notes, start + away * OppositeEarDelay, gain * (1 - away));
    }

    /// <summary>Measures the first bars of a track and returns the gain that brings it to its level.</summary>
    float MeasureGain(Track track, List<Note> notes)
    {
        if (notes.Count == 0)
            return 0;
        float first = notes[0].Start;
        float length = MeasuredBars * score.BarSeconds;
        var solo = new float[Synth.SampleCount(length + 1)];
        Mix(solo, track.Instrument, notes.TakeWhile(note => note.Start < first + length), -first, 1);
        return Loudness.Gain(track.Level - Loudness.OfInstrument(solo));
    }

    void Mix(float[] channel, Recipe instrument, IEnumerable<Note> notes, float start, float gain)
    {
        foreach (Note note in notes)
        {
            var key = (instrument, note.Frequency, note.Length, note.Velocity);
            if (!renderedNotes.TryGetValue(key, out float[]? samples))
                renderedNotes[key] = samples = Synth.RenderNote(instrument, note.Frequency / Notes.MiddleC,
                    note.Length, Synth.Rate, velocity: note.Velocity);
            Synth.MixLooped(channel, Synth.SampleCount(start + note.Start), samples, gain * note.Gain);
        }
    }

    List<Note> CreateNotes(Part part, Track track)
    {
        List<Note> notes = [];
        // unlike a hash code of the name, this seed is the same in every build
        Random random = new(part.Chords.Count + track.Instrument.Name.Sum(static letter => letter));
        int firstHeld = 0; // index of the first note that a "-" prolongs
        for (int bar = 0; bar < part.Chords.Count; bar++)
        {
            string[] names = track.Bars[bar % track.Bars.Count];
            float noteLength = score.BarSeconds / names.Length;
            for (int i = 0; i < names.Length; i++)
            {
                if (names[i] == "-")
                {
                    for (int n = firstHeld; n < notes.Count; n++)
                        notes[n] = notes[n] with { Length = notes[n].Length + noteLength };
                    continue;
                }
                firstHeld = notes.Count;
                if (names[i] == ".")
                    continue;
                float delay = names.Length % 8 == 0 && i % 2 == 1 ? score.Swing * noteLength : 0;
                float strength = (i == 0 ? 1 : i % 2 == 0 ? 0.9f : 0.8f) * (names[i] == "o" ? 0.5f : 1);
                delay += MaxDelay * random.NextSingle();
                strength *= 1 + StrengthVariation * (2 * random.NextSingle() - 1);
                // only three values, so that notes can share their samples
                float velocity = strength > 0.92f ? 1.25f : strength > 0.7f ? 1 : 0.8f;
                float start = bar * score.BarSeconds + i * noteLength + delay;
                float strum = track.Instrument.IsPlucked ? StrumInterval : 0;
                foreach (var (n, frequency) in part.Chords[bar].Frequencies(names[i]).Index())
                    notes.Add(new(Notes.Transpose(frequency, 12 * track.Octave),
                        start + strum * n, noteLength, strength, velocity));
            }
        }
        return notes;
    }
}
