using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// The drawing library only knows whether the button is down when a frame begins, so a tap on a touchpad, or several, can
/// pass between two slow frames. This hears every press on its way in: under X11, on a Mac, and on Windows from
/// <see cref="Typing.WindowsInputMethod"/>.
/// </summary>
static unsafe class ShortClicks
{
    const int ButtonPress = 4, LeftButton = 1;

    static delegate* unmanaged<nint, nint, byte*, int> passOn;
    static delegate* unmanaged<nint, nint, nint, void> passOnMac;
    static int presses;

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

    [UnmanagedCallersOnly]
    static int Hear(nint display, nint converted, byte* wire)
    {
        if (wire[1] == LeftButton) Count();
        return passOn(display, converted, wire);
    }

    [UnmanagedCallersOnly]
    static void HearMac(nint view, nint method, nint press)
    {
        Count();
        passOnMac(view, method, press);
    }
}
