using System.Buffers.Binary;

namespace Content.Sounds;

/// <summary>
/// Writes and reads sound files in the "quite OK audio format" (qoaformat.org), a fifth of the size of uncompressed
/// ones. 20 samples take 64 bits: each is stored as its difference from a prediction that adapts to earlier samples.
/// </summary>
static class QoaFile
{
    const int SamplesPerSlice = 20, SlicesPerFrame = 256, Scales = 16;

    /// <summary>The factors for the differences of a slice, and 65536 divided by each, rounded up.</summary>
    static readonly int[] scales =
        [.. Enumerable.Range(1, Scales).Select(static scale => (int)Math.Round(Math.Pow(scale, 2.75)))];
    static readonly int[] reciprocals = [.. scales.Select(static scale => (65536 + scale - 1) / scale)];

    /// <summary>The index of the nearest of the eight steps, for differences from -8 to 8 scales.</summary>
    static readonly int[] steps = [7, 7, 7, 5, 5, 3, 3, 1, 0, 0, 2, 2, 4, 4, 6, 6, 6];

    /// <summary>For each scale, the differences between sample and prediction that a slice can store.</summary>
    static readonly int[][] differences = [.. scales.Select(static scale =>
        new[] { 0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7 }
            .Select(step => (int)Math.Round(scale * step, MidpointRounding.AwayFromZero))
            .ToArray())];

    /// <summary>Predicts the next sample from the last four.</summary>
    struct Prediction()
    {
        /// <summary>The last four samples, the latest in H3, and the weight of each in 1/8192.</summary>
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

        /// <summary>The penalty for large weights, which would soon overflow; 0 for small ones.</summary>
        public readonly long WeightPenalty =>
            Math.Max(0, (((long)W0 * W0 + (long)W1 * W1 + (long)W2 * W2 + (long)W3 * W3) >> 18) - 0x8FF);
    }

    static int Clip(int sample) => Math.Clamp(sample, short.MinValue, short.MaxValue);

    /// <summary>Converts a difference to scales, rounded away from zero.</summary>
    static int ToScales(int difference, int scale)
    {
        int rounded = (int)(((long)difference * reciprocals[scale] + (1 << 15)) >> 16);
        return rounded + Math.Sign(difference) - Math.Sign(rounded);
    }

    public static void Write(string path, float[][] channels)
    {
        var samples = Array.ConvertAll(channels,
            static channel => Array.ConvertAll(channel, static sample => (short)MathF.Round(sample * short.MaxValue)));
        var predictions = Array.ConvertAll(channels, static _ => new Prediction());
        var scale = new int[channels.Length];

        // written to a temporary file: an interrupted build must not leave an incomplete one that counts as up to date
        string temporaryPath = path + ".part";
        using (BinaryWriter file = new(File.Create(temporaryPath)))
        {
            int length = samples[0].Length;
            file.Write("qoaf"u8);
            file.Write(BinaryPrimitives.ReverseEndianness(length));
            for (int start = 0; start < length; start += SlicesPerFrame * SamplesPerSlice)
            {
                int count = Math.Min(SlicesPerFrame * SamplesPerSlice, length - start);
                int slices = (count + SamplesPerSlice - 1) / SamplesPerSlice;
                // the head of a frame: channels, sample rate, samples of each channel, and its length in bytes
                WriteWord((ulong)channels.Length << 56 | (ulong)Synth.Rate << 32 | (ulong)count << 16
                    | (uint)(8 + channels.Length * (16 + 8 * slices)));
                foreach (var p in predictions)
                {
                    WriteWord(Pack(p.H0, p.H1, p.H2, p.H3));
                    WriteWord(Pack(p.W0, p.W1, p.W2, p.W3));
                }
                for (int offset = start; offset < start + count; offset += SamplesPerSlice)
                {
                    int sliceLength = Math.Min(SamplesPerSlice, start + count - offset);
                    for (int i = 0; i < channels.Length; i++)
                        WriteWord(EncodeSlice(
                            samples[i].AsSpan(offset, sliceLength), ref predictions[i], ref scale[i]));
                }
            }
            void WriteWord(ulong word) => file.Write(BinaryPrimitives.ReverseEndianness(word));
        }
        File.Move(temporaryPath, path, overwrite: true);
    }

    static ulong Pack(int a, int b, int c, int d) =>
        (ulong)(ushort)a << 48 | (ulong)(ushort)b << 32 | (ulong)(ushort)c << 16 | (ushort)d;

    /// <summary>Encodes up to 20 samples with the most accurate scale, trying the previous one first.</summary>
    static ulong EncodeSlice(ReadOnlySpan<short> samples, ref Prediction prediction, ref int lastScale)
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
                int predicted = trial.Next;
                int step = steps[Math.Clamp(ToScales(sample - predicted, scale), -8, 8) + 8];
                int difference = differences[scale][step];
                int decoded = Clip(predicted + difference);
                error += (long)(sample - decoded) * (sample - decoded) + trial.WeightPenalty * trial.WeightPenalty;
                if (error > best) break;
                trial.Learn(decoded, difference);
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
        return bestWord << 3 * (SamplesPerSlice - samples.Length);
    }

    /// <summary>Decodes a channel of a file; the first one if the file does not have the given channel.</summary>
    public static float[] Read(string path, int channel = 0)
    {
        ReadOnlySpan<byte> file = File.ReadAllBytes(path);
        var sound = new float[BinaryPrimitives.ReadInt32BigEndian(file[4..])];
        int channels = file[8], offset = 8;
        if (channel >= channels) channel = 0;
        for (int position = 0; position < sound.Length;)
        {
            int count = BinaryPrimitives.ReadUInt16BigEndian(file[(offset + 4)..]);
            var state = file[(offset + 8 + 16 * channel)..];
            Prediction prediction = new()
            {
                H0 = Value(state, 0), H1 = Value(state, 1), H2 = Value(state, 2), H3 = Value(state, 3),
                W0 = Value(state, 4), W1 = Value(state, 5), W2 = Value(state, 6), W3 = Value(state, 7),
            };
            offset += 8 + 16 * channels;
            for (int end = position + count; position < end; offset += 8 * channels)
            {
                ulong word = BinaryPrimitives.ReadUInt64BigEndian(file[(offset + 8 * channel)..]);
                int scale = (int)(word >> 60);
                for (int i = 0; i < SamplesPerSlice && position < end; i++, position++)
                {
                    int difference = differences[scale][(word >> (57 - 3 * i)) & 7];
                    int decoded = Clip(prediction.Next + difference);
                    prediction.Learn(decoded, difference);
                    sound[position] = decoded / (float)short.MaxValue;
                }
            }
        }
        return sound;

        static int Value(ReadOnlySpan<byte> state, int index) =>
            BinaryPrimitives.ReadInt16BigEndian(state[(2 * index)..]);
    }
}
