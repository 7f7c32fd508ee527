using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// Requests full screen from the X11 desktop, and checks whether keys are held. The window library would only resize
/// the window: panels would stay above it, a tiled window would stay in its tile, and some desktops would never
/// restore the old size.
/// </summary>
static unsafe class XDesktop
{
    const string X = "libX11.so.6", _NET_WM_STATE = "_NET_WM_STATE";
    const int ClientMessage = 33, _NET_WM_STATE_TOGGLE = 2, SourceApplication = 1;
    const int SubstructureNotifyMask = 1 << 19, SubstructureRedirectMask = 1 << 20;

    [StructLayout(LayoutKind.Sequential, Size = 192)]
    struct XClientMessageEvent
    {
        public int type;
        public nint serial;
        public int send_event;
        public nint display, window, message_type;
        public int format;
        public nint data0, data1, data2, data3;
    }

    [DllImport("libGL.so.1")] static extern nint glXGetCurrentDisplay();
    [DllImport(X)] static extern nint XDefaultRootWindow(nint display);
    [DllImport(X)] static extern nint XInternAtom(nint display, string name, int onlyIfExists);
    [DllImport(X)] static extern int XGrabServer(nint display);
    [DllImport(X)] static extern int XUngrabServer(nint display);
    [DllImport(X)] static extern int XFree(nint data);
    [DllImport(X)] static extern int XQueryKeymap(nint display, byte* keys);
    [DllImport(X)]
    static extern int XSendEvent(nint display, nint window, int propagate, nint mask, XClientMessageEvent* message);
    [DllImport(X)]
    static extern int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint* children,
        out uint count);
    [DllImport(X)]
    static extern int XGetWindowProperty(nint display, nint window, nint property, nint offset, nint length,
        int delete, nint requiredType, out nint type, out int format, out nint count, out nint bytesAfter,
        out nint* values);

    static nint display, root, window, fullScreenAtom;

    public static bool IsFullScreen => Connect() && PropertyContains(window, _NET_WM_STATE, fullScreenAtom);

    /// <summary>True if X11 reports that no key is held; false without X11.</summary>
    public static bool AreAllKeysUp
    {
        get
        {
            if (!Connect()) return false;
            const int Length = 32;
            byte* keys = stackalloc byte[Length]; // one bit for each key
            XQueryKeymap(display, keys);
            return !new ReadOnlySpan<byte>(keys, Length).ContainsAnyExcept((byte)0);
        }
    }

    /// <summary>Switches full screen on or off. Returns false if the desktop does not support it.</summary>
    public static bool ToggleFullScreen()
    {
        if (!Connect() || !PropertyContains(root, "_NET_SUPPORTED", fullScreenAtom)) return false;
        XClientMessageEvent message = new()
        {
            type = ClientMessage,
            window = window,
            message_type = XInternAtom(display, _NET_WM_STATE, 0),
            format = 32,
            data0 = _NET_WM_STATE_TOGGLE,
            data1 = fullScreenAtom,
            data3 = SourceApplication,
        };
        XSendEvent(display, root, 0, SubstructureNotifyMask | SubstructureRedirectMask, &message);
        return true;
    }

    static bool Connect()
    {
        if (display != 0) return window != 0;
        if (!OperatingSystem.IsLinux() || (display = glXGetCurrentDisplay()) == 0) return false;
        root = XDefaultRootWindow(display);
        fullScreenAtom = XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", 0);
        XGrabServer(display); // if another window closed during the search, the X error would end the program
        window = FindWindow(root);
        XUngrabServer(display);
        return window != 0;
    }

    /// <summary>Finds this program's window, which may be inside a frame of the desktop.</summary>
    static nint FindWindow(nint parent)
    {
        XQueryTree(display, parent, out _, out _, out nint* children, out uint count);
        nint found = 0;
        for (int i = 0; i < count && found == 0; i++)
            found = PropertyContains(children[i], "_NET_WM_PID", Environment.ProcessId)
                ? children[i]
                : FindWindow(children[i]);
        XFree((nint)children);
        return found;
    }

    /// <summary>True if a property of the window contains the number.</summary>
    static bool PropertyContains(nint window, string property, nint value)
    {
        const int maxLength = 1024, AnyPropertyType = 0;
        XGetWindowProperty(display, window, XInternAtom(display, property, 0), 0, maxLength, 0, AnyPropertyType,
            out _, out int format, out nint count, out _, out nint* values);
        bool isFound = format == 32 && new ReadOnlySpan<nint>(values, (int)count).Contains(value);
        XFree((nint)values);
        return isFound;
    }
}
