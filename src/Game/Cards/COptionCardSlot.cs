using Engine;

namespace Game;

/// <summary>A slot beside a monster: its card with the stars, or a free place in the colour that fits there.</summary>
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
