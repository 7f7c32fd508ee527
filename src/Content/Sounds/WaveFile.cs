using System.Runtime.InteropServices;

namespace Content.Sounds;

/// <summary>Writes channels of samples as a sound file of 16 bits.</summary>
static class WaveFile
{
    /// <summary>The first channel of a file that was written here.</summary>
    public static float[] Read(string path)
    {
        byte[] file = File.ReadAllBytes(path);
        int channels = file[22];
        var samples = MemoryMarshal.Cast<byte, short>(file.AsSpan(44));
        var first = new float[samples.Length / channels];
        for (int i = 0; i < first.Length; i++)
            first[i] = samples[i * channels] / (float)short.MaxValue;
        return first;
    }

    public static void Write(string path, float[][] channels)
    {
        var samples = new short[channels.Length * channels[0].Length];
        foreach (var (number, channel) in channels.Index())
            for (int i = 0; i < channel.Length; i++)
                samples[i * channels.Length + number] = (short)MathF.Round(channel[i] * short.MaxValue);

        // a build that is broken off leaves no half file that would count as new
        string draft = path + ".part";
        using (BinaryWriter file = new(File.Create(draft)))
        {
            int size = samples.Length * 2, frame = channels.Length * 2;
            file.Write("RIFF"u8);
            file.Write(36 + size);
            file.Write("WAVEfmt "u8);
            file.Write(16);
            file.Write((short)1);
            file.Write((short)channels.Length);
            file.Write(Synth.Rate);
            file.Write(Synth.Rate * frame);
            file.Write((short)frame);
            file.Write((short)16);
            file.Write("data"u8);
            file.Write(size);
            file.Write(MemoryMarshal.AsBytes(samples.AsSpan()));
        }
        File.Move(draft, path, overwrite: true);
    }
}
