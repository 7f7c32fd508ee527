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
/// A monkey test: presses, drags and types at random, to find errors that only occur where pages meet. It makes one
/// trip from the lobby after another, about half of them over a bad connection, and must find the way back from each.
/// Of every four seeds, one plays a new player before the lessons, and three a player who owns a lot. Two of the four
/// draw the game after every move, in a hidden window that changes its size; with <c>WIDE=1</c> all do, in a wider
/// one. <c>./workbench hand HOURS [FIRST SEED]</c> runs it for the given hours of play.
/// </summary>
public sealed partial class RestlessHand(ITestOutputHelper output) : InTheTerritory
{
    const int MovesPerTrip = 60, MaxLoggedMoves = 250;

    /// <summary>
    /// The texts or names of what is pressed first on each trip, if it is there. Random moves alone seldom get far.
    /// </summary>
    static readonly string[][] tripStarts =
    [
        [],
        ["Bag", "RorazSlot(Clone)", "Raise"], ["Bag", "Eggs", "ItemTile(Clone)"], ["Bag", "Items", "ItemTile(Clone)"],
        ["Adventure"], ["Adventure", "Enter", "Start!", "OK"],
        ["Shop"], ["Workshop", "Craft"], ["Workshop"], ["Collection"], ["Decks"],
        ["Mail"], ["Missions"], ["Friends"], ["Ranking"],
        ["Altar", "Search"], ["Altar", "Search", "Start"], ["Altar", "Challenge"],
        ["Maha Clans", "Close"], ["Maha Clans", "Close", "Enter", "Choose", "Start", "OK"], ["Menu", "Options"],
        ["Moon Pond", "Close"], ["Moon Pond", "Close", "Start", "Start"], ["Croud Castle", "Close", "To the castle"],
        ["Croud Castle", "Close", "To the castle", "Get ready", "Start"],
        ["Cards"], ["Cards", "OK", "OK", "Ranged", "Start!"],
        ["Field"], ["Field"], ["Field", "OK", "OK", "OK", "Seed", "Yes"],
        ["Field", "OK", "OK", "OK", "Market", "Price", "OK"],
        ["Territory"], ["Territory", "OK", "My lands", "Manage"], ["Territory", "OK", "Land decks"],
    ];

    readonly List<string> moves = [], loggedProblems = [];
    readonly HashSet<string> reached = [];
    readonly LayoutFaults layoutFaults = new();
    readonly bool staysWide = Environment.GetEnvironmentVariable("WIDE") == "1";
    Random random = null!;
    FlakyNetwork network = null!;
    GameWindow? window;
    double playedSeconds;

    /// <summary>
    /// True if something has happened on this trip that may make the server refuse what a page offers: connection
    /// faults, or a sleeping computer.
    /// </summary>
    bool expectsRefusals;

    public static TheoryData<int> SeedsToRun => [.. Seeds.ToRun(defaultCount: 1)];

    [Theory, MemberData(nameof(SeedsToRun))]
    public void Random_moves_cause_no_error_leak_dead_end_or_difference_from_the_server(int seed)
    {
        int minutes = int.Parse(Environment.GetEnvironmentVariable("MINUTES") ?? "3");
        SetUp(seed);
        try
        {
            List<Footprint> footprints = [];
            for (var remaining = new Stack<string[]>(); playedSeconds < minutes * 60;)
            {
                if (remaining.Count == 0) remaining = new(tripStarts.OrderBy(_ => random.Next()));
                MakeTrip(remaining.Pop());
                if (playedSeconds >= footprints.Count * 600) footprints.Add(MeasureFootprint());
            }
            output.WriteLine(
                $"seed {seed}: {playedSeconds / 60:0} min, {moves.Count} moves and requests, "
                    + $"from {footprints[0]} to {footprints[^1]}");
            output.WriteLine("not reached: " + string.Join(' ', PagesAndOperations().Except(reached)));
            Footprint.AssertNoGrowth(footprints);
            Assert.True(layoutFaults.Report is [], string.Join('\n', layoutFaults.Report));
        }
        catch (Exception exception)
        {
            // without long repetitions, so that the cause is still among the last moves
            var log = moves.Where((move, i) => i < 3 || moves[(i - 3)..i].Exists(previous => previous != move));
            Assert.Fail(
                $"""
                ./workbench hand 1 {seed}, after {playedSeconds / 60:0} min
                {string.Join('\n', log.TakeLast(MaxLoggedMoves))}
                {exception}
                """);
        }
    }

    void SetUp(int seed)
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
        Player.Server.RunTransaction(0, shared => shared.World.Edit<Calendar>(0).Seed = seed + 1);
        network = new(seed)
        {
            OnRequest = (path, outcome) =>
            {
                reached.Add(path);
                moves.Add($"    {path}: {outcome}");
            },
        };
        if (staysWide) window = new(1280, 800, visible: false);
        else if (seed % 4 is 0 or 3) window = new(360, 640, visible: false);
        MARCam.Vision = new FakeVision();
        Logger.Write = text =>
        {
            if (!text.StartsWith("error") && !text.StartsWith("warning")) return;
            if (FlakyNetwork.Caused(text) || text.Contains(nameof(EVisionError.NoCamera))) return;
            // a lesson repeats a step that the server has refused
            if (expectsRefusals && text.Contains("does not find its target")) return;
            lock (loggedProblems) loggedProblems.Add(text);
        };
        Player.Stepped = () =>
        {
            playedSeconds += Player.FrameDelta;
            lock (loggedProblems) if (loggedProblems is [var first, ..]) Assert.Fail(first);
        };
        if (isNew) return;
        FillAccount();
        Restart(fromSplash: false);
    }

    public override void Dispose()
    {
        ServerRandom.Source = Random.Shared;
        window?.Dispose();
        base.Dispose();
        network?.Dispose();
    }

    /// <summary>Returns all pages that have a template, and the paths of all server operations.</summary>
    static IEnumerable<string> PagesAndOperations() =>
        [
            .. Templates
                .FindAll(Templates.Prefabs)
                .Select(static template => template.Name)
                .Intersect(Enum.GetNames<EUIPage>()),
            .. Operation.All.Keys,
        ];

    /// <summary>Makes random moves, and returns to the lobby.</summary>
    /// <param name="firstPresses">
    /// See <see cref="tripStarts"/>. Mostly repeated when the trip leads back to the lobby.
    /// </param>
    void MakeTrip(string[] firstPresses)
    {
        if (IsInBareLobby && random.Next(2) == 0) EditAccount(RefillAccount);
        Data.CheckInDeckRorazAll();
        network.FaultRate = OneOf(0, 0, 0.15, 0.5);
        onwardRate = OneOf(0, 0.5, 0.8);
        expectsRefusals = network.FaultRate > 0;
        moves.Add($"goes out, fault rate {network.FaultRate}");
        // there is more to do outside the lobby, so moves there count less
        for (double count = 0; count < MovesPerTrip; count += Stage.SceneName == "Scene_Lobby" ? 1 : 0.35)
        {
            if (IsInBareLobby && random.Next(8) > 0) Array.ForEach(firstPresses, WaitAndPress);
            MakeMove();
        }
        network.FaultRate = 0;
        ReturnToLobby();
        AssertDecksSameAsServer();
    }

    // ---- the account

    /// <summary>
    /// Gives the player a random account: many pieces of an item, a single one or none, stages won, and often an area
    /// of their own with a family.
    /// </summary>
    void FillAccount() => OnServer(server =>
    {
        for (int i = OneOf(3, 20, 20, 40, 40, 92); i > 0; i--)
            server.AddMonster(OneOf([.. table_roraz.Data._list.Where(static row =>
                Data.GetBaseRoraz(row._key) != null)])._key);
        foreach (var item in table_item.Data._list)
        {
            bool isCard = CommonUtil.GetItemCategory(item._item_type) == EItemCategory.Card;
            if (random.Next(isCard ? 12 : 1) == 0 && random.Next(10) > 0)
                server.AddItem(item._key, OneOf(1, 7, 500, 500));
        }
        server.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, OneOf(0, SystemValues.WinsForRankingBattles.Value));
        server.Profile.Level = OneOf(1, 20, 45);
        var wonStages = table_world.Data._list
            .Where(static stage => stage._type_1 <= (int)EWorldType.Maniac)
            .Take(OneOf(0, 9, 25, 1000))
            .Select(stage =>
                new AccountStageVO { stage_key = stage._key, clear_flag = 1, star = OneOf(1, 3, 3), score = 60 });
        server.Edit<AdventureOperations.Journey>().Stages.AddRange(wonStages);
        RefillAccount(server);
        if (random.Next(3) == 0) // the short lessons of single pages are not complete yet
        {
            server.Profile.EventTutorials.Clear();
            server.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_ALTAR] = 0;
            server.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_MAKING] = 0;
        }
        if (random.Next(3) == 0) return;
        var home = AreaTile.At(Geo.Start.Latitude, Geo.Start.Longitude);
        Land.TrySetHome(server, home);
        var land = new Land(server, home);
        land.HandTo(server, deckIndex: 1, home.PointAt(0.5, 0.5).Lat, home.PointAt(0.5, 0.5).Lon);
        var member = server.Rivals.All[0];
        var buildingKey = table_decoopt.Data._list[0]._key;
        land.Tenure.AllowsFamily = true;
        land.AddToFamily(member, home.PointAt(0.3, 0.3).Lat, home.PointAt(0.3, 0.3).Lon);
        foreach (var (owner, east) in new[] { (server.Sid, 0.3), (member.Sid, 0.7) })
        {
            var position = home.PointAt(east, 0.7);
            land.AddThing(global::Server.Thing.Building, owner, position.Lat, position.Lon).Key = buildingKey;
        }
    });

    /// <summary>
    /// Sets goods to random amounts, and fills most empty decks. Random moves waste both, and then nothing can be
    /// started.
    /// </summary>
    void RefillAccount(global::Server.Player server)
    {
        int[] currencies =
            [GOODS_TYPE_COIN, GOODS_TYPE_KOLVA, GOODS_TYPE_HART, GOODS_TYPE_MANABIT, GOODS_TYPE_CROWD_COIN];
        foreach (int goods in currencies)
            server.Set(goods, OneOf(0, 100, 90_000, 90_000, 90_000, 900_000));
        if (server.Count(GOODS_TYPE_BANANA) < 20) server.Add(GOODS_TYPE_BANANA, OneOf(0, 500));
        long[] team = [.. server.Monsters.List.Select(static monster => monster.sid).Order().Take(Decks.Size)];
        foreach (var deck in server.Edit<Decks>().List.Where(deck => deck.roraz1_inven_sid == 0 && random.Next(4) > 0))
            Decks.Fill(deck, team);
        var reply = Json.Write(new ResInvenGetDeckList { deck_list = server.Read<Decks>().List });
        Data.InitRorazDeck(Json.Read<ResInvenGetDeckList>(reply).deck_list);
    }

    T OneOf<T>(params T[] choices) => choices[random.Next(choices.Length)];

    /// <summary>Replaces this machine's camera: there is none, and every image file shows the first card.</summary>
    sealed class FakeVision(MARMarker? card = null) : ICardVision, ICameraSource, ICardDetector
    {
        int imageCount;

        public bool IsSupported => true;
        public bool HasCamera => false;
        public ICameraSource OpenCamera() => throw new VisionException(EVisionError.NoCamera);
        public ICameraSource OpenPicture(string file) => new FakeVision();
        public ICardDetector CreateDetector(IReadOnlyList<MARMarker> cards) => new FakeVision(cards[0]);
        public Bitmap? Next(Bitmap? spare) => imageCount++ == 0 ? new(108, 192, []) : null;
        public bool SeesPossibleCard() => false;
        public List<CardDetection> Search(Bitmap picture, bool thorough) =>
            [new(card!, [new(36, 80), new(72, 80), new(78, 124), new(30, 124)])];
        public void Dispose() { }
    }

    // ---- memory

    /// <summary>
    /// Measures in a lobby that has just been entered, where no hidden pages are kept for their next opening.
    /// </summary>
    Footprint MeasureFootprint()
    {
        for (int visit = 0; visit < 2; visit++) // the first one of a day opens the attendance calendar
        {
            Player.EnterLobby();
            ReturnToLobby();
        }
        RunFor(5);
        return Footprint.Measure();
    }
}
