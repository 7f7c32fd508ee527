using System.Runtime.InteropServices;
using Content;
using Content.Sounds;
using Raylib_cs;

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
    [InlineData("part A\nchords C\nwithout pad", "pad")]
    [InlineData("part A2 A", "A")]
    [InlineData("part A\nchords C F G\ntick . | C4\norder A", "2 bars of tick")]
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
        byte[] first = File.ReadAllBytes(Sound("one"));

        Write("in/a/one.txt", "[one]\ntick\n");
        File.SetLastWriteTimeUtc(Path.Combine(folder, "in/a/one.txt"), DateTime.UtcNow.AddMinutes(1));
        Assert.Equal(1, Built());
        Assert.Equal(first, File.ReadAllBytes(Sound("one")));
        Assert.True(File.Exists(Sound("two")));
        Assert.False(File.Exists(Sound("gone")));
    }

    [Theory]
    [InlineData("pad length=0.7\nloop 0.5\nroom 0.5")]
    [InlineData("echo 0.3 0.5\ntempo 120\npart A\nchords C G\npad 1+3+5 - - -\norder A")]
    public void A_loop_has_no_seam(string text)
    {
        Write("in/a/b.txt", $"[tone]\n{text}\n");
        Built();
        short[] sound = Left("tone");
        int[] jumps = [.. sound.Zip(sound.Skip(1), (a, b) => Math.Abs(b - a))];
        Assert.InRange(Math.Abs(sound[0] - sound[^1]), 0, jumps.Max());
        Assert.InRange(sound.Max(s => Math.Abs((int)s)), 1500, 30000);
        Assert.InRange(sound.Average(s => s), -20, 20);
        // it also goes on as strong as it ended
        Assert.InRange(Strength(sound[..2000]) / Strength(sound[^2000..]), 0.5, 2);
    }

    [Fact]
    public void A_list_of_words_and_takes_make_files_of_their_own_and_bits_none()
    {
        Write("in/a/b.txt", "(bit_x)\ntick\n(bit_y)\nnoise decay=0.3\n[hit_$] x y\nbit_$\ntakes\n");
        Assert.Equal(6, Built());
        Assert.Equal(["hit_x", "hit_y"], SoundFiles.Names(Path.Combine(folder, "in")).Order());
        // a noise may be shorter and higher, a note would leave the key
        Assert.True(Left("hit_y").Length > Left("hit_y~2").Length && Left("hit_y~2").Length > Left("hit_y~3").Length);
        Assert.Equal(Left("hit_x").Length, Left("hit_x~3").Length);
    }

    [Fact]
    public void An_effect_is_as_loud_as_its_level_says_whatever_its_gains_and_its_thump()
    {
        const string Tone = "sine pitch=1400 sustain=1 length=0.5";
        Write("in/a/b.txt", $"[soft]\n{Tone} gain=0.01\n[deep]\n{Tone} gain=9\nsine pitch=60 decay=0.1 gain=20\n"
            + $"[less]\n{Tone}\nlevel -6\n[sharp]\n{Tone}\nsine pitch=60 gain=90\n");
        Built();
        double Late(string name) => Strength(Left(name)[8000..12000]);
        Assert.InRange(Late("deep") / Late("soft"), 0.95, 1.05);
        Assert.InRange(Late("less") / Late("soft"), 0.48, 0.52);
        Assert.InRange(Left("sharp").Max(s => Math.Abs(s / 32768f)), 0.5, 0.75);
    }

    [Fact]
    public void A_part_takes_over_the_tracks_of_another_and_each_is_brought_to_its_level()
    {
        Write("in/a/b.txt", "(loud)\ntick gain=50\n[tune]\ntempo 240\nlevel -12\npart A\nchords C C\ntick C5 . |\n  . .\n"
            + "part B A\nloud level=-6 like tick\nwithout tick\norder A B\n");
        Built();
        double[] bars = [.. Left("tune").Chunk(Synth.Rate).Select(Strength)];
        Assert.InRange(bars[2] / bars[0], 0.48, 0.52);
        Assert.True(bars[1] + bars[3] < bars[0] / 100);
    }

    [Fact]
    public void The_speaker_hears_nearly_what_was_played()
    {
        float[][] played = [Sweep(200, 3000, 0.8f), Sweep(900, 60, 0.1f)];
        string path = Path.Combine(folder, "sweep.qoa");
        QoaFile.Write(path, played);

        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        var wave = Raylib.LoadWave(path);
        Raylib.ExportWave(wave, path + ".wav");
        Raylib.UnloadWave(wave);
        short[] heard = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(path + ".wav").AsSpan(44)).ToArray();
        Assert.Equal((Synth.Rate, 2, played[0].Length), ((int)wave.SampleRate, (int)wave.Channels, heard.Length / 2));
        Assert.Equal(QoaFile.Read(path), heard.Where(static (_, i) => i % 2 == 0).Select(static sample => sample / (float)short.MaxValue));
        for (int side = 0; side < 2; side++)
        {
            double noise = played[side].Index().Average(one => Math.Pow(one.Item - heard[one.Index * 2 + side] / 32767.0, 2));
            Assert.InRange(Math.Sqrt(noise / played[side].Average(static sample => sample * sample)), 0, 0.03);
        }

        static float[] Sweep(float from, float to, float gain) =>
            [.. Enumerable.Range(0, 33333).Select(i => gain * MathF.Sin(MathF.Tau * i / Synth.Rate * float.Lerp(from, to, i / 66666f)))];
    }

    short[] Left(string name) => Array.ConvertAll(QoaFile.Read(Sound(name)), static sample => (short)MathF.Round(sample * short.MaxValue));

    static double Strength(short[] part) => Math.Sqrt(part.Average(s => (double)s * s));

    int Built()
    {
        Write("in/instruments.txt", "[tick]\nsine decay=0.1\n[pad]\nsaw attack=0.1 decay=0.2 sustain=0.8 release=0.3 low=900\n");
        File.SetLastWriteTimeUtc(Path.Combine(folder, "in/instruments.txt"), DateTime.UnixEpoch);
        return SoundFiles.Build(Path.Combine(folder, "in"), Path.Combine(folder, "out"));
    }

    string Sound(string name) => Path.Combine(folder, "out/a", name + ".qoa");
}
