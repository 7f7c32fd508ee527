/*
 * Polls the window's content view for its unfinished text, and cancels that text when the focused
 * field changes. The first End finds the view and puts InsertText in place of its method, so until
 * then ReadMarkedText returns an empty string. From then on TakeText reads the view once per call,
 * while InsertText clears the view's old composition as finished text arrives.
 */
using System.Runtime.InteropServices;

namespace Desktop.Typing;

/// <summary>
/// The input method on a Mac. The window library does not pass on the composition, but reports even the keys that
/// change it.
/// </summary>
sealed unsafe class MacInputMethod : InputMethod
{
    [DllImport(Mac.ObjC)] static extern nint object_getInstanceVariable(nint of, string name, out nint value);
    [DllImport(Mac.ObjC)] static extern nint objc_autoreleasePoolPush();
    [DllImport(Mac.ObjC)] static extern void objc_autoreleasePoolPop(nint pool);

    static delegate* unmanaged<nint, nint, nint, NSRange, void> originalInsertText;

    nint view;
    bool wasComposing;

    [StructLayout(LayoutKind.Sequential)]
    struct NSRange { public nuint location, length; }

    public override bool HandlesBackspace => wasComposing;

    protected override string End()
    {
        if (view == 0)
        {
            view = Mac.Send(Mac.Window, "contentView");
            originalInsertText = (delegate* unmanaged<nint, nint, nint, NSRange, void>)Mac.ReplaceMethod(
                "insertText:replacementRange:",
                (nint)(delegate* unmanaged<nint, nint, nint, NSRange, void>)&InsertText);
        }
        Mac.Send(Mac.Send(view, "inputContext"), "discardMarkedText");
        Mac.Send(view, "unmarkText");
        return "";
    }

    protected override string TakeText()
    {
        // Saved before the new read: a backspace that removes the last unfinished letter empties
        // the composition in this same frame, but the key must still count as handled.
        wasComposing = Composition != "";
        string typed = base.TakeText();
        Composition = ReadMarkedText();
        return typed;
    }

    /// <summary>Called when text is finished. The window library would continue to show the old composition.</summary>
    [UnmanagedCallersOnly]
    static void InsertText(nint view, nint method, nint text, NSRange replacementRange)
    {
        Mac.Send(view, "unmarkText");
        originalInsertText(view, method, text, replacementRange);
    }

    string ReadMarkedText()
    {
        if (view == 0 || object_getInstanceVariable(view, "markedText", out nint marked) == 0 || marked == 0)
            return "";
        nint pool = objc_autoreleasePoolPush();
        // The UTF-8 bytes may be released with the pool, so they are copied into a managed string
        // before it is popped.
        string? text = Marshal.PtrToStringUTF8(Mac.Send(Mac.Send(marked, "string"), "UTF8String"));
        objc_autoreleasePoolPop(pool);
        return text ?? "";
    }
}
