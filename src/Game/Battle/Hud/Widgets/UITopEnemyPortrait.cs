using Engine;

namespace Game;

/// <summary>A small face that shows whether its unit has fallen, and whether its skill is ready.</summary>
public sealed class UITopEnemyPortrait : UnitWidget
{
    const float FallenAlpha = 0.35f;

    [Linked] FaceTile face = null!;
    [Linked] Node mark = null!, ready = null!;

    protected override void SetDataPortait(Roraz unit)
    {
        face.Show(unit.RorazData);
        Node.SetActive(!unit.IsFriend); // a helper cannot fall
    }

    public override void Follow(float seconds)
    {
        face.Get<Widget>()!.Alpha = UnitView.HasFallen ? FallenAlpha : 1;
        mark.SetActive(UnitView.HasFallen);
        Show(ready, IsReady);
    }
}
