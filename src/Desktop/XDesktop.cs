using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// Has an X11 desktop fill the screen with the window. The window library would only give it the screen's size: bars
/// stay above it, a tile stays a tile, and some desktops never hand the old size back.
/// </summary>
static unsafe class XDesktop
{
    const string X = "libX11.so.6", State = "_NET_WM_STATE";
    const int ClientMessage = 33, Toggle = 2, FromProgram = 1, ToDesktop = 0x180000;

    [StructLayout(LayoutKind.Sequential, Size = 192)]
    struct Message
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display, Window, What;
        public int Bits;
        public nint How, First, Second, Source;
    }

    [DllImport("libGL.so.1")] static extern nint glXGetCurrentDisplay();
    [DllImport(X)] static extern nint XDefaultRootWindow(nint display);
    [DllImport(X)] static extern nint XInternAtom(nint display, string name, int onlyIfThere);
    [DllImport(X)] static extern int XGrabServer(nint display);
    [DllImport(X)] static extern int XUngrabServer(nint display);
    [DllImport(X)] static extern int XFree(nint what);
    [DllImport(X)] static extern int XSendEvent(nint display, nint window, int propagate, nint mask, Message* message);
    [DllImport(X)]
    static extern int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint* children,
        out uint count);
    [DllImport(X)]
    static extern int XGetWindowProperty(nint display, nint window, nint name, nint offset, nint length, int delete,
        nint wanted, out nint type, out int bits, out nint count, out nint rest, out nint* values);

    static nint display, root, window, full;

    public static bool IsFull => Connect() && Has(window, State, full);

    /// <summary>Answers false where no desktop offers it.</summary>
    public static bool ToggleFull()
    {
        if (!Connect() || !Has(root, "_NET_SUPPORTED", full)) return false;
        Message message = new()
        {
            Type = ClientMessage,
            Window = window,
            What = XInternAtom(display, State, 0),
            Bits = 32,
            How = Toggle,
            First = full,
            Source = FromProgram,
        };
        XSendEvent(display, root, 0, ToDesktop, &message);
        return true;
    }

    static bool Connect()
    {
        if (display != 0) return window != 0;
        if (!OperatingSystem.IsLinux() || (display = glXGetCurrentDisplay()) == 0) return false;
        root = XDefaultRootWindow(display);
        full = XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", 0);
        XGrabServer(display); // a window that closes while it is asked would end the program
        window = Find(root);
        XUngrabServer(display);
        return window != 0;
    }

    /// <summary>This program's window, around which the desktop may have put its frame.</summary>
    static nint Find(nint among)
    {
        XQueryTree(display, among, out _, out _, out nint* children, out uint count);
        nint found = 0;
        for (int i = 0; i < count && found == 0; i++)
            found = Has(children[i], "_NET_WM_PID", Environment.ProcessId) ? children[i] : Find(children[i]);
        XFree((nint)children);
        return found;
    }

    /// <summary>The number is one of those that stand there under the name.</summary>
    static bool Has(nint window, string name, nint number)
    {
        const int most = 1024, ofAnyType = 0;
        XGetWindowProperty(display, window, XInternAtom(display, name, 0), 0, most, 0, ofAnyType,
            out _, out int bits, out nint count, out _, out nint* values);
        bool has = bits == 32 && new ReadOnlySpan<nint>(values, (int)count).Contains(number);
        XFree((nint)values);
        return has;
    }
}
