namespace Content.Sounds;

/// <summary>Writes samples as a mono sound file of 16 bits.</summary>
static class WaveFile
{
    public static void Write(string path, float[] samples, int rate)
    {
        using BinaryWriter file = new(File.Create(path));
        int size = samples.Length * 2;
        file.Write("RIFF"u8);
        file.Write(36 + size);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)1);
        file.Write(rate);
        file.Write(rate * 2);
        file.Write((short)2);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(size);
        foreach (float x in samples)
            file.Write((short)MathF.Round(x * short.MaxValue));
    }
}
