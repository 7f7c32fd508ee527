using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// Counts clicks that the window library misses. The library only checks whether the button is down when a frame
/// begins, so short taps can pass between two slow frames. This class counts each press as its event arrives: on X11,
/// on a Mac, and on Windows through <see cref="Typing.WindowsInputMethod"/>. The library also keeps only the last
/// wheel notch of a frame; on X11 this class adds up all of them.
/// </summary>
static unsafe class ClickCapture
{
    const int ButtonPress = 4; // an event type
    // the left button, and the wheel turned up, down, left and right
    const int Button1 = 1, Button4 = 4, Button5 = 5, Button6 = 6, Button7 = 7;

    static delegate* unmanaged<nint, nint, byte*, int> nextHandler;
    static delegate* unmanaged<nint, nint, nint, void> nextMouseDown;
    static int presses, notches;

    [DllImport("libGL.so.1")] static extern nint glXGetCurrentDisplay();

    [DllImport("libX11.so.6")]
    static extern delegate* unmanaged<nint, nint, byte*, int> XESetWireToEvent(nint display, int type,
        delegate* unmanaged<nint, nint, byte*, int> convert);

    /// <summary>Starts counting. Call it once the window is open.</summary>
    public static void Start()
    {
        if (OperatingSystem.IsLinux() && glXGetCurrentDisplay() is var display and not 0)
            nextHandler = XESetWireToEvent(display, ButtonPress, &OnButtonPress);
        if (OperatingSystem.IsMacOS())
            nextMouseDown = (delegate* unmanaged<nint, nint, nint, void>)Mac.ReplaceMethod("mouseDown:",
                (nint)(delegate* unmanaged<nint, nint, nint, void>)&OnMouseDown);
    }

    public static void CountPress() => Interlocked.Increment(ref presses);

    /// <summary>Returns how often the left button was pressed since the last call.</summary>
    public static int TakePresses() => Interlocked.Exchange(ref presses, 0);

    /// <summary>Returns by how many notches the wheel was turned since the last call.</summary>
    public static float TakeWheel() =>
        nextHandler == null ? Raylib.GetMouseWheelMove() : Interlocked.Exchange(ref notches, 0);

    [UnmanagedCallersOnly]
    static int OnButtonPress(nint display, nint converted, byte* wire)
    {
        switch (wire[1])
        {
            case Button1: CountPress(); break;
            case Button4 or Button6: Interlocked.Increment(ref notches); break;
            case Button5 or Button7: Interlocked.Decrement(ref notches); break;
        }
        return nextHandler(display, converted, wire);
    }

    [UnmanagedCallersOnly]
    static void OnMouseDown(nint view, nint method, nint mouseEvent)
    {
        CountPress();
        nextMouseDown(view, method, mouseEvent);
    }
}
