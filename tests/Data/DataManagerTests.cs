/*
 * Checks the store that keeps monsters, items, decks, stages and the opponent, above all that it
 * stays consistent when replies are invalid, repeated or in another order. The test class
 * registers itself as the current IDataScreen, so a test can choose the type of battle and whether
 * the player is at home. Monsters refer to the table rows that the constructor adds, and marks on
 * them tell which decks they are in. Many tests therefore send decks and monsters in turn and
 * compare the marks after each step.
 */
using Game;
using QZO.TBL;

namespace Tests;

public sealed class DataManagerTests : StoreTest, IDataScreen
{
    /// <summary>
    /// Until a test sets it, this has the enum's zero value, with which the store uses the
    /// adventure stage.
    /// </summary>
    public EBattleType CurrBattleType { get; set; }
    public bool IsAtHome { get; set; }

    public DataManagerTests()
    {
        // xUnit creates a new instance for each test, so every test registers its own screen, with
        // IsAtHome false at first.
        IDataScreen.Current = this;
        // Odd keys belong to set 1 and even ones to set 0, which the test of set effects relies
        // on. A monster with the id n gets the row 1000 + n.
        for (int key = 1001; key <= 1020; key++)
            AddRows<table_roraz.Data.Values>([new() { _key = key, _base_roraz = 100, _set_key = key % 2 }]);
    }

    /// <summary>Gives the player monsters with these ids.</summary>
    static void GiveMonsters(params int[] sids) =>
        Data.InitInventory(new()
        {
            roraz_list = [.. sids.Select(sid => new AccountInventoryRorazVO { sid = sid, roraz_key = 1000 + sid })],
        });

    /// <summary>
    /// This is evaluated anew at each use, so the same expression shows the marks before and after
    /// a change. Sorting makes it independent of the order of the inventory.
    /// </summary>
    static IEnumerable<long> MarkedMonsters =>
        Data.GetInvenRorazList().Where(roraz => roraz.m_bInsertDeck).Select(roraz => roraz.m_nSID).Order();

    [Fact]
    public void Invalid_entries_in_a_reply_do_not_corrupt_the_data()
    {
        AddRows<table_item.Data.Values>([new() { _key = 50, _item_type = 22 }]);
        // The reply mixes good entries with a wrongly typed field, an empty object, unknown goods,
        // repeated ids and keys without a table row. The decks also come before the monsters that
        // they name. One bad entry must not stop the reading of the rest.
        Reply<ResMissionList>("""
            {"resCurrentTime":"2026-03-01 12:00:00","resOneDayRemainTime":60000,"news":[1],"accountGoodsList":[{"goods_item_key":1,"goods_item_count":5},{},{"goods_item_key":99}],
             "resInvenDeckList":{"result":1,"deck_list":[{"sid":4,"deck_type":1,"roraz1_inven_sid":1,"roraz2_inven_sid":77},{"sid":5,"deck_type":7},{"sid":6,"deck_type":100}]},
             "resInvenAllList":{"result":1,"roraz_max":20,"roraz_list":[{"sid":1,"roraz_key":1001},{"sid":1,"roraz_key":1001},{"sid":2,"roraz_key":5},{"sid":3,"roraz_key":1003}],
               "item_list":[{"sid":8,"item_key":50,"item_type":30,"count":2},{"sid":9,"item_key":50,"item_type":30,"count":0},{"sid":8,"item_key":50,"item_type":30,"count":3},{"sid":7,"item_key":51,"item_type":30,"count":3}]}}
            """);
        Assert.Equal((5, 60), (Data.GetGoodsCount(EGoodsType.Coin), Data.DAY_REMAIN_TIME));
        // The repeated id 1 is kept once, and monster 2 is left out because key 5 has no row.
        Assert.Equal([3, 1], Data.GetInvenRorazList().Select(roraz => roraz.m_nSID));
        Assert.Equal([1], MarkedMonsters);
        // Item 8 comes twice, and the later count replaces the earlier one: 3, not 5. The entry
        // with a count of 0 adds nothing.
        Assert.Equal(3, Data.GetInvenItemVolume(EItemCategory.Item, 50));
        Assert.Equal((1, 1, 0, 1), (Data.GetDeckListCount(ERorazDeckType.Stage), Data.GetDeckListCount(ERorazDeckType.Attack),
            Data.GetDeckListCount(ERorazDeckType.Altar), Data.GetDeckListCount(ERorazDeckType.Croud)));

        // A successful result without lists means that they are empty, so monsters and decks are
        // removed. The failed result below must then change nothing: deck 4 is gone by now and may
        // not come back.
        Reply<ResMissionList>("""{"resInvenDeckList":{"result":1},"resInvenAllList":{"result":1},"accountGoodsList":[]}""");
        Assert.Empty(Data.GetInvenRorazList());
        Assert.Null(Data.GetCurrentDeck());
        Reply<ResMissionList>("""{"resInvenDeckList":{"result":-1,"deck_list":[{"sid":4,"deck_type":1}]}}""");
        Assert.Null(Data.GetDeck(4));
    }

    [Fact]
    public void Monsters_are_marked_while_they_are_in_a_deck()
    {
        Data.InitRorazDeck([Deck(4, 1, 1, 2), Deck(5, 11, 2, 3)]);
        GiveMonsters(1, 2, 3, 4);
        Assert.Equal([1, 2, 3], MarkedMonsters);

        // Monster 1 leaves its one deck and loses its mark, while 2 keeps it because deck 5 still
        // has it. 0 is an empty slot. Deck 99 is unknown, so it is ignored and does not mark
        // monster 1 again.
        Data.UpdateDeck(Deck(4, 1, 4, 0));
        Data.UpdateDeck(Deck(99, 1, 1, 1));
        Data.CheckInDeckRorazAll();
        Assert.Equal([2, 3, 4], MarkedMonsters);

        static AccountDeckVO Deck(long sid, int type, long first, long second)
        {
            var vo = new AccountDeckVO { sid = sid, deck_type = type, roraz1_inven_sid = first, roraz2_inven_sid = second };
            // This object does not come from a JSON reply, so the step after reading has to be
            // called by hand.
            vo.finishDeserialize();
            return vo;
        }
    }

    [Fact]
    public void Updating_the_croud_castle_deck_returns_the_changed_slots()
    {
        GiveMonsters(1, 2, 3);
        var deck = new AccountCrowdDeckVO { roraz1_crowd_sid = 1, roraz10_crowd_sid = 2 };
        deck.finishDeserialize();
        Assert.Empty(Data.UpdateCroudDeck(deck));

        // The update above returned nothing because no decks had been initialised. Even an empty
        // list is enough to make the next update count.
        Data.InitRorazDeck([]);
        // Slots are counted from 0, so roraz1 and roraz10 are 0 and 9. The same deck sent again
        // has no changed slots.
        Assert.Equal([0, 9], Data.UpdateCroudDeck(deck));
        Assert.Empty(Data.UpdateCroudDeck(deck));
        Assert.Equal([1, 2], MarkedMonsters);

        deck.roraz1_crowd_sid = 0;
        deck.roraz3_crowd_sid = 3;
        deck.finishDeserialize();
        Data.InitRorazDeck([]);
        // Slot 0 was emptied and slot 2 filled. Slot 9 is not returned, so the croud castle deck
        // must have outlasted the second InitRorazDeck.
        Assert.Equal([0, 2], Data.UpdateCroudDeck(deck));
        Assert.Equal([2, 3], MarkedMonsters);
    }

    [Fact]
    public void Territory_decks_mark_their_monsters_whichever_arrives_first()
    {
        AccountKingDeckVO Deck(int index, bool guard, long first, long second) =>
            new() { deck_index = index, use_deck = guard, roraz1_inven_sid = first, roraz2_inven_sid = second };
        // Gives one word per monster in the order of the ids: the index of its territory deck, or
        // -1 for none, and a "g" if that deck is on guard.
        string Marks() =>
            string.Join(' ',
                Data.GetInvenRorazList()
                    .OrderBy(roraz => roraz.m_nSID)
                    .Select(roraz => $"{roraz.m_nBrakkaDeckIndex}{(roraz.m_bInGuardDeck ? "g" : "")}"));

        GiveMonsters(1, 2, 3);
        Data.InitBrakkaDeck([Deck(6, true, 1, 2), Deck(7, false, 3, 0)]);
        Assert.Equal("6g 6g 7", Marks());
        Assert.Equal((true, false), (Data.IsCheckGuardian(2), Data.IsCheckGuardian(3)));
        // This replaces the monsters with new objects that carry no marks, so the store has to
        // mark them from the decks it remembers.
        GiveMonsters(1, 2, 3);
        Assert.Equal("6g 6g 7", Marks());
        // The deck keeps the id while the monster is away, and the new monster with the same id
        // takes over its place.
        Data.RemoveInvenRoraz(2);
        Data.AddInvenRoraz(new() { sid = 2, roraz_key = 1012 }); // raised to the next grade
        Assert.Equal("6g 6g 7", Marks());

        Data.UpdateBrakkaDeck(Deck(6, true, 1, 0), onlySkillOrder: false);
        // Deck 9 was not in the initial list, so it is ignored and monster 3 stays in deck 7.
        // Monster 2 has left deck 6 and shows -1.
        Data.UpdateBrakkaDeck(Deck(9, true, 3, 0), onlySkillOrder: false);
        Assert.Equal("6g -1 7", Marks());
        // A new list replaces all territory decks: deck 6 is gone, and monster 1 moves to deck 7
        // and loses its guard mark.
        Data.InitBrakkaDeck([Deck(7, false, 1, 0)]);
        Assert.Equal("7 -1 -1", Marks());
    }

    [Fact]
    public void A_new_count_makes_a_list_out_of_date_once()
    {
        // Two replies are prepared, one for each request expected below. The address must be set
        // before a changed count can send one.
        using var server = new ScriptedServer([.. Enumerable.Repeat(ScriptedServer.Reply("{}"), 2)]);
        WebAgent.url = server.Address;
        var net = NetManager.Instance;
        net.InitEventList = true;
        // The first count of 3 differs from what is stored and clears the flag. The second is the
        // same and must leave it set.
        Data.SetRefreshType(ERefreshType.EVENT, 3);
        Assert.False(net.InitEventList);
        net.InitEventList = true;
        Data.SetRefreshType(ERefreshType.EVENT, 3);
        Assert.True(net.InitEventList);

        Data.SetRefreshType(ERefreshType.DIC_RORAZ, 1); // will be requested in the lobby
        Data.SetRefreshType(ERefreshType.FRIEND, 1);
        Data.SetRefreshType(ERefreshType.FRIEND, 1);
        IsAtHome = true;
        // The count 1 was already noted away from home, so repeating it requests nothing. The 2 is
        // new and sends the request at once.
        Data.SetRefreshType(ERefreshType.DIC_RORAZ, 1);
        Data.SetRefreshType(ERefreshType.DIC_RORAZ, 2);
        WebAgentTests.StepUntil(() => server.Requests.Count == 2);
        // Sorting makes the result independent of which request arrives first.
        Assert.Equal(["friendList", "get_dictionary_list"],
            server.Requests.Select(request => request.Split('/', '.')[4]).Order());
    }

    // chapter 1 normal: 1, 2; chapter 2: 3; hard: 4; maniac: 5; altar: 6
    [Theory]
    [InlineData(1, 2, false)]
    [InlineData(2, 3, true)]
    [InlineData(4, 5, true)]
    [InlineData(5, 0, false)]
    [InlineData(6, 0, false)]
    public void A_cleared_stage_unlocks_the_next_one(int key, int next, bool last)
    {
        AddStages();
        Account.nSelectStageKey = key;
        // The flag is true where the next stage is in another chapter or difficulty, as after 2
        // and 4. It is false where the chapter goes on, as after 1, and where nothing follows, as
        // after 5 and 6.
        Assert.Equal((next, last), (Data.GetNextStageKey(), Data.IsLimitStage(key)));

        Account.SetClearAdventure(key);
        // Without a next stage the limit stays on the cleared stage, which is then not enabled.
        // The unknown key 99 must not move it.
        Assert.Equal(next == 0 ? key : next, Account.nLimitStageKey);
        Assert.Equal(next != 0, Data.GetLimitStageData()!.IsEnable);
        Account.SetClearAdventure(99);
        Assert.NotEqual(99, Account.nLimitStageKey);
    }

    [Fact]
    public void The_type_of_battle_determines_the_current_stage()
    {
        AddStages();
        Account.nSelectStageKey = 2;
        // Both stages are set at the same time, and the type of battle decides which counts; the
        // other one reads as 0. Stage 70 is not in the stage list, so its data must come from this
        // object.
        Account.cMahaStage = new() { nKey = 70 };
        Assert.Equal((2, 0, 2), (Data.AdventureStage, Data.MahaStage, Data.GetCurrStageData()?.nKey));
        CurrBattleType = EBattleType.MahaClan;
        Assert.Equal((0, 70, 70), (Data.AdventureStage, Data.MahaStage, Data.GetCurrStageData()?.nKey));
        CurrBattleType = EBattleType.Altar;
        Assert.Null(Data.GetCurrStageData());
    }

    [Theory]
    [InlineData("1/0", 2, "", 0, 2, 1)]
    [InlineData("0.5/1", 2, "0.5/0.9", 1, 2, 2)]
    [InlineData("1/1", 3, "", 0, 1, 1)]
    public void Events_multiply_the_rewards_of_a_stage(
        string chapter, int ofChapter, string stage, int ofStage, int coin, int exp)
    {
        AddRows<table_world.Data.Values>([new() { _key = 8, _type_1 = 1, _type_2 = 2, _type_3 = 1 }]);
        Data.InitStageList();
        // 23 is for a normal chapter, 24 for a hard one, and 25 for a normal stage
        Data.GetGameEvent()
            .AddEventList([Event(23, chapter, ofChapter), Event(24, "9/9", ofChapter), Event(25, stage, ofStage)]);
        int c = 7;
        int e = 7;
        // Stage 99 does not exist, so the values passed in must stay as they are.
        Data.GetGameEvent().GetAdventureReward(99, ref c, ref e);
        Assert.Equal((7, 7), (c, e));
        // The result is a factor that replaces the 7: 1 plus the ratios of all matching events,
        // without its fraction. In the second case coins get 1 + 0.5 + 0.5 = 2 and experience 1 +
        // 1 + 0.9 = 2.9, so 2. The event for hard chapters must not count, or its 9 would show.
        Data.GetGameEvent().GetAdventureReward(8, ref c, ref e);
        Assert.Equal((coin, exp), (c, e));

        static EventVO Event(int type, string ratios, int key) =>
            new() { event_type = type, date_always = true, event_value_string = ratios, event_value_int = key };
    }

    /// <summary>
    /// Adds six stages with the keys 1 to 6 in the order of the list. The tests of stages depend on
    /// this order, so a new stage belongs at the end.
    /// </summary>
    static void AddStages()
    {
        int key = 0;
        foreach (var (type, chapter) in (ReadOnlySpan<(EWorldType, int)>)[
            (EWorldType.Normal, 1), (EWorldType.Normal, 1), (EWorldType.Normal, 2), (EWorldType.Hard, 1),
            (EWorldType.Maniac, 1), (EWorldType.Altar, 1)])
        {
            AddRows<table_world.Data.Values>([new() { _key = ++key, _type_1 = (byte)type, _type_2 = (byte)chapter }]);
        }
        Data.InitStageList();
        Data.InitStageList(); // must not add them again
    }

    [Fact]
    public void An_opponent_has_a_deck_MP_and_set_effects()
    {
        AddRows<table_system_value.Data.Values>([new() { _key = 10, _value_1 = 100, _value_3 = 5 }]);
        // set 1 does not count in the adventure, and set 2 strengthens only the leader
        AddRows<table_setdeck.Data.Values>(
            new() { _key = 1, _deck_cd = 100, _ex_key = 2 }, new() { _key = 2, _deck_cd = 1, _use_cha = 1 },
            new() { _key = 3, _deck_cd = 9 });
        var user = new CUserAccount();
        for (int i = 0; i < 2; i++) // a new deck replaces the old one
            user.SetDeck([Monster(1001, 4), Monster(0, 3), Monster(1003, 2), Monster(5, 9), Monster(1005, 1)]);
        // The key 0 is an empty slot and keeps its place, so the slots of the others stay right.
        // The unknown key 5 is left out together with its skill order.
        Assert.Equal([1001, 0, 1003, 1005], user.listRoraz.Select(roraz => roraz.m_nKey));
        Assert.Equal([4, 3, 2, 1], user.listSkillOrder);

        Data.SetMatchPlayer(user, ERorazDeckType.Stage);
        // Null must not remove the opponent that was just set.
        Data.SetMatchPlayer(null, ERorazDeckType.Stage);
        Assert.Equal((user, 100, 5), (Data.GetMatchPlayer(), user.nMaxMP, user.nMPRecovery));
        Assert.Equal(["2: 0"], Effects());
        Data.SetBrakkaMatchPlayer(user);
        // Each text is the key of the effect and its slots. The three odd monsters stand in slots
        // 0, 2 and 3. None of them has the set key 2, but row 1 names row 2 in _ex_key.
        Assert.Equal(["1: 0 2 3", "2: 0"], Effects());

        user.SetDeck([Monster(1001, 0), Monster(1003, 0)]);
        Data.SetMatchPlayer(user, ERorazDeckType.Altar);
        Assert.Empty(Effects());

        IEnumerable<string> Effects() =>
            user.listSetDeckEffect.Select(effect => $"{effect.nTblKey}: {string.Join(' ', effect.listApplySlot)}");
        static AccountInventoryRorazVO Monster(int key, int order) =>
            new() { roraz_key = key, skill_order = order, sid = 7 };
    }

    [Fact]
    public void A_reset_keeps_the_account_and_the_stages()
    {
        AddStages();
        GiveMonsters(1);
        Data.InitAccount(new() { sid = 5, account_name = "Ana" });
        Data.AddMailbox(new());
        Data.InitArchiveRoraz([new() { dic_key = 1 }]);
        Data.Clear();
        Assert.Empty(Data.GetInvenRorazList());
        Assert.Empty(Data.GetMailList());
        Assert.Null(Data.FindArchiveRoraz(1));
        Assert.Equal((5, "Ana", 6), (Data.GetAccount().nSid, Account.strNickname, Data.GetStageList().Count));
    }

    [Fact]
    public void Base_monsters_and_items_are_cached()
    {
        Assert.Same(Data.GetBaseRoraz(1001), Data.GetBaseRoraz(1001));
        // A failed search must not be cached, or the row added next would never be found.
        Assert.Null(Data.GetBaseItem(50));
        AddRows<table_item.Data.Values>([new() { _key = 50 }]);
        Assert.NotNull(Data.GetBaseItem(50));
    }
}
