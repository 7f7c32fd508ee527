using Engine;
using Game;
using QZO.TBL;
using Server;
using Session = Game.Session;

namespace Workbench;

/// <summary>
/// A new player on a server of their own. Frames are stepped by hand and the server's clock follows them, so that pages
/// are drawn, measured and played with real data and nobody waits on real time.
/// </summary>
sealed class Visitor : IDisposable
{
    /// <summary>Of the form in which the game keeps a player's id, so that an account can be taken along.</summary>
    public const string Id = "5eed0000-0000-4000-8000-000000000001";
    public const float FrameSeconds = 1 / 60f;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("roraz");
    readonly Action<float> frame;
    readonly Lessons lessons;

    /// <param name="frame">Runs one frame, in a window or without.</param>
    /// <param name="named">Is logged in with a name; otherwise nothing has started yet.</param>
    public Visitor(Action<float> frame, bool named = true, Lessons lessons = Lessons.None)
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
        Step(); // that reply makes the game ask for its friends; the next login would end the session under that request
        Login();
    }

    public GameServer Server { get; private set; }
    public SteppedClock ServerClock { get; } = new();

    public bool Overfull { get; set; }

    /// <summary>
    /// The player's folder goes here in the end, for <c>./play --data</c>. Without it nothing is kept.
    /// </summary>
    public string? KeepIn { get; set; }

    /// <summary>Seconds of a frame: longer on a slow machine.</summary>
    public float Pace { get; set; } = FrameSeconds;

    /// <summary>Called after every frame.</summary>
    public Action? Stepped { get; set; }

    GameServer StartServer()
    {
        var server = GameServer.Start(0, Path.Combine(folder.FullName, "server"), Play.ContentFolder, clock: ServerClock, lessons: lessons);
        Play.Connect(server.Address);
        return server;
    }

    void StartGame()
    {
        GameManagerContainer.Instance.Init();
        _ = (UIManager.Instance, NetManager.Instance);
        Login();
    }

    /// <summary>Game and server end where they stand, and begin again with what they have stored, up to the login.</summary>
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
        Session.End(); // lists that are still on their way would find their session gone
        Ask(new ReqAccountLogin { account_id = Id });
    }

    public TReply Ask<TReply>(ReqBase<TReply> request) where TReply : ResponseEvent, new()
    {
        request.SendRequest();
        Until(() => request.Done);
        return request.Reply;
    }

    /// <summary>Steps until the lobby stands, with the calendar of the day put aside.</summary>
    public void EnterLobby()
    {
        NetManager.Instance.bInitialized = false;
        UIManager.Instance.ChangeScene(eSCENE_TYPE.LOBBY);
        Until(() => NetManager.Instance.bInitialized);
        UIManager.Instance.HideUI(EUIPage.UIPopupAttend);
    }

    /// <summary>Steps until the field stands, with whatever greets the player there still open.</summary>
    /// <param name="at">Where the player was last, unless told.</param>
    public void EnterField(Coordinates? at = null)
    {
        if (!NetManager.Instance.bInitialized) EnterLobby();
        if (at is { } place)
            UIManager.Instance.BrakkaImperialToKingScene(new()
            {
                nLat = (float)place.latitude, nLon = (float)place.longitude,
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

    /// <summary>Steps until the first picture of the card summon has been searched, without its guide.</summary>
    public Panel_SummonCard EnterCards()
    {
        UIManager.Instance.SetGuideOpened(EGuideType.PlaySummon, true);
        UIManager.Instance.ChangeScene(eSCENE_TYPE.SUMMON_CARD);
        Until(static () => Stage.Find<MARCam>() is { Found.Count: > 0 } or { Trouble: not ESightTrouble.None });
        Step();
        return Stage.Find<Panel_SummonCard>()!;
    }

    /// <summary>Steps until the battle of that order has been set up in its scene.</summary>
    public void EnterBattle(BattleOrder order)
    {
        if (Scene_Game.Instance == null) EnterLobby();
        Scene_Game.Enter(order);
        Until(() => ReferenceEquals(BattleManager.Existing?.Order, order));
        Step();
    }

    /// <summary>One frame, by which everything that was asked of the server has been answered.</summary>
    public void Step()
    {
        Routine.AwaitWork();
        ServerClock.Now += TimeSpan.FromSeconds(Pace);
        frame(Pace);
        Stepped?.Invoke();
    }

    /// <summary>Steps until something has happened; false when it has not within so many seconds of play.</summary>
    public bool Within(float seconds, Func<bool> happened)
    {
        for (; !happened(); seconds -= Pace)
        {
            if (seconds < 0) return false;
            Step();
        }
        return true;
    }

    public void Until(Func<bool> happened, float seconds = 60)
    {
        if (!Within(seconds, happened)) throw new TimeoutException($"nothing came of it in {Stage.SceneName}");
    }

    /// <summary>Gives the client, not the server, the widest name, the largest numbers, every creature and a pile of every item.</summary>
    public void Overfill()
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

    /// <summary>The kind of an item as the server writes it: ten times its category.</summary>
    public static int KindOf(table_item.Data.Values item) => 10 * (int)CommonUtil.GetItemCategory(item._item_type);

    /// <summary>Takes the place of the longest name, to see what pages make of a stranger one.</summary>
    public static string? OddName { get; set; }

    public static string LongestName => OddName ?? CommonUtil.ByLanguage("뾰족뾰족왕관을쓴소환사님", "Wilhelmina_W");

    public void Dispose()
    {
        Stage.Reset();
        Session.End();
        Device.WallClock = TimeProvider.System;
        Device.Location = null;
        SensorManager.Beginning = null;
        Server.Dispose();
        if (KeepIn is not null) Keep(KeepIn);
        folder.Delete(true);
    }

    void Keep(string place)
    {
        foreach (var file in folder.EnumerateFiles("*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(place, Path.GetRelativePath(folder.FullName, file.FullName));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            file.CopyTo(copy, overwrite: true);
        }
        File.WriteAllText(Path.Combine(place, "player.id"), Id);
    }
}

/// <summary>A clock that only moves when it is told to. It begins at noon, far from the turn of the day.</summary>
sealed class SteppedClock : TimeProvider
{
    public DateTimeOffset Now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
}
