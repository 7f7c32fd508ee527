using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Desktop.Typing;

/// <summary>
/// Under X11 the window library reports also those keys that an input method has taken: a backspace would delete half a syllable
/// and the finished one before it, and Enter send a name without its end. So every key first comes here, before the library's own
/// context, and goes through one that shows what is being composed.
/// </summary>
sealed unsafe class XInputMethod : InputMethod
{
    const string X = "libX11.so.6", Choice = "XMODIFIERS";
    const int KeyPress = 2, State = 80, KeyCode = 84, Alt = 8, Letters = 0;
    const nint ShownByUs = 0x0002 | 0x0400; // the composition; of a method's state nothing

    [StructLayout(LayoutKind.Sequential)]
    struct Callback { public nint Data; public delegate* unmanaged<nint, nint, Draw*, int> Call; }

    [StructLayout(LayoutKind.Sequential)]
    struct Draw { public int Caret, First, Length; public Text* Text; }

    [StructLayout(LayoutKind.Sequential)]
    struct Text { public ushort Length; public nint Feedback; public int IsWide; public byte* Chars; }

    [DllImport("libGL.so.1")] static extern nint glXGetCurrentDisplay();
    [DllImport("libc")] static extern int setenv(string name, string value, int replace);
    [DllImport("libc")] static extern nint setlocale(int what, string? name);
    [DllImport(X)] static extern nint XSetLocaleModifiers(string modifiers);
    [DllImport(X)] static extern int XGetInputFocus(nint display, out nint window, out int revert);
    [DllImport(X)] static extern nint XOpenIM(nint display, nint resources, nint name, nint type);
    [DllImport(X)] static extern int XCloseIM(nint method);
    [DllImport(X)] static extern nint XSetIMValues(nint method, byte* name, Callback* value, nint end);
    [DllImport(X)]
    static extern nint XVaCreateNestedList(int unused, byte* start, Callback* onStart, byte* done,
        Callback* onDone, byte* draw, Callback* onDraw, byte* caret, Callback* onCaret, nint end);
    [DllImport(X)]
    static extern nint XCreateIC(nint method, byte* style, nint how, byte* client, nint window,
        byte* focus, nint same, byte* preedit, nint callbacks, nint end);
    [DllImport(X)] static extern void XDestroyIC(nint context);
    [DllImport(X)] static extern void XSetICFocus(nint context);
    [DllImport(X)] static extern int XFree(nint what);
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
        if (window == 0 || method == 0 && (method = XOpenIM(display, 0, 0, 0)) == 0) return;
        XSetIMValues(method, Name("destroyCallback"u8), onLoss, 0);
        nint callbacks = XVaCreateNestedList(0, Name("preeditStartCallback"u8), onStart, Name("preeditDoneCallback"u8), onDone,
            Name("preeditDrawCallback"u8), onDraw, Name("preeditCaretCallback"u8), onCaret, 0);
        context = XCreateIC(method, Name("inputStyle"u8), ShownByUs, Name("clientWindow"u8), window, Name("focusWindow"u8), window,
            Name("preeditAttributes"u8), callbacks, 0);
        XFree(callbacks);
        if (context != 0) XSetICFocus(context);
        else // a method that cannot be shown, or none: another may have started until the next field
        {
            XCloseIM(method);
            method = 0;
        }
    }

    protected override void End()
    {
        if (context == 0) return;
        _XUnregisterFilter(display, window, &Hear, 0);
        XDestroyIC(context);
        context = 0;
        typed.Clear();
    }

    public override bool HasBackspace => context != 0;
    public override bool HasEnter => context != 0;

    protected override string Take()
    {
        string latin = base.Take();
        if (context == 0) return latin;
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
        _XUnregisterFilter(display, window, &Hear, 0);
        bool isTaken = XFilterEvent(what, 0) != 0;
        if (current!.context == 0) return isTaken ? 1 : 0;
        current.Listen();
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

    [UnmanagedCallersOnly]
    static int Start(nint context, nint data, Draw* draw)
    {
        current!.Composition = "";
        return -1; // of any length
    }

    [UnmanagedCallersOnly]
    static int Done(nint context, nint data, Draw* draw)
    {
        current!.Composition = "";
        return 0;
    }

    [UnmanagedCallersOnly]
    static int Redraw(nint context, nint data, Draw* draw)
    {
        string before = current!.Composition;
        int first = Math.Clamp(draw->First, 0, before.Length);
        int end = Math.Clamp(first + draw->Length, first, before.Length);
        string? text = draw->Text == null || draw->Text->IsWide != 0 ? "" : Marshal.PtrToStringUTF8((nint)draw->Text->Chars);
        current.Composition = before[..first] + text + before[end..];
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
        current.Composition = "";
        return 0;
    }
}
