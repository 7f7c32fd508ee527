using System.Diagnostics;

namespace Tests;

/// <summary>The program as a player starts it.</summary>
public sealed class ProgramTests : TempFolder
{
    static readonly TimeSpan patience = TimeSpan.FromMinutes(1);

    [Fact]
    public void It_starts_with_its_own_server_and_ends_cleanly_when_it_is_asked_to()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "ends the game by a signal");
        string program = Path.Combine(AppContext.BaseDirectory, "../../Desktop/debug/Roraz");
        using var game = Process.Start(program, ["--data", folder, "--size", "360x640"]);
        try
        {
            // when its tables are there, the window, the server and the loading scene have done their work
            bool hasTables() => Directory.Exists(Path.Combine(folder, "AssetBundles"));
            Assert.True(SpinWait.SpinUntil(() => hasTables() || game.HasExited, patience) && hasTables(), "no tables came");
            Process.Start("kill", [$"{game.Id}"]).WaitForExit();
            Assert.True(game.WaitForExit(patience), "it does not end");
            Assert.Equal(0, game.ExitCode);
        }
        finally { game.Kill(); }
        var said = File.ReadLines(Path.Combine(folder, "log.txt")).Skip(1);
        Assert.DoesNotContain(said, static line => !line.EndsWith("no sound device: the game is silent"));
    }
}
