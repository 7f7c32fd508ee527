using Engine;

namespace Game;

/// <summary>Base of the tiles of monsters and items: marks, empty slots, taps and long presses.</summary>
public abstract class Tile : Component
{
    [Linked] Node content = null!, place = null!, plus = null!, veil = null!, tick = null!, padlock = null!;
    [Linked] Node focus = null!, newMark = null!;
    [Linked] Sprite placeIcon = null!;
    [Linked] UICustomTooltip longPress = null!;

    Action? tap, hold;

    /// <summary>Resets the tile for new content and removes all marks. Marks must be set afterwards.</summary>
    protected virtual void Begin(bool filled, Action? tap, Action? hold)
    {
        this.tap = tap;
        this.hold = hold;
        Get<UICustomButton>()!.Touch = tap is not null || hold is not null;
        longPress.Enabled = hold is not null;
        content.SetActive(filled);
        place.SetActive(!filled);
        foreach (var mark in (ReadOnlySpan<Node>)[veil, tick, padlock, focus, newMark]) mark.SetActive(false);
    }

    /// <summary>Shows an empty slot, with a plus if a tap can fill it.</summary>
    public void SetEmpty(Action? tap = null, string icon = "icon-paw") => ShowSlot(icon, tap);

    /// <summary>Shows a faint empty slot: there is room for more, but nothing is missing.</summary>
    public void SetFree()
    {
        ShowSlot("", null);
        place.Get<Sprite>()!.Alpha = 0.5f;
    }

    /// <summary>Shows a locked slot with a padlock.</summary>
    public void SetClosed() => ShowSlot("icon-lock", null);

    /// <summary>Shows a button that leads to more slots.</summary>
    public void SetAdd(Action tap) => ShowSlot("ticket_extend", tap);

    void ShowSlot(string icon, Action? tap)
    {
        Begin(filled: false, tap, null);
        place.Get<Sprite>()!.Alpha = 1;
        placeIcon.Image = icon;
        plus.SetActive(tap is not null);
    }

    /// <summary>Highlights the tile that the page is about.</summary>
    public void SetFocus(bool shown) => focus.SetActive(shown);
    public void ShowNewMark(bool shown) => newMark.SetActive(shown);
    /// <summary>Ticks a tile that the player has selected.</summary>
    public void DisplaySelected(bool shown) => tick.SetActive(shown);
    public void SetLocked(bool shown) => padlock.SetActive(shown);
    /// <summary>Darkens a tile that cannot be used here.</summary>
    public void SetDim(bool shown) => veil.SetActive(shown);

    void OnClick() => tap?.Invoke();
    void OnHold(int state) { if (state == 1) hold?.Invoke(); }
}
