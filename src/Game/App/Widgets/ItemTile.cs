using Engine;

namespace Game;

/// <summary>The tile of a thing: a pile with its number, an option card with its stars, or a material that is needed.</summary>
public class ItemTile : Tile
{
    [Linked] Sprite icon = null!;
    [Linked] Label number = null!;
    [Linked] Stars stars = null!;

    public void SetData(CBaseItem item, Action? tap = null, Action? hold = null)
    {
        bool card = item.eCategory == EItemCategory.Card;
        Show(item.strIcon, card || item.nVolume == 0 ? "" : $"X{item.nVolume:N0}", tap, hold);
        if (card) stars.Show(item.nGrade, item.nGrade);
    }

    public void SetNeed(string image, int held, int needed, Action? tap = null) =>
        Show(image, $"{TextTint.Lacking($"{held:N0}", held < needed)}/{needed:N0}", tap, null);

    void Show(string image, string text, Action? tap, Action? hold)
    {
        Begin(filled: true, tap, hold);
        (icon.Image, number.Text) = (image, text);
        stars.Show(0, 0);
    }
}
