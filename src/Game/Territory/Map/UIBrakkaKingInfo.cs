using System.Numerics;
using Engine;

namespace Game;

/// <summary>The label of an area: name, owner and family trees, in corners whose colour tells whose it is.</summary>
public class UIBrakkaKingInfo : Component
{
    /// <summary>Labels are not readable in areas with a smaller side than this, in interface units.</summary>
    public const float MinLabelSide = MapView.CellSide * 0.55f;
    /// <summary>The width of the frame of corners, as a fraction of the area's side.</summary>
    public const float FrameFraction = 1 - Margin / MapView.CellSide;
    const float Margin = 12, FadeRange = 40;
    static readonly Vector2 levelLineEnd = new(90, 24);

    [Linked] Label m_txtAreaName = null!;
    [Linked] Sprite corners = null!;
    [Linked] Widget info = null!;
    [Linked] AreaOwner body = null!;

    KingAreaVO? shownArea;

    /// <summary>Shows an area. Without an owner it has only a name; an owner without a level has no gauge.</summary>
    public void SetKingAreaInfo(KingAreaVO area)
    {
        if (ReferenceEquals(area, shownArea)) return;
        shownArea = area;
        m_txtAreaName.Text = area.area_name;
        corners.Image = CornersOf(area);
        body.Node.SetActive(area.owner_account_name != "");
        body.Show(area);
    }

    public static string CornersOf(KingAreaVO area) =>
        area.area_condition == (int)EAreaType.Public ? "land-public"
            : AreaOwner.IsMine(area) ? "land-mine"
            : "land-other";

    /// <summary>
    /// Fits the label to the side of its area on the screen. The corners grow and shrink with it, the text only
    /// shrinks. In a large area, the text stays close to the centre of the screen.
    /// </summary>
    public void Fit(float side, bool showIcons)
    {
        float scale = Math.Min(1, side / MapView.CellSide);
        Node.LocalScale = new(scale, scale, 1);
        float extraSide = ExtraSide(side);
        corners.Size = new(MapView.CellSide + extraSide - Margin);
        corners.Alpha = MapView.CellSide / (MapView.CellSide + extraSide / 3);
        info.Node.LocalPosition = new(TextOffset(new(Node.LocalPosition.X, Node.LocalPosition.Y), side), 0);
        info.Alpha = showIcons ? Math.Clamp((side - MinLabelSide) / FadeRange, 0, 1) : 0;
    }

    static float ExtraSide(float side) => Math.Max(0, side - MapView.CellSide);

    /// <summary>The offset of the text from the centre of an area, which is at this screen position.</summary>
    static Vector2 TextOffset(Vector2 middle, float side) =>
        Vector2.Clamp(-middle, new(-ExtraSide(side) / 2), new(ExtraSide(side) / 2));

    /// <summary>Moves a small pin that would cover the text about an owner to the end of the level's line.</summary>
    public static Vector2 AvoidText(Vector2 pin, Vector2 middle, float side)
    {
        var textPosition = middle + TextOffset(middle, side);
        var offset = Vector2.Abs(pin - textPosition);
        return Math.Max(offset.X, offset.Y) > MapView.CellSide / 2
            ? pin
            : textPosition + levelLineEnd * Math.Min(1, side / MapView.CellSide);
    }
}
