using System.Numerics;
using System.Text;
using Engine;
using Raylib_cs;

namespace Desktop.Typing;

/// <summary>
/// Composes letters that no key bears, such as Korean syllables, while a field has the player's attention, and only then:
/// a player who has just written a Korean name still walks with W A S D.
/// The window library passes on whole letters alone, so that a syllable would stay unseen until the next begins.
/// </summary>
class InputMethod
{
    TextInput? field;
    string? told;

    /// <summary>Before the window opens.</summary>
    public static InputMethod Find() =>
        OperatingSystem.IsLinux()
            ? new XInputMethod()
            : OperatingSystem.IsWindows()
                ? new WindowsInputMethod()
                : OperatingSystem.IsMacOS() ? new MacInputMethod() : new();

    /// <summary>What is being put together.</summary>
    protected string Composition { get; set; } = "";

    /// <summary>These keys were meant for the composition, or stand in the text already.</summary>
    public virtual bool HasBackspace => false;
    public virtual bool HasEnter => false;

    /// <summary>Once a frame: what was typed.</summary>
    /// <param name="pixel">The place in the window, from its upper left corner, of one in interface units.</param>
    public string Attend(Func<Vector2, Vector2> pixel)
    {
        string typed = Take();
        var now = Raylib.IsWindowFocused() ? TextInput.Focused : null;
        if (now != field || Keys.Composition != told)
        {
            // the player looks elsewhere and will be back
            if (now == null && field != null && field == TextInput.Focused) typed += Composition;
            string unfinished = End();
            field?.Finish(unfinished);
            Composition = "";
            if (now != null) Begin();
            field = now;
        }
        if (now != null) Follow(pixel(now.Caret));
        Keys.Composition = told = Composition;
        return typed;
    }

    protected virtual void Begin() { }

    /// <summary>
    /// Ends what is unfinished, and tells it where the field has not shown it. Also called at first, when nothing has begun.
    /// </summary>
    protected virtual string End() => "";

    /// <summary>The caret stands there in the window.</summary>
    protected virtual void Follow(Vector2 caret) { }

    protected virtual string Take()
    {
        int first = Raylib.GetCharPressed();
        if (first == 0) return "";
        var text = new StringBuilder();
        for (int typed = first; typed != 0; typed = Raylib.GetCharPressed()) if (typed < 0x10000) text.Append((char)typed);
        return text.ToString();
    }
}
