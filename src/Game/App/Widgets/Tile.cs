using Engine;

namespace Game;

/// <summary>What the tiles of creatures and of things share: marks, the look of a free place, a tap and a long press.</summary>
public abstract class Tile : Component
{
    [Linked] Node content = null!, place = null!, plus = null!, veil = null!, tick = null!, padlock = null!;
    [Linked] Node focus = null!, newMark = null!;
    [Linked] Sprite placeIcon = null!;
    [Linked] UICustomTooltip longPress = null!;

    Action? tap, hold;

    /// <summary>Takes off all marks: whoever fills a tile sets those that it needs afterwards.</summary>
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

    /// <summary>A free place; with a plus when a tap can fill it.</summary>
    public void SetEmpty(Action? tap = null, string icon = "icon-paw") => SetPlace(icon, tap);

    /// <summary>Shows a free place faintly, where more would fit but nothing is missing.</summary>
    public void SetFree()
    {
        SetPlace("", null);
        place.Get<Sprite>()!.Alpha = 0.5f;
    }

    /// <summary>Shows a place that nobody can take, with a padlock.</summary>
    public void SetClosed() => SetPlace("icon-lock", null);

    /// <summary>Shows a button that leads to more places.</summary>
    public void SetAdd(Action tap) => SetPlace("ticket_extend", tap);

    void SetPlace(string icon, Action? tap)
    {
        Begin(filled: false, tap, null);
        place.Get<Sprite>()!.Alpha = 1;
        placeIcon.Image = icon;
        plus.SetActive(tap is not null);
    }

    /// <summary>Frames the tile that the page is about.</summary>
    public void SetFocus(bool shown) => focus.SetActive(shown);
    public void ShowNewMark(bool shown) => newMark.SetActive(shown);
    /// <summary>Ticks a tile that the player has picked.</summary>
    public void DisplaySelected(bool shown) => tick.SetActive(shown);
    public void SetLocked(bool shown) => padlock.SetActive(shown);
    /// <summary>Darkens what can't be used here.</summary>
    public void SetDim(bool shown) => veil.SetActive(shown);

    void OnClick() => tap?.Invoke();
    void OnHold(int state) { if (state == 1) hold?.Invoke(); }
}
