using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>What a tap on the map means: a grid of areas, or cells of an overview.</summary>
public enum eGridLevel { none, normal, middle, large }

/// <summary>
/// Shows the territory on the map: the grid with its owners, the overviews, where the player is, and the area that is
/// picked.
/// </summary>
public sealed class GoogleMap_BrakkaKing : Component
{
    /// <summary>An overview is counted in cells of this zoom.</summary>
    const int SummaryZoom = 16;
    /// <summary>From farther away a tap cannot be meant for one area, and leads down to them.</summary>
    public const double FarthestForAreas = 13;
    const float SamePlaceMetres = 30, Rest = 0.3f;

    static GoogleMap_BrakkaKing? instance;

    [Linked] GroundLayer ground = null!;
    [Linked] AreaGrid grid = null!;
    [Linked] OwnerLayer owners = null!;
    [Linked] MapMarker myLocationMarker = null!, myVirtualLocationMarker = null!, mapLongPressEffect = null!;

    MapView map = null!;
    /// <summary>What was asked for last; the answer to anything before it is out of date.</summary>
    ReqBase? awaited;
    /// <summary>The hand has moved the view since the grid was laid.</summary>
    bool isGridBehind;
    /// <summary>
    /// The last question about areas that nobody has tapped, the view for which it was asked, and whether more are to
    /// come.
    /// </summary>
    ReqBase? study;
    (Geo, double, float) studied;
    double studyDue;
    bool hasMore;

    /// <summary>None outside the map's scene.</summary>
    public static GoogleMap_BrakkaKing? Inst => instance != null ? instance : null;

    public MapView View => map;
    public bool IsPainted => ground.IsPainted;
    public OwnerLayer Owners => owners;
    /// <summary>Holds the labels of the owners.</summary>
    public Node MyInfoUnits => owners.Node;
    public eGridLevel gridLevel { get; private set; }
    /// <summary>Where the player really is; none before the first fix.</summary>
    public Geo? currGPSLocationInfo => myLocationMarker.Place;

    /// <summary>Somebody explains the map, which takes no taps meanwhile.</summary>
    public bool IsShowPOPUP;
    /// <summary>Warp mode: every tap picks an area, as a held press does.</summary>
    public bool IsMovableBrakkaGo;

    /// <summary>The place in the field from which the player came.</summary>
    public static Geo? VirtualPosition =>
        BrakkaAttackContainer.Instance.sPos is not { nLat: 0, nLon: 0 } and var from ? new(from.nLat, from.nLon) : null;

    protected override void OnCreate()
    {
        instance = this;
        map = Get<MapView>()!;
        var gestures = Get<MapGestures>()!;
        gestures.Tapped += OnMapClick;
        gestures.Held += ProcessWarpBrakkaGo;
        gestures.Moved += () => isGridBehind = true;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this)) instance = null; // or all its tiles would stay
    }

    protected override void OnUpdate()
    {
        if (UIManager.Instance.IsOpen(EUIPage.UIPopup)) Stage.Rest();
        if (awaited is { Done: false }) return;
        if (awaited is not null) mapLongPressEffect.Place = null;
        if (isGridBehind) FollowView();
        else StudyView();
    }

    // ---- where the map stands

    /// <summary>Marks where the player is, and where they came from if that is somewhere else.</summary>
    public void DrawGPS(Geo fix)
    {
        myLocationMarker.Place = fix;
        myVirtualLocationMarker.Place = VirtualPosition is { } from
            && new WorldOrigin(fix).ToWorld(from).Length() > SamePlaceMetres
            ? from
            : null;
    }

    public void ReturnToMyPosition() => GoToGrid(currGPSLocationInfo ?? map.Centre);

    public void ShowArea(int areaX, int areaY) => GoToGrid(new MapCell(areaX, areaY).Middle);

    /// <summary>Flies to a place and shows the areas around it.</summary>
    public void GoToGrid(Geo place, int zoom = MapCell.AreaZoom)
    {
        map.FlyTo(place, zoom);
        RequestGrid(MapCell.At(place));
    }

    /// <summary>Rises or sinks to an overview of what is in the middle of the screen.</summary>
    public void GoToOverview(eGridLevel level)
    {
        map.FlyTo(map.Centre, OverviewOf(level).Zoom);
        TapOverview(level, map.Centre);
    }

    public bool ProcessShowIcons() => owners.ShowsIcons = !owners.ShowsIcons;

    // ---- the grid

    static (int Zoom, int Scale) OverviewOf(eGridLevel level) => level == eGridLevel.middle ? (11, 30) : (9, 120);

    void MoveGrid(eGridLevel level, MapCell centre)
    {
        gridLevel = level;
        grid.Centre = centre;
        awaited = null;
        mapLongPressEffect.Place = null;
        isGridBehind = false;
    }

    /// <summary>
    /// Near enough to tell areas apart, the grid keeps to the middle of the screen: one question at a time, and the
    /// hand goes on.
    /// </summary>
    void FollowView()
    {
        isGridBehind = false;
        var middle = MapCell.At(map.Centre);
        if (!IsShowPOPUP && map.Zoom >= FarthestForAreas && middle != grid.Centre) RequestGrid(middle, covered: false);
    }

    /// <summary>While the view rests, asks for one block after another until the whole screen is known.</summary>
    void StudyView()
    {
        if (IsShowPOPUP || gridLevel != eGridLevel.normal || map.Zoom < FarthestForAreas) return;
        if ((map.Centre, map.Zoom, map.Width) is var view && view != studied)
        {
            studied = view;
            studyDue = Clock.RealTime + Rest;
            hasMore = true;
        }
        if (!hasMore || Clock.RealTime < studyDue || study is { Done: false }) return;
        if (owners.NextBlock() is { } block) study = AskForAreas(block, covered: false); else hasMore = false;
    }

    /// <summary>Asks what a block of areas holds. Its answer stays true, and is shown however late it comes.</summary>
    ReqBase AskForAreas(MapCell centre, bool covered)
    {
        var (start, end) = Range(centre, AreaGrid.Reach);
        var request = NetManager.Instance.RequestKingMainInfo(start, end, covered);
        request.Then(this, reply => { if (!IsShowPOPUP) owners.Show(centre, reply.data.kingArea, reply.data.zoneArea); });
        return request;
    }

    /// <summary>An area has another holder, name or family than the map has been told.</summary>
    public static void Renew(int areaX, int areaY) { if (Inst is { } map) map.AskForAreas(new(areaX, areaY), covered: false); }

    /// <summary>Shows the areas around one, and leaves the view where it is.</summary>
    public ReqBase RequestGrid(MapCell centre, bool covered = true)
    {
        MoveGrid(eGridLevel.normal, centre);
        return awaited = AskForAreas(centre, covered);
    }

    /// <summary>For a lesson: a grid with this one area, whatever the server would say.</summary>
    public void ShowInvented(KingAreaVO area)
    {
        MoveGrid(eGridLevel.normal, new(area.area_x, area.area_y));
        owners.Forget();
        DrawRect([area], []);
    }

    /// <summary>Labels the areas of the grid.</summary>
    public void DrawRect(List<KingAreaVO> areaList, List<ZoneAreaVO> zoneAreaList)
    {
        if (grid.Centre is { } centre) owners.Show(centre, areaList, zoneAreaList);
    }

    /// <summary>The first tap chooses a cell, the second asks what it holds.</summary>
    void TapOverview(eGridLevel level, Geo place)
    {
        var (zoom, scale) = OverviewOf(level);
        var cell = MapCell.At(place, zoom);
        if (cell != grid.Centre)
        {
            MoveGrid(level, cell);
            return;
        }
        var (start, end) = Range(MapCell.At(cell.Middle, SummaryZoom), scale / 2);
        Await(NetManager.Instance.RequestKingAreaSummeryInfo(start, end), reply =>
            UIManager.Instance.GetUI<UIPopupBrakkaAreaInfo>()?.Open(reply.data.kingAreaSummeryInfoVo, scale * scale));
    }

    /// <summary>East and west it may reach over the date line; north and south it ends with the world.</summary>
    static (Vector2 Start, Vector2 End) Range(MapCell centre, int reach) =>
        (new(centre.X - reach, Math.Max(0, centre.Y - reach)), new(centre.X + reach, Math.Min((1 << centre.Zoom) - 1, centre.Y + reach)));

    void Await<TReply>(ReqBase<TReply> request, Action<TReply> answered) where TReply : ResponseEvent, new()
    {
        awaited = request;
        request.Then(this, reply => { if (awaited == request) answered(reply); });
    }

    // ---- taps

    void OnMapClick(Geo place)
    {
        if (IsShowPOPUP) return;
        if (IsMovableBrakkaGo) ProcessWarpBrakkaGo(place);
        else if (gridLevel is eGridLevel.middle or eGridLevel.large) TapOverview(gridLevel, place);
        else if (map.Zoom < FarthestForAreas) GoToGrid(place);
        else RequestGrid(MapCell.At(place));
    }

    /// <summary>Asks the server about the area at a place, and offers to go there.</summary>
    void ProcessWarpBrakkaGo(Geo place)
    {
        if (IsShowPOPUP) return;
        var area = MapCell.At(place);
        bool here = currGPSLocationInfo is { } fix && MapCell.At(fix) == area;
        mapLongPressEffect.Place = place;
        Await(NetManager.Instance.RequestPickedKingAreaInfo(area.X, area.Y, 0), reply =>
            UIManager.Instance.GetUI<UIPopupBrakkaAreaMove>()?.Open(reply.data, place, here));
    }
}
