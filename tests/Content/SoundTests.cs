using Content;
using Content.Sounds;

namespace Tests;

public sealed class SoundTests : TempFolder
{
    [Theory]
    [InlineData("sine pitch=H4", "H4")]
    [InlineData("sine loud=1", "loud")]
    [InlineData("gong", "gong")]
    [InlineData("tempo 0", "0")]
    [InlineData("[tick]\nsine", "tick")]
    [InlineData("part A\nchords C\ntick C4 Q5", "Q5")]
    public void A_mistake_names_file_and_line(string text, string named)
    {
        Write("in/a/b.txt", $"# comment\n[first]\n{text}\n");
        var error = Assert.Throws<ContentException>(() => Built()).Message;
        int line = 2 + text.Split('\n').Length;
        Assert.Contains(error.Split('\n'), m => m.Contains($"b.txt:{(text[0] == '[' ? 3 : line)}: ") && m.Contains(named));
    }

    [Fact]
    public void Only_what_changed_is_built_again_and_what_went_is_removed()
    {
        Write("in/a/one.txt", "[one]\ntick\n[gone]\ntick\n");
        Write("in/a/two.txt", "[two]\ntick\n");
        Assert.Equal(3, Built());
        byte[] first = File.ReadAllBytes(Wave("one"));

        Write("in/a/one.txt", "[one]\ntick\n");
        File.SetLastWriteTimeUtc(Path.Combine(folder, "in/a/one.txt"), DateTime.UtcNow.AddMinutes(1));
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
        Write("in/a/b.txt", $"[tone]\n{text}\n");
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
        Write("in/instruments.txt", "[tick]\nsine decay=0.1\n[pad]\nsaw attack=0.1 decay=0.2 sustain=0.8 release=0.3 low=900\n");
        File.SetLastWriteTimeUtc(Path.Combine(folder, "in/instruments.txt"), DateTime.UnixEpoch);
        return SoundFiles.Build(Path.Combine(folder, "in"), Path.Combine(folder, "out"));
    }

    string Wave(string name) => Path.Combine(folder, "out/a", name + ".wav");
}
