/*
 * Builds short sound recipes in a temporary folder and examines the samples or the error messages
 * that result. A test first writes recipes below in/a, then calls BuildSounds, which adds the
 * shared instruments tick and pad and renders into out, and only then reads files with
 * ReadSamples. SoundPath looks in out/a because the output keeps the folder of the recipe. Most
 * checks compare loudness or length rather than exact samples, so they leave room for changes in
 * the synthesis.
 */
using System.Runtime.InteropServices;
using Content;
using Content.Sounds;
using Raylib_cs;

namespace Tests;

public sealed class SoundTests : TempFolder
{
    [Theory]
    [InlineData("sine pitch=H4", 3, "H4")]
    [InlineData("sine loud=1", 3, "loud")]
    [InlineData("gong", 3, "gong")]
    [InlineData("tempo 0", 3, "0")]
    [InlineData("[tick]\nsine", 3, "tick")]
    [InlineData("part A\nchords C\ntick C4 Q5", 5, "Q5")]
    [InlineData("part A\nchords C\nwithout pad", 5, "pad")]
    [InlineData("part A2 A", 3, "A")]
    [InlineData("part A\nchords C F G\ntick . | C4\norder A", 6, "2 bars of tick")]
    public void A_mistake_is_reported_with_its_file_and_line(string text, int line, string expected)
    {
        Write("in/a/b.txt", $"# comment\n[first]\n{text}\n");
        var error = Assert.Throws<ContentException>(() => BuildSounds()).Message;
        // The message can have several lines; the place and the expected word must be in the same
        // one.
        Assert.Contains(error.Split('\n'),
            message => message.Contains($"b.txt:{line}: ") && message.Contains(expected));
    }

    [Fact]
    public void Only_changed_sounds_are_rendered_again_and_removed_ones_are_deleted()
    {
        Write("in/a/one.txt", "[one]\ntick\n[gone]\ntick\n");
        Write("in/a/two.txt", "[two]\ntick\n");
        // The result counts the sounds that were rendered: one, gone and two here, but only one
        // after the change below.
        Assert.Equal(3, BuildSounds());
        byte[] first = File.ReadAllBytes(SoundPath("one"));

        Write("in/a/one.txt", "[one]\ntick\n");
        // The later time makes the recipe newer than the first build's output, however quickly the
        // two builds follow each other.
        File.SetLastWriteTimeUtc(Path.Combine(folder, "in/a/one.txt"), DateTime.UtcNow.AddMinutes(1));
        Assert.Equal(1, BuildSounds());
        Assert.Equal(first, File.ReadAllBytes(SoundPath("one")));
        Assert.True(File.Exists(SoundPath("two")));
        Assert.False(File.Exists(SoundPath("gone")));
    }

    [Theory]
    [InlineData("pad length=0.7\nloop 0.5\nroom 0.5")]
    [InlineData("echo 0.3 0.5\ntempo 120\npart A\nchords C G\npad 1+3+5 - - -\norder A")]
    public void A_loop_repeats_seamlessly(string text)
    {
        Write("in/a/b.txt", $"[tone]\n{text}\n");
        BuildSounds();
        short[] sound = ReadSamples("tone");
        int[] jumps = [.. sound.Zip(sound.Skip(1), (a, b) => Math.Abs(b - a))];
        // The step from the last sample back to the first may not exceed the largest step inside
        // the sound, or the seam would click.
        Assert.InRange(Math.Abs(sound[0] - sound[^1]), 0, jumps.Max());
        // The cast to int comes before Abs because Math.Abs throws for the lowest short.
        Assert.InRange(sound.Max(s => Math.Abs((int)s)), 1500, 30000);
        Assert.InRange(sound.Average(s => s), -20, 20);
        // the start is about as loud as the end
        Assert.InRange(Strength(sound[..2000]) / Strength(sound[^2000..]), 0.5, 2);
    }

    [Fact]
    public void Variants_and_takes_get_files_of_their_own_and_internal_recipes_none()
    {
        Write("in/a/b.txt", "(bit_x)\ntick\n(bit_y)\nnoise decay=0.3\n[hit_$] x y\nbit_$\ntakes\n");
        // hit_x and hit_y replace the $ in both the name and the recipe line, and each has three
        // takes, which makes 6 files. The bracketed bit_x and bit_y add none.
        Assert.Equal(6, BuildSounds());
        Assert.Equal(["hit_x", "hit_y"], SoundFiles.Names(Path.Combine(folder, "in")).Order());
        // further takes of a noise are shorter and higher; those of a note would leave the key
        int secondTake = ReadSamples("hit_y~2").Length;
        Assert.True(ReadSamples("hit_y").Length > secondTake && secondTake > ReadSamples("hit_y~3").Length);
        Assert.Equal(ReadSamples("hit_x").Length, ReadSamples("hit_x~3").Length);
    }

    [Fact]
    public void The_loudness_of_an_effect_depends_on_its_level_only()
    {
        const string Tone = "sine pitch=1400 sustain=1 length=0.5";
        Write("in/a/b.txt", $"[soft]\n{Tone} gain=0.01\n[deep]\n{Tone} gain=9\nsine pitch=60 decay=0.1 gain=20\n"
            + $"[less]\n{Tone}\nlevel -6\n[sharp]\n{Tone}\nsine pitch=60 gain=90\n");
        BuildSounds();
        // The window begins at sample 8000 to skip the low, quickly fading thump at the start of
        // deep, so that only the steady tone is compared.
        double LateStrength(string name) => Strength(ReadSamples(name)[8000..12000]);
        Assert.InRange(LateStrength("deep") / LateStrength("soft"), 0.95, 1.05);
        // A level of -6 decibels is a factor of 10^(-6/20), about 0.501.
        Assert.InRange(LateStrength("less") / LateStrength("soft"), 0.48, 0.52);
        Assert.InRange(ReadSamples("sharp").Max(s => Math.Abs(s / 32768f)), 0.5, 0.75);
    }

    [Fact]
    public void A_part_can_continue_the_tracks_of_another_and_each_plays_at_its_level()
    {
        Write("in/a/b.txt", "(loud)\ntick gain=50\n[tune]\ntempo 240\nlevel -12\npart A\nchords C C\ntick C5 . |\n  . .\n"
            + "part B A\nloud level=-6 like tick\nwithout tick\norder A B\n");
        BuildSounds();
        // At tempo 240 a beat lasts a quarter of a second and a bar of four beats one second, so
        // each chunk of Synth.Rate samples is a bar. Bars 0 and 1 are part A, 2 and 3 part B.
        double[] bars = [.. ReadSamples("tune").Chunk(Synth.Rate).Select(Strength)];
        // Part B plays the notes of tick with loud at level -6, so half the strength is expected;
        // the gain of 50 must not show.
        Assert.InRange(bars[2] / bars[0], 0.48, 0.52);
        Assert.True(bars[1] + bars[3] < bars[0] / 100);
    }

    [Fact]
    public void The_sound_library_decodes_files_almost_without_loss()
    {
        float[][] original = [Sweep(200, 3000, 0.8f), Sweep(900, 60, 0.1f)];
        string path = Path.Combine(folder, "sweep.qoa");
        QoaFile.Write(path, original);

        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        var wave = Raylib.LoadWave(path);
        Raylib.ExportWave(wave, path + ".wav");
        Raylib.UnloadWave(wave);
        // The WAV header takes 44 bytes; after it the 16-bit samples of the left and right channel
        // alternate.
        short[] decoded = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(path + ".wav").AsSpan(44)).ToArray();
        // The wave is a struct, so its rate and channel count can still be read after UnloadWave
        // has freed the samples.
        Assert.Equal((Synth.Rate, 2, original[0].Length),
            ((int)wave.SampleRate, (int)wave.Channels, decoded.Length / 2));
        var leftChannel = decoded.Where(static (_, i) => i % 2 == 0);
        Assert.Equal(QoaFile.Read(path), leftChannel.Select(static sample => sample / (float)short.MaxValue));
        for (int channel = 0; channel < 2; channel++)
        {
            // The error is measured relative to the strength of its own channel, so the quiet
            // sweep with gain 0.1 must be as accurate as the loud one.
            double noise = original[channel].Index()
                .Average(one => Math.Pow(one.Item - decoded[one.Index * 2 + channel] / 32767.0, 2));
            Assert.InRange(Math.Sqrt(noise / original[channel].Average(static sample => sample * sample)), 0, 0.03);
        }

        // The factor only gets halfway to the end frequency, but the momentary frequency changes
        // twice as fast as the factor: from 200 to 3000, the factor ends at 1600 and the pitch at
        // 3000.
        static float[] Sweep(float from, float to, float gain) =>
            [.. Enumerable.Range(0, 33333)
                .Select(i => gain * MathF.Sin(MathF.Tau * i / Synth.Rate * float.Lerp(from, to, i / 66666f)))];
    }

    /// <summary>
    /// Undoes the division by 32767 in the values of QoaFile.Read, which returns the left channel
    /// only.
    /// </summary>
    short[] ReadSamples(string name) =>
        Array.ConvertAll(QoaFile.Read(SoundPath(name)), static sample => (short)MathF.Round(sample * short.MaxValue));

    /// <summary>
    /// The root of the mean square; the part must not be empty, since Average would throw.
    /// </summary>
    static double Strength(short[] part) => Math.Sqrt(part.Average(s => (double)s * s));

    int BuildSounds()
    {
        Write("in/instruments.txt",
            "[tick]\nsine decay=0.1\n[pad]\nsaw attack=0.1 decay=0.2 sustain=0.8 release=0.3 low=900\n");
        // Each call writes the instruments anew. The fixed old time keeps that from looking like a
        // change, which would have unchanged sounds rendered again.
        File.SetLastWriteTimeUtc(Path.Combine(folder, "in/instruments.txt"), DateTime.UnixEpoch);
        return SoundFiles.Build(Path.Combine(folder, "in"), Path.Combine(folder, "out"));
    }

    string SoundPath(string name) => Path.Combine(folder, "out/a", name + ".qoa");
}
