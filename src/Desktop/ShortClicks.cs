using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The drawing library only knows whether the button is down when a frame begins, so a tap on a touchpad, or several, can
/// pass between two slow frames. This hears every press on its way in: under X11, on a Mac, and on Windows from
/// <see cref="Typing.WindowsInputMethod"/>. Of a wheel the library keeps the last notch of a frame; under X11 this hears all.
/// </summary>
static unsafe class ShortClicks
{
    const int ButtonPress = 4; // an event; the others are buttons
    const int LeftButton = 1, WheelUp = 4, WheelDown = 5, WheelLeft = 6, WheelRight = 7;

    static delegate* unmanaged<nint, nint, byte*, int> passOn;
    static delegate* unmanaged<nint, nint, nint, void> passOnMac;
    static int presses, notches;

    [DllImport("libGL.so.1")] static extern nint glXGetCurrentDisplay();

    [DllImport("libX11.so.6")]
    static extern delegate* unmanaged<nint, nint, byte*, int> XESetWireToEvent(nint display, int type,
        delegate* unmanaged<nint, nint, byte*, int> convert);

    /// <summary>Once the window is open.</summary>
    public static void Listen()
    {
        if (OperatingSystem.IsLinux() && glXGetCurrentDisplay() is var display and not 0)
            passOn = XESetWireToEvent(display, ButtonPress, &Hear);
        if (OperatingSystem.IsMacOS())
            passOnMac = (delegate* unmanaged<nint, nint, nint, void>)Mac.Replace("mouseDown:",
                (nint)(delegate* unmanaged<nint, nint, nint, void>)&HearMac);
    }

    public static void Count() => Interlocked.Increment(ref presses);

    /// <summary>How often the button has gone down since this was last asked.</summary>
    public static int Take() => Interlocked.Exchange(ref presses, 0);

    /// <summary>By how many notches the wheel has been turned since this was last asked.</summary>
    public static float TakeWheel() => passOn == null ? Raylib.GetMouseWheelMove() : Interlocked.Exchange(ref notches, 0);

    [UnmanagedCallersOnly]
    static int Hear(nint display, nint converted, byte* wire)
    {
        switch (wire[1])
        {
            case LeftButton: Count(); break;
            case WheelUp or WheelLeft: Interlocked.Increment(ref notches); break;
            case WheelDown or WheelRight: Interlocked.Decrement(ref notches); break;
        }
        return passOn(display, converted, wire);
    }

    [UnmanagedCallersOnly]
    static void HearMac(nint view, nint method, nint press)
    {
        Count();
        passOnMac(view, method, press);
    }
}
