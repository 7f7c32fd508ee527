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
    static readonly Vector2 besideLevel = new(90, 24);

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
        float room = RoomIn(side);
        corners.Size = new(MapView.CellSide + room - Margin);
        corners.Alpha = MapView.CellSide / (MapView.CellSide + room / 3);
        info.Node.LocalPosition = new(WordsFrom(new(Node.LocalPosition.X, Node.LocalPosition.Y), side), 0);
        info.Alpha = showIcons ? Math.Clamp((side - LeastSideWithWords) / FadeWay, 0, 1) : 0;
    }

    static float RoomIn(float side) => Math.Max(0, side - MapView.CellSide);

    /// <summary>How far the words stand from the middle of an area, which is at this place of the screen.</summary>
    static Vector2 WordsFrom(Vector2 middle, float side) =>
        Vector2.Clamp(-middle, new(-RoomIn(side) / 2), new(RoomIn(side) / 2));

    /// <summary>Where a small pin that would cover an owner's words stands instead: at the end of the line with the level.</summary>
    public static Vector2 KeepOffWords(Vector2 pin, Vector2 middle, float side)
    {
        var words = middle + WordsFrom(middle, side);
        var off = Vector2.Abs(pin - words);
        return Math.Max(off.X, off.Y) > MapView.CellSide / 2 ? pin : words + besideLevel * Math.Min(1, side / MapView.CellSide);
    }
}
