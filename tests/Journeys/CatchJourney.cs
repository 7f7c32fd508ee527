/*
 * Plays the catch of a creature from the tap on its marker to the result, and checks the bag, the
 * water and the footprints afterwards. The constructor enters the field and makes catches succeed,
 * so a scenario about failure calls BeUnlucky first. OpenNewCreature has to precede Fight, which
 * presses a button in the popup that it opens. Fight returns when the tapping is over, but
 * FightField.Undecided stays set until the creature has shown its decision, and the field takes
 * taps again only after the result is closed. Some scenarios skip this path and drive the fight
 * field, the trap or the result popups directly.
 */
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

    /// <summary>
    /// Pays the whole balance on the server, which leaves 0. The client's own water counter is a
    /// separate matter: the scenario about drinking sets it too, while the one about a refused
    /// catch leaves it alone.
    /// </summary>
    void LoseAllEnergy() => EditAccount(static server =>
    {
        long energy = server.Count(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA);
        server.Pay(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA, energy);
    });

    /// <summary>Walks up to a creature that the player does not have yet, and opens its popup.</summary>
    Attack_Marker OpenNewCreature()
    {
        // Only visible creatures qualify, as hidden ones have the type Attack. First throws if the
        // field has no new one.
        var wild = Page.mGPSItemBox.Markers.First(static marker => marker.data.type == DeployVO.eType.Roraz
            && UIPopupCatchResult.IsNew(new(marker.data.deploy_key, 0), owned: 0));
        StandBefore(wild.objMarker.Position);
        TapMarker(wild);
        See("Catch chance");
        return wild;
    }

    /// <summary>Fights with this many taps per second. Returns the seconds that the fight took.</summary>
    double Fight(float tapsPerSecond)
    {
        Press("Catch");
        double start = Clock.Time;
        while (Page.mFightField.IsRunning)
        {
            Tap(default); // takes about five frames itself
            // At 7 taps a second the interval is about 0.14 seconds, and only what Tap has not
            // used of it is waited. The wait breaks off when the fight ends, so the returned time
            // is not stretched.
            Player.Within(1 / tapsPerSecond - 5 * GameHarness.FrameSeconds, static () => !Page.mFightField.IsRunning);
        }
        return Clock.Time - start;
    }

    [Fact]
    public void The_egg_of_a_trap_is_in_the_bag_immediately()
    {
        var trap = Nearest(DeployVO.eType.Trap);
        StandBefore(trap.objMarker.Position);
        // Opens the trap without a tap or a fight, so the egg has to reach the bag through this
        // call alone.
        Page.OpenBoxOrTrap(trap);
        Until(static () => Screens.IsOpen(EUIPage.UIPopupCatchResult), "the egg");
        AssertSameAsServer();
    }

    [Fact]
    public void Fast_taps_catch_a_new_creature_and_the_field_takes_taps_again()
    {
        var wild = OpenNewCreature().data;
        int water = Field.curStaminaPoint;

        Assert.InRange(Fight(tapsPerSecond: 7), 6.9, 7.3);
        // About 49 taps in 7 seconds bring the gauge to this range. At 2 taps a second it stays at
        // 10 or below.
        Assert.InRange(Page.mFightField.Gauge.Rating, 74, 80);
        See("New in your collection!");
        Press("Tap to continue");

        Until(static () => Field.TakesTaps, "the open field");
        // One creature more and one water less, and from now on the same creature no longer counts
        // as new.
        Assert.Equal((1, water - 1), (Data.GetInvenRorazVolume(wild.deploy_key, false), Field.curStaminaPoint));
        Assert.False(UIPopupCatchResult.IsNew(new(wild.deploy_key, 0), owned: 0));
        Assert.True(Shows($"×{water - 1}"));
    }

    [Fact]
    public void A_failed_catch_costs_water_and_a_successful_one_completes_the_footprints_for_a_seed()
    {
        var wild = OpenNewCreature();
        int water = Field.curStaminaPoint;
        int seeds = Data.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Seed);
        // Leaves exactly this creature's points missing: if it gives 10 of 100, the count starts
        // at 90. The failed catch must keep it there, and the successful one completes it and sets
        // it back to 0.
        int walked = SystemValues.MaxMileage - wild.data.roraz_point;
        OnServer(server => server.Set(AccountGoodsVO.GOODS_TYPE_ATTACK_MILEAGE, walked));
        BeUnlucky();
        Fight(7);
        See("The Roraz held out this time.");
        Press("Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        // After a failure the marker stays on the field, so the same creature can be tapped for
        // the second attempt.
        Assert.Equal((0, true), (Caught(), Page.mGPSItemBox.Markers.Contains(wild)));
        Assert.True(Shows($"×{water - 1}") && Shows($"{walked}/100"));

        BeLucky();
        TapMarker(wild);
        Fight(7);
        Press("Tap to continue");
        CloseMessage("All footprints collected!", "Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        Assert.Equal((1, false), (Caught(), Page.mGPSItemBox.Markers.Contains(wild)));
        // Both attempts cost one water each, whether they succeed or not.
        Assert.True(Shows($"×{water - 2}") && Shows("0/100"));
        Assert.Equal(seeds + 1, Data.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Seed));
        AssertSameAsServer();

        int Caught() => Data.GetInvenRorazVolume(wild.data.deploy_key, false);
    }

    [Fact]
    public void The_result_opens_after_the_creature_has_shown_its_decision_and_the_field_ignores_taps_until_then()
    {
        OpenNewCreature();
        Fight(7);
        // The clock starts at the end of the tapping. The reply is there within half a second, but
        // the decision takes about two, and the result must wait for it.
        double end = Clock.Time;
        Until(static () => Screens.IsOpen(EUIPage.UIPopupCatchResult), "the reply", timeout: 0.5f);
        Back(); // must not close a result that is not visible yet
        Until(() =>
        {
            // Checked on every poll, so a single moment in which the field takes taps fails the
            // scenario.
            Assert.False(Field.TakesTaps);
            return FightField.Undecided is null;
        }, "the verdict");
        Assert.InRange(Clock.Time - end, 1.7, 2.1);
        See("Tap to continue", timeout: 0.6f);
        Back();
        Assert.True(Field.TakesTaps);
    }

    /// <summary>
    /// Calls the fight field directly, without the server, to compare a visible creature, which
    /// stays in place, with a hidden one, which runs off.
    /// </summary>
    [Theory]
    [InlineData(DeployVO.eType.Roraz, true)]
    [InlineData(DeployVO.eType.Attack, false)]
    public void A_creature_that_is_not_caught_stays_unless_it_was_hidden(DeployVO.eType kind, bool stays)
    {
        const int Dewpop = 1041231;
        DeployVO deployed = new() { deploy_type = (int)kind, deploy_key = Dewpop };
        // The object is filled by hand instead of being read from a reply, so the step that
        // follows reading has to be called here, before the fight uses it.
        deployed.finishDeserialize();
        var fight = Page.mFightField;
        fight.InitUserRoraz(static (_, _, _) => { });
        fight.StartFightField(deployed, [Dewpop]);
        var wild = Stage.Find<FightStage>()!.Node.GetInChildren<Figure>()!.Node;
        Until(() => !fight.IsRunning, "the end of the fight");
        var start = wild.Position;
        fight.ShowVerdict(joins: false);
        float farthest = 0;
        Until(() =>
        {
            // The creature can vanish during the verdict, so its position is read only while it
            // exists, and the largest sideways distance is kept for the check below.
            if (wild != null) farthest = Math.Max(farthest, Math.Abs(wild.Position.X - start.X));
            return FightField.Undecided is null;
        }, "the verdict");
        Assert.Equal(stays, farthest < 0.5f);
    }

    /// <summary>
    /// Restarted at once, the player has not seen the result, so the lobby shows the catch. After 4
    /// seconds it has been seen and must not appear twice.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(4, false)]
    public void A_catch_is_shown_in_the_next_lobby_if_the_game_ended_before_its_result(float seconds, bool isShown)
    {
        OpenNewCreature();
        Fight(7);
        Until(static () => Screens.IsOpen(EUIPage.UIPopupCatchResult), "the reply");
        RunFor(seconds);
        Player.Restart();
        Player.EnterLobby();
        RunFor(1);
        Assert.Equal(isShown, Shows("You received"));
    }

    [Fact]
    public void A_creature_is_new_to_a_player_who_only_has_a_similar_one()
    {
        const int Dewpop = 1041231, Pepperpop = 1041131;
        // Dividing by 10 drops the last digit, so 1041231 and 1041232 both give 104123. The player
        // owns one with the prefix of Dewpop but none with 104113, that of Pepperpop.
        Assert.Contains(Data.GetInvenRorazList(), static roraz => roraz.m_nKey / 10 == Dewpop / 10);
        Assert.DoesNotContain(Data.GetInvenRorazList(), static roraz => roraz.m_nKey / 10 == Pepperpop / 10);
        Assert.Equal((false, true), (IsNew(Dewpop), IsNew(Pepperpop)));

        static bool IsNew(int creature) => UIPopupCatchResult.IsNew(new(creature, 0), owned: 0);
    }

    [Fact]
    public void A_creature_is_new_in_its_first_grade_even_if_the_book_begins_with_its_second()
    {
        const int Inkpaw = 1421521;
        // The page is found by the prefix 142152, although its members do not include 1421521
        // itself. The creature must count as new all the same.
        var page = table_dictionary.Data._list.Single(static page => page._key / 10 == Inkpaw / 10);
        Assert.DoesNotContain(Inkpaw, page.Members());
        Assert.True(UIPopupCatchResult.IsNew(new(Inkpaw, 0), owned: 0));
    }

    [Fact]
    public void A_tree_next_to_the_creature_is_hidden_during_the_fight()
    {
        var position = OpenNewCreature().objMarker.Position;
        // One tree stands 5 units from the creature and the other 60, so hiding must affect the
        // first and leave the second alone.
        var near = KolvaTree.Create(null, position - 5 * System.Numerics.Vector3.UnitZ).Node;
        var far = KolvaTree.Create(null, position + 60 * System.Numerics.Vector3.UnitZ).Node;
        Press("Catch");
        Assert.Equal((true, false), (near.Layer != Layers.Default, far.Layer != Layers.Default));
        Press("Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        // The hidden tree has to return to its old layer, or it would stay invisible after the
        // fight.
        Assert.Equal(Layers.Default, near.Layer);
    }

    [Fact]
    public void A_creature_behind_a_tree_that_shrinks_for_the_player_can_be_tapped()
    {
        var wild = Nearest(DeployVO.eType.Roraz);
        StandBefore(wild.objMarker.Position);
        // Puts the tree where the player stands, so that it is in the way of the tap.
        KolvaTree.Create(null, Page.mAvatar.Node.Position);
        var mode = Device.RenderMode;
        Device.RenderMode = RenderMode.Interactive; // trees only shrink while a player is watching
        try
        {
            RunFor(1);
            TapMarker(wild);
            // The popup proves that the tap reached the creature and not the tree.
            See("Catch chance");
        }
        finally { Device.RenderMode = mode; }
    }

    [Fact]
    public void A_catch_that_the_server_refuses_ends_without_a_result()
    {
        OpenNewCreature();
        // Taken after the popup is open, so the client still lets the fight start and the refusal
        // comes from the server at its end.
        LoseAllEnergy();
        Fight(7);
        // Half a second is less than a normal decision takes, so a refused catch has to end the
        // stage without playing one.
        Until(static () => FightField.Undecided is null, "the end of the stage", timeout: 0.5f);
        Assert.False(Screens.IsOpen(EUIPage.UIPopupCatchResult));
        ClosePopups();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_catch_without_a_reply_counts_only_if_the_server_has_received_it(bool serverReceivedIt)
    {
        var wild = OpenNewCreature().data;
        var water = Field.curStaminaPoint;
        LoseConnection(serverReceivedIt, () =>
        {
            Press("Catch");
            Until(static () =>
            {
                Page.mFightField.Tap();
                return !Page.mFightField.IsRunning;
            }, "the end of the fight");
        });
        // The lobby can already be open beneath the loading screen, so both are checked before the
        // field is entered again.
        Until(static () => CanEnter(), "the lobby");
        EnterField();

        // A catch that arrived gives one creature for one water. One that did not must change
        // neither, so the player loses nothing.
        int caught = serverReceivedIt ? 1 : 0;
        Assert.Equal((caught, water - caught),
            (Data.GetInvenRorazVolume(wild.deploy_key, false), Field.curStaminaPoint));

        static bool CanEnter() => Screens.IsOpen(EUIPage.UILobby) && !Screens.IsOpen(EUIPage.UILoading);
    }

    [Theory]
    [InlineData("button")]
    [InlineData("key")]
    [InlineData("map")]
    public void A_player_with_an_empty_deck_slot_is_led_to_the_decks(string route)
    {
        // The constructor has entered the field already, so the player goes back to the lobby to
        // leave again with the changed deck.
        Player.EnterLobby();
        NetManager.Instance.RequestInvenDeckClear(Data.GetDeck(ERorazDeckType.Attack, 0)!.nSID);
        RunFor(0.1f);
        // From the map the player is stopped before leaving. The other two routes get the message
        // in the field, where the back key must lead to the decks just like the button.
        if (route == "map")
        {
            Player.EnterMap();
            Press("Field");
            CloseMessage("Fill all four slots before you leave.", "Fill the deck");
        }
        else
        {
            Player.EnterField();
            See("Your attack deck has an empty slot.");
            if (route == "key") Back(); else Press("Edit deck");
        }
        Until(static () => Screens.IsOpen(EUIPage.UIDeckViewAll), "the decks");
    }

    [Fact]
    public void Slow_taps_hardly_fill_the_gauge()
    {
        OpenNewCreature();
        Fight(2);
        Assert.InRange(Page.mFightField.Gauge.Rating, 0, 10);
    }

    [Fact]
    public void A_fight_without_friends_ends_immediately()
    {
        OpenNewCreature();
        // Empties the deck after the popup is open, so the fight itself has to cope with having
        // nobody in it.
        Field.arrAttackDeck = [];
        Assert.InRange(Fight(7), 0, 0.3);
        ClosePopups();
    }

    [Fact]
    public void A_player_without_energy_has_to_drink_before_a_catch()
    {
        LoseAllEnergy();
        // Brings the client's counter in line with the server, so the first press on Catch offers
        // water instead of starting the fight.
        Field.WaterCountChange(0);
        OpenNewCreature();
        Press("Catch");
        CloseMessage("Drink some spring water?", "Drink");
        Until(static () => Field.curStaminaPoint > 0, "new energy");
        // Drinking does not start the fight by itself, so Catch is pressed again.
        Press("Catch");
        Assert.True(Page.mFightField.IsRunning);
    }

    [Fact]
    public void Results_are_shown_one_by_one_for_at_least_two_seconds()
    {
        Field.AddResultPopup(CatchResultType.GET_HEART, 11);
        Field.AddResultPopup(CatchResultType.GET_HEART, 22);
        Field.AddResultPopup(CatchResultType.GET_HEART, 33);
        RunFor(1.7f);
        // Comes after 1.7 seconds, too early to close the first result. The same tap at about 2
        // seconds lets the second one follow.
        Tap(default);
        Assert.True(Shows("+11") && !Shows("+22"));
        RunFor(0.3f);
        Tap(default);
        See("+22", timeout: 0.5f);
        Screens.HideAllPopup(); // the next result follows even if it was not closed by a tap
        See("+33");
        // Stays true from the first result to the last, and turns false only when the third is
        // closed.
        Assert.True(Field.IsPopupOpen());
        Press("Tap to continue");
        Assert.False(Field.IsPopupOpen());
    }

    [Fact]
    public void A_hidden_creature_forces_a_fight_and_disappears_if_it_is_not_caught()
    {
        BeUnlucky();
        var hidden = Nearest(DeployVO.eType.Attack);
        // Starts 20 units short and walks the rest, because the approach and not a tap brings the
        // creature out.
        Page.mAvatar.Teleport(hidden.objMarker.Position - System.Numerics.Vector3.UnitZ * 20);
        Page.mAvatar.WalkTo(hidden.objMarker.Position);
        See("leaps out");
        Back(); // does not avoid the fight
        Until(static () => Page.mFightField.IsRunning, "the fight");
        // Nobody taps during this fight and luck is off, so it runs out and the creature escapes,
        // which removes its marker.
        CloseMessage("The Roraz escaped.", "Tap to continue");
        Until(static () => Field.TakesTaps, "the open field");
        Assert.DoesNotContain(hidden, Page.mGPSItemBox.Markers);
    }
}
