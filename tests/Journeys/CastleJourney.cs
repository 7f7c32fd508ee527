using Game;
using Tests.Battle;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>Runs through the croud castle.</summary>
public sealed class CastleJourney : BattleJourney
{
    static int CastleCoins => Data.GetGoodsCount(EGoodsType.CroudCoin);

    public CastleJourney()
    {
        Arrange(static player => player.Set(GOODS_TYPE_CROWD_COIN, 100));
        GetReady();
    }

    void GetReady()
    {
        Press("Croud Castle");
        Press("Close");
        Press("To the castle");
        Press("Get ready");
    }

    static long Sid(Roraz unit) => unit.RorazData.m_nSID;

    /// <summary>Past the merchant, who is there by chance.</summary>
    void WinRoom()
    {
        int room = Account.nCroudPoint;
        Decide(win: true);
        Until(() => Account.nCroudPoint > room, "the next room", 60);
        RunFor(0.1f);
        if (Screens.IsOpen(EUIPage.UICroudShop)) Press("Next room");
        UntilFighting();
    }

    [Fact]
    public void A_run_reports_each_room_and_what_was_drunk_and_ends_in_the_shop()
    {
        GameManagerContainer.Instance.m_SettingInfo.m_arrMagicScrOrder = [9, 1, -1]; // of another version
        Data.Changed(EData.Modes);
        See($"{BattleSetupBuilder.Stock(BattleSetupBuilder.Scrolls[1])} scroll");
        Press("Potions");
        int potions = BattleSetupBuilder.Stock(BattleSetupBuilder.Potion);
        Press("Start");
        UntilFighting();
        Battle.Mine.Lineup[0].CurrHealth *= 0.3f;
        WinRoom();
        Assert.Equal((2, Data.GetCroudOpponent(1)!.nSid), (Battle.nCurrWave, Battle.Setup.Opponent!.Sid));
        Assert.InRange(BattleSetupBuilder.Stock(BattleSetupBuilder.Potion), 0, potions - 1);
        Decide(win: false);
        See("Take more Roraz next time!");
        Back(); // no answer
        Answer(yes: true);
        Decide(win: false);
        See("WELL FOUGHT!", patience: 60);
        See("Rooms cleared: 1", patience: 60);
        Assert.Equal("crowd_battle_nextStart crowd_battle_revive crowd_battle_finish", Asked);

        Press("To the shop");
        Press($"{Data.GetGoodsCount(EGoodsType.Coin):N0}");
        Until(static () => Screens.IsOpen(EUIPage.UIShopGoods), "where coins are sold");
        Back();
        Press("Again");
        UntilFighting();
        Assert.Equal((1, 0), (Battle.nCurrWave, Account.nCroudPoint));
        GiveUp();
        Press("To the shop", patience: 60);
        Press("Lobby");
        UntilPage(EUIPage.UILobby);
        Assert.Equal((1, 2), (Account.nCroudMaxPoint, Account.nCroudGameCount));
    }

    [Fact]
    public void Whoever_is_lost_with_all_kinds_at_home_is_not_told_to_take_more_for_a_twin()
    {
        Arrange(static player =>
        {
            player.AddMonster(Data.GetInvenRorazList()[0].m_nKey);
            Data.InitInventory(player.AllInventory());
        });
        var kinds = Data.GetInvenRorazList().DistinctBy(static roraz => (roraz.m_nBase, roraz.m_eAttribute));
        Done(Net.RequestCroudDeckUpdate([.. kinds.Select(static roraz => roraz.m_nSID).Concat(new long[10]).Take(10)]));
        Press("Start");
        Decide(win: false);
        See("Your team is down.");
        Assert.False(Shows("Take more Roraz"));
    }

    [Fact]
    public void Whoever_gives_up_after_a_won_room_meets_neither_the_merchant_nor_the_next_room()
    {
        SystemValues.CroudShopChance.Row!._value_2 = 100;
        Press("Start");
        Decide(win: true);
        Back();
        Answer(yes: true);
        Until(() => Screens.IsOpen(EUIPage.UICroudShop) || Shows("ROUND") || Shows("Rooms cleared: 1"), "the result", 60);
        See("Rooms cleared: 1", patience: 0);
    }

    [Fact]
    public void A_run_that_is_broken_off_goes_on_after_a_restart_for_time_and_not_for_a_second_fee()
    {
        Press("Start");
        UntilFighting();
        Battle.Mine.Lineup[1].Die(force: true);
        WinRoom();
        Battle.Mine.Lineup[0].CurrHealth *= 0.5f;
        WinRoom();
        Back();
        Press("Save and quit");
        See($"Resuming costs {SystemValues.CroudContinueSeconds.Value} seconds.");
        Press("Keep playing");
        Press("Fight on");
        Decide(win: false);
        Answer(yes: true);
        UntilFighting();
        Restart();
        See("Rooms cleared so far: 2");
        Restart(); // every lobby asks again
        int bananas = Data.GetGoodsCount(EGoodsType.Banana);
        See("Rooms cleared so far: 2");
        See("Closing this ends the run.");
        long[] sids = [.. CroudRun.Deck!.listRorazSid];
        Done(Net.RequestCroudDeckUpdate([sids[1], sids[0], .. sids[2..]]));
        Press("Resume");
        UntilFighting();
        Assert.Equal((3, Data.GetCroudOpponent(2)!.nSid, bananas),
            (Battle.nCurrWave, Battle.Setup.Opponent!.Sid, Data.GetGoodsCount(EGoodsType.Banana)));
        See("Croud Castle · Room 3");
        Assert.Equal(Battle.Setup.CroudLostSeconds, Battle.Clock.AccumConsumeTime, 10f); // and nothing more
        Assert.InRange(Battle.Setup.CroudLostSeconds, SystemValues.CroudContinueSeconds.Value, 600);

        // all are well, in their new places, and may be revived once more
        Assert.Equal((sids[1], 1), (Sid(Battle.Mine.leaderRoraz!), Battle.Mine.HealthFraction()));
        Decide(win: false);
        Answer(yes: true);
        UntilFighting();
        Assert.Equal(4, Battle.Mine.CountAlive());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_closes_the_question_about_a_broken_run_ends_it_and_is_paid_for_its_rooms(bool byKey)
    {
        Press("Start");
        WinRoom();
        WinRoom();
        Restart();
        int coins = CastleCoins;
        See("Rooms cleared so far: 2");
        if (byKey) Back();
        else Press("Give up");
        See($"You received {2 * SystemValues.CroudRoomCoins} Croud Coins!");
        Until(static () => Account.nCroudGameCount == 1, "the record");
        Assert.Equal((0, 2, coins + 2 * SystemValues.CroudRoomCoins),
            (Account.nCroudPoint, Account.nCroudMaxPoint, CastleCoins));
    }

    [Fact]
    public void A_run_whose_time_is_up_counts_at_once_and_its_rooms_pay_no_second_time_that_day()
    {
        for (int run = 1; run <= 2; run++)
        {
            CroudRun.StartOrResume(Screens);
            WinRoom();
            Arrange(static player => player.Edit<global::Server.Castle>().Run!.SecondsUsed = 9999);
            Restart();
            See(run == 1
                ? $"You received {SystemValues.CroudRoomCoins.Value} Croud Coins!"
                : "You already have today's Croud Coins");
            Press("OK");
            Until(() => Account.nCroudGameCount == run, "the record");
            Assert.Equal(1, Account.nCroudMaxPoint);
        }
        CroudRun.StartOrResume(Screens);
        WinRoom();
        GiveUp();
        See("You already have today's Croud Coins", patience: 60);
    }

    [Fact]
    public void A_run_that_was_lost_in_its_first_room_as_the_game_closed_ends_without_a_message()
    {
        Press("Start");
        Decide(win: false);
        Answer(yes: false);
        RunFor(0.5f);
        Restart();
        Until(static () => Account.nCroudGameCount == 1, "the record");
        Assert.False(Screens.IsAnyPopupOpen);
    }

    [Fact]
    public void Whoever_could_not_go_on_later_is_told_before_quitting()
    {
        Press("Start");
        WinRoom();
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
    public void The_arena_stays_dark_between_the_menu_and_its_question_and_is_free_as_soon_as_that_has_closed()
    {
        Press("Start");
        UntilFighting();
        Back();
        RunFor(0.5f);
        List<float> darks = [];
        Player.Stepped += () => darks.Add(Darkness());
        Press("Save and quit");
        Press("Keep playing");
        RunFor(0.5f);
        Assert.All(darks, static dark => Assert.InRange(dark, 0.8f, 1));
        darks.Clear();
        Press("Fight on");
        Assert.InRange(darks[^1], 0.5f, 0.99f);
        Assert.True(CanPress("Auto"));
        RunFor(0.2f);
        Assert.Equal(0, darks[^1]);
    }

    [Fact]
    public void The_merchant_says_when_the_castle_pays_to_who_can_buy_nothing_yet()
    {
        foreach (int coins in (int[])[100, 1])
        {
            Account.UpdateGoods(EGoodsType.CroudCoin, coins);
            UICroudShop.Open(ECroudShop.Battle);
            RunFor(0.1f);
            Assert.Equal(coins == 1, Shows("paid when your run ends"));
        }
    }

    [Fact]
    public void A_revival_that_cannot_be_paid_names_what_is_missing()
    {
        Arrange(static player => player.Set(GOODS_TYPE_CROWD_COIN, 0));
        Press("Start");
        UntilFighting();
        Decide(win: false);
        See("Not enough Croud Coins.");
    }

    [Fact]
    public void An_answer_that_fails_between_two_rooms_leads_out_and_the_run_is_still_there_tomorrow()
    {
        Press("Start");
        WinRoom();
        Arrange(static player => player.BeginBattle(EBattleType.Friendly, 0)); // the server forgets the room
        Decide(win: true);
        Press("OK", patience: 60);
        See("Rooms cleared so far: 1", patience: 60);

        Player.ServerClock.Now += TimeSpan.FromDays(1);
        Restart();
        int bananas = Data.GetGoodsCount(EGoodsType.Banana);
        Press("Resume");
        UntilFighting();
        Assert.Equal((2, bananas), (Battle.nCurrWave, Data.GetGoodsCount(EGoodsType.Banana)));
        GiveUp();
        See("Since you resumed this run", patience: 60);
    }

    void NearTheEnd()
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(ESeason.Week.SecondsLeft() - 600);
        Restart();
    }

    [Fact]
    public void A_saved_run_that_its_season_closes_without_pay_is_told_of_too()
    {
        NearTheEnd();
        CroudRun.StartOrResume(Screens);
        WinRoom();
        Arrange(static player => player.EditDaily<global::Server.CastleDay>().PaidRooms = 1);
        Restart();
        Player.ServerClock.Now += TimeSpan.FromSeconds(600);
        Press("Resume");
        See("The season has ended");
    }

    [Fact]
    public void Whoever_quits_after_the_season_has_ended_is_told_that_the_run_ends_too()
    {
        NearTheEnd();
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
        Press("To the shop", patience: 60);
        Press("Again");
        WinRoom();
        Back();
        Press("Save and quit");
        See("Save your run");
    }

    [Fact]
    public void A_season_that_ends_lets_a_running_fight_count_and_closes_a_saved_run()
    {
        NearTheEnd();
        CroudRun.StartOrResume(Screens);
        WinRoom();
        Player.ServerClock.Now += TimeSpan.FromSeconds(600);
        WinRoom();
        GiveUp();
        See("Rooms cleared: 2", patience: 60);

        Restart();
        NearTheEnd();
        CroudRun.StartOrResume(Screens);
        WinRoom();
        Restart();
        Player.ServerClock.Now += TimeSpan.FromSeconds(600);
        Press("Resume");
        See("They paid 5 Croud Coins");
        Press("OK");
        CroudRun.StartOrResume(Screens);
        UntilFighting();
        Assert.Equal(1, Battle.nCurrWave);
    }

    [Fact]
    public void The_merchant_waits_half_a_minute_on_auto_too_and_then_the_run_goes_on()
    {
        UICroudShop.Open(ECroudShop.Battle);
        RunFor(SystemValues.CroudShopSeconds - 1);
        Assert.True(Screens.IsOpen(EUIPage.UICroudShop));
        RunFor(2);
        Assert.False(Screens.IsOpen(EUIPage.UICroudShop));
    }

    [Fact]
    public void The_gate_asks_first_for_a_leader_and_then_for_room_and_the_shop_after_a_run_for_no_room()
    {
        var deck = CroudRun.Deck!;
        long[] sids = [.. deck.listRorazSid];
        deck.Update(new long[sids.Length]);
        Data.UpdateInvenSlot(EItemCategory.Roraz, 0, Data.GetInvenCount(EItemCategory.Roraz));
        Press("Start");
        See("Put a Roraz in the leader slot first.");
        Press("OK");
        deck.Update(sids);
        Press("Start");
        See("no room for more");
        Back();

        var entry = SystemValues.CroudEntryGoods.Row!;
        entry._value_1 = 5; // goods that nobody knows
        Data.Changed(EData.Modes);
        RunFor(0.1f);
        Press("Start");
        RunFor(1);
        entry._value_1 = 0;
        Assert.Equal((false, eSCENE_TYPE.LOBBY), (Screens.IsAnyPopupOpen, Screens.m_eCurScene));

        UICroudShop.Open(ECroudShop.BattleEnd);
        Press("Again");
        UntilFighting();
    }

    [Fact]
    public void Potions_and_scrolls_go_along_as_they_were_chosen_and_the_choice_is_kept()
    {
        Arrange(static player =>
        {
            foreach (int scroll in BattleSetupBuilder.Scrolls) player.AddItem(scroll, 1);
            Data.InitInventory(player.AllInventory());
        });
        Press("Battle items");
        // Fire is taken back, and then finds no place as the fourth
        foreach (string scroll in (string[])["Fire", "Power", "Fire", "Ice", "Healing", "Fire"])
            Press($"Scroll of {scroll}");
        foreach (string step in (string[])["-", "-", "+", "-"]) Press(step);
        See("48%");
        Press("OK");
        CommonUtil.LoadSettingFile(); // as after a crash

        Press("Scrolls");
        Press("Potions");
        AssertTaken(BattleSetupBuilder.Potion, BattleSetupBuilder.Scrolls[3], BattleSetupBuilder.Scrolls[1],
            BattleSetupBuilder.Scrolls[2]);
        Restart();
        Press("OK"); // the fee is given back
        GetReady();
        Press("Scrolls");
        AssertTaken(BattleSetupBuilder.Potion);

        void AssertTaken(params int[] items)
        {
            Press("Start");
            UntilFighting();
            Assert.Equal(items, Battle.Setup.Items.Select(static item => item.Key));
            Assert.Equal(0.48f, Battle.Setup.PotionHPRate);
        }
    }

    [Fact]
    public void The_deck_is_emptied_and_filled_by_the_servers_word()
    {
        var members = CroudRun.Deck!.listRorazSid.ToList();
        new DeckSlot(CroudRun.Deck!, 2).Open();
        Press("Take out");
        members[2] = 0;
        Until(static () => CroudRun.Deck!.Slots[2] is null, "the free place");
        Assert.Equal(members, CroudRun.Deck!.listRorazSid);
        Arrange(player => Assert.Equal(members, player.Read<global::Server.Decks>().Castle));

        Press("Empty");
        Press("Empty");
        Until(static () => CroudRun.Deck!.IsEmpty(), "the empty deck");
        Press("Start");
        See("Put a Roraz in the leader slot first.");
        Press("OK");
        new DeckSlot(CroudRun.Deck!, 0).Open();
        Press(static widget => widget.Node.GetInParents<UIPopupRorazEntry>() != null && widget.Get<RorazSlot>() != null, "a monster");
        Until(static () => !CroudRun.Deck!.IsEmptyLeader(), "the leader");
    }
}
