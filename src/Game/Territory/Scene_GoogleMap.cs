using Engine;
using EventSystem;
using Game.Country;

namespace Game;

/// <summary>The scene of the territory map and its menus.</summary>
public class Scene_GoogleMap : HomeScene
{
    [Text] const int AskLobby = 80037, MenuTitle = 801;
    const float IntroDelay = 0.3f, PaintTimeout = 6;
    /// <summary>The key under which the scene requests that time stands still.</summary>
    const string PauseKey = "question on the map";

    static readonly ETutorialType[] lessons =
    [
        ETutorialType.Preview_2, ETutorialType.Preview_4, ETutorialType.BrakkaKing_2, ETutorialType.BrakkaKing_3,
    ];

    [Linked] GoogleMap_BrakkaKing BrakkaKingInst = null!;

    Panel_MessageDialog? leavePopup;

    protected override void OnStart()
    {
        if (!InitSceneInSession()) return;
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.GOOGLEMAP;
        GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_lobby, 1);
        Handler.RegListner(OnEvent, eType.BrakkaAttackMgrEvent);
        Open(isReady: static () => true, ProcGoogleMapInit());
    }

    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    IEnumerator<Wait> ProcGoogleMapInit()
    {
        // most desktops do not know their position: then the player is where they were last
        var (lat, lon) = SensorManager.Fix ?? SensorManager.LastPosition;
        var start = GoogleMap_BrakkaKing.VirtualPosition ?? new Geo(lat, lon);
        BrakkaKingInst.DrawGPS(new(lat, lon));
        BrakkaKingInst.View.SetMapPosition(start, MapCell.AreaZoom);

        m_UIMgr.ShowLoading(true);
        Device.TrimMemory();
        m_UIMgr.ResetGoogleUI();
        m_UIMgr.MoveReservePage();
        // a player without a name is in the first lessons, which need only the map
        if (!m_UIMgr.bNoNickname) yield return StartRoutine(LoadLists());
        // if this fails, the player sees a message, and the map shows what is known
        yield return Wait.For(m_NetMgr.RequestKingAreaList());
        // lessons do not need the areas around the player
        if (!Array.Exists(lessons, GameManagerContainer.Instance.IsCheckTutorial))
            yield return Wait.For(BrakkaKingInst.RequestGrid(MapCell.At(start)));
        double paintDeadline = Clock.RealTime + PaintTimeout;
        while (!BrakkaKingInst.IsFullyPainted && Clock.RealTime < paintDeadline) yield return Wait.Frame;
        m_UIMgr.ShowLoading(false);
        m_NetMgr.bInitialized = true;
        StartRoutine(ReloadOnNewDay());

        if (Tutorial_BrakkaKing()) yield break;
        m_NetMgr.RequestMailList(0, 0, blocksInput: false);
        if (m_UIMgr.ResumeTerritoryPage() || !UIPopupBrakkaAreaIntro.IsDue) yield break;
        yield return Wait.Seconds(IntroDelay);
        while (m_UIMgr.IsOpen(EUIPage.UIConnectServer)) yield return Wait.Frame;
        // no introduction if the player has already opened something
        if (!m_UIMgr.IsAnyPopupOpen && m_UIMgr.GetCurrentPage() == EUIPage.MAX)
            m_UIMgr.OpenPopup(EUIPage.UIPopupBrakkaAreaIntro);
    }

    /// <summary>Opens the next lesson that is due, and returns whether it runs. Then the map ignores taps.</summary>
    bool Tutorial_BrakkaKing()
    {
        if (Array.FindIndex(lessons, GameManagerContainer.Instance.IsCheckTutorial) is not (>= 0 and var next))
            return false;
        UILobbyTutorial.OpenTutorial(lessons[next]);
        bool isRunning = m_UIMgr.IsOpen(EUIPage.UILobbyTutorial);
        BrakkaKingInst.IsShowPOPUP = isRunning;
        return isRunning;
    }

    void OnEvent(EventSystem.Msg.Base msg)
    {
        if (msg is BrakkaKingMgrEvent { gpsEvent.gpsLocationInfo: var fix })
            BrakkaKingInst.DrawGPS(new(fix.latitude, fix.longitude));
    }

    protected override void OnUpdate()
    {
        if (!Keys.Pressed(Key.Back)) return;
        if (leavePopup != null) leavePopup.Click_Cancel();
        else if (BrakkaKingInst.IsShowPOPUP || m_UIMgr.m_bTutorial || !m_UIMgr.ProcEscape()) return;
        else if (m_UIMgr.FindUI(EUIPage.UIGoogleMapBottom) is not UIGoogleMapBottom menu || !menu.CloseDrawer())
            ShowMessageBox_KingEixt();
    }

    /// <summary>Asks whether to leave for the lobby. Meanwhile the game is paused and the map ignores taps.</summary>
    void ShowMessageBox_KingEixt()
    {
        leavePopup = ShowMessage(TableManager.GetString(AskLobby), MessageType.YESNO, Leave, Resume,
            TableManager.GetString(ButtonWords.ToTheLobby), name: "Panel_MenuBrakkaMsgBox");
        leavePopup!.labelTitle.Text = TableManager.GetString(MenuTitle);
        BrakkaKingInst.IsShowPOPUP = true;
        Clock.RequestScale(PauseKey, 0);
    }

    void Leave()
    {
        Resume();
        m_UIMgr.ChangeScene(eSCENE_TYPE.LOBBY);
    }

    void Resume()
    {
        Clock.ReleaseScale(PauseKey);
        BrakkaKingInst.IsShowPOPUP = false;
    }

    /// <summary>Goes to a position in the field if the server agrees. It takes Kolva for a paid move.</summary>
    /// <param name="visit">True if the player comes to see the area: they then start facing its tree or tower.</param>
    public static void LeaveForField(Geo position, bool paid, bool visit)
    {
        if (GoogleMap_BrakkaKing.Inst is not { } map) return;
        // the field has positions in single precision: rounding must not move the player into the next area
        var area = MapCell.At(position);
        var (x, y) = position.ToTile(area.Zoom);
        double east = AwayFromEdges(x - Math.Floor(x)); // area.X may be wrapped around at the date line
        double south = AwayFromEdges(y - area.Y);
        var (lat, lon) = Geo.OfTile(area.X + east, area.Y + south, area.Zoom);
        NetManager.Instance.RequestKingMapViewMove(lon, lat, paid ? 1 : 0).Then(map, _ =>
        {
            BrakkaAttackContainer.Instance.isVisit = visit;
            UIManager.Instance.BrakkaImperialToKingScene(new() { nLat = (float)lat, nLon = (float)lon });
        });

        static double AwayFromEdges(double fraction) => Math.Clamp(fraction, 0.01, 0.99);
    }
}
