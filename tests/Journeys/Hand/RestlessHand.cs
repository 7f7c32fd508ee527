using Desktop;
using Engine;
using Game;
using Game.Country;
using QZO.TBL;
using Server;
using Server.Operations;
using Workbench;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>
/// A player whose hand presses, holds, drags and types whatever it finds, as a seed tells it, to find what only shows where
/// pages meet. It goes on one outing after another, every other one over a bad line, and after each it must find home.
/// Every fourth seed is a new player before the lessons, the others are rich. Two of each four are drawn after every move,
/// in a window that changes its size.
/// <c>./workbench hand HOURS [FIRST SEED]</c> lets it go on for as long as one likes; with <c>WIDE=1</c> all have a window, which stays wide.
/// </summary>
public sealed partial class RestlessHand(ITestOutputHelper output) : AmongTheGuards
{
    const int MovesOfAnOuting = 60, LastMoves = 250;

    /// <summary>By itself it seldom gets far in: each outing begins with some presses, as far as they can be made.</summary>
    static readonly string[][] outings =
    [
        [], ["Bag", "RorazSlot(Clone)", "Raise"], ["Bag", "Eggs", "ItemTile(Clone)"], ["Bag", "Items", "ItemTile(Clone)"],
        ["Adventure"], ["Adventure", "Enter", "Start!", "OK"], ["Shop"], ["Workshop", "Craft"], ["Workshop"], ["Collection"], ["Decks"],
        ["Mail"], ["Missions"], ["Friends"], ["Ranking"], ["Altar", "Search"], ["Altar", "Search", "Start"], ["Altar", "Challenge"],
        ["Maha Clans", "Close"], ["Maha Clans", "Close", "Enter", "Choose", "Start", "OK"], ["Menu", "Options"],
        ["Moon Pond", "Close"], ["Moon Pond", "Close", "Start", "Start"], ["Croud Castle", "Close", "To the castle"],
        ["Croud Castle", "Close", "To the castle", "Get ready", "Start"], ["Cards"], ["Cards", "OK", "OK", "Ranged", "Start!"],
        ["Field"], ["Field"], ["Field", "OK", "OK", "OK", "Seed", "Yes"], ["Field", "OK", "OK", "OK", "Market", "Price", "OK"],
        ["Territory"], ["Territory", "OK", "My lands", "Manage"], ["Territory", "OK", "Land decks"],
    ];

    readonly List<string> moves = [], complaints = [];
    readonly HashSet<string> reached = [];
    readonly LayoutFaults layoutFaults = new();
    readonly bool staysWide = Environment.GetEnvironmentVariable("WIDE") == "1";
    Random random = null!;
    BadLine line = null!;
    GameWindow? window;
    double seconds;

    /// <summary>Since it was last at home, something has happened that may make the server refuse what a page offers.</summary>
    bool troubled;

    public static TheoryData<int> Hands => [.. Seeds.AskedFor(usually: 1)];

    [Theory, MemberData(nameof(Hands))]
    public void Nothing_breaks_or_grows_there_is_always_a_way_home_and_the_server_agrees(int seed)
    {
        int minutes = int.Parse(Environment.GetEnvironmentVariable("MINUTES") ?? "3");
        Begin(seed);
        try
        {
            List<Footprint> footprints = [];
            for (var left = new Stack<string[]>(); seconds < minutes * 60;)
            {
                if (left.Count == 0) left = new(outings.OrderBy(_ => random.Next()));
                GoOut(left.Pop());
                if (seconds >= footprints.Count * 600) footprints.Add(Measure());
            }
            output.WriteLine(
                $"seed {seed}: {seconds / 60:0} min, {moves.Count} moves and requests, from {footprints[0]} to {footprints[^1]}");
            output.WriteLine("not reached: " + string.Join(' ', Everything().Except(reached)));
            Footprint.AssertNoGrowth(footprints);
            Assert.True(layoutFaults.Report is [], string.Join('\n', layoutFaults.Report));
        }
        catch (Exception fault)
        {
            // vain repeats would hide the cause
            var told = moves.Where((move, i) => i < 3 || moves[(i - 3)..i].Exists(before => before != move));
            Assert.Fail($"./workbench hand 1 {seed}, after {seconds / 60:0} min\n{string.Join('\n', told.TakeLast(LastMoves))}\n{fault}");
        }
    }

    void Begin(int seed)
    {
        bool isNew = seed % 4 == 3;
        if (isNew)
        {
            Player.Dispose();
            Start(lessons: seed % 8 == 3 ? Lessons.All : Lessons.Tour);
        }
        random = new(seed);
        Dice.Source = new(seed);
        ServerRandom.Source = new(seed);
        Device.OpenUri = static _ => { };
        Player.FrameDelta = 1 / 20f;
        Player.Server.RunTransaction(0, nobody => nobody.World.Edit<Calendar>(0).Seed = seed + 1);
        line = new(seed) { Carried = (path, outcome) => { reached.Add(path); moves.Add($"    {path}: {outcome}"); } };
        if (staysWide || seed % 4 is 0 or 3) window = new(staysWide ? 1280 : 360, staysWide ? 800 : 640, visible: false);
        MARCam.Vision = new NoCamera();
        Logger.Write = text =>
        {
            if (!text.StartsWith("error") && !text.StartsWith("warning") || BadLine.Caused(text) || text.Contains(nameof(NoCamera))) return;
            if (troubled && text.Contains("does not find its target")) return; // a lesson repeats the step that was refused
            lock (complaints) complaints.Add(text);
        };
        Player.Stepped = () =>
        {
            seconds += Player.FrameDelta;
            lock (complaints) if (complaints is [var first, ..]) Assert.Fail(first);
        };
        if (isNew) return;
        GrowRich();
        Restart(fromSplash: false);
    }

    public override void Dispose()
    {
        ServerRandom.Source = Random.Shared;
        window?.Dispose();
        base.Dispose();
        line?.Dispose();
    }

    /// <summary>Pages that have a template, and the operations of the server.</summary>
    static IEnumerable<string> Everything() =>
        [
            .. Templates
                .FindAll(Templates.Prefabs)
                .Select(static template => template.Name)
                .Intersect(Enum.GetNames<EUIPage>()),
            .. Operation.All.Keys,
        ];

    void GoOut(string[] presses)
    {
        if (IsHome && random.Next(2) == 0) Give(Provide);
        Data.CheckInDeckRorazAll();
        line.Trouble = OneOf(0, 0, 0.15, 0.5);
        eagerness = OneOf(0, 0.5, 0.8);
        troubled = line.Trouble > 0;
        moves.Add($"goes out, trouble {line.Trouble}");
        for (double made = 0; made < MovesOfAnOuting; made += Stage.SceneName == "Scene_Lobby" ? 1 : 0.35) // the world is wider
        {
            if (IsHome && random.Next(8) > 0) Array.ForEach(presses, WaitAndPress);
            Move();
        }
        line.Trouble = 0;
        GoHome();
        DecksAgreeWithServer();
    }

    // ---- the account

    /// <summary>Now much of a thing, now its last piece, now none.</summary>
    void GrowRich() => Arrange(server =>
    {
        for (int i = OneOf(3, 20, 20, 40, 40, 92); i > 0; i--)
            server.AddMonster(OneOf([.. table_roraz.Data._list.Where(static row =>
                Data.GetBaseRoraz(row._key) != null)])._key);
        foreach (var item in table_item.Data._list)
            if (random.Next(CommonUtil.GetItemCategory(item._item_type) == EItemCategory.Card ? 12 : 1) == 0 && random.Next(10) > 0)
                server.AddItem(item._key, OneOf(1, 7, 500, 500));
        server.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, OneOf(0, SystemValues.WinsForRankingBattles.Value));
        server.Profile.Level = OneOf(1, 20, 45);
        server
            .Edit<AdventureOperations.Journey>().Stages
            .AddRange(table_world.Data._list.Where(static stage => stage._type_1 <= (int)EWorldType.Maniac)
            .Take(OneOf(0, 9, 25, 1000))
            .Select(stage =>
                new AccountStageVO { stage_key = stage._key, clear_flag = 1, star = OneOf(1, 3, 3), score = 60 }));
        Provide(server);
        if (random.Next(3) == 0) // the short lessons are still to come
        {
            server.Profile.EventTutorials.Clear();
            server.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_ALTAR] = server.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_MAKING] = 0;
        }
        if (random.Next(3) == 0) return;
        var home = AreaTile.At(Geo.Start.Latitude, Geo.Start.Longitude);
        Land.TrySetHome(server, home);
        var land = new Land(server, home);
        land.HandTo(server, 1, home.PointAt(0.5, 0.5).Lat, home.PointAt(0.5, 0.5).Lon);
        var kin = server.Rivals.All[0];
        var building = table_decoopt.Data._list[0]._key;
        land.Tenure.AllowsFamily = true;
        land.AddToFamily(kin, home.PointAt(0.3, 0.3).Lat, home.PointAt(0.3, 0.3).Lon);
        foreach (var (owner, east) in new[] { (server.Sid, 0.3), (kin.Sid, 0.7) })
            land.SetUp(global::Server.Thing.Building, owner, home.PointAt(east, 0.7).Lat, home.PointAt(east, 0.7).Lon).Key = building;
    });

    /// <summary>The hand squanders its goods and empties its decks, and would soon get nowhere.</summary>
    void Provide(global::Server.Player server)
    {
        foreach (int goods in (int[])[GOODS_TYPE_COIN, GOODS_TYPE_KOLVA, GOODS_TYPE_HART, GOODS_TYPE_MANABIT, GOODS_TYPE_CROWD_COIN])
            server.Set(goods, OneOf(0, 100, 90_000, 90_000, 90_000, 900_000));
        if (server.Count(GOODS_TYPE_BANANA) < 20) server.Add(GOODS_TYPE_BANANA, OneOf(0, 500));
        long[] team = [.. server.Monsters.List.Select(static monster => monster.sid).Order().Take(Decks.Size)];
        foreach (var deck in server.Edit<Decks>().List.Where(deck => deck.roraz1_inven_sid == 0 && random.Next(4) > 0)) Decks.Fill(deck, team);
        var reply = Json.Write(new ResInvenGetDeckList { deck_list = server.Read<Decks>().List });
        Data.InitRorazDeck(Json.Read<ResInvenGetDeckList>(reply).deck_list);
    }

    T OneOf<T>(params T[] choices) => choices[random.Next(choices.Length)];

    /// <summary>The machine's own camera is left alone, and every picture shows the first card.</summary>
    sealed class NoCamera(MARMarker? card = null) : ICardVision, ICameraSource, ICardDetector
    {
        int shown;

        public bool IsHere => true;
        public bool HasCamera => false;
        public ICameraSource OpenCamera() => throw new VisionException(EVisionError.NoCamera);
        public ICameraSource OpenPicture(string file) => new NoCamera();
        public ICardDetector CreateDetector(IReadOnlyList<MARMarker> cards) => new NoCamera(cards[0]);
        public Bitmap? Next(Bitmap? spare) => shown++ == 0 ? new(108, 192, []) : null;
        public bool SeesGlass() => false;
        public List<CardDetection> Search(Bitmap picture, bool thorough) => [new(card!, [new(36, 80), new(72, 80), new(78, 124), new(30, 124)])];
        public void Dispose() { }
    }

    // ---- memory

    /// <summary>In a lobby that has just been entered, so that no page is counted that merely waits for its next showing.</summary>
    Footprint Measure()
    {
        for (int visit = 0; visit < 2; visit++) // the first of a day brings its calendar
        {
            Player.EnterLobby();
            GoHome();
        }
        RunFor(5);
        return Footprint.Now();
    }
}
