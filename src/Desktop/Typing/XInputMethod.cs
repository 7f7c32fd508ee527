using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Desktop.Typing;

/// <summary>
/// The input method under X11. The window library also reports keys that the input method has used: backspace would
/// delete a part of the new syllable and also the finished one before it, and Enter would submit a name without its
/// end. So every key first goes through an input context of this class, before the library's own. Most input methods
/// report the composition, and the field shows it. Others show it in a small window of their own, which is placed at
/// the caret.
/// </summary>
sealed unsafe class XInputMethod : InputMethod
{
    const string X = "libX11.so.6", ModifiersVariable = "XMODIFIERS";
    const int KeyPress = 2, ClientMessage = 33;
    const int PointerRoot = 1; // in place of a window: the focus follows the pointer
    // byte offsets in an XKeyEvent
    const int DisplayOffset = 24, WindowOffset = 32, RootOffset = 40,
        StateOffset = 80, KeyCodeOffset = 84, SameScreenOffset = 88;
    const int Mod1Mask = 8, LC_CTYPE = 0, XK_Right = 0xFF53;
    // who shows the composition: this program or the input method
    const int XIMPreeditCallbacks = 0x0002, XIMPreeditNothing = 0x0008;
    const int XIMStatusNothing = 0x0400, XIMStatusNone = 0x0800; // the input method's status is not shown

    /// <summary>The supported input styles, the best first.</summary>
    static readonly nint[] styles =
        [XIMPreeditCallbacks | XIMStatusNothing, XIMPreeditCallbacks | XIMStatusNone,
            XIMPreeditNothing | XIMStatusNothing, XIMPreeditNothing | XIMStatusNone];

    [StructLayout(LayoutKind.Sequential)]
    struct XIMCallback
    {
        public nint client_data;
        public delegate* unmanaged<nint, nint, XIMPreeditDrawCallbackStruct*, int> callback;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct XIMPreeditDrawCallbackStruct { public int caret, chg_first, chg_length; public XIMText* text; }

    [StructLayout(LayoutKind.Sequential)]
    struct XIMText
    {
        public ushort length;
        public nint feedback;
        public int encoding_is_wchar;
        public byte* multi_byte;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct XIMStyles { public ushort count_styles; public nint* supported_styles; }

    [StructLayout(LayoutKind.Sequential)]
    struct XPoint { public short x, y; }

    [DllImport("libGL.so.1")] static extern nint glXGetCurrentDisplay();
    [DllImport("libc")] static extern int setenv(string name, string value, int replace);
    [DllImport("libc")] static extern nint setlocale(int category, string? name);
    [DllImport(X)] static extern nint XSetLocaleModifiers(string modifiers);
    [DllImport(X)] static extern int XGetInputFocus(nint display, out nint window, out int revert);
    [DllImport(X)] static extern nint XOpenIM(nint display, nint resources, nint name, nint type);
    [DllImport(X)] static extern int XCloseIM(nint method);
    [DllImport(X)] static extern nint XSetIMValues(nint method, byte* name, XIMCallback* value, nint end);
    [DllImport(X)] static extern nint XGetIMValues(nint method, byte* name, XIMStyles** value, nint end);
    [DllImport(X)] static extern nint XSetICValues(nint context, byte* name, nint value, nint end);
    [DllImport(X)] static extern byte* Xutf8ResetIC(nint context);
    [DllImport(X)] static extern nint XVaCreateNestedList(int unused, byte* name, XPoint* value, nint end);
    [DllImport(X)]
    static extern nint XVaCreateNestedList(int unused, byte* start, XIMCallback* onStart, byte* done,
        XIMCallback* onDone, byte* draw, XIMCallback* onDraw, byte* caret, XIMCallback* onCaret, nint end);
    [DllImport(X)]
    static extern nint XCreateIC(nint method, byte* style, nint how, byte* client, nint window,
        byte* focus, nint same, byte* preedit, nint callbacks, nint end);
    [DllImport(X)]
    static extern nint XCreateIC(nint method, byte* style, nint how, byte* client, nint window,
        byte* focus, nint same, nint end);
    [DllImport(X)] static extern void XSetICFocus(nint context);
    [DllImport(X)] static extern void XUnsetICFocus(nint context);
    [DllImport(X)] static extern int XFree(nint data);
    [DllImport(X)] static extern nint XDefaultRootWindow(nint display);
    [DllImport(X)] static extern byte XKeysymToKeycode(nint display, nint symbol);
    [DllImport(X)]
    static extern int XCheckIfEvent(nint display, byte* xEvent,
        delegate* unmanaged<nint, byte*, nint, int> predicate, nint data);
    [DllImport(X)] static extern int XFilterEvent(byte* xEvent, nint window);
    [DllImport(X)]
    static extern int Xutf8LookupString(nint context, byte* keyEvent, byte* text, int size,
        out nint symbol, out int status);
    [DllImport(X)]
    static extern void _XRegisterFilterByType(nint display, nint window, int from, int to,
        delegate* unmanaged<nint, nint, byte*, nint, int> filter, nint data);
    [DllImport(X)]
    static extern void _XUnregisterFilter(nint display, nint window,
        delegate* unmanaged<nint, nint, byte*, nint, int> filter, nint data);

    static XInputMethod? current;
    static readonly XIMCallback* onStart = CreateCallback(&OnPreeditStart);
    static readonly XIMCallback* onDone = CreateCallback(&OnPreeditDone);
    static readonly XIMCallback* onDraw = CreateCallback(&OnPreeditDraw);
    static readonly XIMCallback* onCaret = CreateCallback(&OnPreeditCaret);
    static readonly XIMCallback* onDestroy = CreateCallback(&OnMethodDestroyed);

    readonly StringBuilder typed = new();
    nint display, window, method, context;
    bool isOpen, usesCallbacks, isComposing;
    Vector2 lastCaret;

    /// <summary>
    /// Keeps the window library from connecting to the player's input method: if two connect, only one is notified
    /// when the input method ends.
    /// </summary>
    public XInputMethod()
    {
        current = this;
        setenv(ModifiersVariable, "@im=none", 1);
    }

    void Connect()
    {
        if ((display = glXGetCurrentDisplay()) == 0) return;
        // .NET has its own copy of the environment, which still contains the player's value
        setenv(ModifiersVariable, Environment.GetEnvironmentVariable(ModifiersVariable) ?? "", 1);
        // the C locale only knows English letters
        if (Marshal.PtrToStringUTF8(setlocale(LC_CTYPE, null)) == "C") setlocale(LC_CTYPE, "C.UTF-8");
        XSetLocaleModifiers("");
    }

    static XIMCallback* CreateCallback(delegate* unmanaged<nint, nint, XIMPreeditDrawCallbackStruct*, int> call)
    {
        var callback = (XIMCallback*)NativeMemory.Alloc((nuint)sizeof(XIMCallback));
        *callback = new() { callback = call };
        return callback;
    }

    /// <summary>Returns a pointer to a UTF-8 literal, which never moves in memory.</summary>
    static byte* Name(ReadOnlySpan<byte> literal) => (byte*)Unsafe.AsPointer(ref MemoryMarshal.GetReference(literal));

    protected override void Begin()
    {
        if (display == 0) Connect();
        if (window == 0 && XGetInputFocus(display, out window, out _) != 0 && window == PointerRoot) window = 0;
        if (window == 0 || context == 0 && !OpenContext()) return;
        XSetICFocus(context);
        typed.Clear(); // text that arrived after the last field was closed
        isOpen = true;
    }

    /// <summary>
    /// Creates the input context. All fields share it, so that the keyboard stays Korean from one to the next. Returns
    /// false if there is no input method.
    /// </summary>
    bool OpenContext()
    {
        if (method == 0) method = XOpenIM(display, 0, 0, 0);
        if (method == 0) return false;
        XSetIMValues(method, Name("destroyCallback"u8), onDestroy, 0);
        nint style = ChooseStyle();
        usesCallbacks = (style & XIMPreeditCallbacks) != 0;
        if (usesCallbacks)
        {
            nint callbacks = XVaCreateNestedList(0, Name("preeditStartCallback"u8), onStart,
                Name("preeditDoneCallback"u8), onDone,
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
        XCloseIM(method); // another one may have started by the time the next field is opened
        method = 0;
        return false;
    }

    /// <summary>Returns the best style that the input method offers, or 0.</summary>
    nint ChooseStyle()
    {
        XIMStyles* offered = null;
        if (XGetIMValues(method, Name("queryInputStyle"u8), &offered, 0) != 0 || offered == null) return 0;
        var all = new ReadOnlySpan<nint>(offered->supported_styles, offered->count_styles);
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
        string rest = !usesCallbacks && isComposing ? CommitComposition() : "";
        isOpen = false; // not earlier, or text that the input method still sends would be lost
        isComposing = false;
        // Remove the focus first: text that is committed by the reset would let the next key bypass the input method.
        // Check the context before each step, because it is gone if the input method has ended meanwhile.
        if (context != 0) XUnsetICFocus(context);
        byte* discardedText = context != 0 ? Xutf8ResetIC(context) : null;
        if (discardedText != null) XFree((nint)discardedText);
        return rest;
    }

    /// <summary>
    /// Returns the composition of an input method that shows it itself. The reset would discard it, but a key that
    /// types nothing (the right arrow) makes the input method commit it, and then comes back.
    /// </summary>
    string CommitComposition()
    {
        const int size = 192;
        byte* keyEvent = stackalloc byte[size];
        new Span<byte>(keyEvent, size).Clear();
        *(int*)keyEvent = KeyPress;
        *(nint*)(keyEvent + DisplayOffset) = display;
        *(nint*)(keyEvent + WindowOffset) = window;
        *(nint*)(keyEvent + RootOffset) = XDefaultRootWindow(display);
        *(int*)(keyEvent + SameScreenOffset) = 1;
        *(int*)(keyEvent + KeyCodeOffset) = XKeysymToKeycode(display, XK_Right);
        if (XFilterEvent(keyEvent, 0) == 0) return "";
        typed.Clear();
        for (int wait = 0; wait < 60; wait++) // at most 0.3 s, in case the arrow key never comes back
        {
            while (XCheckIfEvent(display, keyEvent, &IsFromMethod, window) != 0)
            {
                // the arrow key has come back
                if (XFilterEvent(keyEvent, 0) == 0 && *(int*)keyEvent == KeyPress) return typed.ToString();
            }
            Thread.Sleep(5);
        }
        return typed.ToString();
    }

    /// <summary>Selects events from the input method: its own messages, finished text, and the arrow key.</summary>
    [UnmanagedCallersOnly]
    static int IsFromMethod(nint display, byte* xEvent, nint window) => *(int*)xEvent switch
    {
        ClientMessage => *(nint*)(xEvent + WindowOffset) != window ? 1 : 0,
        KeyPress => *(int*)(xEvent + KeyCodeOffset) is var key
            && (key == 0 || key == XKeysymToKeycode(display, XK_Right)) ? 1 : 0,
        _ => 0,
    };

    protected override void MoveCaret(Vector2 caret)
    {
        if (!isOpen || usesCallbacks || caret == lastCaret) return;
        lastCaret = caret;
        XPoint spot = new() { x = (short)caret.X, y = (short)caret.Y };
        nint attributes = XVaCreateNestedList(0, Name("spotLocation"u8), &spot, 0);
        XSetICValues(context, Name("preeditAttributes"u8), attributes, 0);
        XFree(attributes);
    }

    public override bool HandlesBackspace => isOpen;
    public override bool HandlesEnter => isOpen;

    protected override string TakeText()
    {
        string latin = base.TakeText(); // what the window library has read: only used without an input method
        if (!isOpen) return latin;
        RegisterFilter(); // the context may have put its own filter in front
        string text = typed.ToString();
        typed.Clear();
        return text;
    }

    void RegisterFilter()
    {
        _XUnregisterFilter(display, window, &FilterKey, 0);
        _XRegisterFilterByType(display, window, KeyPress, KeyPress, &FilterKey, 0);
    }

    /// <summary>Offers a key to the input context. If it uses the key, hides it from the window library.</summary>
    [UnmanagedCallersOnly]
    static int FilterKey(nint display, nint window, byte* keyEvent, nint data)
    {
        // some input methods send text when they lose the focus, which would crash the window library
        if (!current!.isOpen)
        {
            bool isText = *(int*)(keyEvent + KeyCodeOffset) == 0;
            // read it, otherwise it would come instead of the next text
            if (isText && current.context != 0) current.AppendText(keyEvent);
            if (isText) *(int*)keyEvent = 0;
            return isText ? 1 : 0;
        }
        _XUnregisterFilter(display, window, &FilterKey, 0);
        bool isTaken = XFilterEvent(keyEvent, 0) != 0;
        if (!current.isOpen) return isTaken ? 1 : 0; // the input method has ended while it handled the key
        current.RegisterFilter();
        // a key that the input method does not take, such as Alt, does not end the composition
        if (*(int*)(keyEvent + KeyCodeOffset) != 0) current.isComposing |= isTaken;
        if (!isTaken && (*(int*)(keyEvent + StateOffset) & Mod1Mask) == 0) current.AppendText(keyEvent);
        isTaken |= *(int*)(keyEvent + KeyCodeOffset) == 0; // finished text arrives as a key event with key code 0
        if (isTaken) *(int*)keyEvent = 0;
        return isTaken ? 1 : 0;
    }

    void AppendText(byte* keyEvent)
    {
        const int size = 1024;
        byte* text = stackalloc byte[size];
        int length = Xutf8LookupString(context, keyEvent, text, size, out _, out int status);
        if (status < 0) return; // the text is too long for the buffer, and so for any name
        if (*(int*)(keyEvent + KeyCodeOffset) == 0) Composition = ""; // the composition has become this text
        foreach (char letter in Encoding.UTF8.GetString(text, length))
            if (letter is '\b' or '\r' || !char.IsControl(letter)) typed.Append(letter == '\r' ? '\n' : letter);
    }

    /// <summary>Sets the composition, but keeps it if an input method clears it because the focus is lost.</summary>
    void SetComposition(string text)
    {
        if (text != "" || Raylib.IsWindowFocused()) Composition = text;
    }

    [UnmanagedCallersOnly]
    static int OnPreeditStart(nint context, nint data, XIMPreeditDrawCallbackStruct* draw)
    {
        current!.SetComposition("");
        return -1; // no limit to its length
    }

    [UnmanagedCallersOnly]
    static int OnPreeditDone(nint context, nint data, XIMPreeditDrawCallbackStruct* draw)
    {
        current!.SetComposition("");
        return 0;
    }

    [UnmanagedCallersOnly]
    static int OnPreeditDraw(nint context, nint data, XIMPreeditDrawCallbackStruct* draw)
    {
        string before = current!.Composition;
        int first = Math.Clamp(draw->chg_first, 0, before.Length);
        int end = Math.Clamp(first + draw->chg_length, first, before.Length);
        // if the length is 0, the pointer to the letters may be invalid
        bool hasText = draw->text != null && draw->text->length > 0 && draw->text->encoding_is_wchar == 0;
        string? text = hasText ? Marshal.PtrToStringUTF8((nint)draw->text->multi_byte) : "";
        current.SetComposition(before[..first] + text + before[end..]);
        return 0;
    }

    [UnmanagedCallersOnly]
    static int OnPreeditCaret(nint context, nint data, XIMPreeditDrawCallbackStruct* draw) => 0;

    /// <summary>Called when the input method's program has ended, which makes all its handles invalid.</summary>
    [UnmanagedCallersOnly]
    static int OnMethodDestroyed(nint lost, nint data, XIMPreeditDrawCallbackStruct* draw)
    {
        current!.method = 0;
        current.context = 0;
        current.isOpen = false;
        current.Composition = "";
        return 0;
    }
}
