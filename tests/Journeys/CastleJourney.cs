/*
 * Plays Croud Castle runs through the game's own screens and compares what they show with the
 * client's Account and Data and with the player on the server. The constructor stops at the ready
 * page, from where a scenario presses Start, calls CroudRun.StartOrResume or opens the merchant's
 * shop directly. WinRoom is the shared step that carries a running battle into its next room. Rare
 * cases are reached by changing the server's player, the server clock, the client's account or the
 * values in SystemValues, and such a change has to come before the step that reads it.
 */
using Game;
using Tests.Battle;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>Runs through the Croud Castle.</summary>
public sealed class CastleJourney : BattleJourney
{
    /// <summary>
    /// Counts anew on each access, so a scenario that compares balances has to store the old one
    /// before the payout.
    /// </summary>
    static int CastleCoins => Data.GetGoodsCount(EGoodsType.CroudCoin);

    /// <summary>
    /// xUnit creates a new instance for each fact and each row of a theory, so every scenario
    /// starts with these coins on the ready page.
    /// </summary>
    public CastleJourney()
    {
        OnServer(static player => player.Set(GOODS_TYPE_CROWD_COIN, 100));
        OpenReadyPage();
    }

    /// <summary>
    /// Starts from the lobby, and each button is on the screen that the press before it opens, so
    /// the order is fixed. The guide is expected again after a restart, when the scenario about
    /// scrolls takes this way a second time.
    /// </summary>
    void OpenReadyPage()
    {
        Press("Croud Castle");
        Press("Close"); // the guide
        Press("To the castle");
        Press("Get ready");
    }

    static long SidOf(Roraz unit) => unit.RorazData.m_nSID;

    /// <summary>Wins a room, and closes the merchant's shop, which opens at random.</summary>
    void WinRoom()
    {
        // Has to be read before the win, because the wait below compares with it: after one
        // cleared room it waits for a count of 2.
        int room = Account.nCroudPoint;
        DecideRound(win: true);
        Until(() => Account.nCroudPoint > room, "the next room", 60);
        // Gives a shop the time to open once the count has risen. If it were missed here, nothing
        // would close it before the wait for the next fight.
        RunFor(0.1f);
        if (Screens.IsOpen(EUIPage.UICroudShop)) Press("Next room");
        UntilFighting();
    }

    /// <summary>
    /// Wins room 1, loses room 2, accepts the revival, loses again and then starts a second run
    /// from the shop, which is given up in its first room.
    /// </summary>
    [Fact]
    public void A_run_reports_each_room_and_the_used_potions_and_ends_in_the_shop()
    {
        GameManagerContainer.Instance.m_SettingInfo.m_arrMagicScrOrder = [9, 1, -1]; // as saved by another version
        // The setting was changed without the page, so this notice makes it show the new selection
        // before the text is read.
        Data.Changed(EData.Modes);
        See($"{BattleSetupBuilder.CountToTake(BattleSetupBuilder.Scrolls[1])} scroll");
        Press("Potions");
        int potions = BattleSetupBuilder.CountToTake(BattleSetupBuilder.Potion);
        Press("Start");
        UntilFighting();
        // At 30% health the monster needs a potion, which is why at most potions - 1 may be left
        // after this room.
        Battle.Mine.Lineup[0].CurrHealth *= 0.3f;
        WinRoom();
        // nCurrWave counts from 1, while GetCroudOpponent takes the number of rooms cleared: after
        // one win that is wave 2 and opponent 1.
        Assert.Equal((2, Data.GetCroudOpponent(1)!.nSid), (Battle.nCurrWave, Battle.Setup.Opponent!.Sid));
        Assert.InRange(BattleSetupBuilder.CountToTake(BattleSetupBuilder.Potion), 0, potions - 1);
        DecideRound(win: false);
        See("Take more Roraz next time!");
        Back(); // does not answer the question
        // Accepts the revival. The next defeat then leads straight to the result, without a second
        // question.
        Answer(yes: true);
        DecideRound(win: false);
        See("WELL FOUGHT!", timeout: 60);
        See("Rooms cleared: 1", timeout: 60);
        // The comparison covers order and number: one won room, one revival and one end, each
        // reported once.
        Assert.Equal("crowd_battle_nextStart crowd_battle_revive crowd_battle_finish", SentRequestNames);

        Press("To the shop");
        Press($"{Data.GetGoodsCount(EGoodsType.Coin):N0}");
        Until(static () => Screens.IsOpen(EUIPage.UIShopGoods), "the shop for coins");
        Back();
        Press("Again");
        UntilFighting();
        Assert.Equal((1, 0), (Battle.nCurrWave, Account.nCroudPoint));
        GiveUp();
        Press("To the shop", timeout: 60);
        Press("Lobby");
        UntilPage(EUIPage.UILobby);
        // The second run cleared nothing, so the best result stays 1, but both runs are counted.
        Assert.Equal((1, 2), (Account.nCroudMaxPoint, Account.nCroudGameCount));
    }

    [Fact]
    public void A_second_monster_of_a_kind_is_no_reason_to_advise_a_larger_team()
    {
        OnServer(static player =>
        {
            player.AddMonster(Data.GetInvenRorazList()[0].m_nKey);
            Data.InitInventory(player.AllInventory());
        });
        // A kind is a base with an attribute, so the added twin is dropped and the deck holds one
        // monster of each kind, which is as large as this team can get.
        var sids = Data.GetInvenRorazList()
            .DistinctBy(static roraz => (roraz.m_nBase, roraz.m_eAttribute))
            .Select(static roraz => roraz.m_nSID);
        // The request takes ten slots, and 0 marks a free one: four kinds become four ids followed
        // by six zeros.
        WaitForSuccess(Net.RequestCroudDeckUpdate([.. sids.Concat(new long[10]).Take(10)]));
        Press("Start");
        DecideRound(win: false);
        See("Your team is down.");
        Assert.False(Shows("Take more Roraz"));
    }

    [Fact]
    public void Giving_up_after_a_won_room_skips_the_merchant_and_the_next_room()
    {
        // Makes a merchant due after the won room. Otherwise his absence could be mere chance.
        SystemValues.CroudShopChance.Row!._value_2 = 100;
        Press("Start");
        DecideRound(win: true);
        Back();
        Answer(yes: true);
        // Also accepts the wrong outcomes, so a shop or a new round ends the wait at once and the
        // check below fails without using up the 60 seconds.
        Until(() => Screens.IsOpen(EUIPage.UICroudShop) || Shows("ROUND") || Shows("Rooms cleared: 1"),
            "the result", 60);
        See("Rooms cleared: 1", timeout: 0);
    }

    [Fact]
    public void Resuming_an_interrupted_run_costs_time_but_no_second_fee()
    {
        Press("Start");
        UntilFighting();
        // One dead and one wounded monster, and later a used revival, are what the resumed run
        // must have made good.
        Battle.Mine.Lineup[1].Die(force: true);
        WinRoom();
        Battle.Mine.Lineup[0].CurrHealth *= 0.5f;
        WinRoom();
        Back();
        Press("Save and quit");
        See($"Resuming costs {SystemValues.CroudContinueSeconds.Value} seconds.");
        Press("Keep playing");
        Press("Fight on");
        DecideRound(win: false);
        Answer(yes: true);
        UntilFighting();
        Restart();
        See("Rooms cleared so far: 2");
        Restart(); // the lobby asks again every time
        // Read after the first fee was paid, so the same count after resuming proves that no
        // second one was taken.
        int bananas = Data.GetGoodsCount(EGoodsType.Banana);
        See("Rooms cleared so far: 2");
        See("Closing this ends the run.");
        long[] sids = [.. CroudRun.Deck!.listRorazSid];
        // Swaps the first two slots while the run is saved. The resumed battle has to use the new
        // order, with sids[1] as leader.
        WaitForSuccess(Net.RequestCroudDeckUpdate([sids[1], sids[0], .. sids[2..]]));
        Press("Resume");
        UntilFighting();
        Assert.Equal((3, Data.GetCroudOpponent(2)!.nSid, bananas),
            (Battle.nCurrWave, Battle.Setup.Opponent!.Sid, Data.GetGoodsCount(EGoodsType.Banana)));
        See("Croud Castle · Room 3");
        // The tolerance of 10 seconds leaves room for the time that the resumed fight itself has
        // already taken.
        Assert.Equal(Battle.Setup.CroudLostSeconds, Battle.Clock.AccumConsumeTime, 10f); // no other time was lost
        Assert.InRange(Battle.Setup.CroudLostSeconds, SystemValues.CroudContinueSeconds.Value, 600);

        // all monsters are healthy, in their new slots, and can be revived once more
        Assert.Equal((sids[1], 1), (SidOf(Battle.Mine.leaderRoraz!), Battle.Mine.HealthFraction()));
        DecideRound(win: false);
        Answer(yes: true);
        UntilFighting();
        Assert.Equal(4, Battle.Mine.CountAlive());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Declining_to_resume_an_interrupted_run_ends_it_and_pays_for_its_rooms(bool byBackKey)
    {
        Press("Start");
        WinRoom();
        WinRoom();
        Restart();
        // Read after the restart but before the answer, so the difference is the pay for the two
        // rooms alone.
        int coins = CastleCoins;
        See("Rooms cleared so far: 2");
        if (byBackKey) Back();
        else Press("Give up");
        See($"You received {2 * SystemValues.CroudRoomCoins} Croud Coins!");
        // The balance is compared only once the run is counted, as the message alone does not show
        // that the account is up to date.
        Until(static () => Account.nCroudGameCount == 1, "the booked run");
        Assert.Equal((0, 2, coins + 2 * SystemValues.CroudRoomCoins),
            (Account.nCroudPoint, Account.nCroudMaxPoint, CastleCoins));
    }

    [Fact]
    public void An_interrupted_run_without_time_left_is_booked_at_the_start_and_a_room_pays_once_a_day()
    {
        // Both runs clear just the first room. The first is paid for it, the second finds it
        // already paid today, and the best result stays 1 both times.
        for (int run = 1; run <= 2; run++)
        {
            CroudRun.StartOrResume(Screens);
            WinRoom();
            // Uses up the time of the saved run, so the restart books it instead of offering to
            // resume it.
            OnServer(static player => player.Edit<global::Server.Castle>().Run!.SecondsUsed = 9999);
            Restart();
            See(run == 1
                ? $"You received {SystemValues.CroudRoomCoins.Value} Croud Coins!"
                : "You already have today's Croud Coins");
            Press("OK");
            Until(() => Account.nCroudGameCount == run, "the booked run");
            Assert.Equal(1, Account.nCroudMaxPoint);
        }
        // A third run ends by giving up, to show that the normal result page follows the same rule
        // of one payment a day.
        CroudRun.StartOrResume(Screens);
        WinRoom();
        GiveUp();
        See("You already have today's Croud Coins", timeout: 60);
    }

    /// <summary>
    /// With no room cleared there is nothing to pay and nothing to resume, so the run is only
    /// counted and no popup may appear.
    /// </summary>
    [Fact]
    public void A_run_lost_in_its_first_room_just_before_a_restart_ends_without_a_message()
    {
        Press("Start");
        DecideRound(win: false);
        Answer(yes: false);
        RunFor(0.5f);
        Restart();
        Until(static () => Account.nCroudGameCount == 1, "the booked run");
        Assert.False(Screens.IsAnyPopupOpen);
    }

    [Fact]
    public void The_player_is_warned_before_quitting_a_run_that_could_not_be_resumed()
    {
        Press("Start");
        WinRoom();
        // Only the client's count is changed. With 2 the question names a price of 230 seconds,
        // and with 3 it warns that the run ends.
        Account.nCroudSaveCount = 2;
        Back();
        Press("Save and quit");
        See("Resuming costs 230 seconds.");
        Press("Keep playing");
        Account.nCroudSaveCount = 3;
        Press("Save and quit");
        See("your run ends here");
        See("still count, and each pays once a day");
    }

    [Fact]
    public void The_battle_stays_dimmed_between_menu_and_question_and_takes_input_right_after_them()
    {
        Press("Start");
        UntilFighting();
        Back();
        RunFor(0.5f);
        List<float> dimming = [];
        // Samples the darkness at every step, so even a single bright frame between menu and
        // question fails the check.
        Player.Stepped += () => dimming.Add(Darkness());
        Press("Save and quit");
        Press("Keep playing");
        RunFor(0.5f);
        Assert.All(dimming, static amount => Assert.InRange(amount, 0.8f, 1));
        dimming.Clear();
        Press("Fight on");
        // The press itself has to advance the game, since the list was just cleared and its last
        // entry is read here. The fade has begun but is not over, and input must work already.
        Assert.InRange(dimming[^1], 0.5f, 0.99f);
        Assert.True(CanPress("Auto"));
        RunFor(0.2f);
        Assert.Equal(0, dimming[^1]);
    }

    [Fact]
    public void If_the_player_can_afford_nothing_the_merchant_says_when_the_castle_pays()
    {
        // With 100 coins something can be bought and the hint must be absent. With 1 coin nothing
        // can, and it must appear.
        foreach (int coins in (int[])[100, 1])
        {
            Account.UpdateGoods(EGoodsType.CroudCoin, coins);
            UICroudShop.Open(ECroudShop.Battle);
            RunFor(0.1f);
            Assert.Equal(coins == 1, Shows("paid when your run ends"));
        }
    }

    [Fact]
    public void If_a_revival_is_too_expensive_the_missing_currency_is_named()
    {
        // Replaces the 100 coins from the constructor before the run starts, so the revival cannot
        // be paid.
        OnServer(static player => player.Set(GOODS_TYPE_CROWD_COIN, 0));
        Press("Start");
        UntilFighting();
        DecideRound(win: false);
        See("Not enough Croud Coins.");
    }

    [Fact]
    public void After_a_failed_request_between_rooms_the_run_can_still_be_resumed_the_next_day()
    {
        Press("Start");
        WinRoom();
        // replaces the battle that the server expects
        OnServer(static player => player.BeginBattle(EBattleType.Friendly, 0));
        DecideRound(win: true);
        Press("OK", timeout: 60);
        // Still 1, although two rooms were won: the second win never got through to the server.
        See("Rooms cleared so far: 1", timeout: 60);

        // The day changes while the run is saved. Resuming must keep room 2 and charge no bananas
        // for the new day.
        Player.ServerClock.Now += TimeSpan.FromDays(1);
        Restart();
        int bananas = Data.GetGoodsCount(EGoodsType.Banana);
        Press("Resume");
        UntilFighting();
        Assert.Equal((2, bananas), (Battle.nCurrWave, Data.GetGoodsCount(EGoodsType.Banana)));
        GiveUp();
        See("Since you resumed this run", timeout: 60);
    }

    /// <summary>Restarts ten minutes before the season ends.</summary>
    void MoveToEndOfSeason()
    {
        // With 90000 seconds left the clock jumps by 89400, so that a later step of 600 seconds
        // reaches the end of the season. With less than 600 left it moves back instead.
        Player.ServerClock.Now += TimeSpan.FromSeconds(ESeason.Week.SecondsLeft() - 600);
        Restart();
    }

    [Fact]
    public void The_player_is_told_of_a_saved_run_that_ended_with_its_season_even_without_pay()
    {
        MoveToEndOfSeason();
        CroudRun.StartOrResume(Screens);
        WinRoom();
        // Marks the first room as paid today, so the ended run earns nothing and the message
        // cannot depend on a payment.
        OnServer(static player => player.EditDaily<global::Server.CastleDay>().PaidRooms = 1);
        Restart();
        // The season ends after the restart has offered the run, so it is the press on Resume that
        // meets the end.
        Player.ServerClock.Now += TimeSpan.FromSeconds(600);
        Press("Resume");
        See("The season has ended");
    }

    /// <summary>
    /// The warning depends on the season in which the run began: it can be saved before the end,
    /// not after it, and a run begun in the new season can be saved again.
    /// </summary>
    [Fact]
    public void After_the_end_of_a_season_quitting_warns_that_the_run_ends()
    {
        MoveToEndOfSeason();
        CroudRun.StartOrResume(Screens);
        WinRoom();
        Back();
        Press("Save and quit");
        See("Save your run");
        Press("Keep playing");
        Press("Fight on");
        Player.ServerClock.Now += TimeSpan.FromSeconds(600);
        WinRoom();
        Back();
        Press("Save and quit");
        See("your run ends here");

        Press("Keep playing");
        Press("Fight on");
        GiveUp();
        Press("To the shop", timeout: 60);
        Press("Again");
        WinRoom();
        Back();
        Press("Save and quit");
        See("Save your run");
    }

    [Fact]
    public void The_end_of_a_season_lets_a_current_run_continue_and_ends_a_saved_one()
    {
        MoveToEndOfSeason();
        CroudRun.StartOrResume(Screens);
        WinRoom();
        // The season ends during the run. The room won afterwards still counts, which gives the
        // two rooms in the result.
        Player.ServerClock.Now += TimeSpan.FromSeconds(600);
        WinRoom();
        GiveUp();
        See("Rooms cleared: 2", timeout: 60);

        Restart();
        // The first season is over by now, so this moves to the end of the following one.
        MoveToEndOfSeason();
        CroudRun.StartOrResume(Screens);
        WinRoom();
        Restart();
        Player.ServerClock.Now += TimeSpan.FromSeconds(600);
        Press("Resume");
        See("They paid 5 Croud Coins");
        Press("OK");
        CroudRun.StartOrResume(Screens);
        UntilFighting();
        // The ended run is gone after its payment, so the next start begins in the first room.
        Assert.Equal(1, Battle.nCurrWave);
    }

    [Fact]
    public void The_shop_between_two_rooms_closes_after_half_a_minute_in_auto_mode_too()
    {
        UICroudShop.Open(ECroudShop.Battle);
        // With a limit of 30 seconds the shop must still be open after 29 and be closed after 31.
        RunFor(SystemValues.CroudShopSeconds - 1);
        Assert.True(Screens.IsOpen(EUIPage.UICroudShop));
        RunFor(2);
        Assert.False(Screens.IsOpen(EUIPage.UICroudShop));
    }

    [Fact]
    public void A_run_needs_a_leader_and_room_in_the_bag_but_another_one_right_after_it_needs_no_room()
    {
        var deck = CroudRun.Deck!;
        // Copies the ids before the deck is emptied, as they are needed to fill it again.
        long[] sids = [.. deck.listRorazSid];
        deck.Update(new long[sids.Length]);
        // Allows as many Roraz as the player owns, so the bag is exactly full.
        Data.UpdateInvenSlot(EItemCategory.Roraz, 0, Data.GetInvenCount(EItemCategory.Roraz));
        Press("Start");
        See("Put a Roraz in the leader slot first.");
        Press("OK");
        deck.Update(sids);
        Press("Start");
        See("no room for more");
        Back();

        // The bag is still full here, but a run started from the shop at the end of another one
        // must begin regardless.
        UICroudShop.Open(ECroudShop.BattleEnd);
        Press("Again");
        UntilFighting();
    }

    [Fact]
    public void A_run_with_a_price_in_an_unknown_currency_cannot_be_started()
    {
        SystemValues.CroudEntryGoods.Row!._value_1 = 5;
        // Lets the ready page take in the changed price before Start is pressed.
        Data.Changed(EData.Modes);
        RunFor(0.1f);
        Press("Start");
        // A refusal gives no sign to wait for, so a second passes before the check that no popup
        // opened and the scene is still the lobby.
        RunFor(1);
        Assert.Equal((false, eSCENE_TYPE.LOBBY), (Screens.IsAnyPopupOpen, Screens.m_eCurScene));
    }

    [Fact]
    public void The_selected_potions_and_scrolls_are_used_and_the_selection_is_saved()
    {
        OnServer(static player =>
        {
            // The scrolls are added on the server and then copied to the client, whose page would
            // not know them otherwise.
            foreach (int scroll in BattleSetupBuilder.Scrolls) player.AddItem(scroll, 1);
            Data.InitInventory(player.AllInventory());
        });
        Press("Battle items");
        // the second tap deselects Fire, and the third has no effect, as three others are selected by then
        foreach (string scroll in (string[])["Fire", "Power", "Fire", "Ice", "Healing", "Fire"])
            Press($"Scroll of {scroll}");
        // Three steps down and one up leave a net two down, shown as 48% and expected as 0.48 in
        // the battle.
        foreach (string step in (string[])["-", "-", "+", "-"]) Press(step);
        See("48%");
        Press("OK");
        // Reads the settings back from disk, so only a selection that was really saved survives.
        CommonUtil.LoadSettingFile(); // as if the game had crashed

        Press("Scrolls");
        Press("Potions");
        // The potion comes first, then the scrolls in the order in which they were selected, not
        // in that of the Scrolls array.
        AssertUsed(BattleSetupBuilder.Potion, BattleSetupBuilder.Scrolls[3], BattleSetupBuilder.Scrolls[1],
            BattleSetupBuilder.Scrolls[2]);
        Restart();
        Press("OK"); // the fee is refunded
        OpenReadyPage();
        // The switch was saved as on, so this press turns the scrolls off and only the potion is
        // left.
        Press("Scrolls");
        AssertUsed(BattleSetupBuilder.Potion);

        void AssertUsed(params int[] items)
        {
            Press("Start");
            UntilFighting();
            Assert.Equal(items, Battle.Setup.Items.Select(static item => item.Key));
            Assert.Equal(0.48f, Battle.Setup.PotionHPRate);
        }
    }

    [Fact]
    public void The_deck_can_be_emptied_and_filled_and_matches_the_one_on_the_server()
    {
        var members = CroudRun.Deck!.listRorazSid.ToList();
        new DeckSlot(CroudRun.Deck!, 2).Open();
        Press("Take out");
        // The other members keep their places: a, b, c, d becomes a, b, 0, d, on the client and on
        // the server.
        members[2] = 0;
        Until(static () => CroudRun.Deck!.Slots[2] is null, "the free slot");
        Assert.Equal(members, CroudRun.Deck!.listRorazSid);
        OnServer(player => Assert.Equal(members, player.Read<global::Server.Decks>().Castle));

        Press("Clear");
        Press("Clear");
        Until(static () => CroudRun.Deck!.IsEmpty(), "the empty deck");
        Press("Start");
        See("Put a Roraz in the leader slot first.");
        Press("OK");
        new DeckSlot(CroudRun.Deck!, 0).Open();
        // A monster in the list has no fixed caption to press, so it is found by its slot inside
        // an entry of the popup.
        Press(static widget =>
            widget.Node.GetInParents<UIPopupRorazEntry>() != null && widget.Get<RorazSlot>() != null, "a monster");
        Until(static () => !CroudRun.Deck!.IsEmptyLeader(), "the leader");
    }
}
