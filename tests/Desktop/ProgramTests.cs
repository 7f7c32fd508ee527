using System.Diagnostics;

namespace Tests;

/// <summary>The program as a player starts it.</summary>
public sealed class ProgramTests : TempFolder
{
    static readonly TimeSpan patience = TimeSpan.FromMinutes(5); // a busy machine

    /// <param name="settings">Variables of the program's surroundings, "HOME=/somewhere DISPLAY=".</param>
    Process Start(string settings, params string[] words)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "ends the game by a signal, or arranges what only Linux knows");
        string program = Path.Combine(AppContext.BaseDirectory, "../../Desktop/debug/Roraz");
        var start = new ProcessStartInfo(program, words) { RedirectStandardError = true };
        start.Environment.Remove("XDG_DATA_HOME");
        start.Environment["__GLX_VENDOR_LIBRARY_NAME"] = "mesa"; // no other driver can be told to be an old one
        foreach (string setting in settings.Split(' ')) start.Environment[setting.Split('=')[0]] = setting.Split('=')[1];
        return Process.Start(start)!;
    }

    /// <summary>Also in a home that takes no folder, when the player names another place.</summary>
    [Fact]
    public void It_starts_with_its_own_server_and_ends_cleanly_when_it_is_asked_to()
    {
        using var game = Start("HOME=/dev/null", "--data", folder, "--size", "360x640", "--language", "en");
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

    [Theory]
    [InlineData("MESA_GL_VERSION_OVERRIDE=2.1", "Roraz could not open its window: the display does not support OpenGL 3.3")]
    [InlineData("DISPLAY= WAYLAND_DISPLAY=wayland-0", "Roraz could not open its window: Xwayland is missing")]
    [InlineData("HOME=/dev/null", "Roraz could not start: ")]
    public void Where_it_cannot_start_it_says_why_in_one_sentence(string setting, string sentence)
    {
        string[] words = setting.StartsWith("HOME") ? [] : ["--data", folder];
        using var game = Start(setting, [.. words, "--language", "en"]);
        try
        {
            Assert.True(game.WaitForExit(patience), "it does not end");
            Assert.Equal(1, game.ExitCode);
            string said = game.StandardError.ReadToEnd();
            Assert.StartsWith(sentence, said);
            Assert.Single(said.TrimEnd().Split('\n'));
        }
        finally { game.Kill(); }
    }

    [Fact]
    public void A_server_says_whether_its_world_is_new()
    {
        foreach (string world in new[] { "a new world in ", "the accounts in " })
        {
            string program = Path.Combine(AppContext.BaseDirectory, "../../Server/debug/Server");
            using var server = Process.Start(new ProcessStartInfo(program, ["--port", "0", "--data", folder]) { RedirectStandardOutput = true })!;
            try { Assert.EndsWith(world + folder, server.StandardOutput.ReadLine()); }
            finally { server.Kill(); }
            server.WaitForExit();
        }
    }
}
