using System.Numerics;

namespace Engine;

/// <summary>One line of text that the player types, checked character by character.</summary>
public class TextInput : Widget, IPointerTarget
{
    static TextInput? focused;
    string value = "";
    int composed; // letters at its end that an input method may still change
    int focusedIn; // the keys of that frame were for something else
    bool caretShown;

    public int Limit = 24;
    /// <summary>Answers the character to take, or 0 to refuse it; asked about Enter too.</summary>
    public Func<string, int, char, char>? Validate;
    public event Action? Changed, Submitted;
    /// <summary>Shown while nothing is typed.</summary>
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
                focusedIn = Clock.Frame;
                Keys.Composition = "";
            }
            Show();
        }
    }

    /// <summary>With what is still being composed: it is what the player sees.</summary>
    public string Value
    {
        get => value;
        set
        {
            if (composed > 0)
            {
                composed = 0;
                Keys.Composition = "";
            }
            Take(value ?? "");
        }
    }

    /// <summary>Where the next letter will stand, in interface units; at the foot of the line.</summary>
    public Vector2 Caret
    {
        get
        {
            if (Label is not { Glyphs: { Count: > 0 } glyphs }) return Node.Position.AsVector2();
            return Label.Node.ToWorld(new(glyphs[^1].X, glyphs[^1].Y - Label.FittedSize / 2, 0)).AsVector2();
        }
    }

    /// <summary>Takes letters that were still being put together when the player left the field.</summary>
    public void Finish(string letters) => Take(letters.Aggregate(value, Add));

    void Take(string text)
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
        string now = value[..^composed];
        if (!IsFocused || Locked || Keys.IsCovered || Clock.Frame == focusedIn)
        {
            composed = 0;
            return;
        }
        foreach (char typed in Keys.Typed)
        {
            if (typed is '\n')
            {
                composed = 0;
                Take(now);
                if (Validate?.Invoke(now, now.Length, typed) == 0)
                {
                    if (Keys.IsCovered) return; // by what Enter has begun
                    continue;
                }
                IsFocused = false;
                Submitted?.Invoke();
                return;
            }
            if (typed == '\b') { if (now.Length > 0) now = now[..^1]; continue; }
            now = Add(now, typed);
        }
        string whole = Keys.Composition.Aggregate(now, Add);
        composed = whole.Length - now.Length;
        if (now.Length >= Limit) Keys.Composition = ""; // or it would go on growing unseen
        Take(whole);
        bool caret = Clock.RealTime % 1 < 0.5;
        if (caret != caretShown) { caretShown = caret; Show(); }
    }

    string Add(string text, char typed)
    {
        char taken = Validate?.Invoke(text, text.Length, typed) ?? typed;
        return taken != 0 && text.Length < Limit ? text + taken : text;
    }

    void Show()
    {
        if (Label == null) return;
        bool empty = value == "" && !IsFocused;
        string caret = !IsFocused ? "" : caretShown ? "|" : "[00000000]|[-]"; // a hidden one keeps its place
        Label.Text = empty ? Hint : TextMarks.Escape(value) + caret;
        Label.Alpha = empty ? 0.5f : 1;
    }
}
