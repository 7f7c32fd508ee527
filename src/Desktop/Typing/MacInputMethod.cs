using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop.Typing;

/// <summary>On a Mac the window library keeps what is being composed to itself, and reports also those keys that changed it.</summary>
sealed unsafe class MacInputMethod : InputMethod
{
    const string ObjC = "/usr/lib/libobjc.A.dylib";

    [DllImport(ObjC)] static extern nint objc_msgSend(nint to, nint what);
    [DllImport(ObjC)] static extern nint sel_registerName(string name);
    [DllImport(ObjC)] static extern nint object_getInstanceVariable(nint of, string name, out nint value);
    [DllImport(ObjC)] static extern nint objc_autoreleasePoolPush();
    [DllImport(ObjC)] static extern void objc_autoreleasePoolPop(nint pool);

    nint view;
    bool wasComposing;

    public override bool HasBackspace => wasComposing;

    static nint Ask(nint whom, string what) => objc_msgSend(whom, sel_registerName(what));

    protected override string End()
    {
        if (view == 0) view = Ask((nint)Raylib.GetWindowHandle(), "contentView");
        Ask(Ask(view, "inputContext"), "discardMarkedText");
        Ask(view, "unmarkText");
        return "";
    }

    protected override string Take()
    {
        wasComposing = Composition != "";
        string typed = base.Take();
        Composition = Marked();
        if (Composition == "" || !typed.EndsWith(Composition, StringComparison.Ordinal)) return typed;
        Ask(view, "unmarkText"); // it is finished, which the library has missed
        Composition = "";
        return typed;
    }

    string Marked()
    {
        if (view == 0 || object_getInstanceVariable(view, "markedText", out nint marked) == 0 || marked == 0) return "";
        nint pool = objc_autoreleasePoolPush();
        string? text = Marshal.PtrToStringUTF8(Ask(Ask(marked, "string"), "UTF8String"));
        objc_autoreleasePoolPop(pool);
        return text ?? "";
    }
}
