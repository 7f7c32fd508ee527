using Desktop.Typing;
using Engine;
using Raylib_cs;
using Key = Engine.Key;

namespace Desktop;

/// <summary>Tells the stage of pointer, keys and focus, and sees to the keys that are meant for the window.</summary>
sealed class Input
{
    static readonly (KeyboardKey From, Key To)[] keys =
    [
        (KeyboardKey.Escape, Key.Back), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.W, Key.W), (KeyboardKey.A, Key.A),
        (KeyboardKey.S, Key.S), (KeyboardKey.D, Key.D), (KeyboardKey.One, Key.One),
    ];

    /// <summary>Held for a paste.</summary>
    static readonly KeyboardKey[] command = OperatingSystem.IsMacOS()
        ? [KeyboardKey.LeftSuper, KeyboardKey.RightSuper] : [KeyboardKey.LeftControl, KeyboardKey.RightControl];

    readonly InputMethod method = InputMethod.Find();
    bool isFocused = true, wasAlt, wasCommand;

    /// <summary>A Mac counts the pointer's way in points.</summary>
    static float Density => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().Y : 1;

    static bool IsAlt => Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt);

    static bool IsCommand => Raylib.IsKeyDown(command[0]) || Raylib.IsKeyDown(command[1]);

    public void Listen(Pane pane)
    {
        int presses = ShortClicks.Take();
        bool isDown = presses > 0 || Raylib.IsMouseButtonDown(MouseButton.Left);
        Pointer.Report(pane.At(Raylib.GetMousePosition(), Density), isDown, ShortClicks.TakeWheel(), presses);
        ListenToKeys(pane);
        FollowFocus();
    }

    void FollowFocus()
    {
        if (Raylib.IsWindowFocused() == isFocused) return;
        Stage.Focus(isFocused = !isFocused);
        WindowPlace.Focus(isFocused);
    }

    void ListenToKeys(Pane pane)
    {
        foreach (char typed in method.Attend(place => pane.PixelOf(place))) Keys.Type(typed);
        if (!method.HasBackspace && Raylib.IsKeyPressedRepeat(KeyboardKey.Backspace)) Keys.Type('\b');
        bool isAlt = wasAlt || IsAlt; // what is pressed beside it is not for the game
        bool isCommand = wasCommand || IsCommand;
        wasAlt = IsAlt;
        wasCommand = IsCommand;
        // a key may be up again before the frame comes that hears of it
        for (int pressed; (pressed = Raylib.GetKeyPressed()) != 0;)
        {
            if (pressed == (int)KeyboardKey.KpEnter) pressed = (int)KeyboardKey.Enter;
            isAlt |= pressed is (int)KeyboardKey.LeftAlt or (int)KeyboardKey.RightAlt;
            isCommand |= Array.IndexOf(command, (KeyboardKey)pressed) >= 0;
            if (pressed == (int)KeyboardKey.F11 || pressed == (int)KeyboardKey.Enter && isAlt) WindowPlace.ToggleFull();
            if (isAlt) continue;
            if (!method.HasBackspace && pressed == (int)KeyboardKey.Backspace) Keys.Type('\b');
            if (!method.HasEnter && pressed == (int)KeyboardKey.Enter) Keys.Type('\n');
            if (pressed == (int)KeyboardKey.V && isCommand && TextInput.Focused != null) Paste();
            foreach (var (from, to) in keys) if (pressed == (int)from) Keys.Report(to, true);
        }
        foreach (var (from, to) in keys) Keys.Report(to, !isAlt && Raylib.IsKeyDown(from));
    }

    /// <summary>
    /// Types what was copied: in one line, and Korean in whole syllables, which a Mac's file names come without.
    /// </summary>
    static void Paste()
    {
        string? text = Raylib.GetClipboardText_(); // none for a picture
        foreach (char letter in text?.Trim().Normalize() ?? "") if (!char.IsControl(letter)) Keys.Type(letter);
    }
}
