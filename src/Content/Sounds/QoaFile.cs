using System.Buffers.Binary;

namespace Content.Sounds;

/// <summary>
/// Sound files in the "quite OK audio format" (qoaformat.org), which take a fifth of plain ones: 20 samples in 64 bits, each as
/// what it differs by from a prediction that learns from those before it.
/// </summary>
static class QoaFile
{
    const int InSlice = 20, SlicesInFrame = 256, Scales = 16;

    static readonly int[] scales = [.. Enumerable.Range(1, Scales).Select(static scale => (int)Math.Round(Math.Pow(scale, 2.75)))];
    static readonly int[] reciprocals = [.. scales.Select(static scale => (65536 + scale - 1) / scale)];

    /// <summary>Which of the eight steps stands for a difference of -8 to 8 scales.</summary>
    static readonly int[] steps = [7, 7, 7, 5, 5, 3, 3, 1, 0, 0, 2, 2, 4, 4, 6, 6, 6];

    static readonly int[][] differences = [.. scales.Select(static scale =>
        new[] { 0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7 }
            .Select(step => (int)Math.Round(scale * step, MidpointRounding.AwayFromZero))
            .ToArray())];

    /// <summary>Guesses the next sample from the last four.</summary>
    struct Prediction()
    {
        public int H0, H1, H2, H3, W0, W1, W2 = -(1 << 13), W3 = 1 << 14;

        public readonly int Next => (H0 * W0 + H1 * W1 + H2 * W2 + H3 * W3) >> 13;

        public void Learn(int sample, int difference)
        {
            int delta = difference >> 4;
            W0 += H0 < 0 ? -delta : delta;
            W1 += H1 < 0 ? -delta : delta;
            W2 += H2 < 0 ? -delta : delta;
            W3 += H3 < 0 ? -delta : delta;
            H0 = H1;
            H1 = H2;
            H2 = H3;
            H3 = sample;
        }

        /// <summary>Weights that have grown large would soon overflow.</summary>
        public readonly long Unrest => Math.Max(0, ((long)W0 * W0 + (long)W1 * W1 + (long)W2 * W2 + (long)W3 * W3 >> 18) - 0x8FF);
    }

    static int Clip(int sample) => Math.Clamp(sample, short.MinValue, short.MaxValue);

    /// <summary>The difference in scales, rounded away from zero.</summary>
    static int InScales(int difference, int scale)
    {
        int rounded = (int)((long)difference * reciprocals[scale] + (1 << 15) >> 16);
        return rounded + Math.Sign(difference) - Math.Sign(rounded);
    }

    public static void Write(string path, float[][] channels)
    {
        var samples = Array.ConvertAll(channels,
            static channel => Array.ConvertAll(channel, static sample => (short)MathF.Round(sample * short.MaxValue)));
        var predictions = Array.ConvertAll(channels, static _ => new Prediction());
        var scale = new int[channels.Length];

        // a build that is broken off leaves no half file that would count as new
        string draft = path + ".part";
        using (BinaryWriter file = new(File.Create(draft)))
        {
            int length = samples[0].Length;
            file.Write("qoaf"u8);
            file.Write(BinaryPrimitives.ReverseEndianness(length));
            for (int start = 0; start < length; start += SlicesInFrame * InSlice)
            {
                int count = Math.Min(SlicesInFrame * InSlice, length - start);
                int slices = (count + InSlice - 1) / InSlice;
                Put((ulong)channels.Length << 56 | (ulong)Synth.Rate << 32 | (ulong)count << 16
                    | (uint)(8 + channels.Length * (16 + 8 * slices)));
                foreach (var p in predictions)
                {
                    Put(Four(p.H0, p.H1, p.H2, p.H3));
                    Put(Four(p.W0, p.W1, p.W2, p.W3));
                }
                for (int at = start; at < start + count; at += InSlice)
                    for (int i = 0; i < channels.Length; i++)
                        Put(Slice(samples[i].AsSpan(at, Math.Min(InSlice, start + count - at)), ref predictions[i], ref scale[i]));
            }
            void Put(ulong word) => file.Write(BinaryPrimitives.ReverseEndianness(word));
        }
        File.Move(draft, path, overwrite: true);
    }

    static ulong Four(int a, int b, int c, int d) => (ulong)(ushort)a << 48 | (ulong)(ushort)b << 32 | (ulong)(ushort)c << 16 | (ushort)d;

    /// <summary>Tries all scales, the last one first, and takes the one that comes nearest to the samples.</summary>
    static ulong Slice(ReadOnlySpan<short> samples, ref Prediction prediction, ref int lastScale)
    {
        var best = long.MaxValue;
        var bestWord = 0ul;
        var bestPrediction = prediction;
        var bestScale = 0;
        for (int i = 0; i < Scales; i++)
        {
            int scale = (lastScale + i) % Scales;
            var error = 0L;
            var word = (ulong)scale;
            var trial = prediction;
            foreach (short sample in samples)
            {
                int guess = trial.Next;
                int step = steps[Math.Clamp(InScales(sample - guess, scale), -8, 8) + 8];
                int difference = differences[scale][step];
                int heard = Clip(guess + difference);
                error += (long)(sample - heard) * (sample - heard) + trial.Unrest * trial.Unrest;
                if (error > best) break;
                trial.Learn(heard, difference);
                word = word << 3 | (uint)step;
            }
            if (error < best)
            {
                best = error;
                bestWord = word;
                bestPrediction = trial;
                bestScale = scale;
            }
        }
        prediction = bestPrediction;
        lastScale = bestScale;
        return bestWord << 3 * (InSlice - samples.Length);
    }

    /// <summary>A channel of a file, as it will be heard. One that it lacks is the first.</summary>
    public static float[] Read(string path, int channel = 0)
    {
        ReadOnlySpan<byte> file = File.ReadAllBytes(path);
        var sound = new float[BinaryPrimitives.ReadInt32BigEndian(file[4..])];
        int channels = file[8], at = 8;
        if (channel >= channels) channel = 0;
        for (int done = 0; done < sound.Length;)
        {
            int count = BinaryPrimitives.ReadUInt16BigEndian(file[(at + 4)..]);
            var state = file[(at + 8 + 16 * channel)..];
            Prediction prediction = new()
            {
                H0 = Value(state, 0), H1 = Value(state, 1), H2 = Value(state, 2), H3 = Value(state, 3),
                W0 = Value(state, 4), W1 = Value(state, 5), W2 = Value(state, 6), W3 = Value(state, 7),
            };
            at += 8 + 16 * channels;
            for (int end = done + count; done < end; at += 8 * channels)
            {
                ulong word = BinaryPrimitives.ReadUInt64BigEndian(file[(at + 8 * channel)..]);
                int scale = (int)(word >> 60);
                for (int i = 0; i < InSlice && done < end; i++, done++)
                {
                    int difference = differences[scale][word >> 57 - 3 * i & 7];
                    int heard = Clip(prediction.Next + difference);
                    prediction.Learn(heard, difference);
                    sound[done] = heard / (float)short.MaxValue;
                }
            }
        }
        return sound;

        static int Value(ReadOnlySpan<byte> state, int place) => BinaryPrimitives.ReadInt16BigEndian(state[(2 * place)..]);
    }
}
