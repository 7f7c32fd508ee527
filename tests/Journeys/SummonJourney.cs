/*
 * Tests the mode in which a card held before a camera, or shown in a picture, summons a creature
 * that the player steers in a timed battle for Coins. FakeCamera stands in for the real camera and
 * the card detector: Install puts it into the static MARCam.Vision, and Show hands it cards and an
 * image, then runs frames until the game has processed them. The camera works on other threads, so
 * tests wait for it in real time while game time is advanced separately. Battles are played by
 * Chase, which holds movement keys towards the first enemy, and shortened with AddTime. Dispose
 * releases threads that may still be waiting for the fake.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Desktop;
using Engine;
using Game;
using QZO.TBL;

namespace Tests.Journeys;

/// <summary>Cards before the camera or in pictures, and the battles of their creatures.</summary>
public sealed class SummonJourney : InTheLobby
{
    /// <summary>
    /// Searched anew at each use because the object changes with the scene; before the card scene
    /// is open there is nothing to find, and its use fails.
    /// </summary>
    static PlayActiveSkill Battle => Stage.Find<PlayActiveSkill>()!;
    static string Summoned => Battle.Creature.Name;
    /// <summary>The cards of the type that is chosen at first.</summary>
    static readonly List<MARMarker> meleeCards = MARData.GetRorazMarkerData(ECardType.Melee);
    /// <summary>
    /// Creatures carry the name of their model, so comparing it with Summoned tells which card's
    /// creature is present. Cards that share a model cannot be told apart this way.
    /// </summary>
    static string ModelOf(MARMarker card) => TableManager.GetRoraz(card.MarkerId)!._model;

    /// <summary>Moves the creature towards the enemies until a condition is true.</summary>
    /// <param name="description">Names the condition if the test fails.</param>
    void Chase(Func<bool> until, string description, float timeout)
    {
        // Steers again at every check, since both the creature and the enemy keep moving.
        Until(() =>
        {
            SteerAtEnemy();
            return until();
        }, description, timeout);
        // A zero offset lets go of all four keys, so the creature does not walk on into the next
        // step of the test.
        Steer(default);
    }

    /// <summary>Holds the keys that lead to the first enemy.</summary>
    internal static void SteerAtEnemy()
    {
        // Without enemies the offset is zero, which releases the keys instead of leaving the last
        // direction held.
        var offset = Battle.Enemies is [var enemy, ..] ? (enemy.Node.Position - Battle.Creature.Position) : default;
        // The keys move the creature relative to the view, so the offset is measured along the
        // camera's right and forward directions rather than the world's axes.
        Steer(new(Vector3.Dot(offset, Camera.Main!.Node.Right), Vector3.Dot(offset, Camera.Main.Node.Forward)));
    }

    internal static void Steer(Vector2 offset)
    {
        // Reports both pressed and released keys, so an earlier direction ends by itself. Within
        // one unit of the target an axis counts as reached: an offset of (3, 0.5) holds D and
        // neither W nor S.
        Keys.Report(Key.D, offset.X > 1);
        Keys.Report(Key.A, offset.X < -1);
        Keys.Report(Key.W, offset.Y > 1);
        Keys.Report(Key.S, offset.Y < -1);
    }

    /// <summary>
    /// Uses the game's own message for extra time. A negative number takes time away, and minus
    /// SummonSeconds ends the battle.
    /// </summary>
    static void AddTime(int seconds) =>
        EventSystem.Handler.Broadcast(new EventSystem.Msg.SommonPlay_ItemTime(seconds));

    [Fact]
    public void The_creature_of_a_card_fights_and_earns_coins()
    {
        int coins = Data.GetGoodsCount(EGoodsType.Coin);
        Stage.Find<UILobby>()!.SetSummon();
        CloseMessage("out of its card");
        CloseMessage("daily limit on Coins");
        Press("Ranged");
        Press("Next");
        Press("Start!");
        // Next leads from the first Ranged card to the second, which has index 1.
        Assert.Equal(ModelOf(MARData.GetRorazMarkerData(ECardType.Ranged)[1]), Summoned);
        See("Lv.1");
        Assert.False(CanPress("Melee") || CanPress("Back"));
        Chase(static () => !Battle.m_isBattleStart, "the end of the time", timeout: 120);
        // Gold and level are read as soon as the battle ends, because the later checks compare the
        // result page, the balance and the saved level with them.
        var gold = Battle.m_curGold;
        var level = Battle.m_curLevel;
        Assert.InRange(gold, 50, 300);

        // Nothing was earned earlier today, so the day's total equals the gold of this battle.
        See($"{gold}/500");
        Assert.True(Shows($"+{gold}") && Shows($"Lv.{level}"));
        Assert.Equal((coins + gold, level), (Data.GetGoodsCount(EGoodsType.Coin), Prefs.GetInt("SUMMONPLAY_LEVEL")));
        Press("OK");
        Until(() => CanPress("Start!"), "the same card again");
        Back();
        See("Adventure");
    }

    [Fact]
    public void Leaving_for_the_cards_before_the_lobby_has_all_replies_shows_no_error()
    {
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        // A single step begins the change of scene. The test then leaves as soon as the lobby
        // exists, while replies to its requests may still be missing.
        Player.Step();
        Until(() => Stage.Find<UILobby>() != null, "the lobby");
        Stage.Find<UILobby>()!.SetSummon();
        Assert.False(Player.Within(0.9f, () => Shows("Try again")));
    }

    [Fact]
    public void A_change_of_scene_while_the_camera_opens_takes_effect()
    {
        Stage.Find<UILobby>()!.SetSummon();
        // Asks for the lobby again before the card scene has opened; the later request must win.
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        RunFor(2);
        Assert.Equal("Scene_Lobby", Stage.SceneName);
    }

    [Fact]
    public void Every_creature_uses_its_skill_and_earns_coins_up_to_the_daily_limit()
    {
        var camera = FakeCamera.Install(meleeCards[0]);
        // Leaves 40 Coins until the daily limit, so that the battle reaches it while the cards are
        // being changed.
        OnServer(static player =>
            player.EditDaily<global::Server.Operations.SummonDay>().Gold = SystemValues.SummonDailyCoins - 40);
        Player.EnterCards();
        Press("Start!");
        Press("Skill");
        Assert.True(Battle.mIsPlayingSkill);
        See("Lv.1");
        // One card for each different skill is enough, as cards that share a skill would repeat
        // the same check.
        foreach (var card in MARData.All.DistinctBy(static card =>
            SummonSkill.Of(table_roraz_skill.Data.GetItem(TableManager.GetRoraz(card.MarkerId)!._skill_key)!)))
        {
            AddTime(8);
            // The card is changed in the middle of a skill, so the next creature has to appear and
            // fight although its predecessor was interrupted.
            Chase(static () => Battle.mIsPlayingSkill, "a skill to interrupt", timeout: 8);
            Show(camera, card);
            Assert.Equal(ModelOf(card), Summoned);
            // A copy of the list, because the battle's own list changes as enemies die and new
            // ones come. A destroyed enemy compares equal to null.
            var enemies = Battle.Enemies.ToList();
            Chase(() => enemies.Exists(static enemy => enemy == null), $"a kill by {Summoned}", timeout: 8);
        }
        Assert.InRange(Battle.m_curGold, 35, 40); // a kill that would exceed the limit brings nothing
        Assert.False(CanPress("Start!"));
    }

    [Fact]
    public void Enemies_are_never_pushed_off_the_screen()
    {
        const int PushesFar = 3;
        FakeCamera.Install(meleeCards.First(static card =>
            table_roraz_skill.Data.GetItem(TableManager.GetRoraz(card.MarkerId)!._skill_key)!
                ._hit_action == PushesFar));
        Player.EnterCards();
        Press("Start!");
        See("Lv.1");
        Chase(static () =>
        {
            // Sits inside the condition, so the positions are checked again and again during the
            // battle and not just at its end. From 0 to 1 is the width of the screen.
            Assert.All(Battle.Enemies,
                static enemy => Assert.InRange(Camera.Main!.WorldToViewport(enemy.Node.Position).X, 0, 1));
            return !Battle.m_isBattleStart;
        }, "the end of the time", timeout: 120);
    }

    [Fact]
    public void The_skill_of_the_fourth_card_appears_at_the_enemy()
    {
        var card = MARData.All.Single(static card => card.Number == 4);
        FakeCamera.Install(card);
        Player.EnterCards();
        Press("Start!");
        See("Lv.1");
        Chase(static () => Battle.mIsPlayingSkill, "the skill", timeout: 20);
        var row = table_roraz_skill_action.Data.GetItem(TableManager.GetRoraz(card.MarkerId)!._skill_key)!;
        Until(() => Stage.Find(row._invoke_effect_1) is not null, "its effect");
        // The effect's distance is measured to the same named part on both creatures, the part at
        // which the skill's row places it. It has to be nearer to the enemy than to the one who
        // uses the skill.
        var effect = Stage.Find(row._invoke_effect_1)!.Position;
        float DistanceTo(RorazAnimator creature) =>
            Vector3.Distance(effect, creature.Node.FindBelow(row._position_1)!.Position);
        Assert.True(DistanceTo(Battle.Enemies[0]) < DistanceTo(Battle.Creature.Get<RorazAnimator>()!));
    }

    [Fact]
    public void Creatures_stay_below_the_bars_however_close_the_card_is()
    {
        var camera = FakeCamera.Install(meleeCards[0]);
        // At this size a card covers 92 of the image's 108 pixels.
        camera.Size = 2.3f; // nearly as wide as the screen
        Player.EnterCards();
        // The height depends on the model, so one card for each model is enough.
        foreach (var card in MARData.All.DistinctBy(static card => ModelOf(card)))
        {
            Show(camera, card);
            RunFor(1);
            var figure = Battle.Creature.GetInChildren<global::Engine.Models.Figure>()!;
            // Adds the figure's height to its feet and converts the point from the world through
            // the view into the coordinates of the interface, where the bars begin.
            float head = Camera.Ui!.ViewportToWorld(Camera.Main!.WorldToViewport(figure.Node.Position
                + new Vector3(0, figure.Top, 0))).Y;
            Assert.True(head < 580, $"{card.Number} {ModelOf(card)}: {head}");
        }
    }

    [Fact]
    public void A_creature_follows_its_card_smoothly_and_stays_when_the_camera_is_disconnected()
    {
        var card = meleeCards[0];
        var other = meleeCards[1];
        var camera = FakeCamera.Install(card, other);
        Player.EnterCards();
        See("Only one card");
        Assert.Equal(ModelOf(card), Summoned);

        // The creature stands at the world's origin, so projecting that point gives the place of
        // its feet in interface units.
        Vector2 Feet() => Camera.Ui!.ViewportToWorld(Camera.Main!.WorldToViewport(default)).AsVector2();
        camera.Shift = new(-4, 8); // a pixel is ten units, and the image is mirrored
        Show(camera, card);
        RunFor(1.5f);
        // Mirroring turns the shift of -4 pixels into +40 units, and 8 pixels down the image
        // become -80.
        Assert.InRange(Vector2.Distance(new(40, -80), Feet()), 0, 2);
        for (int frame = 0; frame < 20; frame++)
        {
            // The card trembles by half a pixel to either side, which unsmoothed would move the
            // feet between 35 and 45.
            camera.Shift = new(frame % 2 == 0 ? -3.5f : -4.5f, 8);
            Show(camera, card);
            Assert.InRange(Feet().X, 38, 42);
        }

        Keys.Report(Key.D, true);
        RunFor(0.9f);
        Keys.Report(Key.D, false);
        // Measured from the middle of the screen, so half of the width is its right edge.
        float creatureX = (Camera.Main!.WorldToViewport(Battle.Creature.Position).X - 0.5f) * Camera.ScreenWidth;
        Assert.InRange(creatureX, 430, Camera.ScreenWidth / 2); // but not off the screen

        // Shows an image without cards; the creature must remain and still be able to fight.
        Show(camera);
        Assert.True(CanPress("Start!"));
        // Once no image is left and none can be added, the fake reports a lost camera, as if it
        // had been unplugged.
        camera.Pictures.CompleteAdding();
        // The loss is noticed on another thread, so the test keeps looking in real time without
        // advancing the game.
        Assert.True(SpinWait.SpinUntil(() => Player.Within(0, () => Shows("The camera was disconnected")), 20_000));
        Assert.True(CanPress("Start!"));
        Back();
        See("Adventure");
        Assert.True(SpinWait.SpinUntil(() => camera.Disposed == 2, 20_000)); // as camera and as detector
    }

    [Fact]
    public void A_camera_is_used_again_when_it_is_plugged_in_unless_the_player_has_chosen_the_pictures()
    {
        var camera = FakeCamera.Install(meleeCards[0]);
        Player.EnterCards();
        foreach (var (i, card) in meleeCards[1..3].Index())
        {
            Unplug();
            string previous = Summoned;
            // In the second pass there is a camera, but its images have ended, so opening it must
            // not remove the message.
            camera.HasCamera = i == 1; // the second time there is another camera, but it has no images
            Assert.False(Player.Within(7, () => !Shows("The camera was disconnected")));
            Assert.True(CanPress("Start!"));
            Assert.Equal(previous, Summoned);
            PlugIn(card);
            Until(() => Summoned == ModelOf(card), "the next card", timeout: 4);
            Assert.False(Shows("The camera was disconnected"));
        }
        Unplug();
        // Choosing a picture means that the player has given up the camera. Plugging it in again
        // must therefore not open it, which the unchanged count shows.
        Press("Next");
        int opened = camera.Opened;
        PlugIn(meleeCards[0]);
        RunFor(7);
        Assert.Equal(opened, camera.Opened);

        void PlugIn(MARMarker card)
        {
            camera.Cards = [card];
            camera.Pictures = [new(108, 192, [])];
            // Set last, because the game may open the camera as soon as this is true and then
            // needs the new cards and a new collection; a completed one accepts no more images.
            camera.HasCamera = true;
        }

        void Unplug()
        {
            // Cleared before the images end, so that the attempt to reconnect finds no camera.
            camera.HasCamera = false;
            camera.Pictures.CompleteAdding();
            Assert.True(SpinWait.SpinUntil(
                () => Player.Within(0, () => Shows("The camera was disconnected")), 20_000));
        }
    }

    [Fact]
    public void A_source_without_a_card_says_why_and_the_arrows_lead_to_the_next_picture()
    {
        Directory.CreateDirectory(Scene_SummonCard.OwnPictures);
        // The player's own pictures come first: a file that is no image, then a valid image
        // without a card. They provoke different messages.
        File.WriteAllText(Path.Combine(Scene_SummonCard.OwnPictures, "a.jpg"), "no picture");
        File.Copy(Directory.GetFiles(Path.Combine(Play.ContentFolder, "pictures/banners"))[0],
            Path.Combine(Scene_SummonCard.OwnPictures, "b.png"));
        Player.EnterCards();
        CloseMessage("isn't a picture", "Next");
        // Going to the missing camera and back must not lose the place among the pictures: the
        // message about the missing card is expected again, and one more Next leads on.
        CloseMessage("There's no card in this picture", "Camera");
        CloseMessage("No camera was found", "Next");
        CloseMessage("There's no card in this picture", "Next");
        Until(() => CanPress("Start!"), "a creature");

        MARCam.Vision = new FakeCamera { LacksLibrary = true };
        Press("Next");
        CloseMessage("apt-get install libgtk-3-0", "Back");
        See("Adventure");
    }

    [Fact]
    public void Folders_for_cards_are_not_opened_on_a_system_that_does_not_support_them()
    {
        // Both obstacles are present at once; the message about the system must take precedence
        // over the one about the library.
        MARCam.Vision = new FakeCamera { IsSupported = false, LacksLibrary = true };
        Device.OpenUri = static folder => Assert.Fail($"{folder} opens");
        Press("Shop");
        Press("Cards to print");
        CloseMessage("only be played on Linux");
        Stage.Find<UILobby>()!.SetSummon();
        Press("Ranged"); // no guide covers the page
        Stage.Find<Panel_SummonCard>()!.Click_Folder();
        CloseMessage("only be played on Linux");
    }

    [Fact]
    public void The_arrows_still_work_after_the_type_was_changed_with_the_camera_on()
    {
        ECardType[] types = [ECardType.Melee, ECardType.Ranged, ECardType.Defence, ECardType.Healing];
        // Sorted by the number of cards, so the test moves from the last picture of the longest
        // list to the shortest. A position kept from the old type could lie beyond the new list's
        // end.
        types = [.. types.OrderBy(static type => MARData.GetRorazMarkerData(type).Count)];
        Player.EnterCards();
        var panel = Stage.Find<Panel_SummonCard>()!;
        panel.eventTypeClick!(types[^1]);
        Press("Previous"); // the last picture
        Press("Camera");
        panel.eventTypeClick!(types[0]);
        CloseMessage("No camera was found", "Next");
        Until(() => CanPress("Start!"), "a creature");
    }

    [Fact]
    public void A_camera_that_opens_slowly_only_delays_the_next_scene_that_opens_it()
    {
        // Holds the camera's thread inside OpenCamera until the test sets it, which makes the slow
        // opening last as long as needed.
        using var opening = new ManualResetEventSlim();
        var camera = FakeCamera.Install(meleeCards[0]);
        camera.OpeningAllowed = opening;
        Stage.Find<UILobby>()!.SetSummon();
        StepUntil(static () => Stage.Find<MARCam>() != null && Stage.Find<Panel_SummonCard>() != null);
        StepUntil(() => camera.IsOpening);
        Panel_SummonCard.Leave();
        StepUntil(static () => Stage.SceneName == "Scene_Lobby");
        // The lobby has opened although the camera is still waiting, so leaving does not depend on
        // it.
        Assert.False(opening.IsSet);
        opening.Set();
        Player.EnterCards();
        Assert.True(CanPress("Start!"));
    }

    /// <summary>Runs frames until a condition is true. Unlike Player.Step(), never waits for other threads.</summary>
    static void StepUntil(Func<bool> condition)
    {
        var elapsed = System.Diagnostics.Stopwatch.StartNew();
        // The limit counts real seconds, while each round advances the game by 0.02 seconds.
        while (!condition())
        {
            Assert.True(elapsed.Elapsed.TotalSeconds < 20, "the game is stuck");
            Stage.Step(0.02f);
        }
    }

    [Fact]
    public void The_first_image_is_shown_while_the_card_detector_is_still_being_created()
    {
        var camera = FakeCamera.Install(meleeCards[0]);
        // Keeps CreateDetector waiting, so the image has to appear without its help.
        camera.DetectorReady.Reset();
        // Marks the guide as seen, because nobody is there to close it while the scene is opened
        // frame by frame.
        Screens.SetGuideOpened(EGuideType.PlaySummon, true);
        Stage.Find<UILobby>()!.SetSummon();
        StepUntil(static () => Stage.Find<MARCam>()?.Node.GetInChildren<Picture>()?.Bitmap is not null);
        Assert.True(Shows("Looking for a card"));
        camera.DetectorReady.Set();
        Until(() => CanPress("Start!"), "its creature");
    }

    [Fact]
    public void The_old_creature_stays_until_the_arrows_have_summoned_the_next_one()
    {
        Player.EnterCards();
        string previous = Summoned;
        Stage.Find<Panel_SummonCard>()!.Click_Next();
        StepUntil(() =>
        {
            // Checked before every frame until the new creature is there, so even a short gap
            // without one would fail.
            Assert.True(CanPress("Start!"));
            return Summoned != previous;
        });
    }

    [Fact]
    public void The_camera_stays_open_for_another_type_of_card_and_leaving_a_battle_must_be_confirmed()
    {
        var cards = MARData.GetRorazMarkerData(ECardType.Ranged);
        var camera = FakeCamera.Install(cards[0], cards[1]);
        Player.EnterCards();
        See("a melee card");
        // Both cards are Ranged while Melee is chosen. They count as the wrong type, not as too
        // many cards.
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
        AddTime(-SystemValues.SummonSeconds);
        Press("OK");
        // Changing the type and fighting a battle must neither open the camera again nor close it.
        Assert.Equal((1, 0), (camera.Opened, camera.Disposed));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Coins_without_a_reply_are_paid_once_after_the_next_login(bool serverReceivedIt)
    {
        int coins = Data.GetGoodsCount(EGoodsType.Coin);
        Player.EnterCards();
        Press("Start!");
        Chase(static () => Battle.m_curGold > 0, "a coin", timeout: 30);
        // The battle is cut short in game time, so the server's clock is moved on by its full
        // length.
        Player.ServerClock.Now += TimeSpan.FromSeconds(SystemValues.SummonSeconds);
        int gold = 0;
        LoseConnection(serverReceivedIt, () =>
        {
            gold = Battle.m_curGold;
            AddTime(-SystemValues.SummonSeconds);
            // The connection may return only after the report was saved, as the next login pays
            // from it.
            Until(static () => Prefs.Has(PendingBattleReport.PrefsKey), "the report");
        });
        CloseMessage("Coins from your last card battle");
        // The Coins arrive once in both cases. If the server had already received the report,
        // sending it again must add nothing, and the saved report must be gone.
        Assert.Equal((coins + gold, false),
            (Data.GetGoodsCount(EGoodsType.Coin), Prefs.Has(PendingBattleReport.PrefsKey)));
        AssertSameAsServer();
    }

    [Fact]
    public void Another_battle_can_start_after_one_that_the_server_did_not_know()
    {
        Player.EnterCards();
        Press("Start!");
        See("Lv.1");
        // The server forgets the battle, so it has nothing to pay for when the result arrives. The
        // player must still get past the result and start anew.
        OnServer(static player => player.Edit<global::Server.Operations.SummonBattle>().Begun = null);
        AddTime(-SystemValues.SummonSeconds);
        Press("OK");
        Press("Start!");
        See("×0");
    }

    /// <summary>Holds up cards to the camera, chooses their type, and waits for the next image.</summary>
    void Show(FakeCamera camera, params MARMarker[] cards)
    {
        // Cards of another type than the chosen one are not accepted, so the first card decides
        // the type. Without cards the choice stays as it is.
        if (cards is [var card, ..]) Stage.Find<Panel_SummonCard>()!.eventTypeClick!(card.CardType);
        var previous = Stage.Find<MARCam>()!.Found;
        // Set before the image is added: Search reads the cards when the image arrives, and the
        // other thread may take it at once.
        camera.Cards = cards;
        camera.Pictures.Add(new(108, 192, []));
        // A different Found shows that the image has been processed, even if the same cards were
        // detected again.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Stage.Step(0); // no game time passes, however long the threads take
            return Stage.Find<MARCam>()!.Found != previous;
        }, 20_000));
        Player.Step();
    }

    /// <summary>A camera that provides an image whenever the test adds one, and detects the given cards.</summary>
    sealed class FakeCamera : ICardVision, ICameraSource, ICardDetector
    {
        /// <summary>
        /// Each image added here satisfies one call of Next, so the test decides when the camera
        /// delivers.
        /// </summary>
        public BlockingCollection<Bitmap> Pictures = [];
        public MARMarker[] Cards = [];
        /// <summary>How far the cards are from the middle of the image, in its pixels.</summary>
        public Vector2 Shift;
        /// <summary>Size of the cards; at 1 they are 40 pixels wide.</summary>
        public float Size = 1;
        public bool LacksLibrary;
        public int Opened, Disposed;
        /// <summary>If set, opening the camera waits for it.</summary>
        public ManualResetEventSlim? OpeningAllowed;
        /// <summary>
        /// Written by the thread that opens the camera and read by the test, hence volatile. It
        /// stays true once opening has begun.
        /// </summary>
        public volatile bool IsOpening;
        /// <summary>Creating the detector waits for it.</summary>
        public readonly ManualResetEventSlim DetectorReady = new(true);

        public static FakeCamera Install(params MARMarker[] cards)
        {
            var camera = new FakeCamera { Cards = cards, Pictures = { new(108, 192, []) } };
            MARCam.Vision = camera;
            return camera;
        }

        public bool IsSupported { get; init; } = true;
        public bool HasCamera { get; set; } = true;
        public ICameraSource OpenCamera()
        {
            IsOpening = true;
            OpeningAllowed?.Wait();
            Opened++;
            return this;
        }

        /// <summary>
        /// This fake knows cameras but no pictures. Tests that need real pictures leave it
        /// uninstalled.
        /// </summary>
        public ICameraSource OpenPicture(string file) => throw new VisionException(EVisionError.NoLibrary);
        public ICardDetector CreateDetector(IReadOnlyList<MARMarker> cards)
        {
            DetectorReady.Wait();
            return LacksLibrary ? throw new VisionException(EVisionError.NoLibrary) : this;
        }

        /// <summary>
        /// Waits up to a minute for an image. A completed and empty collection ends the wait at
        /// once, which is how tests simulate unplugging.
        /// </summary>
        public Bitmap Next(Bitmap? spare) =>
            Pictures.TryTake(out var picture, 60_000) ? picture : throw new VisionException(EVisionError.CameraLost);
        /// <summary>
        /// One object serves as camera and as detector, so closing both counts two. The increment
        /// is atomic because the two may be closed on different threads.
        /// </summary>
        public void Dispose() => Interlocked.Increment(ref Disposed);

        public bool SeesPossibleCard() => Cards.Length == 0;

        /// <summary>
        /// Reports the given cards without looking at the picture. The corners lie around the
        /// image's centre at (54, 96): with a shift of (-4, 8) and size 1, the first one is at (30,
        /// 76).
        /// </summary>
        public List<CardDetection> Search(Bitmap picture, bool thorough) =>
            [.. Cards.Select(card =>
                new CardDetection(card,
                    Array.ConvertAll([new(-20, -28), new(20, -28), new(20, 28), new(-20, 28)],
                        (Vector2 corner) => Shift + new Vector2(54, 96) + corner * Size)))];
    }

    public override void Dispose()
    {
        if (MARCam.Vision is FakeCamera camera)
        {
            // Ends a pending Next before the base class cleans up, so that no camera thread goes
            // on waiting for images.
            camera.Pictures.CompleteAdding();
            camera.DetectorReady.Set(); // otherwise the next test with cards would wait forever
        }
        base.Dispose();
    }
}
