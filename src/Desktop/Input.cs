using Desktop.Typing;
using Engine;
using Raylib_cs;
using Key = Engine.Key;

namespace Desktop;

/// <summary>Reports pointer, keys and focus to the stage, and handles the keys for pasting and full screen.</summary>
sealed class Input
{
    static readonly (KeyboardKey From, Key To)[] keys =
    [
        (KeyboardKey.Escape, Key.Back), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.Up, Key.Up),
        (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.W, Key.W), (KeyboardKey.A, Key.A),
        (KeyboardKey.S, Key.S), (KeyboardKey.D, Key.D), (KeyboardKey.One, Key.One),
    ];

    /// <summary>The modifier keys for pasting: Ctrl, or Cmd on a Mac.</summary>
    static readonly KeyboardKey[] pasteModifiers = OperatingSystem.IsMacOS()
        ? [KeyboardKey.LeftSuper, KeyboardKey.RightSuper] : [KeyboardKey.LeftControl, KeyboardKey.RightControl];

    /// <summary>The keys for which it matters how long they are held.</summary>
    static readonly KeyboardKey[] holdableKeys =
        [.. keys.Select(static key => key.From), KeyboardKey.LeftAlt, KeyboardKey.RightAlt, .. pasteModifiers];

    /// <summary>
    /// Released keys that the window library still reports as held: on X11, the desktop's window menu, which Alt+Space
    /// opens, gets their release.
    /// </summary>
    readonly HashSet<KeyboardKey> releasedKeys = [];
    readonly InputMethod inputMethod = InputMethod.Create();
    bool isFocused = true, wasAlt, wasPasteModifier;

    /// <summary>Pixels per unit of the pointer's position, which macOS measures in points.</summary>
    static float Density => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().Y : 1;

    bool IsAlt => IsHeld(KeyboardKey.LeftAlt) || IsHeld(KeyboardKey.RightAlt);
    bool IsPasteModifier => IsAnyHeld(pasteModifiers);

    public void Poll(Viewport viewport)
    {
        int presses = ClickCapture.TakePresses();
        bool isDown = presses > 0 || Raylib.IsMouseButtonDown(MouseButton.Left);
        Pointer.Report(viewport.ToInterface(Raylib.GetMousePosition(), Density), isDown,
            ClickCapture.TakeWheel(), presses);
        PollKeys(viewport);
        UpdateFocus();
    }

    void UpdateFocus()
    {
        if (Raylib.IsWindowFocused() == isFocused) return;
        Stage.Focus(isFocused = !isFocused);
        WindowPlacement.UpdateTopmost(isFocused);
    }

    bool IsHeld(KeyboardKey key) => Raylib.IsKeyDown(key) && !releasedKeys.Contains(key);

    bool IsAnyHeld(KeyboardKey[] candidates)
    {
        // not Array.Exists: this runs every frame, and would allocate a delegate each time
        foreach (var key in candidates) if (IsHeld(key)) return true;
        return false;
    }

    void UpdateReleasedKeys()
    {
        // the library takes the next press of such a key for a repetition
        releasedKeys.RemoveWhere(static key => !Raylib.IsKeyDown(key) || Raylib.IsKeyPressedRepeat(key));
        if (IsAnyHeld(holdableKeys) && XDesktop.AreAllKeysUp)
            releasedKeys.UnionWith(holdableKeys.Where(static key => Raylib.IsKeyDown(key)));
    }

    void PollKeys(Viewport viewport)
    {
        UpdateReleasedKeys();
        foreach (char typed in inputMethod.Update(viewport)) Keys.Type(typed);
        if (!inputMethod.HandlesBackspace && Raylib.IsKeyPressedRepeat(KeyboardKey.Backspace)) Keys.Type('\b');
        bool isAlt = wasAlt || IsAlt; // keys that are pressed together with Alt are not for the game
        bool isPasteModifier = wasPasteModifier || IsPasteModifier;
        wasAlt = IsAlt;
        wasPasteModifier = IsPasteModifier;
        // also finds keys that were pressed and released since the last frame
        for (int pressed; (pressed = Raylib.GetKeyPressed()) != 0;)
        {
            releasedKeys.Remove((KeyboardKey)pressed);
            if (pressed == (int)KeyboardKey.KpEnter) pressed = (int)KeyboardKey.Enter;
            isAlt |= pressed is (int)KeyboardKey.LeftAlt or (int)KeyboardKey.RightAlt;
            isPasteModifier |= Array.IndexOf(pasteModifiers, (KeyboardKey)pressed) >= 0;
            if (pressed == (int)KeyboardKey.F11 || pressed == (int)KeyboardKey.Enter && isAlt)
                WindowPlacement.ToggleFullScreen();
            if (isAlt) continue;
            if (!inputMethod.HandlesBackspace && pressed == (int)KeyboardKey.Backspace) Keys.Type('\b');
            if (!inputMethod.HandlesEnter && pressed == (int)KeyboardKey.Enter) Keys.Type('\n');
            if (pressed == (int)KeyboardKey.V && isPasteModifier && TextInput.Focused != null) Paste();
            foreach (var (from, to) in keys) if (pressed == (int)from) Keys.Report(to, true);
        }
        foreach (var (from, to) in keys) Keys.Report(to, !isAlt && IsHeld(from));
    }

    /// <summary>
    /// Types the text from the clipboard, without control characters such as line breaks. Normalize() joins Korean
    /// letters to syllables: file names copied on a Mac contain single letters.
    /// </summary>
    static void Paste()
    {
        string? text = Raylib.GetClipboardText_(); // null if an image was copied
        foreach (char letter in text?.Trim().Normalize() ?? "") if (!char.IsControl(letter)) Keys.Type(letter);
    }
}
