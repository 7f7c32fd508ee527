using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop.Typing;

/// <summary>Windows would show what is being composed in a box of its own in a corner, and give no key but to the Korean letters.</summary>
sealed unsafe class WindowsInputMethod : InputMethod
{
    const string Imm = "imm32.dll", User = "user32.dll";
    const int Default = 0x10, Unfinished = 0x8, Notify = 0x15, Cancel = 4, Procedure = -4;
    const uint SetContext = 0x281, LeftButtonDown = 0x201;
    const long OwnBox = 0x80000000;

    [DllImport(Imm)] static extern nint ImmGetContext(nint window);
    [DllImport(Imm)] static extern int ImmReleaseContext(nint window, nint context);
    [DllImport(Imm)] static extern int ImmAssociateContextEx(nint window, nint context, int how);
    [DllImport(Imm)] static extern int ImmNotifyIME(nint context, int action, int index, int value);
    [DllImport(Imm)] static extern int ImmGetCompositionStringW(nint context, int which, char* text, int bytes);
    [DllImport(User)] static extern nint SetWindowLongPtrW(nint window, int what, nint value);
    [DllImport(User)] static extern nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);

    static nint answer;
    nint window;

    protected override void Begin() => ImmAssociateContextEx(window, 0, Default);

    protected override string End()
    {
        if (window == 0)
        {
            window = (nint)Raylib.GetWindowHandle();
            answer = SetWindowLongPtrW(window, Procedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&Answer);
        }
        nint context = ImmGetContext(window);
        ImmNotifyIME(context, Notify, Cancel, 0);
        ImmReleaseContext(window, context);
        ImmAssociateContextEx(window, 0, 0);
        return "";
    }

    protected override string Take()
    {
        const int longest = 64;
        char* text = stackalloc char[longest];
        nint context = ImmGetContext(window);
        int bytes = context == 0 ? 0 : ImmGetCompositionStringW(context, Unfinished, text, longest * sizeof(char));
        ImmReleaseContext(window, context);
        Composition = new(text, 0, Math.Max(0, bytes) / sizeof(char));
        return base.Take();
    }

    [UnmanagedCallersOnly]
    static nint Answer(nint window, uint message, nint first, nint second)
    {
        if (message == LeftButtonDown) ShortClicks.Count();
        return CallWindowProcW(answer, window, message, first, message == SetContext ? (nint)(second & ~OwnBox) : second);
    }
}
