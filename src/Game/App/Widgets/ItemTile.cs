using Engine;

namespace Game;

/// <summary>The tile of an item: a stack with its count, an option card with stars, or a required material.</summary>
public class ItemTile : Tile
{
    [Linked] Sprite icon = null!;
    [Linked] Label number = null!, cards = null!;
    [Linked] Picture face = null!;
    [Linked] Stars stars = null!;

    public void SetData(CBaseItem item, Action? tap = null, Action? hold = null) =>
        SetData(item, item.nVolume, tap, hold);

    /// <param name="count">Shown if greater than 1.</param>
    public void SetData(CBaseItem item, int count, Action? tap = null, Action? hold = null)
    {
        bool isCard = item.eCategory == EItemCategory.Card;
        string countText = count > 1 ? NumberFormat.Times(count) : "";
        Show(item.strIcon, isCard ? "" : countText, tap, hold);
        ShowFace(item);
        if (!isCard) return;
        stars.Show(item.nGrade, item.nGrade);
        cards.Text = countText;
    }

    public void ShowRequirement(CBaseItem item, int owned, int needed, Action? tap = null)
    {
        ShowRequirement(item.strIcon, owned, needed, tap);
        ShowFace(item);
    }

    public void ShowRequirement(string image, int owned, int needed, Action? tap = null) =>
        Show(image, NumberFormat.OutOf(owned, needed, owned < needed), tap, null);

    /// <summary>Shows the icon faintly, for an item that the player cannot have yet.</summary>
    public void SetPale() => icon.Alpha = face.Alpha = 0.5f;

    /// <summary>Shows the portrait of the monster that needs this item to grow, if there is one.</summary>
    void ShowFace(CBaseItem item)
    {
        if (item.BlockMonsterIcon is { } icon) face.Image = CommonUtil.GetPortrait(icon);
    }

    void Show(string image, string text, Action? tap, Action? hold)
    {
        Begin(filled: true, tap, hold);
        icon.Image = image;
        icon.Alpha = face.Alpha = 1;
        number.Text = text;
        cards.Text = "";
        face.Image = "";
        stars.Show(0, 0);
    }
}
