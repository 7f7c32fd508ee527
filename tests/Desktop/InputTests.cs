using System.Runtime.InteropServices;
using Desktop;
using Engine;
using Raylib_cs;
using Tests.Engine;

namespace Tests;

public sealed class InputTests : StageTest
{
    [StructLayout(LayoutKind.Sequential, Size = 24)]
    record struct AutomationEvent(int Frame, int Kind, KeyboardKey Key);

    /// <summary>Makes the window library see a key press.</summary>
    [DllImport("raylib")] static extern void PlayAutomationEvent(AutomationEvent automationEvent);

    [Theory]
    [InlineData(KeyboardKey.Enter)]
    [InlineData(KeyboardKey.KpEnter)]
    public void Both_Enter_keys_type_a_line_break(KeyboardKey key)
    {
        const int KeyDown = 2;
        Raylib.SetTraceLogLevel(TraceLogLevel.Error); // as it is once a window is open
        PlayAutomationEvent(new(0, KeyDown, key));
        new Input().Poll(new(180, 320));
        Assert.Equal("\n", Keys.Typed);
    }
}
