using System.Numerics;
using Engine;

namespace Game;

/// <summary>The label of an area: its name, its owner and the family's trees, in corners that tell whose it is.</summary>
public class UIBrakkaKingInfo : Component
{
    /// <summary>In a smaller area the words could not be read.</summary>
    public const float LeastSideWithWords = MapView.CellSide * 0.55f;
    /// <summary>The share of an area's side that its corners take.</summary>
    public const float ShareOfSide = 1 - Margin / MapView.CellSide;
    const float Margin = 12, FadeWay = 40;

    [Linked] Label m_txtAreaName = null!;
    [Linked] Sprite corners = null!;
    [Linked] Widget info = null!;
    [Linked] AreaOwner body = null!;

    KingAreaVO? shown;

    /// <summary>A zone without an owner shows only its name, and an owner without a level no gauge.</summary>
    public void SetKingAreaInfo(KingAreaVO area)
    {
        if (ReferenceEquals(area, shown)) return;
        shown = area;
        m_txtAreaName.Text = area.area_name;
        corners.Image = CornersOf(area);
        body.Node.SetActive(area.owner_account_name != "");
        body.Show(area);
    }

    public static string CornersOf(KingAreaVO area) =>
        area.area_condition == (int)EAreaType.Public ? "land-public" : AreaOwner.IsMine(area) ? "land-mine" : "land-other";

    /// <summary>
    /// The corners follow the side of the area; the words only shrink with it. In a large one they keep towards the
    /// middle of the screen.
    /// </summary>
    public void Fit(float side, bool showIcons)
    {
        float scale = Math.Min(1, side / MapView.CellSide);
        Node.LocalScale = new(scale, scale, 1);
        float room = Math.Max(0, side - MapView.CellSide);
        corners.Size = new(MapView.CellSide + room - Margin);
        corners.Alpha = MapView.CellSide / (MapView.CellSide + room / 3);
        info.Node.LocalPosition = Vector3.Clamp(-Node.LocalPosition, new(-room / 2), new(room / 2));
        info.Alpha = showIcons ? Math.Clamp((side - LeastSideWithWords) / FadeWay, 0, 1) : 0;
    }
}
