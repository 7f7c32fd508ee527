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
        bool told = false;
        using var signals = new EndSignals(() => Volatile.Write(ref told, true));
        Process.Start("kill", ["-" + signal, $"{Environment.ProcessId}"]).WaitForExit();
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref told), TimeSpan.FromSeconds(20)));
    }
}
