using Engine;

namespace Game;

/// <summary>A small head that tells whether its unit still stands, and whether its skill is about to come.</summary>
public sealed class UITopEnemyPortrait : UnitWidget
{
    const float Fallen = 0.35f;

    [Linked] FaceTile face = null!;
    [Linked] Node mark = null!, ready = null!;

    protected override void SetDataPortait(Roraz unit)
    {
        face.Show(unit.RorazData);
        Node.SetActive(!unit.IsFriend); // a helper neither stands nor falls
    }

    public override void Follow(float seconds)
    {
        face.Get<Widget>()!.Alpha = Picture.HasFallen ? Fallen : 1;
        mark.SetActive(Picture.HasFallen);
        Show(ready, IsReady);
    }
}
