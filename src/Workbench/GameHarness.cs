using Engine;
using Game;
using QZO.TBL;
using Server;
using Session = Game.Session;

namespace Workbench;

/// <summary>
/// Runs the game for a new player on a server of its own. Frames are stepped by hand and the server's clock follows
/// them, so that pages are drawn, measured and tested with real data, without waiting for real time.
/// </summary>
sealed class GameHarness : IDisposable
{
    /// <summary>The player's id, in the format of a real one, so that a saved account can be played later.</summary>
    public const string Id = "5eed0000-0000-4000-8000-000000000001";
    public const float FrameSeconds = 1 / 60f;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("roraz");
    readonly Action<float> frame;
    readonly Lessons lessons;

    /// <param name="frame">Runs one frame, in a window or without.</param>
    /// <param name="named">True to start the game and log in with a name; false to run only the server.</param>
    public GameHarness(Action<float> frame, bool named = true, Lessons lessons = Lessons.None)
    {
        this.frame = frame;
        this.lessons = lessons;
        Device.DataFolder = folder.FullName;
        Device.SignIn = static () => Id;
        Device.WallClock = ServerClock;
        Server = StartServer();
        if (!named) return;
        StartGame();
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = CommonUtil.ByLanguage("하늘이", "Skylar"), character_key = 1 });
        Step(); // the reply makes the game request its friends; the next login would end the session of that request
        Login();
    }

    public GameServer Server { get; private set; }
    public SteppedClock ServerClock { get; } = new();

    /// <summary>
    /// Set by the gallery and by tests, to fill pages with the longest texts and the largest numbers.
    /// </summary>
    public bool UsesMaxValues { get; set; }

    /// <summary>
    /// Folder to which the player's data is copied in the end, for <c>./play --data</c>; null to delete it.
    /// </summary>
    public string? SaveFolder { get; set; }

    /// <summary>Seconds per frame. Increase it to simulate a slow machine.</summary>
    public float FrameDelta { get; set; } = FrameSeconds;

    /// <summary>Called after every frame.</summary>
    public Action? Stepped { get; set; }

    GameServer StartServer()
    {
        var server = GameServer.Start(0, Path.Combine(folder.FullName, "server"), Play.ContentFolder,
            clock: ServerClock, lessons: lessons);
        Play.Connect(server.Address);
        return server;
    }

    void StartGame()
    {
        GameManagerContainer.Instance.Init();
        _ = (UIManager.Instance, NetManager.Instance);
        Login();
    }

    /// <summary>Stops game and server at any point, restarts them with their stored data, and logs in.</summary>
    public void Restart()
    {
        Stage.Reset();
        Session.End();
        Server.Dispose();
        Server = StartServer();
        StartGame();
    }

    void Login()
    {
        Session.End(); // ignores replies that are still on their way: the login ends their session
        Ask(new ReqAccountLogin { account_id = Id });
    }

    public TReply Ask<TReply>(ReqBase<TReply> request) where TReply : ResponseEvent, new()
    {
        request.SendRequest();
        Until(() => request.Done);
        return request.Reply;
    }

    /// <summary>Steps until the lobby is ready, and closes the attendance calendar.</summary>
    public void EnterLobby()
    {
        NetManager.Instance.bInitialized = false;
        UIManager.Instance.ChangeScene(eSCENE_TYPE.LOBBY);
        Until(() => NetManager.Instance.bInitialized);
        UIManager.Instance.HideUI(EUIPage.UIPopupAttend);
    }

    /// <summary>Steps until the field is ready. Popups that open on arrival are still open.</summary>
    /// <param name="position">The player's position; null for the last one.</param>
    public void EnterField(Coordinates? position = null)
    {
        if (!NetManager.Instance.bInitialized) EnterLobby();
        if (position is { } start)
            UIManager.Instance.BrakkaImperialToKingScene(new()
            {
                nLat = (float)start.latitude, nLon = (float)start.longitude,
            });
        else UIManager.Instance.ChangeScene(eSCENE_TYPE.ATTACK);
        Step();
        Until(static () => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter);
    }

    /// <summary>Steps until the map shows the areas around the player.</summary>
    public GoogleMap_BrakkaKing EnterMap()
    {
        if (!NetManager.Instance.bInitialized) EnterLobby();
        GameManagerContainer.Instance.m_SettingInfo.SetBrakkaTodayPopupHide(ServerClock.Now.Day);
        UIManager.Instance.BrakkaKingToImperialScene(default);
        Step();
        Until(static () =>
            GoogleMap_BrakkaKing.Inst is { gridLevel: eGridLevel.normal }
                && !UIManager.Instance.IsOpen(EUIPage.UILoading)
                && !UIManager.Instance.IsOpen(EUIPage.UIConnectServer));
        return GoogleMap_BrakkaKing.Inst!;
    }

    /// <summary>Steps until a card is found in the card summon, or the camera fails. Its guide stays closed.</summary>
    public Panel_SummonCard EnterCards()
    {
        UIManager.Instance.SetGuideOpened(EGuideType.PlaySummon, true);
        UIManager.Instance.ChangeScene(eSCENE_TYPE.SUMMON_CARD);
        Until(static () => Stage.Find<MARCam>() is { Found.Count: > 0 } or { Error: not EVisionError.None });
        Step();
        return Stage.Find<Panel_SummonCard>()!;
    }

    /// <summary>Steps until the given battle has been set up in its scene.</summary>
    public void EnterBattle(BattleSetup setup)
    {
        if (Scene_Game.Instance == null) EnterLobby();
        Scene_Game.Enter(setup);
        Until(() => ReferenceEquals(BattleManager.Existing?.Setup, setup));
        Step();
    }

    /// <summary>Runs one frame, after all requests to the server have been answered.</summary>
    public void Step()
    {
        Routine.AwaitWork();
        ServerClock.Now += TimeSpan.FromSeconds(FrameDelta);
        frame(FrameDelta);
        Stepped?.Invoke();
    }

    /// <summary>Steps until a condition is true; false if it is not within the given seconds of play.</summary>
    public bool Within(float seconds, Func<bool> condition)
    {
        for (; !condition(); seconds -= FrameDelta)
        {
            if (seconds < 0) return false;
            Step();
        }
        return true;
    }

    public void Until(Func<bool> condition, float seconds = 60)
    {
        if (!Within(seconds, condition))
            throw new TimeoutException($"a condition did not become true in {Stage.SceneName}");
    }

    /// <summary>
    /// Gives the client, not the server, the longest name, the largest numbers, every creature and many of every item.
    /// </summary>
    public void FillWithMaxValues()
    {
        var data = DataManager.Instance;
        var account = data.GetAccount();
        account.strNickname = LongestName;
        account.UpdateLevel(account.nMaxLevel - 1, TableManager.GetAccountLevel(account.nMaxLevel - 1)!._next_exp - 1);
        for (var goods = EGoodsType.Coin; goods < EGoodsType.MAX; goods++)
            account.UpdateGoods(goods, goods switch
            {
                EGoodsType.Coin => 1_499_999_999,
                EGoodsType.Kolva or EGoodsType.Heart => 999_999,
                _ => 9_999,
            });
        data.Changed(EData.Account | EData.Goods);

        const long First = 1_000_000_000;
        if (data.GetInvenRoraz(First) is not null) return;
        foreach (var (i, row) in table_roraz.Data._list.Index())
        {
            var creature = new AccountInventoryRorazVO { sid = First + i, roraz_key = row._key, skill_level = 1, leader_skill_level = 1 };
            creature.finishDeserialize();
            data.AddInvenRoraz(creature);
        }
        foreach (var (i, row) in table_item.Data._list.Index())
            data.AddInvenItem(new() { sid = First + i, item_key = row._key, item_type = KindOf(row), count = 9_999 });
    }

    /// <summary>Returns an item's type as the server stores it: ten times its category.</summary>
    public static int KindOf(table_item.Data.Values item) => 10 * (int)CommonUtil.GetItemCategory(item._item_type);

    /// <summary>Replaces the longest name, to test pages with unusual names; null for none.</summary>
    public static string? NameOverride { get; set; }

    public static string LongestName => NameOverride ?? CommonUtil.ByLanguage("뾰족뾰족왕관을쓴소환사님", "Wilhelmina_W");

    public void Dispose()
    {
        Stage.Reset();
        Session.End();
        Device.WallClock = TimeProvider.System;
        Device.Location = null;
        SensorManager.StartPosition = null;
        Server.Dispose();
        if (SaveFolder is not null) CopyData(SaveFolder);
        folder.Delete(true);
    }

    void CopyData(string destination)
    {
        foreach (var file in folder.EnumerateFiles("*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(destination, Path.GetRelativePath(folder.FullName, file.FullName));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            file.CopyTo(copy, overwrite: true);
        }
        File.WriteAllText(Path.Combine(destination, "player.id"), Id);
    }
}

/// <summary>A clock that moves only when it is set. It starts at noon, far from the end of the day.</summary>
sealed class SteppedClock : TimeProvider
{
    public DateTimeOffset Now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
}
