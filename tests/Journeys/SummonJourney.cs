using System.Collections.Concurrent;
using System.Numerics;
using Desktop;
using Engine;
using Game;
using QZO.TBL;

namespace Tests.Journeys;

public sealed class SummonJourney : OnTheRoad
{
    static PlayActiveSkill Battle => Stage.Find<PlayActiveSkill>()!;
    static string Summoned => Battle.Creature.Name;
    /// <summary>The cards' scene begins with these.</summary>
    static readonly List<MARMarker> meleeCards = MARData.GetRorazMarkerData(ECardType.Melee);
    static string ModelOf(MARMarker card) => TableManager.GetRoraz(card.MarkerId)!._model;

    void Chase(Func<bool> until, string what, float patience)
    {
        Until(() =>
        {
            SteerAtEnemy();
            return until();
        }, what, patience);
        Steer(default);
    }

    /// <summary>Holds the keys that lead to the first enemy.</summary>
    internal static void SteerAtEnemy()
    {
        var way = Battle.Enemies is [var enemy, ..] ? (enemy.Node.Position - Battle.Creature.Position) : default;
        Steer(new(Vector3.Dot(way, Camera.Main!.Node.Right), Vector3.Dot(way, Camera.Main.Node.Forward)));
    }

    internal static void Steer(Vector2 way)
    {
        foreach (var (key, far) in new[] { (Key.D, way.X), (Key.A, -way.X), (Key.W, way.Y), (Key.S, -way.Y) }) Keys.Report(key, far > 1);
    }

    [Fact]
    public void A_card_is_shown_its_creature_fights_and_the_gold_is_collected()
    {
        int coins = Data.GetGoodsCount(EGoodsType.Coin);
        Stage.Find<UILobby>()!.SetSummon();
        Read("out of its card");
        Read("daily limit on Coins");
        Press("Ranged");
        Press("Next");
        Press("Start!");
        Assert.Equal(ModelOf(MARData.GetRorazMarkerData(ECardType.Ranged)[1]), Summoned);
        See("Lv.1");
        Assert.False(CanPress("Melee") || CanPress("Back"));
        Chase(static () => !Battle.m_isBattleStart, "the end of the time", patience: 120);
        var gold = Battle.m_curGold;
        var level = Battle.m_curLevel;
        Assert.InRange(gold, 50, 300);

        See($"{gold}/500");
        Assert.True(Shows($"+{gold}") && Shows($"Lv.{level}"));
        Assert.Equal((coins + gold, level), (Data.GetGoodsCount(EGoodsType.Coin), Prefs.GetInt("SUMMONPLAY_LEVEL")));
        Press("OK");
        Until(() => CanPress("Start!"), "the same card again");
        Back();
        See("Adventure");
    }

    [Fact]
    public void Who_leaves_for_the_cards_before_the_lobby_has_all_its_answers_is_told_of_no_fault()
    {
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        Player.Step();
        Until(() => Stage.Find<UILobby>() != null, "the lobby");
        Stage.Find<UILobby>()!.SetSummon();
        Assert.False(Player.Within(0.9f, () => Shows("Try again")));
    }

    [Fact]
    public void A_change_of_scene_during_the_wait_for_the_camera_holds()
    {
        Stage.Find<UILobby>()!.SetSummon();
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        RunFor(2);
        Assert.Equal("Scene_Lobby", Stage.SceneName);
    }

    [Fact]
    public void Every_creature_plays_its_skill_and_wins_gold_up_to_the_limit()
    {
        var hand = Hand.HoldUp(meleeCards[0]);
        Arrange(static player => player.EditDaily<global::Server.Operations.SummonDay>().Gold = SystemValues.SummonDailyCoins - 40);
        Player.EnterCards();
        Press("Start!");
        Press("Skill");
        Assert.True(Battle.mIsPlayingSkill);
        See("Lv.1");
        foreach (var card in MARData.All.DistinctBy(static card =>
            SummonSkill.Of(table_roraz_skill.Data.GetItem(TableManager.GetRoraz(card.MarkerId)!._skill_key)!)))
        {
            EventSystem.Handler.Broadcast(new EventSystem.Msg.SommonPlay_ItemTime(8));
            Chase(static () => Battle.mIsPlayingSkill, "a play to break off", patience: 8);
            Show(hand, card);
            Assert.Equal(ModelOf(card), Summoned);
            var enemies = Battle.Enemies.ToList();
            Chase(() => enemies.Exists(static enemy => enemy == null), $"a kill by {Summoned}", patience: 8);
        }
        Assert.InRange(Battle.m_curGold, 35, 40);
        Assert.False(CanPress("Start!"));
    }

    [Fact]
    public void Nobody_is_pushed_off_the_screen()
    {
        const int PushesFar = 3;
        Hand.HoldUp(meleeCards.First(static card =>
            table_roraz_skill.Data.GetItem(TableManager.GetRoraz(card.MarkerId)!._skill_key)!._hit_action == PushesFar));
        Player.EnterCards();
        Press("Start!");
        See("Lv.1");
        Chase(static () =>
        {
            Assert.All(Battle.Enemies, static enemy => Assert.InRange(Camera.Main!.WorldToViewport(enemy.Node.Position).X, 0, 1));
            return !Battle.m_isBattleStart;
        }, "the end of the time", patience: 120);
    }

    [Fact]
    public void The_skill_of_the_fourth_card_appears_on_the_enemy()
    {
        var card = MARData.All.Single(static card => card.Number == 4);
        Hand.HoldUp(card);
        Player.EnterCards();
        Press("Start!");
        See("Lv.1");
        Chase(static () => Battle.mIsPlayingSkill, "the skill", patience: 20);
        var row = table_roraz_skill_action.Data.GetItem(TableManager.GetRoraz(card.MarkerId)!._skill_key)!;
        Until(() => Stage.Find(row._invoke_effect_1) is not null, "its effect");
        var place = Stage.Find(row._invoke_effect_1)!.Position;
        float FarFrom(RorazAnimator one) => Vector3.Distance(place, one.Node.FindBelow(row._position_1)!.Position);
        Assert.True(FarFrom(Battle.Enemies[0]) < FarFrom(Battle.Creature.Get<RorazAnimator>()!));
    }

    [Fact]
    public void Nobody_hides_behind_the_bars_however_near_the_card_is()
    {
        var hand = Hand.HoldUp(meleeCards[0]);
        hand.Size = 2.3f; // nearly as wide as the screen
        Player.EnterCards();
        foreach (var card in MARData.All.DistinctBy(static card => ModelOf(card)))
        {
            Show(hand, card);
            RunFor(1);
            var figure = Battle.Creature.GetInChildren<global::Engine.Models.Figure>()!;
            float head = Camera.Ui!.ViewportToWorld(Camera.Main!.WorldToViewport(figure.Node.Position
                + new Vector3(0, figure.Top, 0))).Y;
            Assert.True(head < 580, $"{card.Number} {ModelOf(card)}: {head}");
        }
    }

    [Fact]
    public void A_creature_follows_its_card_calmly_and_stays_when_the_camera_goes()
    {
        var card = meleeCards[0];
        var other = meleeCards[1];
        var hand = Hand.HoldUp(card, other);
        Player.EnterCards();
        See("Only one card");
        Assert.Equal(ModelOf(card), Summoned);

        Vector2 Feet() => Camera.Ui!.ViewportToWorld(Camera.Main!.WorldToViewport(default)).AsVector2();
        hand.Shift = new(-4, 8); // a pixel is ten units, and the screen is a mirror
        Show(hand, card);
        RunFor(1.5f);
        Assert.InRange(Vector2.Distance(new(40, -80), Feet()), 0, 2);
        for (int frame = 0; frame < 20; frame++)
        {
            hand.Shift = new(frame % 2 == 0 ? -3.5f : -4.5f, 8);
            Show(hand, card);
            Assert.InRange(Feet().X, 38, 42);
        }

        Keys.Report(Key.D, true);
        RunFor(0.9f);
        Keys.Report(Key.D, false);
        float right = (Camera.Main!.WorldToViewport(Battle.Creature.Position).X - 0.5f) * Camera.ScreenWidth;
        Assert.InRange(right, 430, Camera.ScreenWidth / 2); // but not off the screen

        Show(hand);
        Assert.True(CanPress("Start!"));
        hand.Pictures.CompleteAdding();
        Assert.True(SpinWait.SpinUntil(() => Player.Within(0, () => Shows("The camera was disconnected")), 20_000));
        Assert.True(CanPress("Start!"));
        Back();
        See("Adventure");
        Assert.True(SpinWait.SpinUntil(() => hand.Disposed == 2, 20_000));
    }

    [Fact]
    public void A_camera_sees_cards_again_each_time_it_is_plugged_in_but_disturbs_nobody_at_the_pictures()
    {
        var hand = Hand.HoldUp(meleeCards[0]);
        Player.EnterCards();
        foreach (var (i, card) in meleeCards[1..3].Index())
        {
            Unplug();
            string last = Summoned;
            hand.HasCamera = i == 1; // another one, which gives no pictures
            Assert.False(Player.Within(7, () => !Shows("The camera was disconnected")));
            Assert.True(CanPress("Start!"));
            Assert.Equal(last, Summoned);
            PlugIn(card);
            Until(() => Summoned == ModelOf(card), "the next card", patience: 4);
            Assert.False(Shows("The camera was disconnected"));
        }
        Unplug();
        Press("Next");
        int opened = hand.Opened;
        PlugIn(meleeCards[0]);
        RunFor(7);
        Assert.Equal(opened, hand.Opened);

        void PlugIn(MARMarker card)
        {
            hand.Cards = [card];
            hand.Pictures = [new(108, 192, [])];
            hand.HasCamera = true;
        }

        void Unplug()
        {
            hand.HasCamera = false;
            hand.Pictures.CompleteAdding();
            Assert.True(SpinWait.SpinUntil(() => Player.Within(0, () => Shows("The camera was disconnected")), 20_000));
        }
    }

    [Fact]
    public void Whatever_shows_no_card_is_named_and_the_arrows_lead_on()
    {
        Directory.CreateDirectory(Scene_SummonCard.OwnPictures);
        File.WriteAllText(Path.Combine(Scene_SummonCard.OwnPictures, "a.jpg"), "no picture");
        File.Copy(Directory.GetFiles(Path.Combine(Play.ContentFolder, "pictures/banners"))[0],
            Path.Combine(Scene_SummonCard.OwnPictures, "b.png"));
        Player.EnterCards();
        Read("isn't a picture", "Next");
        Read("There's no card in this picture", "Camera");
        Read("No camera was found", "Next");
        Read("There's no card in this picture", "Next");
        Until(() => CanPress("Start!"), "a creature");

        MARCam.Vision = new Hand { Lacks = true };
        Press("Next");
        Read("apt-get install libgtk-3-0", "Back");
        See("Adventure");
    }

    [Fact]
    public void Nobody_is_sent_to_print_cards_where_they_cannot_be_played()
    {
        MARCam.Vision = new Hand { IsHere = false, Lacks = true };
        Device.OpenUri = static folder => Assert.Fail($"{folder} opens");
        Press("Shop");
        Press("Cards to print");
        Read("only be played on Linux");
        Stage.Find<UILobby>()!.SetSummon();
        Press("Ranged"); // nothing lies over it
        Stage.Find<Panel_SummonCard>()!.Click_Folder();
        Read("only be played on Linux");
    }

    [Fact]
    public void The_arrows_lead_on_where_a_camera_has_looked_for_cards_of_another_type()
    {
        ECardType[] types = [ECardType.Melee, ECardType.Ranged, ECardType.Defence, ECardType.Healing];
        types = [.. types.OrderBy(static type => MARData.GetRorazMarkerData(type).Count)];
        Player.EnterCards();
        var panel = Stage.Find<Panel_SummonCard>()!;
        panel.eventTypeClick!(types[^1]);
        Press("Previous"); // the last one
        Press("Camera");
        panel.eventTypeClick!(types[0]);
        Read("No camera was found", "Next");
        Until(() => CanPress("Start!"), "a creature");
    }

    [Fact]
    public void A_camera_that_opens_slowly_holds_up_nobody_but_the_next_to_open_it()
    {
        using var opening = new ManualResetEventSlim();
        var hand = Hand.HoldUp(meleeCards[0]);
        hand.Opens = opening;
        Stage.Find<UILobby>()!.SetSummon();
        Frames(static () => Stage.Find<MARCam>() != null && Stage.Find<Panel_SummonCard>() != null);
        Frames(() => hand.IsOpening);
        Panel_SummonCard.Leave();
        Frames(static () => Stage.SceneName == "Scene_Lobby");
        Assert.False(opening.IsSet);
        opening.Set();
        Player.EnterCards();
        Assert.True(CanPress("Start!"));
    }

    /// <summary>By no means waiting for the workers, as a player's steps do.</summary>
    static void Frames(Func<bool> until)
    {
        var patience = System.Diagnostics.Stopwatch.StartNew();
        while (!until())
        {
            Assert.True(patience.Elapsed.TotalSeconds < 20, "the game stands still");
            Stage.Step(0.02f);
        }
    }

    [Fact]
    public void The_first_picture_is_seen_while_the_cards_are_still_being_learned()
    {
        var hand = Hand.HoldUp(meleeCards[0]);
        hand.Learned.Reset();
        Screens.SetGuideOpened(EGuideType.PlaySummon, true);
        Stage.Find<UILobby>()!.SetSummon();
        Frames(static () => Stage.Find<MARCam>()?.Node.GetInChildren<Picture>()?.Bitmap is not null);
        Assert.True(Shows("Looking for a card"));
        hand.Learned.Set();
        Until(() => CanPress("Start!"), "its creature");
    }

    [Fact]
    public void The_arrows_change_picture_and_creature_at_once()
    {
        Player.EnterCards();
        string last = Summoned;
        Stage.Find<Panel_SummonCard>()!.Click_Next();
        Frames(() =>
        {
            Assert.True(CanPress("Start!"));
            return Summoned != last;
        });
    }

    [Fact]
    public void The_camera_finds_cards_of_the_chosen_type_stays_open_and_a_battle_is_not_left_by_mistake()
    {
        var cards = MARData.GetRorazMarkerData(ECardType.Ranged);
        var hand = Hand.HoldUp(cards[0], cards[1]);
        Player.EnterCards();
        See("a melee card");
        Assert.False(CanPress("Start!") || Shows("Only one card"));
        Press("Ranged");
        See("Only one card");
        See("Coins today 0/500");
        Press("Start!");
        See("Lv.1");
        Back();
        See("You'll lose its Coins");
        Back();
        Assert.False(Shows("You'll lose its Coins"));
        EventSystem.Handler.Broadcast(new EventSystem.Msg.SommonPlay_ItemTime(-SystemValues.SummonSeconds));
        Press("OK");
        Assert.Equal((1, 0), (hand.Opened, hand.Disposed));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Coins_without_an_answer_are_there_once_after_the_next_login(bool serverHeardIt)
    {
        int coins = Data.GetGoodsCount(EGoodsType.Coin);
        Player.EnterCards();
        Press("Start!");
        Chase(static () => Battle.m_curGold > 0, "a coin", patience: 30);
        Player.ServerClock.Now += TimeSpan.FromSeconds(SystemValues.SummonSeconds);
        int gold = 0;
        LoseTheLine(serverHeardIt, () =>
        {
            gold = Battle.m_curGold;
            EventSystem.Handler.Broadcast(new EventSystem.Msg.SommonPlay_ItemTime(-SystemValues.SummonSeconds));
            Until(static () => Prefs.Has(PendingBattleReport.Name), "the finish");
        });
        Read("Coins from your last card battle");
        Assert.Equal((coins + gold, false),
            (Data.GetGoodsCount(EGoodsType.Coin), Prefs.Has(PendingBattleReport.Name)));
        AgreeWithServer();
    }

    [Fact]
    public void A_battle_that_the_server_does_not_know_ends_with_a_way_on()
    {
        Player.EnterCards();
        Press("Start!");
        See("Lv.1");
        Arrange(static player => player.Edit<global::Server.Operations.SummonBattle>().Begun = null);
        EventSystem.Handler.Broadcast(new EventSystem.Msg.SommonPlay_ItemTime(-SystemValues.SummonSeconds));
        Press("OK");
        Press("Start!");
        See("×0");
    }

    /// <summary>Until the scene has the next picture, and looks for cards of its type.</summary>
    void Show(Hand hand, params MARMarker[] cards)
    {
        if (cards is [var card, ..]) Stage.Find<Panel_SummonCard>()!.eventTypeClick!(card.CardType);
        var before = Stage.Find<MARCam>()!.Found;
        hand.Cards = cards;
        hand.Pictures.Add(new(108, 192, []));
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Stage.Step(0); // however long the workers take, no time passes in the game
            return Stage.Find<MARCam>()!.Found != before;
        }, 20_000));
        Player.Step();
    }

    /// <summary>A camera that takes a picture when it is told to, and sees what it is told.</summary>
    sealed class Hand : ICardVision, ICameraSource, ICardDetector
    {
        public BlockingCollection<Bitmap> Pictures = [];
        public MARMarker[] Cards = [];
        public Vector2 Shift;
        public float Size = 1;
        public bool Lacks;
        public int Opened, Disposed;
        /// <summary>Until then it is opening.</summary>
        public ManualResetEventSlim? Opens;
        public volatile bool IsOpening;
        /// <summary>Until then it does not know any card.</summary>
        public readonly ManualResetEventSlim Learned = new(true);

        public static Hand HoldUp(params MARMarker[] cards)
        {
            var hand = new Hand { Cards = cards, Pictures = { new(108, 192, []) } };
            MARCam.Vision = hand;
            return hand;
        }

        public bool IsHere { get; init; } = true;
        public bool HasCamera { get; set; } = true;
        public ICameraSource OpenCamera()
        {
            IsOpening = true;
            Opens?.Wait();
            Opened++;
            return this;
        }

        public ICameraSource OpenPicture(string file) => throw new VisionException(EVisionError.NoLibrary);
        public ICardDetector CreateDetector(IReadOnlyList<MARMarker> cards)
        {
            Learned.Wait();
            return Lacks ? throw new VisionException(EVisionError.NoLibrary) : this;
        }

        public Bitmap Next(Bitmap? spare) =>
            Pictures.TryTake(out var picture, 60_000) ? picture : throw new VisionException(EVisionError.CameraLost);
        public void Dispose() => Interlocked.Increment(ref Disposed);

        public bool SeesGlass() => Cards.Length == 0;

        public List<CardDetection> Search(Bitmap picture, bool thorough) =>
            [.. Cards.Select(card =>
                new CardDetection(card,
                    Array.ConvertAll([new(-20, -28), new(20, -28), new(20, 28), new(-20, 28)],
                        (Vector2 corner) => Shift + new Vector2(54, 96) + corner * Size)))];
    }

    public override void Dispose()
    {
        if (MARCam.Vision is Hand hand)
        {
            hand.Pictures.CompleteAdding();
            hand.Learned.Set(); // or the next journey to the cards would wait for ever
        }
        base.Dispose();
    }
}
