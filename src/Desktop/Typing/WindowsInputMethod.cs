/*
 * Attaches the system's input context to the window while a field has the focus, detaches it
 * otherwise, and copies the composition out of it in TakeText. The first End stores the window
 * handle and installs WindowProcedure, which passes its messages on to the procedure it replaced.
 * Begin uses that handle, so End has to run first, as it does in Update.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop.Typing;

/// <summary>
/// The input method on Windows. By default, Windows would show the composition in a separate box in a corner, and
/// Korean input would also take the keys that are meant for the game.
/// </summary>
sealed unsafe class WindowsInputMethod : InputMethod
{
    const string Imm = "imm32.dll", User = "user32.dll";
    const int IACE_DEFAULT = 0x10, GCS_COMPSTR = 0x8, NI_COMPOSITIONSTR = 0x15, CPS_CANCEL = 4, GWLP_WNDPROC = -4;
    const uint WM_IME_SETCONTEXT = 0x281, WM_LBUTTONDOWN = 0x201;
    /// <summary>
    /// A long, so that its complement keeps the upper half of lParam; the complement of a uint
    /// would clear those bits.
    /// </summary>
    const long ISC_SHOWUICOMPOSITIONWINDOW = 0x80000000;

    [DllImport(Imm)] static extern nint ImmGetContext(nint window);
    [DllImport(Imm)] static extern int ImmReleaseContext(nint window, nint context);
    [DllImport(Imm)] static extern int ImmAssociateContextEx(nint window, nint context, int flags);
    [DllImport(Imm)] static extern int ImmNotifyIME(nint context, int action, int index, int value);
    [DllImport(Imm)] static extern int ImmGetCompositionStringW(nint context, int index, char* text, int bytes);
    [DllImport(User)] static extern nint SetWindowLongPtrW(nint window, int index, nint value);
    [DllImport(User)]
    static extern nint CallWindowProcW(nint procedure, nint window, uint message, nint wParam, nint lParam);

    /// <summary>
    /// Static because the unmanaged callback has no instance to read it from.
    /// </summary>
    static nint originalProcedure;
    nint window;

    protected override void Begin() => ImmAssociateContextEx(window, 0, IACE_DEFAULT);

    protected override string End()
    {
        if (window == 0)
        {
            window = (nint)Raylib.GetWindowHandle();
            originalProcedure = SetWindowLongPtrW(window, GWLP_WNDPROC,
                (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&WindowProcedure);
        }
        nint context = ImmGetContext(window);
        // Cancels while the context is still attached. The association with 0 below then detaches
        // it, so keys bypass the input method until Begin restores the default context.
        ImmNotifyIME(context, NI_COMPOSITIONSTR, CPS_CANCEL, 0);
        ImmReleaseContext(window, context);
        ImmAssociateContextEx(window, 0, 0);
        return "";
    }

    protected override string TakeText()
    {
        const int maxLength = 64;
        char* text = stackalloc char[maxLength];
        nint context = ImmGetContext(window);
        int bytes = context == 0 ? 0 : ImmGetCompositionStringW(context, GCS_COMPSTR, text, maxLength * sizeof(char));
        ImmReleaseContext(window, context);
        // The count is in bytes, and negative on an error: 4 bytes give 2 chars, and -1 gives an
        // empty string.
        Composition = new(text, 0, Math.Max(0, bytes) / sizeof(char));
        return base.TakeText();
    }

    [UnmanagedCallersOnly]
    static nint WindowProcedure(nint window, uint message, nint wParam, nint lParam)
    {
        if (message == WM_LBUTTONDOWN) ClickCapture.CountPress();
        if (message == WM_IME_SETCONTEXT) lParam = (nint)(lParam & ~ISC_SHOWUICOMPOSITIONWINDOW);
        return CallWindowProcW(originalProcedure, window, message, wParam, lParam);
    }
}
