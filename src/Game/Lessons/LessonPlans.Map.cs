/*
 * Builds the four lessons that play on the map: the way to Dorud's hill, the first taxes, the
 * flight around the world and the farewell. Each method returns a list of steps that move the
 * view, put a made-up area on the map with ShowLessonArea, and point at its label through
 * FindLabel. The first three end with Leave, which reports the lesson and changes the scene, so a
 * later lesson has to set up its view and area again. Farewell signs the player out instead.
 */
using Engine;
using Game.Country;

namespace Game;

// The lessons on the map of the territory. The lands that they show are made up.
public static partial class LessonPlans
{
    [Text] const int LessonHill = 81264, Square = 81297, Dorud = 81259, Henchman = 81299, Vez = 3002;
    [Text] const int CoinsCollected = 81130;
    const EUIPage MapMenu = EUIPage.UIGoogleMapBottom;
    const EUIPage Lands = EUIPage.UIPopupBrakkaIntegratedManagement;
    /// <summary>The template of Diri's face on the map, and the name of its node there.</summary>
    public const string DiriIcon = "TutorialDiriIcon";
    /// <summary>
    /// AroundTheWorld ends at the tower with this zoom and Farewell begins there with it, so both
    /// show the same view.
    /// </summary>
    const int StreetZoom = 16;

    /// <summary>
    /// The middle of a cell is used because CreateArea turns the position back into a cell: the
    /// view is then centred on the very area that is shown. The places that are only flown over
    /// need no such rounding.
    /// </summary>
    static readonly Geo hill = MapCell.At(new(40.7710656970844, -74.0041980237583)).Middle;
    static readonly Geo tower = MapCell.At(new(48.85875, 2.2935615)).Middle;
    static readonly Geo farEast = new(6.92287727881018, 110.504281224348);
    static readonly Geo halfway = new(30.988297, 35.866653);

    /// <summary>
    /// Read this only while a step runs on the map, as the lambdas here do. The plan itself can be
    /// built without a map.
    /// </summary>
    static GoogleMap_BrakkaKing Map => GoogleMap_BrakkaKing.Inst!;

    /// <summary>
    /// Creates a new area at each read, so the map and the move dialog get separate objects with
    /// equal contents. The owner's id is the default, -1.
    /// </summary>
    static KingAreaVO DorudsHill => CreateArea(hill, LessonHill, TableManager.GetString(Dorud), EPlayerType.Dorud);

    /// <summary>Leads the player to Dorud's hill. The map opens at the player's position.</summary>
    static Step[] ToTheHill() =>
    [
        Step.Say(3310).Bright(),
        FlyTo(hill, MapCell.AreaZoom),
        Step.Say(3320).Showing(FindLabel).OnEnter(static () => Map.ShowLessonArea(DorudsHill)),
        TapOnMap(UIGoogleMapBottom.EBottomMenuButtons.WarpBrakkaGo),
        Step.Tap(FindLabel, static () => Screens.GetUI<UIPopupBrakkaAreaMove>()!.Open(DorudsHill, hill, isHere: true))
            .Saying(3330),
        Step.Tap(EUIPage.UIPopupBrakkaAreaMove, "OnClickGPSOn", static () => { }),
        Step.Do(static () => Leave(ETutorialType.BrakkaKing_2, eSCENE_TYPE.TUTORIALBRAKKAGO)),
    ];

    static Step[] FirstTaxes() =>
    [
        Step.Say(3490).Showing(FindLabel).OnEnter(static () =>
        {
            var me = Data.GetAccount();
            Map.View.SetMapPosition(hill, MapCell.AreaZoom);
            // The same hill as in ToTheHill, but now with the player's own name, type and id in
            // place of Dorud's.
            Map.ShowLessonArea(CreateArea(hill, LessonHill, me.strNickname, me.ePlayerType, me.nSid));
        }),
        TapOnMap(UIGoogleMapBottom.EBottomMenuButtons.GoToManagement,
            static () => UIPopupBrakkaIntegratedManagement.Page.Open()),
        Step.Say(3500),
        Step.Say(3510).Showing(static () => Spot.FindNode(Lands, "Taxes")),
        Step.Say(3520).Showing(static () => Spot.FindNode(Lands, "OnClickRewardKolva")),
        Step.Tap(Lands, "OnClickReward", static () =>
        {
            // This action replaces the button's own, as a made-up land has no taxes to collect.
            // The page and the message take the amount from the same setting, so they agree.
            int coins = SystemValues.TerritoryLessonReward;
            UIPopupBrakkaIntegratedManagement.Page.UpdateGetCoin(0, coins, coins);
            GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_coin);
            Screens.ShowActionMessage(CommonUtil.Format(CoinsCollected, coins), isBrakkaKing: true);
        }).Saying(3530),
        Step.Tap(Lands, "Close").Bright(),
        Step.Tap(MapMenu, DiriIcon, static () => { })
            .Saying(3540)
            .OnEnter(static () =>
                ResourceManager.LoadObject(PrefabLoader.GetPrefab(DiriIcon), Spot.FindOpen<UIBase>(MapMenu)?.Node)),
        Step.Do(static () => Leave(ETutorialType.BrakkaKing_3, eSCENE_TYPE.LOBBY)),
    ];

    /// <summary>
    /// The first three flights stay at the lowest zoom, and only the last aims at the street. The
    /// tap on the label has an empty action: it moves the lesson on and opens nothing.
    /// </summary>
    static Step[] AroundTheWorld() =>
    [
        Step.Say(3600).Bright(),
        FlyTo(farEast, MapView.MinZoom),
        Step.Say(3620).Bright(),
        FlyTo(halfway, MapView.MinZoom),
        Step.Say(3630).Bright()
            .OnEnter(static () => GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_attack)),
        FlyTo(tower, MapView.MinZoom),
        FlyTo(tower, StreetZoom).OnEnter(static () =>
            Map.ShowLessonArea(CreateArea(tower, Square, TableManager.GetString(Henchman), EPlayerType.Henchman))),
        Step.Tap(FindLabel, static () => { }).Saying(3640),
        Step.Do(static () => Leave(ETutorialType.Preview_2, eSCENE_TYPE.TUTORIALBRAKKAGO)),
    ];

    /// <summary>
    /// The report has to come before SignOut, because it needs the session that the logout ends.
    /// </summary>
    static Step[] Farewell() =>
    [
        Step.Say(3680).Bright().OnEnter(static () =>
        {
            Map.View.SetMapPosition(tower, StreetZoom);
            Map.ShowLessonArea(CreateArea(tower, Square, TableManager.GetString(Vez), EPlayerType.Vez));
        }),
        Step.Report(ETutorialType.Preview_4, 1),
        Step.Pause(1.5f),
        Step.Run(SignOut),
    ];

    /// <summary>Signs the player out, even if the server refuses: nobody may continue without a name.</summary>
    static IEnumerator<Wait> SignOut()
    {
        // The result is only known after the wait. If the logout failed, the game returns to
        // loading by itself; after a success nothing more is done here.
        var logout = NetManager.Instance.RequestLogout();
        yield return Wait.For(logout);
        if (logout.Result != eResult.Success) GamePlayer.Instance.ReturnToLoading();
    }

    /// <summary>
    /// The flight has to start on entry, before the condition is tested: a map at rest would end
    /// the step at once.
    /// </summary>
    static Step FlyTo(Geo target, double zoom) =>
        Step.Await(static () => !Map.View.IsFlying).OnEnter(() => Map.View.FlyTo(target, zoom));

    /// <summary>
    /// The cast matters: the handler's name contains the button's number, while the enum alone
    /// would print its name. Without a replacement action, the button does its usual work.
    /// </summary>
    static Step TapOnMap(UIGoogleMapBottom.EBottomMenuButtons button, Action? instead = null) =>
        Step.Tap(MapMenu, $"OnClickMenuItem({(int)button})", instead);

    /// <summary>
    /// Null as long as no label is on the map, so the area has to be shown before a step can point
    /// at it.
    /// </summary>
    static Node? FindLabel() => Map.MyInfoUnits.GetInChildren<UIBrakkaKingInfo>()?.Node;

    /// <summary>Creates an area that exists only in the lesson.</summary>
    static KingAreaVO CreateArea(Geo position, int name, string owner, EPlayerType eOwner, long ownerSid = -1) => new()
    {
        area_x = MapCell.At(position).X, area_y = MapCell.At(position).Y, area_condition = (int)EAreaType.Private,
        area_name = TableManager.GetString(name), owner_account_sid = ownerSid, owner_account_name = owner,
        owner_avatar_key = (int)eOwner,
    };
}
