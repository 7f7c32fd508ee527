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

    bool isFocused = true, wasAlt;

    /// <summary>A Mac counts the pointer's way in points.</summary>
    static float Density => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().Y : 1;

    static bool IsAlt => Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt);

    public void Listen(Pane pane)
    {
        Pointer.Report(pane.At(Raylib.GetMousePosition(), Density), ShortClicks.Take() | Raylib.IsMouseButtonDown(MouseButton.Left), Raylib.GetMouseWheelMove());
        ListenToKeys();
        FollowFocus();
    }

    public void FollowFocus()
    {
        if (Raylib.IsWindowFocused() == isFocused) return;
        Stage.Focus(isFocused = !isFocused);
        WindowPlace.Focus(isFocused);
    }

    void ListenToKeys()
    {
        for (int typed; (typed = Raylib.GetCharPressed()) != 0;) if (typed < 0x10000) Keys.Type((char)typed);
        if (Raylib.IsKeyPressedRepeat(KeyboardKey.Backspace)) Keys.Type('\b');
        bool isAlt = wasAlt || IsAlt; // what is pressed beside it is not for the game
        wasAlt = IsAlt;
        // a key may be up again before the frame comes that hears of it
        for (int pressed; (pressed = Raylib.GetKeyPressed()) != 0;)
        {
            isAlt |= pressed is (int)KeyboardKey.LeftAlt or (int)KeyboardKey.RightAlt;
            if (pressed == (int)KeyboardKey.F11 || pressed == (int)KeyboardKey.Enter && isAlt) Raylib.ToggleBorderlessWindowed();
            if (isAlt) continue;
            if (pressed == (int)KeyboardKey.Backspace) Keys.Type('\b');
            if (pressed == (int)KeyboardKey.Enter) Keys.Type('\n');
            foreach (var (from, to) in keys) if (pressed == (int)from) Keys.Report(to, true);
        }
        foreach (var (from, to) in keys) Keys.Report(to, !isAlt && Raylib.IsKeyDown(from));
    }
}
