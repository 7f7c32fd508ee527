using Content.Sounds;
using Desktop;
using Engine;

namespace Tests.Journeys;

/// <summary>
/// Records all sounds of the game to a WAV file, mixed as the speaker does, and measures their loudness.
/// </summary>
sealed class Recording : IDisposable
{
    sealed class Voice
    {
        public int Starts;
        /// <summary>The index of the next sample.</summary>
        public double Position;
    }

    /// <summary>The volume on either side of a sound that is panned to the centre, as the speaker plays it.</summary>
    const float CentreGain = 0.6875f;

    /// <summary>Shorter silences, in seconds, are not reported.</summary>
    const float MinSilence = 0.7f;

    /// <summary>Below this power it is silent.</summary>
    const float SilencePower = 1e-7f;

    /// <summary>The bytes before the samples in a WAV file.</summary>
    const int HeaderLength = 44;

    readonly Dictionary<AudioSource, Voice> voices = [];

    /// <summary>The mixed samples since the last measurement, left and right alternating.</summary>
    readonly List<float> samples = [];

    readonly BinaryWriter file;
    double time;

    public Recording(string path)
    {
        file = new(File.Create(path));
        file.Write(new byte[HeaderLength]);
    }

    /// <summary>Records what is playing for the given number of seconds.</summary>
    public void Record(float seconds)
    {
        int start = (int)(time * Synth.Rate);
        time += seconds;
        var frame = new float[2 * ((int)(time * Synth.Rate) - start)];
        foreach (var source in AudioSource.All)
            if (source.IsPlaying) Mix(source, frame);
        MasterLimiter.Process(frame);
        samples.AddRange(frame);
    }

    void Mix(AudioSource source, float[] frame)
    {
        if (!voices.TryGetValue(source, out var voice) || voice.Starts != source.Starts)
        {
            double position = source.Loop ? source.Position * Synth.Rate : 0;
            voices[source] = voice = new() { Starts = source.Starts, Position = position };
        }
        float volume = CentreGain * source.Volume * source.DuckingGain;
        float[][] clip = SoundAudit.GetClip(source.Clip);
        int length = clip[0].Length;
        for (int i = 0; i < frame.Length && (source.Loop || voice.Position < length); i++)
        {
            frame[i] += volume * clip[i % 2][(int)voice.Position % length];
            if (i % 2 == 1) voice.Position += source.Pitch;
        }
    }

    /// <summary>
    /// Writes what was recorded since the last call to the file. Returns its length, loudness, peak and silences.
    /// </summary>
    public string Measure()
    {
        float peak = 0;
        foreach (float sample in samples)
        {
            peak = Math.Max(peak, Math.Abs(sample));
            file.Write((short)(short.MaxValue * sample));
        }
        int seconds = samples.Count / 2 / Synth.Rate;
        float peakLevel = 20 * MathF.Log10(peak + 1e-6f);
        string result = $"{seconds,4} s {MeasureLoudness(),6:0.0} LUFS, peak {peakLevel,5:0.0} dB{FindSilences()}";
        samples.Clear();
        return result;
    }

    /// <summary>Returns the loudness in LUFS as in broadcasting: pauses and quiet parts do not count.</summary>
    double MeasureLoudness()
    {
        var audible = Powers(seconds: 0.4f)
            .Where(static power => power > SilencePower)
            .DefaultIfEmpty(SilencePower)
            .ToList();
        double average = audible.Average();
        return -0.7 + 10 * Math.Log10(audible.Where(power => power > average / 10).Average());
    }

    string FindSilences()
    {
        const float Step = 0.1f;
        string result = "";
        int start = 0;
        foreach (var (i, power) in Powers(Step).Append(1).Index()) // the last one ends a silence at the end
        {
            if (power < SilencePower) continue;
            if ((i - start) * Step > MinSilence) result += $", silent from {start * Step:0.0} to {i * Step:0.0} s";
            start = i + 1;
        }
        return result;
    }

    /// <summary>Returns the average power, as perceived by the ear, of each section of the given length.</summary>
    IEnumerable<double> Powers(float seconds)
    {
        float[] Channel(int channel) => Loudness.WeightFrequencies([.. samples.Where((_, i) => i % 2 == channel)]);
        return Channel(0)
            .Zip(Channel(1), static (left, right) => (double)left * left + right * right)
            .Chunk(Synth.SampleCount(seconds))
            .Select(static section => section.Average());
    }

    public void Dispose()
    {
        int length = (int)file.BaseStream.Length - HeaderLength;
        file.Seek(0, SeekOrigin.Begin);
        file.Write("RIFF"u8);
        file.Write(length + HeaderLength - 8);
        file.Write("WAVEfmt "u8);
        file.Write(16); // bytes of this section
        file.Write((short)1); // PCM
        file.Write((short)2); // channels
        file.Write(Synth.Rate);
        file.Write(4 * Synth.Rate); // bytes per second
        file.Write((short)4); // bytes per sample of both channels
        file.Write((short)16); // bits per sample
        file.Write("data"u8);
        file.Write(length);
        file.Dispose();
    }
}
