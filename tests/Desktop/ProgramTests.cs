/*
 * Starts the built game and server as separate processes and judges them by what can be seen from
 * outside: exit code, printed lines, log and created folders. Start prepares the game's
 * environment for the tests that need it. The processes work in the temporary folder of the test
 * and are killed in a finally block, so a failed assertion leaves none running.
 */
using System.Diagnostics;

namespace Tests;

/// <summary>The program as a player starts it.</summary>
public sealed class ProgramTests : TempFolder
{
    static readonly TimeSpan timeout = TimeSpan.FromMinutes(5); // a busy machine

    /// <param name="settings">Environment variables of the program, such as "HOME=/somewhere DISPLAY=".</param>
    Process Start(string settings, params string[] arguments)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(),
            "ends the game by a signal, or sets variables that only Linux has");
        string program = Path.Combine(AppContext.BaseDirectory, "../../Desktop/debug/Roraz");
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardError = true };
        // If the machine sets this, it would name a data folder apart from HOME, and a useless
        // HOME would no longer prevent the start.
        start.Environment.Remove("XDG_DATA_HOME");
        start.Environment["__GLX_VENDOR_LIBRARY_NAME"] = "mesa"; // only this driver can pretend to be an old one
        // Settings are split at spaces and at "=", so a value can contain neither.
        foreach (string setting in settings.Split(' ')) start.Environment[setting.Split('=')[0]] = setting.Split('=')[1];
        return Process.Start(start)!;
    }

    /// <summary>Also if no folder can be created in the home directory, when the player names another one.</summary>
    [Fact]
    public void The_program_starts_with_its_own_server_and_ends_cleanly_on_a_signal()
    {
        using var game = Start("HOME=/dev/null", "--data", folder, "--size", "360x640", "--language", "en");
        try
        {
            // once it has loaded its tables, the window, the server and the loading scene work
            bool hasTables() => Directory.Exists(Path.Combine(folder, "AssetBundles"));
            // Also stops waiting when the game has ended, so that an early failure does not take
            // the whole five minutes.
            SpinWait.SpinUntil(() => hasTables() || game.HasExited, timeout);
            Assert.True(hasTables(), "the tables were not loaded");
            // Without further options, kill sends SIGTERM, which a program can handle, so it can
            // end with code 0.
            Process.Start("kill", [$"{game.Id}"]).WaitForExit();
            Assert.True(game.WaitForExit(timeout), "the program does not end");
            Assert.Equal(0, game.ExitCode);
        }
        finally { game.Kill(); }
        // After the first line, the log may contain nothing but the message about a missing sound
        // device.
        var output = File.ReadLines(Path.Combine(folder, "log.txt")).Skip(1);
        Assert.DoesNotContain(output, static line => !line.EndsWith("no sound device: the game is silent"));
    }

    [Theory]
    [InlineData("MESA_GL_VERSION_OVERRIDE=2.1", "Roraz could not open its window: the display does not support OpenGL 3.3")]
    [InlineData("DISPLAY= WAYLAND_DISPLAY=wayland-0", "Roraz could not open its window: Xwayland is missing")]
    [InlineData("HOME=/dev/null", "Roraz could not start: ")]
    public void If_the_program_cannot_start_it_prints_the_reason_in_one_sentence(string setting, string sentence)
    {
        // With a useless HOME the program must get no other folder, or it would start after all.
        string[] arguments = setting.StartsWith("HOME") ? [] : ["--data", folder];
        using var game = Start(setting, [.. arguments, "--language", "en"]);
        try
        {
            Assert.True(game.WaitForExit(timeout), "the program does not end");
            Assert.Equal(1, game.ExitCode);
            string output = game.StandardError.ReadToEnd();
            // Compares just the beginning, since the last case goes on with a reason that is not
            // fixed here.
            Assert.StartsWith(sentence, output);
            Assert.Single(output.TrimEnd().Split('\n'));
        }
        finally { game.Kill(); }
    }

    [Fact]
    public void The_server_prints_whether_its_world_is_new()
    {
        // Both rounds use the same folder: the first creates the world, the second finds it.
        foreach (string world in new[] { "a new world in ", "the accounts in " })
        {
            string program = Path.Combine(AppContext.BaseDirectory, "../../Server/debug/Server");
            // Port 0 lets the system choose a free one, so a server that is already running does
            // not interfere.
            using var server = Process.Start(new ProcessStartInfo(program, ["--port", "0", "--data", folder]) { RedirectStandardOutput = true })!;
            try { Assert.EndsWith(world + folder, server.StandardOutput.ReadLine()); }
            finally { server.Kill(); }
            // The server must be gone before the next round opens the same folder.
            server.WaitForExit();
        }
    }
}
