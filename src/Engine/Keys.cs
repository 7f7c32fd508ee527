namespace Engine;

/// <summary>The keys that the game uses. Back is Escape, One the digit 1.</summary>
public enum Key { Back, Enter, Up, Down, Left, Right, W, A, S, D, One }

/// <summary>The keyboard: which keys are held, and which were pressed, released or typed in this frame.</summary>
public static class Keys
{
    static readonly int count = Enum.GetValues<Key>().Length;
    static readonly bool[] held = new bool[count];
    static readonly bool[] pressed = new bool[count];
    static readonly bool[] released = new bool[count];
    static readonly System.Text.StringBuilder typed = new();

    public static bool Held(Key key) => held[(int)key];
    public static bool Pressed(Key key) => pressed[(int)key];
    public static bool Released(Key key) => released[(int)key];
    /// <summary>Characters of this frame; backspace is '\b', enter is '\n'.</summary>
    public static string Typed => typed.Length == 0 ? "" : typed.ToString();
    /// <summary>
    /// Text that an input method (IME) is still composing, such as half a Korean syllable. Setting it to "" discards
    /// it.
    /// </summary>
    public static string Composition { get; set => field = IsBlocked ? "" : value; } = "";

    /// <summary>
    /// True while something blocks the whole screen, such as a server request. No key counts as pressed, released or
    /// typed then; only <see cref="Held"/> still follows the keyboard.
    /// </summary>
    public static bool IsBlocked
    {
        get;
        set
        {
            field = value;
            if (!value) return;
            EndFrame();
            Composition = "";
        }
    }

    public static void Report(Key key, bool down)
    {
        int index = (int)key;
        if (held[index] == down) return;
        held[index] = down;
        if (!IsBlocked) (down ? pressed : released)[index] = true;
    }

    public static void Type(char character) { if (!IsBlocked) typed.Append(character); }

    internal static void EndFrame()
    {
        Array.Clear(pressed);
        Array.Clear(released);
        typed.Clear();
    }

    internal static void Reset() { EndFrame(); Array.Clear(held); Composition = ""; IsBlocked = false; }
}
