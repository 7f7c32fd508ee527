using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class GrowthTests : ServerTest
{
    const int Dewpop = 1041232, Block = 2300104, RedCard = 1150001, YellowCard = 1110011;
    const int ExpBooster = 6100001, BattleBooster = 6100005;

    readonly long stranger, leader, spare;

    public GrowthTests()
    {
        Join("Noor");
        long theirs = Deck(1).roraz1_inven_sid;
        Join("Mara");
        stranger = theirs;
        leader = Deck(1).roraz1_inven_sid;
        spare = NewMonster();
    }

    T Look<T>(Func<Player, T> look)
    {
        T seen = default!;
        Arrange(player => seen = look(player));
        return seen;
    }

    long NewMonster() => Look(player => player.AddMonster(Dewpop).sid);

    string Everything() =>
        Look(player =>
            Json.Write(player.AllInventory()) + player.Count(GOODS_TYPE_COIN) + " " + player.Count(GOODS_TYPE_KOLVA));

    void Refused<TEvent>(ReqBase<TEvent> request, eResult why = eResult.Failed) where TEvent : ResponseEvent, new()
    {
        string before = Everything();
        Assert.Equal(why, Result(request));
        Assert.Equal(before, Everything());
    }

    static ReqInvenReturnRoraz SendOff(params long[] sids) => new() { inven_roraz_sid_list = sids };
    static ReqInvenUpdateRorazOptionCard Equip(long sid, int slot, int card) =>
        new() { roraz_inven_sid = sid, option_index = slot, option_item_key = card };
    static ReqInvenReplayAwakeningRoraz Roll(long sid, params int[] steps) => new() { inven_roraz_sid = sid, awakening_list = steps };

    [Fact]
    public void Nothing_is_done_to_the_monster_of_another()
    {
        const eResult NotYours = eResult.NotExistRoraz;
        Refused(new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = stranger }, NotYours);
        Refused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = stranger, skill_gubun = 2 }, NotYours);
        Refused(new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = stranger }, NotYours);
        Refused(new ReqInvenToggleLockRoraz { inven_roraz_sid = stranger }, NotYours);
        Refused(Equip(stranger, 0, RedCard), NotYours);
        Refused(SendOff(spare, stranger), NotYours);
    }

    /// <summary>Most lines awaken five times, the others six.</summary>
    [Fact]
    public void Who_grows_one_creature_of_each_line_to_its_end_can_claim_every_page_of_the_book()
    {
        Arrange(static player => player.AddItem(CRorazData.SuperMango, table_dictionary.Data._list.Count));
        foreach (var page in table_dictionary.Data._list)
        {
            long young = Look(player => player.AddMonster(page.Members()[0]).sid);
            Ask(new ReqSuperMango { roraz_inven_sid = young });
            for (int reward = ReqDictionaryReceive.REWARD_INIT; reward <= ReqDictionaryReceive.REWARD_MAX_AWAKENING; reward++)
                Ask(new ReqDictionaryReceive { dic_key = page._key, reward_type = reward });
        }
    }

    [Fact]
    public void A_creature_that_was_grown_before_its_mark_was_in_reach_has_it_after_the_next_login()
    {
        Arrange(player =>
        {
            player.Monster(spare).awakening = table_roraz.Data.GetItem(Dewpop)!._max_grade;
            player.Edit<Book>().List.ForEach(static entry => entry.max_awakening = 0);
        });
        Login("id of Mara");
        Assert.Equal(1, Ask(new ReqDictionaryList()).data.dictionary_list.Count(static entry => entry.max_awakening == 1));
    }

    [Fact]
    public void A_step_that_lacks_its_last_material_takes_none_and_ends_at_the_top()
    {
        var raise = new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = spare };
        Arrange(player => player.AddItem(Block, 10));
        Refused(raise, eResult.NotExistItem);
        Refused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = spare, skill_gubun = 3 });
        Refused(new ReqSuperMango { roraz_inven_sid = spare }, eResult.NotExistItem);

        Arrange(player => player.AddItem(CRorazData.SuperMango, 2));
        var fed = Ask(new ReqSuperMango { roraz_inven_sid = spare }).data;
        Assert.Equal((1041235, 1), (fed.update_roraz.roraz_key, fed.use_item_list.Single().count));
        Refused(raise);
        Refused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = spare, skill_gubun = 2 });
        Refused(new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = spare });
        Refused(new ReqSuperMango { roraz_inven_sid = spare });
    }

    [Fact]
    public void A_mango_lowers_no_level_that_is_higher_than_any_now_sold()
    {
        const int Cinderowl = 1071131;
        long sid = Look(player =>
        {
            player.AddItem(CRorazData.SuperMango, 1);
            var monster = player.AddMonster(Cinderowl);
            monster.leader_skill_level = 7;
            return monster.sid;
        });
        Assert.Equal(7, Ask(new ReqSuperMango { roraz_inven_sid = sid }).data.update_roraz.leader_skill_level);
    }

    [Fact]
    public void A_lesson_is_free_once_for_its_own_creature_and_never_after_it()
    {
        ReqInvenUpgradeRorazSkill Lesson(long sid) => new() { inven_roraz_sid = sid, skill_gubun = 2, tutorial = true };
        Refused(Lesson(leader), eResult.NotExistItem);
        Arrange(player =>
        {
            player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_NEW_RENEW] = 5;
            // without lessons it has been raised already
            player.Monster(leader).roraz_key = SystemValues.LessonCreature;
        });
        Refused(Lesson(spare), eResult.NotExistItem);
        long coins = Owned(GOODS_TYPE_COIN);
        Assert.Equal(SystemValues.LessonTeam[0].Value,
            Ask(new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = leader, tutorial_flag = 1 }).data.rorazVo.roraz_key);
        Assert.Equal((2, coins), (Ask(Lesson(leader)).data.rorazVo.skill_level, Owned(GOODS_TYPE_COIN)));
        Refused(Lesson(leader), eResult.NotExistItem);
    }

    [Fact]
    public void The_fruit_and_the_booster_of_a_lesson_stay_in_the_bag()
    {
        Arrange(player =>
        {
            player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_NEW_RENEW] = (int)EGrowthLesson.Grade;
            player.AddItem(ExpBooster, 1);
        });
        var feeding = new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = leader, tutorial = true };
        var boosting = new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = 1 };
        Assert.Equal((3, 2), (Ask(feeding).data.use_item_list[0].count, Ask(boosting).data.use_item_list[0].count));
        Assert.Equal((2, 1), (Ask(feeding).data.use_item_list[0].count, Ask(boosting).data.use_item_list[0].count));
    }

    [Fact]
    public void The_roll_that_a_lesson_asks_for_brings_more_and_takes_nothing_away()
    {
        int best = TableManager.GetRoraz(SystemValues.LessonCreature)!._random_count;
        Arrange(player =>
        {
            player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_NEW_RENEW] = (int)EGrowthLesson.Awakening;
            player.Monster(leader).awakening = 1;
            Awakening.Set(player.Monster(leader), 1, best, best - 1, best);
        });
        var lesson = Roll(leader, 1);
        lesson.tutorial = true;
        var rolled = Ask(lesson).data.rorazVO;
        Assert.Equal((best, best, best),
            (rolled.awakening_point_att_1, rolled.awakening_point_def_1, rolled.awakening_point_hp_1));
    }

    [Fact]
    public void A_new_roll_counts_better_or_worse()
    {
        int most = TableManager.GetRoraz(Dewpop)!._random_count;
        Arrange(player =>
        {
            player.Monster(spare).awakening = 2;
            for (int step = 1; step <= 2; step++) Awakening.Set(player.Monster(spare), step, most, most, most);
            player.Set(GOODS_TYPE_KOLVA, 1000);
            player.AddItem(CRorazData.RewindPotion, 1);
        });
        int Points(int step) => Look(player => player.Monster(spare).Rolls()[step - 1].Points);
        List<int> rolled = [];
        for (int times = 0; times < 20; times++)
        {
            Ask(Roll(spare, 1));
            rolled.Add(Points(1));
        }
        Assert.Contains(rolled.Zip(rolled.Skip(1)), static pair => pair.Second < pair.First);
        Assert.Contains(rolled.Zip(rolled.Skip(1)), static pair => pair.Second > pair.First);
        Assert.Equal(3 * most, Points(2));

        Ask(new ReqInvenDownAwakeningRoraz { inven_roraz_sid = spare });
        Arrange(player => player.GainExp(spare, 1));
        Assert.InRange(Points(2), 0, 3 * most - 1);
    }

    [Fact]
    public void Each_step_of_a_new_roll_has_its_price_and_only_those_that_were_named_are_rolled()
    {
        const int Before = 999; // more than any roll brings
        Arrange(player =>
        {
            player.Monster(spare).awakening = 4;
            for (int step = 1; step <= 4; step++) Awakening.Set(player.Monster(spare), step, Before, Before, Before);
        });
        int price = new CRorazData(Dewpop, 0).AwakeningResetFee;
        Ask(Roll(spare, 1, 3, 4));
        Assert.Equal(100 - 3 * price, Owned(GOODS_TYPE_KOLVA));
        Assert.Equal([false, true, false, false],
            Look(player => player.Monster(spare).Rolls().Take(4).Select(static roll => roll.nHP == Before).ToList()));
    }

    [Fact]
    public void Only_steps_that_were_reached_are_rolled_again_or_undone()
    {
        Refused(new ReqInvenDownAwakeningRoraz { inven_roraz_sid = spare });
        Arrange(player => player.GainExp(spare, 150));
        var awake = Ask(new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = spare }).data.resInvenUpgrade;
        Assert.Equal((true, 1, 150), (awake.awakeningUpgrade, awake.rorazVo.awakening, awake.rorazVo.exp));
        foreach (int[] steps in (int[][])[[], [0], [2], [1, 1]]) Refused(Roll(spare, steps));
        Arrange(player => player.Set(GOODS_TYPE_KOLVA, 2));
        Refused(Roll(spare, 1), eResult.NotEnoughKolva);
    }

    [Fact]
    public void Experience_beyond_the_grade_waits_for_the_next_one()
    {
        var cost = Look(player => GrowthCost.OfGrade(Player.ToRorazData(player.Monster(spare)))!);
        Arrange(player =>
        {
            player.GainExp(spare, 100_000);
            player.Add(GOODS_TYPE_COIN, cost.nFee);
            foreach (var material in cost.listMaterial) player.AddItem(material.nItemKey, material.nVolume);
        });
        int before = Look(player => player.Monster(spare).awakening);
        int promised = Look(player => Player.ToRorazData(player.Monster(spare)).AtNextGrade().m_nAwakeningCount);
        var grown = Ask(new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = spare }).data.rorazVo;
        Assert.Equal((before + 1, 0), (grown.awakening, grown.exp));
        Assert.Equal(grown.awakening, promised);
    }

    [Fact]
    public void An_awakening_that_is_undone_comes_again_with_the_next_experience()
    {
        Arrange(player =>
        {
            player.AddItem(CRorazData.RewindPotion, 1);
            while (player.Monster(spare).awakening == 0) player.GainExp(spare, 50);
        });
        Assert.Equal(0, Ask(new ReqInvenDownAwakeningRoraz { inven_roraz_sid = spare }).data.rorazVO.awakening);
        Arrange(player => player.GainExp(spare, 1));
        Arrange(player => Assert.Equal(1, player.Monster(spare).awakening));
    }

    [Theory]
    [InlineData(1, ERorazRarity.Unique, 1)]
    [InlineData(3, ERorazRarity.Normal, 1)]
    [InlineData(4, ERorazRarity.Normal, 2)]
    [InlineData(5, ERorazRarity.Special, 3)]
    [InlineData(6, ERorazRarity.Normal, 4)]
    [InlineData(6, ERorazRarity.Special, 5)]
    public void A_new_roll_costs_by_the_highest_grade(int grade, ERorazRarity rarity, int kolva) =>
        Assert.Equal(kolva, new CRorazData { m_nMaxGrade = grade, m_eRarity = rarity }.AwakeningResetFee);

    [Theory]
    [InlineData(0, YellowCard)]
    [InlineData(-1, RedCard)]
    [InlineData(4, RedCard)]
    [InlineData(3, CRorazData.CardTweezers)]
    public void A_card_goes_only_where_it_fits(int slot, int card) => Refused(Equip(spare, slot, card));

    [Fact]
    public void The_last_slot_takes_every_colour_and_the_own_class_only() =>
        Assert.Equal([11, 12, 13, 14, 17], Enumerable.Range(0, 30).Where(type => new CRorazData(Dewpop, 0).Fits(3, type)));

    [Fact]
    public void One_card_is_worn_once_and_comes_off_only_with_tweezers()
    {
        Ask(Equip(spare, 0, RedCard));
        Refused(Equip(spare, 3, RedCard), eResult.NotExistItem);
        Refused(new ReqInvenRemoveRorazOptionCard { inven_roraz_sid = spare, option_index = 1 });
        Arrange(player => player.TakeItem(CRorazData.CardTweezers, 2));
        Refused(new ReqInvenRemoveRorazOptionCard { inven_roraz_sid = spare, option_index = 0 }, eResult.NotExistItem);
    }

    [Fact]
    public void All_are_sent_off_or_none()
    {
        var locked = NewMonster();
        var guard = NewMonster();
        var other = NewMonster();
        Ask(new ReqInvenToggleLockRoraz { inven_roraz_sid = locked });
        Arrange(player => player.Edit<GuardDecks>().List.Add(new() { roraz3_inven_sid = guard, use_deck = true }));
        foreach (long kept in (long[])[locked, guard]) Refused(SendOff(spare, kept));
        Refused(SendOff(spare, spare), eResult.NotExistRoraz);
        Refused(SendOff());

        Ask(Equip(spare, 0, RedCard));
        Arrange(player => player.AddItem(Block, 1));
        long coins = Owned(GOODS_TYPE_COIN);
        var gift = Ask(SendOff(spare, other)).data;
        Assert.Equal([(Block, 10), (RedCard, 1)], gift.item_list.Select(stack => (stack.item_key, stack.count)));
        Assert.Equal([(Block, 11), (RedCard, 1)], gift.use_item_list.Select(stack => (stack.item_key, stack.count)));
        Assert.Equal((400, coins + 400), (gift.coin, Goods(GOODS_TYPE_COIN)));
    }

    [Fact]
    public void Who_is_sent_off_leaves_every_deck_and_helps_no_friends()
    {
        var castle = NewMonster();
        var idle = NewMonster();
        Ask(new ReqInvenUpdateCrowdDeck { roraz1_crowd_sid = leader, roraz7_crowd_sid = castle });
        Arrange(player =>
        {
            player.Edit<GuardDecks>().List.Add(new() { roraz1_inven_sid = idle, roraz2_inven_sid = spare });
            player.Monsters.Representative = leader;
        });
        Ask(SendOff(leader, castle, idle));
        Arrange(player =>
        {
            Assert.Equal((0, 0), (player.Monsters.Representative, Deck(1).roraz1_inven_sid));
            Assert.Equal(spare, player.Edit<GuardDecks>().List[0].roraz2_inven_sid);
            var owned = player.Monsters.List.Select(static monster => monster.sid);
            Assert.Empty(player.DeckMembers().Except(owned).Except([0]));
        });
    }

    [Fact]
    public void A_booster_lasts_an_hour_and_counts_for_a_battle_that_began_in_it()
    {
        Refused(new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = -1 });
        Refused(new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = 2 }, eResult.NotExistItem);
        Refused(new ReqAccountUseBooster { use_item_key = CRorazData.CardTweezers, use_item_count = 1 });
        Ask(new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = 1 });
        Fight(3599);
        Assert.Equal((20, 10), (Earned(), Earned()));

        int Earned()
        {
            Arrange(static player => player.BeginBattle(EBattleType.Adventure, 0));
            Fight();
            return Look(static player => player.Boosted(10, GOODS_TYPE_BOOSTER_EXP));
        }
    }

    [Fact]
    public void Boosts_of_coins_and_experience_count_together_in_stages_and_clans_and_for_an_hour_each()
    {
        const int Stage = 10010101, Clan = 101;
        foreach (int booster in (int[])[ExpBooster, BattleBooster])
        {
            Arrange(player => player.AddItem(booster, 4 - player.CountOf(booster)));
            foreach (var (used, left) in ((int, int)[])[(1, 3), (2, 1)])
            {
                var use = Ask(new ReqAccountUseBooster { use_item_key = booster, use_item_count = used });
                Assert.Equal(left, use.data.use_item_list.Single().count);
            }
        }
        Fight(3 * 3600 - 60);

        Ask(new ReqAdventureStageStart { stage_key = Stage });
        Fight();
        var stage = Ask(new ReqAdventureStageFinish { stage_key = Stage, deck_sid = Deck(1).sid, win = true }).data;
        Ask(new ReqMahaStart { maha_key = Clan, ipjang_key = 1 });
        Fight();
        var clan = Ask(new ReqMahaFinish
        {
            maha_key = Clan, ipjang_key = 1, deck_sid = Deck(AccountDeckVO.DECK_TYPE_MAHA_1).sid, win = true,
        }).data;
        var plain = table_world.Data.GetItem(Stage)!;
        var plainClan = table_mahatribe.Data.GetItem(Clan)!;
        Assert.Equal((2 * plain._clear_coin, 2 * plain._clear_exp), (stage.receive_coin, stage.receive_exp));
        Assert.Equal((2 * plainClan._clear_coin_1, 2 * plainClan._clear_exp_1), (clan.receive_coin, clan.receive_exp));
    }

    [Fact]
    public void A_leader_who_gains_nothing_by_a_level_is_sold_none()
    {
        Assert.Equal(1, new CRorazData(Dewpop, 0).m_nMaxLeaderBuffLevel); // safe from poison, at any level
        Refused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = spare, skill_gubun = 1 });
        Refused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = leader, skill_gubun = 1 }, eResult.NotExistItem);
    }
}
