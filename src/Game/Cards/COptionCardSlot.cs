using Engine;

namespace Game;

/// <summary>Shows a card slot of a monster: the card with its stars, or a free slot in the colour that fits.</summary>
public class COptionCardSlot : Component
{
    [Linked] Node goFrame = null!, goEmpty = null!;
    [Linked] Sprite texCard = null!;
    [Linked] Stars gridGrade = null!;
    [Linked] Sparkle sparkle = null!;

    public void Show(CBaseItem? card, bool canFill)
    {
        goFrame.SetActive(card is null);
        goEmpty.SetActive(card is null && canFill);
        texCard.Image = card?.strIcon ?? "";
        gridGrade.Show(card?.nGrade ?? 0, 0);
    }

    public void Sparkle() => sparkle.Play();
}
