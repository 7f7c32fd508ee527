/*
 * Checks how LogFile keeps the files of earlier runs, limits its size and copes with a folder it
 * cannot write to. Messages go through the static Logger, and reach the file from Begin until the
 * log is disposed.
 */
using Desktop;
using Engine;

namespace Tests;

public sealed class LogFileTests : TempFolder
{
    string Read(string name) => File.ReadAllText(Path.Combine(folder, name));

    [Fact]
    public void Each_run_has_its_own_log_file_and_the_last_five_are_kept()
    {
        List<string> console = [];
        Logger.Write = console.Add;
        for (int run = 1; run <= 7; run++)
        {
            using var log = LogFile.Begin(folder)!;
            Logger.Error($"run {run} 로라즈");
            // written immediately, because the program may crash next
            Assert.EndsWith($"error: run {run} 로라즈{Environment.NewLine}", Read("log.txt"));
        }
        Logger.Info("after the last run");

        // In ordinal order "-" comes before ".", so log.txt is last.
        Assert.Equal(["log-1.txt", "log-2.txt", "log-3.txt", "log-4.txt", "log.txt"],
            Directory.GetFiles(folder).Select(Path.GetFileName).Order(StringComparer.Ordinal));
        // Run 7 is in log.txt and run 6 in log-1.txt, so run 3 is the oldest one left.
        Assert.Contains("run 3", Read("log-4.txt"));
        Assert.DoesNotContain("after", Read("log.txt"));
        Assert.Equal(8, console.Count);
    }

    [Fact]
    public void An_error_in_every_frame_neither_fills_the_disk_nor_hides_other_errors()
    {
        using var log = LogFile.Begin(folder)!;
        for (int frame = 0; frame < 150; frame++) Logger.Error("the same");
        Logger.Error("another");
        // Of 150 equal messages the 1st, 10th and 100th are written.
        Assert.Equal(["error: the same", "10 times error: the same", "100 times error: the same", "error: another"],
            File.ReadLines(log.Path).Skip(1).Select(static line => line["12:34:56 ".Length..]));

        // The number makes each message different, so none is held back as a repetition. At three
        // bytes a syllable they come to 1.8 million bytes, well over the limit.
        for (int i = 0; i < 30; i++) Logger.Error(i + new string('가', 20_000));
        Assert.Equal(1_000_000, new FileInfo(log.Path).Length);
    }

    [Fact]
    public void The_game_starts_even_if_no_log_file_can_be_created()
    {
        // A folder of that name stands where the file should be created.
        Directory.CreateDirectory(Path.Combine(folder, "log.txt"));
        Assert.Null(LogFile.Begin(folder));
    }
}
