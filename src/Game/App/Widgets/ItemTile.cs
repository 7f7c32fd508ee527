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
        bool card = item.eCategory == EItemCategory.Card;
        string pile = count > 1 ? NumberFormat.Times(count) : "";
        Show(item.strIcon, card ? "" : pile, tap, hold);
        ShowLine(item);
        if (!card) return;
        stars.Show(item.nGrade, item.nGrade);
        cards.Text = pile;
    }

    public void SetNeed(CBaseItem item, int owned, int needed, Action? tap = null)
    {
        SetNeed(item.strIcon, owned, needed, tap);
        ShowLine(item);
    }

    public void SetNeed(string image, int owned, int needed, Action? tap = null) =>
        Show(image, NumberFormat.OutOf(owned, needed, owned < needed), tap, null);

    /// <summary>Shows the icon faintly, for an item that the player cannot have yet.</summary>
    public void SetPale() => icon.Alpha = face.Alpha = 0.5f;

    void ShowLine(CBaseItem item) { if (item.BlockMonsterIcon is { } creature) face.Image = CommonUtil.GetPortrait(creature); }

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
