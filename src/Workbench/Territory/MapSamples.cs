/*
 * Shows the map, its bars and the popups about an area. EnterMap opens the real map and, with
 * maximum values, fills it in two ways: ShowAreas draws the owned cells around the centre, and
 * AddAreas puts areas of the player into the client's list. CreateArea builds the server's form of
 * an area, for both the map and the move popup. ShowAreas and AddAreas are public, so changes to
 * them can affect other callers.
 */
using Engine;
using Game;
using Game.Country;

namespace Workbench;

sealed class MapSamples : Samples
{
    public MapSamples()
    {
        Add(nameof(UIGoogleMap), static () => EnterMap());
        foreach (int zoom in (int[])[3, 7, 17])
            Add(nameof(UIGoogleMap), () => EnterMap().View.SetMapPosition(Geo.Start, zoom), $"zoom-{zoom}");
        // Waits 2 seconds instead of 0.8, until everything is visible.
        Add(nameof(UIGoogleMap), static () => EnterMap().GoToOverview(eGridLevel.middle), "zoom-11", seconds: 2);
        Add(nameof(UIGoogleMapBottom), static () =>
        {
            EnterMap().IsMovableBrakkaGo = true;
            Screens.GetUI<UIGoogleMapBottom>()!.OnClickMenuToggle();
        });
        Add(nameof(UIGoogleMapTop), static () =>
        {
            var map = EnterMap();
            // Removes the cells that EnterMap draws with maximum values, so the map is empty in
            // both runs.
            map.DrawRect([], []);
            // Places sPos 0.01 degrees, about 1.1 km, north of the start, and 0.01 degrees west of
            // it.
            BrakkaAttackContainer.Instance.sPos = new()
            {
                nLat = (float)Geo.Start.Latitude + 0.01f, nLon = (float)Geo.Start.Longitude - 0.01f,
            };
            map.DrawGPS(Geo.Start);
            Screens.ResetGoogleUI();
        }, "empty");

        AddPanel<Sprite>(LessonPlans.DiriIcon);
        AddPages(EUIPage.UIPopupBrakkaAreaIntro);
        AddMovePopup("", static () => CreateArea(default, mine: false));
        AddMovePopup("mine", static () => CreateArea(default, mine: true));
        AddMovePopup("empty", static () => new() { area_name = TerritoryDialogSamples.AreaName });
        AddPage<UIPopupBrakkaAreaInfo>(before: static page => page.Open(new(), 900), variant: "empty");
        AddPage<UIPopupBrakkaAreaInfo>(before: static page => page.Open(UsesMaxValues
            ? new() { king_brakka_count = 14_400, my_brakka_count = 5_000, kolva_tree_count = 72_000, my_kolva_tree_count = 14_400 }
            : new() { king_brakka_count = 212, my_brakka_count = 3, kolva_tree_count = 417, my_kolva_tree_count = 5 },
            UsesMaxValues ? 14_400 : 900));
    }

    /// <summary>
    /// Takes a function, not an area, because CreateArea reads the account and Player, which have
    /// to be read when the sample opens and not when it is registered.
    /// </summary>
    void AddMovePopup(string variant, Func<KingAreaVO> area) =>
        AddPage<UIPopupBrakkaAreaMove>(before: page => page.Open(area(), Geo.Start, isHere: false), variant: variant);

    /// <summary>
    /// Enters the map. With maximum values, every area nearby has an owner, and the player owns 300 more.
    /// </summary>
    static GoogleMap_BrakkaKing EnterMap()
    {
        var map = Player.EnterMap();
        if (!UsesMaxValues) return map;
        ShowAreas(map);
        map.IsShowPOPUP = true; // keeps the map from requesting the real areas
        AddAreas(300, spacing: 40);
        // The spiral would put its first area about 40 cells away. Moving the first one to (0, -1)
        // brings it into the drawn square, onto a cell that ShowAreas marks as the player's (i =
        // 7) if the map is centred on the start.
        var first = Data.GetBrakkaAreaList()[0];
        var labelled = MapCell.At(Geo.Start).Beside(0, -1);
        first.AREA_X = labelled.X;
        first.AREA_Y = labelled.Y;
        foreach (var area in Data.GetBrakkaAreaList().Take(3))
        {
            area.eStatus = EAreaStatus.OwnerChange;
            area.strGuardEnd = $"{CommonUtil.GetNowDate().AddHours(20):yyyy-MM-dd HH:mm:ss}";
        }
        CleanUp = Data.GetBrakkaAreaList().Clear;
        return map;
    }

    public static void ShowAreas(GoogleMap_BrakkaKing map)
    {
        var centre = MapCell.At(map.View.Centre);
        // Turns i into a square of 5 by 5 cells: 0 is (-2, -2), 12 the centre and 24 (2, 2). The
        // player owns the four cells 0, 7, 14 and 21.
        map.DrawRect([.. Enumerable.Range(0, 25)
            .Select(i => CreateArea(centre.Beside(i % 5 - 2, i / 5 - 2), mine: i % 7 == 0))], []);
    }

    /// <summary>Gives the client, not the server, the given number of areas, in a spiral around the start.</summary>
    public static void AddAreas(int count, double spacing)
    {
        // Starts at 1, because 0 would lie on the start itself.
        for (int i = 1; i <= count; i++)
        {
            // Steps of 2.4 radians, close to the golden angle, with a distance that grows with the
            // square root, spread the areas evenly. With spacing 40, area 4 lies 80 cells away, at
            // (-78, -13) after rounding towards zero.
            var (sin, cos) = Math.SinCos(i * 2.4);
            double distance = Math.Sqrt(i) * spacing;
            var cell = MapCell.At(Geo.Start).Beside((int)(cos * distance), (int)(sin * distance));
            Data.GetBrakkaAreaList()
                .Add(new() { AREA_X = cell.X, AREA_Y = cell.Y, nOwnerSID = Data.GetAccount().nSid });
        }
        // The areas went straight into the list, so listeners are told once, after the last one.
        Data.Changed(EData.Areas);
    }

    static KingAreaVO CreateArea(MapCell cell, bool mine)
    {
        var me = Data.GetAccount();
        // The property UsesMaxValues would throw without a Player; this pattern gives false
        // instead.
        var usesMaxValues = Player is { UsesMaxValues: true }; // Player is null in some benchmarks
        return new()
        {
            area_x = cell.X, area_y = cell.Y, area_condition = (int)EAreaType.Private,
            area_name = usesMaxValues ? TerritoryDialogSamples.AreaName : PlaceName.OfArea(cell.X, cell.Y).ToString(),
            owner_account_sid = mine ? me.nSid : -1,
            owner_account_name = mine || usesMaxValues ? me.strNickname : CommonUtil.ByLanguage("꿀단지", "HoneyPot"),
            owner_avatar_key = 1 + (cell.X + cell.Y) % 5, owner_account_level = usesMaxValues ? me.nMaxLevel : 12,
            owner_account_exp_value = 400,
            use_family = true, tree_account_sid_1 = me.nSid, tree_account_sid_2 = -2,
            owner_today_coin_count = usesMaxValues ? 999_999 : 3_120,
            owner_coin_sum_count = usesMaxValues ? 1_248_900_000 : 248_900,
        };
    }
}
