using System.Diagnostics;
using Server;

namespace Tests.Server;

public class EndSignalTests
{
    [Theory]
    [InlineData("TERM"), InlineData("HUP")]
    public void The_program_is_told_to_save_when_it_shall_end_or_its_terminal_closes(string signal)
    {
        if (OperatingSystem.IsWindows()) return;
        Assert.SkipWhen(signal == "HUP" && IsDeafToHangups, "started by nohup");
        bool told = false;
        using var signals = new EndSignals(() => Volatile.Write(ref told, true));
        Process.Start("kill", ["-" + signal, $"{Environment.ProcessId}"]).WaitForExit();
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref told), TimeSpan.FromSeconds(20)));
    }

    static bool IsDeafToHangups => File.Exists("/proc/self/status")
        && File.ReadLines("/proc/self/status").Single(static line => line.StartsWith("SigIgn:")) is var ignored
        && (Convert.ToUInt64(ignored[7..].Trim(), 16) & 1) != 0;
}
