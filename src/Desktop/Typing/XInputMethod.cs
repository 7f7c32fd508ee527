using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Desktop.Typing;

/// <summary>
/// Under X11 the window library reports also those keys that an input method has taken: a backspace would delete half a syllable
/// and the finished one before it, and Enter send a name without its end. So every key first comes here, before the library's own
/// context, and goes through one of ours. Most methods tell what is being composed, and the field shows it; the others show it
/// in a small window of their own, which stands at the field's caret.
/// </summary>
sealed unsafe class XInputMethod : InputMethod
{
    const string X = "libX11.so.6", Choice = "XMODIFIERS";
    const int KeyPress = 2, ClientMessage = 33; // events, and where their parts lie
    const int Display = 24, Window = 32, Root = 40, State = 80, KeyCode = 84, SameScreen = 88;
    const int Alt = 8, Letters = 0, RightArrow = 0xFF53;
    const int ShownByUs = 0x0002, ShownByMethod = 0x0008; // the composition
    const int NoState = 0x0400, NeverState = 0x0800; // of the method's state nothing is shown

    /// <summary>The best first.</summary>
    static readonly nint[] styles =
        [ShownByUs | NoState, ShownByUs | NeverState, ShownByMethod | NoState, ShownByMethod | NeverState];

    [StructLayout(LayoutKind.Sequential)]
    struct Callback { public nint Data; public delegate* unmanaged<nint, nint, Draw*, int> Call; }

    [StructLayout(LayoutKind.Sequential)]
    struct Draw { public int Caret, First, Length; public Text* Text; }

    [StructLayout(LayoutKind.Sequential)]
    struct Text { public ushort Length; public nint Feedback; public int IsWide; public byte* Chars; }

    [StructLayout(LayoutKind.Sequential)]
    struct Styles { public ushort Count; public nint* All; }

    [StructLayout(LayoutKind.Sequential)]
    struct Spot { public short X, Y; }

    [DllImport("libGL.so.1")] static extern nint glXGetCurrentDisplay();
    [DllImport("libc")] static extern int setenv(string name, string value, int replace);
    [DllImport("libc")] static extern nint setlocale(int what, string? name);
    [DllImport(X)] static extern nint XSetLocaleModifiers(string modifiers);
    [DllImport(X)] static extern int XGetInputFocus(nint display, out nint window, out int revert);
    [DllImport(X)] static extern nint XOpenIM(nint display, nint resources, nint name, nint type);
    [DllImport(X)] static extern int XCloseIM(nint method);
    [DllImport(X)] static extern nint XSetIMValues(nint method, byte* name, Callback* value, nint end);
    [DllImport(X)] static extern nint XGetIMValues(nint method, byte* name, Styles** value, nint end);
    [DllImport(X)] static extern nint XSetICValues(nint context, byte* name, nint value, nint end);
    [DllImport(X)] static extern byte* Xutf8ResetIC(nint context);
    [DllImport(X)] static extern nint XVaCreateNestedList(int unused, byte* name, Spot* value, nint end);
    [DllImport(X)]
    static extern nint XVaCreateNestedList(int unused, byte* start, Callback* onStart, byte* done,
        Callback* onDone, byte* draw, Callback* onDraw, byte* caret, Callback* onCaret, nint end);
    [DllImport(X)]
    static extern nint XCreateIC(nint method, byte* style, nint how, byte* client, nint window,
        byte* focus, nint same, byte* preedit, nint callbacks, nint end);
    [DllImport(X)]
    static extern nint XCreateIC(nint method, byte* style, nint how, byte* client, nint window, byte* focus, nint same, nint end);
    [DllImport(X)] static extern void XSetICFocus(nint context);
    [DllImport(X)] static extern void XUnsetICFocus(nint context);
    [DllImport(X)] static extern int XFree(nint what);
    [DllImport(X)] static extern nint XDefaultRootWindow(nint display);
    [DllImport(X)] static extern byte XKeysymToKeycode(nint display, nint symbol);
    [DllImport(X)]
    static extern int XCheckIfEvent(nint display, byte* what, delegate* unmanaged<nint, byte*, nint, int> wanted, nint data);
    [DllImport(X)] static extern int XFilterEvent(byte* what, nint window);
    [DllImport(X)] static extern int Xutf8LookupString(nint context, byte* what, byte* text, int size, out nint symbol, out int status);
    [DllImport(X)]
    static extern void _XRegisterFilterByType(nint display, nint window, int from, int to,
        delegate* unmanaged<nint, nint, byte*, nint, int> filter, nint data);
    [DllImport(X)]
    static extern void _XUnregisterFilter(nint display, nint window,
        delegate* unmanaged<nint, nint, byte*, nint, int> filter, nint data);

    static XInputMethod? current;
    static readonly Callback* onStart = Keep(&Start), onDone = Keep(&Done), onDraw = Keep(&Redraw);
    static readonly Callback* onCaret = Keep(&Ignore), onLoss = Keep(&Lose);

    readonly StringBuilder typed = new();
    nint display, window, method, context;
    bool isOpen, isShownByUs, isComposing;
    Vector2 shownAt;

    /// <summary>The window library must not talk to the player's method, too: of two who do, only one hears when that ends.</summary>
    public XInputMethod()
    {
        current = this;
        setenv(Choice, "@im=none", 1);
    }

    void Connect()
    {
        if ((display = glXGetCurrentDisplay()) == 0) return;
        setenv(Choice, Environment.GetEnvironmentVariable(Choice) ?? "", 1);
        if (Marshal.PtrToStringUTF8(setlocale(Letters, null)) == "C") setlocale(Letters, "C.UTF-8"); // which knows but English ones
        XSetLocaleModifiers("");
    }

    static Callback* Keep(delegate* unmanaged<nint, nint, Draw*, int> call)
    {
        var kept = (Callback*)NativeMemory.Alloc((nuint)sizeof(Callback));
        *kept = new() { Call = call };
        return kept;
    }

    /// <summary>Such a literal never moves.</summary>
    static byte* Name(ReadOnlySpan<byte> literal) => (byte*)Unsafe.AsPointer(ref MemoryMarshal.GetReference(literal));

    protected override void Begin()
    {
        if (display == 0) Connect();
        if (window == 0 && XGetInputFocus(display, out window, out _) != 0 && window <= 1) window = 0;
        if (window == 0 || context == 0 && !Open()) return;
        XSetICFocus(context);
        typed.Clear(); // of what came when the last field had closed
        isOpen = true;
    }

    /// <summary>One context serves all fields, so that the keyboard stays Korean from one to the next.</summary>
    bool Open()
    {
        if (method == 0) method = XOpenIM(display, 0, 0, 0);
        if (method == 0) return false;
        XSetIMValues(method, Name("destroyCallback"u8), onLoss, 0);
        nint style = Choose();
        isShownByUs = (style & ShownByUs) != 0;
        if (isShownByUs)
        {
            nint callbacks = XVaCreateNestedList(0, Name("preeditStartCallback"u8), onStart, Name("preeditDoneCallback"u8), onDone,
                Name("preeditDrawCallback"u8), onDraw, Name("preeditCaretCallback"u8), onCaret, 0);
            context = XCreateIC(method, Name("inputStyle"u8), style, Name("clientWindow"u8), window,
                Name("focusWindow"u8), window, Name("preeditAttributes"u8), callbacks, 0);
            XFree(callbacks);
        }
        else if (style != 0)
        {
            context = XCreateIC(method, Name("inputStyle"u8), style, Name("clientWindow"u8), window,
                Name("focusWindow"u8), window, 0);
        }
        if (context != 0) return true;
        XCloseIM(method); // another may have started until the next field
        method = 0;
        return false;
    }

    /// <summary>The best style that the method offers, or 0.</summary>
    nint Choose()
    {
        Styles* offered = null;
        if (XGetIMValues(method, Name("queryInputStyle"u8), &offered, 0) != 0 || offered == null) return 0;
        var all = new ReadOnlySpan<nint>(offered->All, offered->Count);
        nint best = 0;
        foreach (nint style in styles)
        {
            if (!all.Contains(style)) continue;
            best = style;
            break;
        }
        XFree((nint)offered);
        return best;
    }

    protected override string End()
    {
        if (!isOpen) return "";
        string rest = !isShownByUs && isComposing ? Finish() : "";
        isOpen = false; // no sooner, or what the method still says goes unheard
        isComposing = false;
        // The focus goes first: a text that comes of the reset would let the next key past the method.
        // Before each step the method's program may have ended, and the context with it.
        if (context != 0) XUnsetICFocus(context);
        byte* forgotten = context != 0 ? Xutf8ResetIC(context) : null;
        if (forgotten != null) XFree((nint)forgotten);
        return rest;
    }

    /// <summary>
    /// A method that shows the composition itself would throw it away. A key that writes nothing makes it hand over the text,
    /// and comes back as well.
    /// </summary>
    string Finish()
    {
        const int size = 192;
        byte* what = stackalloc byte[size];
        new Span<byte>(what, size).Clear();
        *(int*)what = KeyPress;
        *(nint*)(what + Display) = display;
        *(nint*)(what + Window) = window;
        *(nint*)(what + Root) = XDefaultRootWindow(display);
        *(int*)(what + SameScreen) = 1;
        *(int*)(what + KeyCode) = XKeysymToKeycode(display, RightArrow);
        if (XFilterEvent(what, 0) == 0) return "";
        typed.Clear();
        for (int wait = 0; wait < 60; wait++)
        {
            while (XCheckIfEvent(display, what, &IsFromMethod, window) != 0)
            {
                if (XFilterEvent(what, 0) == 0 && *(int*)what == KeyPress) return typed.ToString(); // the arrow is back
            }
            Thread.Sleep(5);
        }
        return typed.ToString();
    }

    /// <summary>A message of the method, which has a window of its own, a finished text, or the arrow.</summary>
    [UnmanagedCallersOnly]
    static int IsFromMethod(nint display, byte* what, nint window) => *(int*)what switch
    {
        ClientMessage => *(nint*)(what + Window) != window ? 1 : 0,
        KeyPress => *(int*)(what + KeyCode) is var key && (key == 0 || key == XKeysymToKeycode(display, RightArrow)) ? 1 : 0,
        _ => 0,
    };

    protected override void Follow(Vector2 caret)
    {
        if (!isOpen || isShownByUs || caret == shownAt) return;
        shownAt = caret;
        Spot spot = new() { X = (short)caret.X, Y = (short)caret.Y };
        nint place = XVaCreateNestedList(0, Name("spotLocation"u8), &spot, 0);
        XSetICValues(context, Name("preeditAttributes"u8), place, 0);
        XFree(place);
    }

    public override bool HasBackspace => isOpen;
    public override bool HasEnter => isOpen;

    protected override string Take()
    {
        string latin = base.Take();
        if (!isOpen) return latin;
        Listen(); // the context may have put itself in front
        string text = typed.ToString();
        typed.Clear();
        return text;
    }

    void Listen()
    {
        _XUnregisterFilter(display, window, &Hear, 0);
        _XRegisterFilterByType(display, window, KeyPress, KeyPress, &Hear, 0);
    }

    /// <summary>Lets the context decide about a key, and hides what it takes from the window library.</summary>
    [UnmanagedCallersOnly]
    static int Hear(nint display, nint window, byte* what, nint data)
    {
        if (!current!.isOpen) // some methods hand over text when they are left, which ends the window library in a fault
        {
            bool isText = *(int*)(what + KeyCode) == 0;
            if (isText && current.context != 0) current.Hear(what); // or it would come in place of the next one
            if (isText) *(int*)what = 0;
            return isText ? 1 : 0;
        }
        _XUnregisterFilter(display, window, &Hear, 0);
        bool isTaken = XFilterEvent(what, 0) != 0;
        if (!current.isOpen) return isTaken ? 1 : 0; // the method has ended over it
        current.Listen();
        if (*(int*)(what + KeyCode) != 0) current.isComposing |= isTaken; // Alt alone leaves it so
        if (!isTaken && (*(int*)(what + State) & Alt) == 0) current.Hear(what);
        isTaken |= *(int*)(what + KeyCode) == 0; // a finished text comes as a key that is none
        if (isTaken) *(int*)what = 0;
        return isTaken ? 1 : 0;
    }

    void Hear(byte* key)
    {
        const int size = 1024;
        byte* text = stackalloc byte[size];
        int length = Xutf8LookupString(context, key, text, size, out _, out int status);
        if (status < 0) return; // longer than any name
        if (*(int*)(key + KeyCode) == 0) Composition = ""; // which has become this
        foreach (char letter in Encoding.UTF8.GetString(text, length))
            if (letter is '\b' or '\r' || !char.IsControl(letter)) typed.Append(letter == '\r' ? '\n' : letter);
    }

    /// <summary>Some methods take the syllable back as soon as the player looks at another window: it stays.</summary>
    void Compose(string text)
    {
        if (text != "" || Raylib.IsWindowFocused()) Composition = text;
    }

    [UnmanagedCallersOnly]
    static int Start(nint context, nint data, Draw* draw)
    {
        current!.Compose("");
        return -1; // of any length
    }

    [UnmanagedCallersOnly]
    static int Done(nint context, nint data, Draw* draw)
    {
        current!.Compose("");
        return 0;
    }

    [UnmanagedCallersOnly]
    static int Redraw(nint context, nint data, Draw* draw)
    {
        string before = current!.Composition;
        int first = Math.Clamp(draw->First, 0, before.Length);
        int end = Math.Clamp(first + draw->Length, first, before.Length);
        // without letters there is no string to read, whatever stands in its place
        bool hasText = draw->Text != null && draw->Text->Length > 0 && draw->Text->IsWide == 0;
        string? text = hasText ? Marshal.PtrToStringUTF8((nint)draw->Text->Chars) : "";
        current.Compose(before[..first] + text + before[end..]);
        return 0;
    }

    [UnmanagedCallersOnly]
    static int Ignore(nint context, nint data, Draw* draw) => 0;

    /// <summary>The method's program has ended, and all that came from it is gone.</summary>
    [UnmanagedCallersOnly]
    static int Lose(nint lost, nint data, Draw* draw)
    {
        current!.method = 0;
        current.context = 0;
        current.isOpen = false;
        current.Composition = "";
        return 0;
    }
}
