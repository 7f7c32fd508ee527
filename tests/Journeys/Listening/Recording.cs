using Content.Sounds;
using Desktop;
using Engine;

namespace Tests.Journeys;

/// <summary>Mixes the stage's sources as the speaker does, and measures what comes out.</summary>
sealed class Recording : IDisposable
{
    sealed class Voice
    {
        public int Starts;
        public double Place;
    }

    /// <summary>What the speaker leaves of a sound that is neither left nor right.</summary>
    const float InTheMiddle = 0.6875f;

    /// <summary>Seconds of silence that are noticed, and the power below which it is silent.</summary>
    const float Hole = 0.7f, Silence = 1e-7f;

    const int HeadLength = 44;

    readonly Dictionary<AudioSource, Voice> voices = [];
    readonly List<float> sound = [];
    readonly BinaryWriter file;
    double time;

    public Recording(string path)
    {
        file = new(File.Create(path));
        file.Write(new byte[HeadLength]);
    }

    public void Listen(float seconds)
    {
        int from = (int)(time * Synth.Rate);
        time += seconds;
        var frame = new float[2 * ((int)(time * Synth.Rate) - from)];
        foreach (var source in AudioSource.All)
            if (source.IsPlaying) Mix(source, frame);
        MasterLimiter.Process(frame);
        sound.AddRange(frame);
    }

    void Mix(AudioSource source, float[] frame)
    {
        if (!voices.TryGetValue(source, out var voice) || voice.Starts != source.Starts)
            voices[source] = voice = new() { Starts = source.Starts, Place = source.Loop ? source.Position * Synth.Rate : 0 };
        float volume = InTheMiddle * source.Volume * source.DuckingGain;
        float[][] clip = Ear.Clip(source.Clip);
        int length = clip[0].Length;
        for (int i = 0; i < frame.Length && (source.Loop || voice.Place < length); i++)
        {
            frame[i] += volume * clip[i % 2][(int)voice.Place % length];
            if (i % 2 == 1) voice.Place += source.Pitch;
        }
    }

    /// <summary>Writes down what has been heard since the last time, and tells how loud it was and where there was nothing.</summary>
    public string Measure()
    {
        float peak = 0;
        foreach (float sample in sound)
        {
            peak = Math.Max(peak, Math.Abs(sample));
            file.Write((short)(short.MaxValue * sample));
        }
        string told =
            $"{sound.Count / 2 / Synth.Rate,4} s {Loudness(),6:0.0} LUFS, peak {20 * MathF.Log10(peak + 1e-6f),5:0.0} dB{Holes()}";
        sound.Clear();
        return told;
    }

    /// <summary>As broadcasters measure it: without the pauses.</summary>
    double Loudness()
    {
        var loud = Powers(seconds: 0.4f).Where(static power => power > Silence).DefaultIfEmpty(Silence).ToList();
        double usual = loud.Average();
        return -0.7 + 10 * Math.Log10(loud.Where(power => power > usual / 10).Average());
    }

    string Holes()
    {
        const float Step = 0.1f;
        var told = "";
        var since = 0;
        foreach (var (i, power) in Powers(Step).Append(1).Index())
        {
            if (power < Silence) continue;
            if ((i - since) * Step > Hole) told += $", silent from {since * Step:0.0} to {i * Step:0.0} s";
            since = i + 1;
        }
        return told;
    }

    IEnumerable<double> Powers(float seconds)
    {
        float[] Side(int side) => Content.Sounds.Loudness.Weigh([.. sound.Where((_, i) => i % 2 == side)]);
        return Side(0)
            .Zip(Side(1), static (left, right) => (double)left * left + right * right)
            .Chunk(Synth.Samples(seconds))
            .Select(static part => part.Average());
    }

    public void Dispose()
    {
        int length = (int)file.BaseStream.Length - HeadLength;
        file.Seek(0, SeekOrigin.Begin);
        file.Write("RIFF"u8);
        file.Write(length + HeadLength - 8);
        file.Write("WAVEfmt "u8);
        foreach (int number in (int[])[16, 2 << 16 | 1, Synth.Rate, 4 * Synth.Rate, 16 << 16 | 4]) file.Write(number);
        file.Write("data"u8);
        file.Write(length);
        file.Dispose();
    }
}
