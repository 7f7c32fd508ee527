using Content;
using Content.Sounds;

namespace Tests;

public sealed class SoundTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("sounds").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Theory]
    [InlineData("sine pitch=H4", "H4")]
    [InlineData("sine loud=1", "loud")]
    [InlineData("gong", "gong")]
    [InlineData("[tick]\nsine", "tick")]
    [InlineData("part A\nchords C\ntick C4 Q5", "Q5")]
    public void A_mistake_names_file_and_line(string text, string named)
    {
        Write("a/b.txt", $"# comment\n[first]\n{text}\n");
        var error = Assert.Throws<ContentException>(() => Built()).Message;
        int line = 2 + text.Split('\n').Length;
        Assert.Contains(error.Split('\n'), m => m.Contains($"b.txt:{(text[0] == '[' ? 3 : line)}: ") && m.Contains(named));
    }

    [Fact]
    public void Only_what_changed_is_built_again_and_what_went_is_removed()
    {
        Write("a/one.txt", "[one]\ntick\n[gone]\ntick\n");
        Write("a/two.txt", "[two]\ntick\n");
        Assert.Equal(3, Built());
        byte[] first = File.ReadAllBytes(Wave("one"));

        File.SetLastWriteTimeUtc(Write("a/one.txt", "[one]\ntick\n"), DateTime.UtcNow.AddMinutes(1));
        Assert.Equal(1, Built());
        Assert.Equal(first, File.ReadAllBytes(Wave("one")));
        Assert.True(File.Exists(Wave("two")));
        Assert.False(File.Exists(Wave("gone")));
    }

    [Theory]
    [InlineData("pad length=0.7\nloop 0.5\nroom 0.5")]
    [InlineData("echo 0.3 0.5\ntempo 120\npart A\nchords C G\npad 1+3+5 - - -\norder A")]
    public void A_loop_has_no_seam(string text)
    {
        Write("a/b.txt", $"[tone]\n{text}\n");
        Built();
        short[] sound = [.. File.ReadAllBytes(Wave("tone")).Skip(44).Chunk(2).Select(b => BitConverter.ToInt16(b))];
        int[] jumps = [.. sound.Zip(sound.Skip(1), (a, b) => Math.Abs(b - a))];
        Assert.InRange(Math.Abs(sound[0] - sound[^1]), 0, jumps.Max());
        Assert.InRange(sound.Max(s => Math.Abs((int)s)), 3000, 30000);
        Assert.InRange(sound.Average(s => s), -20, 20);
        // it also goes on as strong as it ended
        Assert.InRange(Strength(sound[..2000]) / Strength(sound[^2000..]), 0.5, 2);
    }

    static double Strength(short[] part) => Math.Sqrt(part.Average(s => (double)s * s));

    int Built()
    {
        Write("instruments.txt", "[tick]\nsine decay=0.1\n[pad]\nsaw attack=0.1 decay=0.2 sustain=0.8 release=0.3 low=900\n");
        File.SetLastWriteTimeUtc(Path.Combine(_folder, "in/instruments.txt"), DateTime.UnixEpoch);
        return SoundFiles.Build(Path.Combine(_folder, "in"), Path.Combine(_folder, "out"));
    }

    string Wave(string name) => Path.Combine(_folder, "out/a", name + ".wav");

    string Write(string name, string text)
    {
        string path = Path.Combine(_folder, "in", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return path;
    }
}
