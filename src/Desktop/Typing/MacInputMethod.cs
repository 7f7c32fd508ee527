using System.Runtime.InteropServices;

namespace Desktop.Typing;

/// <summary>On a Mac the window library keeps what is being composed to itself, and reports also those keys that changed it.</summary>
sealed unsafe class MacInputMethod : InputMethod
{
    [DllImport(Mac.ObjC)] static extern nint object_getInstanceVariable(nint of, string name, out nint value);
    [DllImport(Mac.ObjC)] static extern nint objc_autoreleasePoolPush();
    [DllImport(Mac.ObjC)] static extern void objc_autoreleasePoolPop(nint pool);

    static delegate* unmanaged<nint, nint, nint, Range, void> insert;

    nint view;
    bool wasComposing;

    [StructLayout(LayoutKind.Sequential)]
    struct Range { public nuint First, Length; }

    public override bool HasBackspace => wasComposing;

    protected override string End()
    {
        if (view == 0)
        {
            view = Mac.Ask(Mac.Window, "contentView");
            insert = (delegate* unmanaged<nint, nint, nint, Range, void>)Mac.Replace("insertText:replacementRange:",
                (nint)(delegate* unmanaged<nint, nint, nint, Range, void>)&Insert);
        }
        Mac.Ask(Mac.Ask(view, "inputContext"), "discardMarkedText");
        Mac.Ask(view, "unmarkText");
        return "";
    }

    protected override string Take()
    {
        wasComposing = Composition != "";
        string typed = base.Take();
        Composition = Marked();
        return typed;
    }

    /// <summary>What was being composed is finished by this text. The library would go on showing it.</summary>
    [UnmanagedCallersOnly]
    static void Insert(nint view, nint method, nint text, Range place)
    {
        Mac.Ask(view, "unmarkText");
        insert(view, method, text, place);
    }

    string Marked()
    {
        if (view == 0 || object_getInstanceVariable(view, "markedText", out nint marked) == 0 || marked == 0) return "";
        nint pool = objc_autoreleasePoolPush();
        string? text = Marshal.PtrToStringUTF8(Mac.Ask(Mac.Ask(marked, "string"), "UTF8String"));
        objc_autoreleasePoolPop(pool);
        return text ?? "";
    }
}
