/*
 * Sends a real signal to this test process through kill and waits until the callback given to
 * EndSignals has run; hangups that the process ignores are skipped.
 */
using System.Diagnostics;
using Server;

namespace Tests.Server;

public class EndSignalTests
{
    [Theory]
    [InlineData("TERM"), InlineData("HUP")]
    public void The_program_can_save_when_it_is_asked_to_end_or_its_terminal_closes(string signal)
    {
        if (OperatingSystem.IsWindows()) return;
        Assert.SkipWhen(signal == "HUP" && IgnoresHangups, "started by nohup");
        bool wasCalled = false;
        using var signals = new EndSignals(() => Volatile.Write(ref wasCalled, true));
        Process.Start("kill", ["-" + signal, $"{Environment.ProcessId}"]).WaitForExit();
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref wasCalled), TimeSpan.FromSeconds(20)));
    }

    /// <summary>
    /// Bit 0 of this hexadecimal mask stands for signal 1, SIGHUP, so a mask ending in 1 means that
    /// it is ignored.
    /// </summary>
    static bool IgnoresHangups => File.Exists("/proc/self/status")
        && File.ReadLines("/proc/self/status").Single(static line => line.StartsWith("SigIgn:")) is var ignored
        && (Convert.ToUInt64(ignored[7..].Trim(), 16) & 1) != 0;
}
