using System.Numerics;
using System.Text;
using Engine;
using Raylib_cs;

namespace Desktop.Typing;

/// <summary>
/// Connects text fields to the system's input method (IME), which composes letters such as Korean syllables. It is
/// only active while a text field has the focus: a player who has just typed a Korean name can still walk with the W,
/// A, S and D keys. The window library only reports finished letters, so a syllable would stay invisible until the
/// next one begins.
/// </summary>
class InputMethod
{
    TextInput? field;
    string? lastComposition;

    /// <summary>Creates the input method for this system. Call it before the window opens.</summary>
    public static InputMethod Create() =>
        OperatingSystem.IsLinux()
            ? new XInputMethod()
            : OperatingSystem.IsWindows()
                ? new WindowsInputMethod()
                : OperatingSystem.IsMacOS() ? new MacInputMethod() : new();

    /// <summary>The unfinished text that is being composed.</summary>
    protected string Composition { get; set; } = "";

    /// <summary>True if the key needs no handling: it went into the composition, or is in the typed text.</summary>
    public virtual bool HandlesBackspace => false;
    public virtual bool HandlesEnter => false;

    /// <summary>Returns what was typed since the last call. Call it once per frame.</summary>
    public string Update(Viewport viewport)
    {
        string typed = TakeText();
        var focused = Raylib.IsWindowFocused() ? TextInput.Focused : null;
        // the composition differs if the game has discarded it
        if (focused != field || Keys.Composition != lastComposition)
        {
            // the window has lost the focus but the field will get it back: keep the unfinished text
            if (focused == null && field != null && field == TextInput.Focused) typed += Composition;
            string unfinished = End();
            field?.Finish(unfinished);
            Composition = "";
            if (focused != null) Begin();
            field = focused;
        }
        if (focused != null) MoveCaret(viewport.ToPixels(focused.Caret));
        Keys.Composition = lastComposition = Composition;
        return typed;
    }

    protected virtual void Begin() { }

    /// <summary>
    /// Ends the composition, and returns its text if the field has not shown it. Also called once before the first
    /// Begin.
    /// </summary>
    protected virtual string End() => "";

    /// <summary>Receives the position of the caret in the window, in pixels.</summary>
    protected virtual void MoveCaret(Vector2 caret) { }

    protected virtual string TakeText()
    {
        int first = Raylib.GetCharPressed();
        if (first == 0) return "";
        var text = new StringBuilder();
        for (int typed = first; typed != 0; typed = Raylib.GetCharPressed())
            if (typed < 0x10000) text.Append((char)typed);
        return text.ToString();
    }
}
