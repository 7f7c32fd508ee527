using Engine;

namespace Game;

/// <summary>A small portrait on a coloured tile, for an enemy in a row of stages or a player in a list.</summary>
public class FaceTile : Component
{
    [Linked] Picture portrait = null!;

    public void Show(CBaseRoraz creature) => Show(CommonUtil.GetPortrait(creature.m_strIconName),
        creature.m_eAttribute is >= EAttribute.Fire and <= EAttribute.Dark ? creature.m_eAttribute.ToString().ToLowerInvariant() : "grey");

    public void Show(EPlayerType summoner) => Show(CommonUtil.GetPortrait(summoner), "water");

    void Show(string image, string colour)
    {
        portrait.Image = image;
        Get<Sprite>()!.Image = "slot-" + colour;
    }
}
