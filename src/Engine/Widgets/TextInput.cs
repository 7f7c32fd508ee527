using System.Numerics;

namespace Engine;

/// <summary>One line of text that the player types, checked character by character.</summary>
public class TextInput : Widget, IPointerTarget
{
    static TextInput? focused;
    string value = "";
    int composingLength; // letters at the end that an input method (IME) may still change
    int focusFrame; // the keys of that frame were meant for something else
    bool caretShown;

    public int Limit = 24;
    /// <summary>
    /// Gets the text, the position and the typed character, also for Enter. Returns the character to insert, or 0 to
    /// reject it.
    /// </summary>
    public Func<string, int, char, char>? Validate;
    public event Action? Changed, Submitted;
    /// <summary>The placeholder that is shown while nothing is typed.</summary>
    public string Hint = "";
    public bool Locked;
    public Label? Label;

    public TextInput() => Touch = true;

    public static TextInput? Focused => focused != null && focused.IsActiveAndEnabled ? focused : null;
    public bool IsFocused
    {
        get => ReferenceEquals(Focused, this);
        set
        {
            if (value != IsFocused)
            {
                focused = value ? this : null;
                focusFrame = Clock.Frame;
                Keys.Composition = "";
            }
            Show();
        }
    }

    /// <summary>The text as the player sees it, including what an input method is still composing.</summary>
    public string Value
    {
        get => value;
        set
        {
            if (composingLength > 0)
            {
                composingLength = 0;
                Keys.Composition = "";
            }
            SetText(value ?? "");
        }
    }

    /// <summary>Position of the caret in interface units, at the bottom of the line.</summary>
    public Vector2 Caret
    {
        get
        {
            if (Label is not { Glyphs: { Count: > 0 } glyphs }) return Node.Position.AsVector2();
            return Label.Node.ToWorld(new(glyphs[^1].X, glyphs[^1].Y - Label.FittedSize / 2, 0)).AsVector2();
        }
    }

    /// <summary>Adds the letters that an input method was still composing when the player left the field.</summary>
    public void Finish(string letters) => SetText(letters.Aggregate(value, Add));

    void SetText(string text)
    {
        if (value == text) return;
        value = text;
        Show();
        Changed?.Invoke();
    }

    public void Click() { if (!Locked) IsFocused = true; }
    protected override void OnCreate() { Label ??= Node.GetInChildren<Label>(true); Show(); }
    protected override void OnDisabled() { if (ReferenceEquals(focused, this)) focused = null; }

    protected override void OnUpdate()
    {
        if (!IsFocused || Locked || Keys.IsBlocked || Clock.Frame == focusFrame)
        {
            composingLength = 0;
            return;
        }
        string typedText = value[..^composingLength];
        foreach (char typed in Keys.Typed)
        {
            if (typed is '\n')
            {
                composingLength = 0;
                SetText(typedText);
                if (Validate?.Invoke(typedText, typedText.Length, typed) == 0)
                {
                    if (Keys.IsBlocked) return; // Enter has started something that blocks the screen
                    continue;
                }
                IsFocused = false;
                Submitted?.Invoke();
                return;
            }
            if (typed == '\b') { if (typedText.Length > 0) typedText = typedText[..^1]; continue; }
            typedText = Add(typedText, typed);
        }
        string textWithComposition = Keys.Composition.Aggregate(typedText, Add);
        composingLength = textWithComposition.Length - typedText.Length;
        if (typedText.Length >= Limit) Keys.Composition = ""; // otherwise it would continue to grow invisibly
        SetText(textWithComposition);
        bool caret = Clock.RealTime % 1 < 0.5;
        if (caret != caretShown) { caretShown = caret; Show(); }
    }

    string Add(string text, char typed)
    {
        char accepted = Validate?.Invoke(text, text.Length, typed) ?? typed;
        return accepted != 0 && text.Length < Limit ? text + accepted : text;
    }

    void Show()
    {
        if (Label == null) return;
        bool empty = value == "" && !IsFocused;
        string caret = !IsFocused ? "" : caretShown ? "|" : "[00000000]|[-]"; // a hidden caret keeps its width
        Label.Text = empty ? Hint : TextMarks.Escape(value) + caret;
        Label.Alpha = empty ? 0.5f : 1;
    }
}
