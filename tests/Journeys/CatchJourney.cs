using Engine;
using Engine.Models;
using Game;
using QZO.TBL;
using Workbench;

namespace Tests.Journeys;

/// <summary>From the tap on a wild creature to its page in the book.</summary>
public sealed class CatchJourney : InTheField
{
    public CatchJourney()
    {
        EnterField();
        BeLucky();
    }

    Attack_Marker Meet()
    {
        var wild = Page.mGPSItemBox.Markers.First(static marker => marker.data.type == DeployVO.eType.Roraz
            && UIPopupCatchResult.IsNew(new(marker.data.deploy_key, 0), owned: 0));
        StandBefore(wild.objMarker.Position);
        TapMarker(wild);
        See("Catch chance");
        return wild;
    }

    /// <summary>Answers the seconds that the fight took.</summary>
    double Fight(float tapsPerSecond)
    {
        Press("Catch");
        double start = Clock.Time;
        while (Page.mFightField.IsRunning)
        {
            Tap(default);
            Player.Within(1 / tapsPerSecond - 5 * GameHarness.FrameSeconds, static () => !Page.mFightField.IsRunning);
        }
        return Clock.Time - start;
    }

    [Fact]
    public void The_egg_of_a_trap_lies_in_the_bag_at_once()
    {
        var trap = Nearest(DeployVO.eType.Trap);
        StandBefore(trap.objMarker.Position);
        Page.Take(trap);
        Until(static () => Screens.IsOpen(EUIPage.UIPopupCatchResult), "the egg");
        AgreeWithServer();
    }

    [Fact]
    public void A_fast_finger_catches_a_new_creature_and_gives_the_field_back()
    {
        var wild = Meet().data;
        int water = Field.curStaminaPoint;

        Assert.InRange(Fight(7), 6.9, 7.3);
        Assert.InRange(Page.mFightField.Gauge.Rating, 74, 80);
        See("New in your collection!");
        Press("Tap to continue");

        Until(static () => Field.TakesTaps, "the open field");
        Assert.Equal((1, water - 1), (Data.GetInvenRorazVolume(wild.deploy_key, false), Field.curStaminaPoint));
        Assert.False(UIPopupCatchResult.IsNew(new(wild.deploy_key, 0), owned: 0));
        Assert.True(Shows($"×{water - 1}"));
    }

    [Fact]
    public void Whoever_holds_out_takes_water_and_at_the_next_try_brings_the_last_footprints_and_their_seed()
    {
        var wild = Meet();
        int water = Field.curStaminaPoint;
        int seeds = Data.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Seed);
        int walked = SystemValues.MaxMileage - wild.data.roraz_point;
        Arrange(server => server.Set(AccountGoodsVO.GOODS_TYPE_ATTACK_MILEAGE, walked));
        BeUnlucky();
        Fight(7);
        See("The Roraz held out this time.");
        Press("Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        Assert.Equal((0, true), (Caught(), Page.mGPSItemBox.Markers.Contains(wild)));
        Assert.True(Shows($"×{water - 1}") && Shows($"{walked}/100"));

        BeLucky();
        TapMarker(wild);
        Fight(7);
        Press("Tap to continue");
        Read("All footprints collected!", "Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        Assert.Equal((1, false), (Caught(), Page.mGPSItemBox.Markers.Contains(wild)));
        Assert.True(Shows($"×{water - 2}") && Shows("0/100"));
        Assert.Equal(seeds + 1, Data.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Seed));
        AgreeWithServer();

        int Caught() => Data.GetInvenRorazVolume(wild.data.deploy_key, false);
    }

    [Fact]
    public void The_creature_answers_before_its_page_and_the_field_takes_no_tap_until_then()
    {
        Meet();
        Fight(7);
        double end = Clock.Time;
        Until(static () => Screens.IsOpen(EUIPage.UIPopupCatchResult), "the answer", patience: 0.5f);
        Back(); // closes nothing that nobody has seen
        Until(() =>
        {
            Assert.False(Field.TakesTaps);
            return FightField.Undecided is null;
        }, "the verdict");
        Assert.InRange(Clock.Time - end, 1.7, 2.1);
        See("Tap to continue", patience: 0.6f);
        Back();
        Assert.True(Field.TakesTaps);
    }

    [Theory]
    [InlineData(DeployVO.eType.Roraz, true)]
    [InlineData(DeployVO.eType.Attack, false)]
    public void Who_is_not_caught_stands_firm_and_only_a_hidden_one_runs_away(DeployVO.eType kind, bool stays)
    {
        const int Dewpop = 1041231;
        DeployVO deployed = new() { deploy_type = (int)kind, deploy_key = Dewpop };
        deployed.finishDeserialize();
        var fight = Page.mFightField;
        fight.InitUserRoraz(static (_, _, _) => { });
        fight.StartFightField(deployed, [Dewpop]);
        var wild = Stage.Find<FightStage>()!.Node.GetInChildren<Figure>()!.Node;
        Until(() => !fight.IsRunning, "the last effort");
        var place = wild.Position;
        fight.ShowVerdict(joins: false);
        float farthest = 0;
        Until(() =>
        {
            if (wild != null) farthest = Math.Max(farthest, Math.Abs(wild.Position.X - place.X));
            return FightField.Undecided is null;
        }, "the verdict");
        Assert.Equal(stays, farthest < 0.5f);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(4, false)]
    public void Who_was_caught_is_shown_in_the_next_lobby_if_the_game_ended_before_the_verdict(float seconds, bool isNews)
    {
        Meet();
        Fight(7);
        Until(static () => Screens.IsOpen(EUIPage.UIPopupCatchResult), "the answer");
        RunFor(seconds);
        Player.Restart();
        Player.EnterLobby();
        RunFor(1);
        Assert.Equal(isNews, Shows("You received"));
    }

    [Fact]
    public void A_creature_is_new_to_whoever_has_only_its_cousin()
    {
        const int Dewpop = 1041231, Pepperpop = 1041131;
        Assert.Contains(Data.GetInvenRorazList(), static roraz => roraz.m_nKey / 10 == Dewpop / 10);
        Assert.DoesNotContain(Data.GetInvenRorazList(), static roraz => roraz.m_nKey / 10 == Pepperpop / 10);
        Assert.Equal((false, true),
            (UIPopupCatchResult.IsNew(new(Dewpop, 0), owned: 0), UIPopupCatchResult.IsNew(new(Pepperpop, 0), owned: 0)));
    }

    [Fact]
    public void A_creature_that_the_book_shows_from_its_second_grade_on_is_new_in_its_first()
    {
        const int Inkpaw = 1421521;
        var page = table_dictionary.Data._list.Single(static page => page._key / 10 == Inkpaw / 10);
        Assert.DoesNotContain(Inkpaw, page.Members());
        Assert.True(UIPopupCatchResult.IsNew(new(Inkpaw, 0), owned: 0));
    }

    [Fact]
    public void A_tree_beside_the_creature_leaves_the_picture_of_their_fight()
    {
        var place = Meet().objMarker.Position;
        var beside = KolvaTree.Create(null, place - 5 * System.Numerics.Vector3.UnitZ).Node;
        var far = KolvaTree.Create(null, place + 60 * System.Numerics.Vector3.UnitZ).Node;
        Press("Catch");
        Assert.Equal((true, false), (beside.Layer != Layers.Default, far.Layer != Layers.Default));
        Press("Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        Assert.Equal(Layers.Default, beside.Layer);
    }

    [Fact]
    public void A_tree_that_shrinks_before_the_walker_leaves_the_creature_behind_it_to_taps()
    {
        var wild = Nearest(DeployVO.eType.Roraz);
        StandBefore(wild.objMarker.Position);
        KolvaTree.Create(null, Page.mAvatar.Node.Position);
        var mode = Device.RenderMode;
        Device.RenderMode = RenderMode.Interactive; // nothing makes way where nobody looks
        try
        {
            RunFor(1);
            TapMarker(wild);
            See("Catch chance");
        }
        finally { Device.RenderMode = mode; }
    }

    [Fact]
    public void A_refused_catch_ends_without_a_verdict()
    {
        Meet();
        Give(static server => server.Pay(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA, server.Count(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA)));
        Fight(7);
        Until(static () => FightField.Undecided is null, "the end of the stage", patience: 0.5f);
        Assert.False(Screens.IsOpen(EUIPage.UIPopupCatchResult));
        ClosePopups();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_catch_without_an_answer_costs_nothing_or_counts(bool serverHeardIt)
    {
        var wild = Meet().data;
        var water = Field.curStaminaPoint;
        LoseTheLine(serverHeardIt, () =>
        {
            Press("Catch");
            Until(static () =>
            {
                Page.mFightField.Tap();
                return !Page.mFightField.IsRunning;
            }, "the end of the fight");
        });
        Until(static () => CanEnter(), "the lobby");
        EnterField();

        int caught = serverHeardIt ? 1 : 0;
        Assert.Equal((caught, water - caught), (Data.GetInvenRorazVolume(wild.deploy_key, false), Field.curStaminaPoint));

        static bool CanEnter() => Screens.IsOpen(EUIPage.UILobby) && !Screens.IsOpen(EUIPage.UILoading);
    }

    [Theory]
    [InlineData("button")]
    [InlineData("key")]
    [InlineData("map")]
    public void Who_has_a_gap_in_the_deck_is_led_to_the_decks(string way)
    {
        Player.EnterLobby();
        NetManager.Instance.RequestInvenDeckClear(Data.GetDeck(ERorazDeckType.Attack, 0)!.nSID);
        RunFor(0.1f);
        if (way == "map")
        {
            Player.EnterMap();
            Press("Field");
            Read("Fill all four slots before you leave.", "Fill the deck");
        }
        else
        {
            Player.EnterField();
            See("Your attack deck has an empty slot.");
            if (way == "key") Back(); else Press("Edit deck");
        }
        Until(static () => Screens.IsOpen(EUIPage.UIDeckViewAll), "the decks");
    }

    [Fact]
    public void A_slow_finger_earns_next_to_nothing()
    {
        Meet();
        Fight(2);
        Assert.InRange(Page.mFightField.Gauge.Rating, 0, 10);
    }

    [Fact]
    public void Without_friends_the_fight_ends_at_once()
    {
        Meet();
        Field.arrAttackDeck = [];
        Assert.InRange(Fight(7), 0, 0.3);
        ClosePopups();
    }

    [Fact]
    public void Worn_out_the_player_drinks_first()
    {
        Give(static server => server.Pay(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA, server.Count(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA)));
        Field.WaterCountChange(0);
        Meet();
        Press("Catch");
        Read("Drink some spring water?", "Drink");
        Until(static () => Field.curStaminaPoint > 0, "new strength");
        Press("Catch");
        Assert.True(Page.mFightField.IsRunning);
    }

    [Fact]
    public void Results_come_one_after_another_and_not_before_two_seconds()
    {
        Field.AddResultPopup(CatchResultType.GET_HEART, 11);
        Field.AddResultPopup(CatchResultType.GET_HEART, 22);
        Field.AddResultPopup(CatchResultType.GET_HEART, 33);
        RunFor(1.7f);
        Tap(default);
        Assert.True(Shows("+11") && !Shows("+22"));
        RunFor(0.3f);
        Tap(default);
        See("+22", patience: 0.5f);
        Screens.HideAllPopup(); // whoever closes one, the next follows
        See("+33");
        Assert.True(Field.IsPopupOpen());
        Press("Tap to continue");
        Assert.False(Field.IsPopupOpen());
    }

    [Fact]
    public void A_hidden_creature_forces_its_fight_and_is_gone_when_it_was_not_caught()
    {
        BeUnlucky();
        var hidden = Nearest(DeployVO.eType.Attack);
        Page.mAvatar.Jump(hidden.objMarker.Position - System.Numerics.Vector3.UnitZ * 20);
        Page.mAvatar.WalkTo(hidden.objMarker.Position);
        See("leaps out");
        Back();
        Until(static () => Page.mFightField.IsRunning, "the fight");
        Read("The Roraz escaped.", "Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        Assert.DoesNotContain(hidden, Page.mGPSItemBox.Markers);
    }
}
