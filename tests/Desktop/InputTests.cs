using System.Runtime.InteropServices;
using Desktop;
using Engine;
using Raylib_cs;
using Tests.Engine;

namespace Tests;

public sealed class InputTests : StageTest
{
    [StructLayout(LayoutKind.Sequential, Size = 24)]
    record struct Happening(int Frame, int Kind, KeyboardKey Key);

    /// <summary>Presses a key for the window library.</summary>
    [DllImport("raylib")] static extern void PlayAutomationEvent(Happening what);

    [Theory]
    [InlineData(KeyboardKey.Enter)]
    [InlineData(KeyboardKey.KpEnter)]
    public void Each_Enter_of_a_keyboard_is_one(KeyboardKey key)
    {
        const int KeyDown = 2;
        Raylib.SetTraceLogLevel(TraceLogLevel.Error); // as it is once a window is open
        PlayAutomationEvent(new(0, KeyDown, key));
        new Input().Poll(new(180, 320));
        Assert.Equal("\n", Keys.Typed);
    }
}
