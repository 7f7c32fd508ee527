using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>What a tap on the map selects: an area of the grid, or a cell of an overview.</summary>
public enum eGridLevel { none, normal, middle, large }

/// <summary>Shows the territory on the map: grid with owners, overviews, the player and the selected area.</summary>
public sealed class GoogleMap_BrakkaKing : Component
{
    /// <summary>Requests for an overview give their block's middle in cells of this zoom, its size in areas.</summary>
    const int SummaryZoom = 16;
    /// <summary>The lowest zoom at which a tap can select an area. Below it, a tap zooms in.</summary>
    public const double MinAreaZoom = 13;
    const float SamePlaceMetres = 30, RestSeconds = 0.3f;

    static GoogleMap_BrakkaKing? instance;

    [Linked] GroundLayer ground = null!;
    [Linked] AreaGrid grid = null!;
    [Linked] OwnerLayer owners = null!;
    [Linked] MapMarker myLocationMarker = null!, myVirtualLocationMarker = null!, mapLongPressEffect = null!;

    MapView map = null!;
    /// <summary>The latest request. Late replies about earlier selections and overviews are ignored.</summary>
    ReqBase? latestRequest;
    /// <summary>True if the player has moved the view since the grid was last centred.</summary>
    bool isGridOutdated;
    /// <summary>The request for the latest block of the other areas on the screen.</summary>
    ReqBase? blockRequest;
    /// <summary>The view for which blocks are loaded, and the time at which that begins.</summary>
    (Geo Centre, double Zoom, float Width) blocksView;
    double blocksDue;
    /// <summary>True until all blocks of this view have been requested.</summary>
    bool hasMoreBlocks;

    /// <summary>Null outside the map's scene.</summary>
    public static GoogleMap_BrakkaKing? Inst => instance != null ? instance : null;

    public MapView View => map;
    public bool IsFullyPainted => ground.IsFullyPainted;
    public OwnerLayer Owners => owners;
    /// <summary>The parent of the labels.</summary>
    public Node MyInfoUnits => owners.Node;
    public eGridLevel gridLevel { get; private set; }
    /// <summary>The device's position, or the player's last one if unknown; null until the scene sets it.</summary>
    public Geo? currGPSLocationInfo => myLocationMarker.Position;

    /// <summary>True while the map ignores taps, during a lesson or a question.</summary>
    public bool IsShowPOPUP;
    /// <summary>True in warp mode, where a tap selects an area like a long press.</summary>
    public bool IsMovableBrakkaGo;

    /// <summary>The position in the field from which the player came; null if there is none.</summary>
    public static Geo? VirtualPosition =>
        BrakkaAttackContainer.Instance.sPos is not { nLat: 0, nLon: 0 } and var from
            ? new(from.nLat, from.nLon)
            : null;

    protected override void OnCreate()
    {
        instance = this;
        map = Get<MapView>()!;
        var gestures = Get<MapGestures>()!;
        gestures.Tapped += OnMapClick;
        gestures.LongPressed += ProcessWarpBrakkaGo;
        gestures.Moved += () => isGridOutdated = true;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this)) instance = null; // otherwise it would keep all tiles in memory
    }

    protected override void OnUpdate()
    {
        if (UIManager.Instance.IsOpen(EUIPage.UIPopup)) Stage.MarkIdle();
        if (latestRequest is { Done: false }) return;
        if (latestRequest is not null) mapLongPressEffect.Position = null;
        if (isGridOutdated) CentreGrid();
        else LoadVisibleBlocks();
    }

    // ---- position of the view

    /// <summary>Marks the player's position, and the one in the field from which they came if that differs.</summary>
    public void DrawGPS(Geo fix)
    {
        myLocationMarker.Position = fix;
        myVirtualLocationMarker.Position = VirtualPosition is { } from
            && new WorldOrigin(fix).ToWorld(from).Length() > SamePlaceMetres
            ? from
            : null;
    }

    /// <summary>Flies back to the player's position.</summary>
    public void ReturnToMyPosition() => GoToGrid(currGPSLocationInfo ?? map.Centre);

    public void ShowArea(int areaX, int areaY) => GoToGrid(new MapCell(areaX, areaY).Middle);

    /// <summary>Flies to a position and shows the areas around it.</summary>
    public void GoToGrid(Geo position, int zoom = MapCell.AreaZoom)
    {
        map.FlyTo(position, zoom);
        RequestGrid(MapCell.At(position));
    }

    /// <summary>Zooms to an overview of the region in the middle of the screen.</summary>
    public void GoToOverview(eGridLevel level)
    {
        map.FlyTo(map.Centre, OverviewOf(level).Zoom);
        TapOverview(level, map.Centre);
    }

    public bool ProcessShowIcons() => owners.ShowsIcons = !owners.ShowsIcons;

    // ---- the grid

    /// <summary>
    /// The zoom of an overview's cells, and the side of the square that is counted around the middle of a cell, in
    /// areas.
    /// </summary>
    static (int Zoom, int AreasPerSide) OverviewOf(eGridLevel level) =>
        level == eGridLevel.middle ? (11, 30) : (9, 120);

    void MoveGrid(eGridLevel level, MapCell centre)
    {
        gridLevel = level;
        grid.Centre = centre;
        latestRequest = null;
        mapLongPressEffect.Position = null;
        isGridOutdated = false;
    }

    /// <summary>
    /// Moves the grid to the middle of the screen if the zoom is high enough for areas. The player can go on moving
    /// the map while they are loaded.
    /// </summary>
    void CentreGrid()
    {
        isGridOutdated = false;
        var middle = MapCell.At(map.Centre);
        if (!IsShowPOPUP && map.Zoom >= MinAreaZoom && middle != grid.Centre) RequestGrid(middle, blocksInput: false);
    }

    /// <summary>While the view rests, loads one block after another until all visible areas are known.</summary>
    void LoadVisibleBlocks()
    {
        if (IsShowPOPUP || gridLevel != eGridLevel.normal || map.Zoom < MinAreaZoom) return;
        if ((map.Centre, map.Zoom, map.Width) is var view && view != blocksView)
        {
            blocksView = view;
            blocksDue = Clock.RealTime + RestSeconds;
            hasMoreBlocks = true;
        }
        if (!hasMoreBlocks || Clock.RealTime < blocksDue || blockRequest is { Done: false }) return;
        if (owners.NextBlock() is { } block)
            blockRequest = RequestBlock(block, blocksInput: false);
        else hasMoreBlocks = false;
    }

    /// <summary>Requests a block of areas. A late reply is shown too, but not while the map ignores taps.</summary>
    ReqBase RequestBlock(MapCell centre, bool blocksInput)
    {
        var (start, end) = Range(centre, AreaGrid.Reach);
        var request = NetManager.Instance.RequestKingMainInfo(start, end, blocksInput);
        request.Then(this, reply =>
        {
            if (!IsShowPOPUP) owners.Show(centre, reply.data.kingArea, reply.data.zoneArea);
        });
        return request;
    }

    /// <summary>Reloads an area, and those around it, after a change of its owner, name or family.</summary>
    public static void ReloadArea(int areaX, int areaY)
    {
        if (Inst is { } map) map.RequestBlock(new(areaX, areaY), blocksInput: false);
    }

    /// <summary>Requests the areas around the given one, and shows them. The view does not move.</summary>
    public ReqBase RequestGrid(MapCell centre, bool blocksInput = true)
    {
        MoveGrid(eGridLevel.normal, centre);
        return latestRequest = RequestBlock(centre, blocksInput);
    }

    /// <summary>Shows a grid with a single area that exists only in a lesson.</summary>
    public void ShowLessonArea(KingAreaVO area)
    {
        MoveGrid(eGridLevel.normal, new(area.area_x, area.area_y));
        owners.Clear();
        DrawRect([area], []);
    }

    /// <summary>Labels the areas of the grid.</summary>
    public void DrawRect(List<KingAreaVO> areaList, List<ZoneAreaVO> zoneAreaList)
    {
        if (grid.Centre is { } centre) owners.Show(centre, areaList, zoneAreaList);
    }

    /// <summary>Selects a cell on the first tap, and requests its counts on the second.</summary>
    void TapOverview(eGridLevel level, Geo position)
    {
        var (zoom, areasPerSide) = OverviewOf(level);
        var cell = MapCell.At(position, zoom);
        if (cell != grid.Centre)
        {
            MoveGrid(level, cell);
            return;
        }
        var (start, end) = Range(MapCell.At(cell.Middle, SummaryZoom), areasPerSide / 2);
        ExpectReply(NetManager.Instance.RequestKingAreaSummeryInfo(start, end), reply =>
            UIManager.Instance.GetUI<UIPopupBrakkaAreaInfo>()?.Open(reply.data.kingAreaSummeryInfoVo,
                areasPerSide * areasPerSide));
    }

    /// <summary>Returns the corners of a block. It can cross the date line, but not the north or south edge.</summary>
    static (Vector2 Start, Vector2 End) Range(MapCell centre, int reach) =>
        (new(centre.X - reach, Math.Max(0, centre.Y - reach)),
            new(centre.X + reach, Math.Min((1 << centre.Zoom) - 1, centre.Y + reach)));

    /// <summary>Calls onReply when the reply arrives, unless the player has selected something else by then.</summary>
    void ExpectReply<TReply>(ReqBase<TReply> request, Action<TReply> onReply) where TReply : ResponseEvent, new()
    {
        latestRequest = request;
        request.Then(this, reply => { if (latestRequest == request) onReply(reply); });
    }

    // ---- taps

    void OnMapClick(Geo position)
    {
        if (IsShowPOPUP) return;
        if (IsMovableBrakkaGo) ProcessWarpBrakkaGo(position);
        else if (gridLevel is eGridLevel.middle or eGridLevel.large) TapOverview(gridLevel, position);
        else if (map.Zoom < MinAreaZoom) GoToGrid(position);
        else RequestGrid(MapCell.At(position));
    }

    /// <summary>Requests the area at a position, and offers to go there.</summary>
    void ProcessWarpBrakkaGo(Geo position)
    {
        if (IsShowPOPUP) return;
        var area = MapCell.At(position);
        bool here = currGPSLocationInfo is { } fix && MapCell.At(fix) == area;
        mapLongPressEffect.Position = position;
        ExpectReply(NetManager.Instance.RequestPickedKingAreaInfo(area.X, area.Y, reason: 0), reply =>
            UIManager.Instance.GetUI<UIPopupBrakkaAreaMove>()?.Open(reply.data, position, here));
    }
}
