/*
 * Checks through server requests how an account's monsters grow, are equipped, awaken, are
 * released and earn boosted rewards. The constructor joins two accounts, and the second one sends
 * the requests of the tests. Tests prepare state with Arrange, look at it with Read, and send
 * requests with Ask where the reply matters or through AssertRefused where an error is expected.
 * AssertRefused compares a snapshot from before the request with one from after it, so a refusal
 * that still takes something fails the test.
 */
using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class GrowthTests : ServerTest
{
    /// <summary>
    /// Dewpop is a key of table_roraz, while the other constants in these two lines are item keys.
    /// </summary>
    const int Dewpop = 1041232, Block = 2300104, RedCard = 1150001, YellowCard = 1110011;
    const int ExpBooster = 6100001, BattleBooster = 6100005;

    // the skills that can be raised
    const int LeaderSkill = (int)ESkillKind.Leader, ActiveSkill = (int)ESkillKind.Active;

    /// <summary>
    /// othersMonster belongs to the first account. leader stands in the first slot of the second
    /// account's deck 1, and newMonster is added without being put into a deck by this class.
    /// </summary>
    readonly long othersMonster, leader, newMonster;

    public GrowthTests()
    {
        // The order matters: the first account's monster is read before the second Join, because
        // Deck(1) is read again after it to get the second account's leader.
        Join("Noor");
        long theirs = Deck(1).roraz1_inven_sid;
        Join("Mara");
        othersMonster = theirs;
        leader = Deck(1).roraz1_inven_sid;
        newMonster = NewMonster();
    }

    /// <summary>
    /// Carries a value out of the Arrange callback through a captured variable. It depends on the
    /// callback having run when Arrange returns, since otherwise the default value would come back.
    /// </summary>
    T Read<T>(Func<Player, T> read)
    {
        T result = default!;
        Arrange(player => result = read(player));
        return result;
    }

    /// <summary>
    /// Adds another Dewpop and returns its sid. Tests that need several monsters thus get equal
    /// ones.
    /// </summary>
    long NewMonster() => Read(player => player.AddMonster(Dewpop).sid);

    /// <summary>
    /// Joins the serialized inventory and two balances into one comparable string. The space keeps
    /// balances such as 1 and 23 apart from 12 and 3. Of the goods, only coins and kolva are
    /// counted here.
    /// </summary>
    string Snapshot() =>
        Read(player =>
            Json.Write(player.AllInventory()) + player.Count(GOODS_TYPE_COIN) + " " + player.Count(GOODS_TYPE_KOLVA));

    /// <summary>
    /// Expects exactly the given error and an unchanged snapshot. The expected code matters: Failed
    /// means the request itself is not allowed, while NotExistItem in these tests means that an
    /// item is missing.
    /// </summary>
    void AssertRefused<TEvent>(ReqBase<TEvent> request, eResult expected = eResult.Failed)
        where TEvent : ResponseEvent, new()
    {
        string before = Snapshot();
        Assert.Equal(expected, Result(request));
        Assert.Equal(before, Snapshot());
    }

    /// <summary>
    /// Called without arguments, it builds a request with an empty list, which the release test
    /// uses as a case of its own.
    /// </summary>
    static ReqInvenReturnRoraz ReleaseRequest(params long[] sids) => new() { inven_roraz_sid_list = sids };
    static ReqInvenUpdateRorazOptionCard EquipRequest(long sid, int slot, int card) =>
        new() { roraz_inven_sid = sid, option_index = slot, option_item_key = card };
    static ReqInvenReplayAwakeningRoraz RollRequest(long sid, params int[] steps) =>
        new() { inven_roraz_sid = sid, awakening_list = steps };

    [Fact]
    public void Requests_for_another_players_monster_are_refused()
    {
        const eResult NotYours = eResult.NotExistRoraz;
        AssertRefused(new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = othersMonster }, NotYours);
        AssertRefused(
            new ReqInvenUpgradeRorazSkill { inven_roraz_sid = othersMonster, skill_gubun = ActiveSkill }, NotYours);
        AssertRefused(new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = othersMonster }, NotYours);
        AssertRefused(new ReqInvenToggleLockRoraz { inven_roraz_sid = othersMonster }, NotYours);
        AssertRefused(EquipRequest(othersMonster, 0, RedCard), NotYours);
        // The own monster comes first in the list, so a server that released one by one before
        // checking the next would change the snapshot.
        AssertRefused(ReleaseRequest(newMonster, othersMonster), NotYours);
    }

    /// <summary>Most kinds awaken five times, the others six.</summary>
    [Fact]
    public void One_fully_grown_monster_of_each_kind_earns_every_reward_of_the_book()
    {
        // One mango for each page, because the loop fully grows one monster per page.
        Arrange(static player => player.AddItem(CRorazData.SuperMango, table_dictionary.Data._list.Count));
        foreach (var page in table_dictionary.Data._list)
        {
            // Any member may open the page, so the first one is taken and grown from there.
            long young = Read(player => player.AddMonster(page.Members()[0]).sid);
            Ask(new ReqSuperMango { roraz_inven_sid = young });
            // Both bounds are included, so the reward types are claimed in ascending order from
            // the initial one up to the one for the highest awakening. No assertion follows, so
            // the test relies on Ask to notice a refusal.
            for (int reward = ReqDictionaryReceive.REWARD_INIT; reward <= ReqDictionaryReceive.REWARD_MAX_AWAKENING; reward++)
                Ask(new ReqDictionaryReceive { dic_key = page._key, reward_type = reward });
        }
    }

    [Fact]
    public void An_awakening_that_the_book_has_missed_is_added_at_the_next_login()
    {
        Arrange(player =>
        {
            // Writing the field directly and then clearing the book creates the mismatch: the
            // monster is awakened to its maximum, but no entry says so.
            player.Monster(newMonster).awakening = table_roraz.Data.GetItem(Dewpop)!._max_grade;
            player.Edit<Book>().List.ForEach(static entry => entry.max_awakening = 0);
        });
        // The login is what repairs the book. Exactly one entry may be marked afterwards, as only
        // one monster was raised.
        Login("id of Mara");
        Assert.Equal(1,
            Ask(new ReqDictionaryList()).data.dictionary_list.Count(static entry => entry.max_awakening == 1));
    }

    [Fact]
    public void An_upgrade_without_all_materials_takes_none_and_nothing_goes_beyond_the_maximum()
    {
        var raise = new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = newMonster };
        // Ten blocks alone do not cover the price. They are there so that the snapshot would show
        // them gone if the server took materials before finding that others are missing.
        Arrange(player => player.AddItem(Block, 10));
        AssertRefused(raise, eResult.NotExistItem);
        // A value that is neither LeaderSkill nor ActiveSkill, so the refusal is Failed and not a
        // missing item.
        const int UnknownSkill = 3;
        AssertRefused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = newMonster, skill_gubun = UnknownSkill });
        AssertRefused(new ReqSuperMango { roraz_inven_sid = newMonster }, eResult.NotExistItem);

        // Two mangos, so that one is left for the last refusal below. With none left, that request
        // would be refused with NotExistItem and would not test the maximum.
        Arrange(player => player.AddItem(CRorazData.SuperMango, 2));
        var fed = Ask(new ReqSuperMango { roraz_inven_sid = newMonster }).data;
        // The key moves from 1041232 to 1041235 in one step, and of the two mangos one remains: 2
        // - 1 = 1.
        Assert.Equal((1041235, 1), (fed.update_roraz.roraz_key, fed.use_item_list.Single().count));
        // From here each refusal is Failed, not NotExistItem: the monster is fully grown, and
        // materials no longer decide.
        AssertRefused(raise);
        AssertRefused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = newMonster, skill_gubun = ActiveSkill });
        AssertRefused(new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = newMonster });
        AssertRefused(new ReqSuperMango { roraz_inven_sid = newMonster });
    }

    [Fact]
    public void A_mango_does_not_lower_a_level_above_the_current_maximum()
    {
        const int Cinderowl = 1071131;
        long sid = Read(player =>
        {
            player.AddItem(CRorazData.SuperMango, 1);
            var monster = player.AddMonster(Cinderowl);
            // Set directly on the stored monster, past what the skill can reach by growing. A
            // mango that simply wrote the maximum would lower the 7.
            monster.leader_skill_level = 7;
            return monster.sid;
        });
        Assert.Equal(7, Ask(new ReqSuperMango { roraz_inven_sid = sid }).data.update_roraz.leader_skill_level);
    }

    [Fact]
    public void A_lesson_is_free_once_and_only_for_its_own_monster()
    {
        // The tutorial flag is only the client's claim. The cases below show that the server
        // grants the free upgrade by its own record of the lesson and by the monster.
        ReqInvenUpgradeRorazSkill Lesson(long sid) =>
            new() { inven_roraz_sid = sid, skill_gubun = ActiveSkill, tutorial = true };
        // Without the recorded lesson progress the flag has no effect: the normal price applies,
        // and its materials are missing.
        AssertRefused(Lesson(leader), eResult.NotExistItem);
        Arrange(player =>
        {
            // Both settings are needed for the free upgrades: the recorded progress, and a leader
            // whose key is the creature of the lesson.
            player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_NEW_RENEW] = 5;
            // an account without lessons starts with a higher grade
            player.Monster(leader).roraz_key = SystemValues.LessonCreature;
        });
        // The lesson is now open, but this monster is not the one it is about, so it has to pay.
        AssertRefused(Lesson(newMonster), eResult.NotExistItem);
        // Read before both free upgrades, so the comparison below covers the grade and the skill
        // together.
        long coins = Owned(GOODS_TYPE_COIN);
        Assert.Equal(SystemValues.LessonTeam[0].Value,
            Ask(new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = leader, tutorial_flag = 1 }).data.rorazVo.roraz_key);
        // Tuple elements are evaluated from left to right, so the coins are read after the
        // upgrade. The skill goes from 1 to 2 and the balance stays the same.
        Assert.Equal((2, coins), (Ask(Lesson(leader)).data.rorazVo.skill_level, Owned(GOODS_TYPE_COIN)));
        // The same request a second time must be paid for, which shows that the free use is
        // remembered.
        AssertRefused(Lesson(leader), eResult.NotExistItem);
    }

    [Fact]
    public void The_fruit_and_the_booster_of_a_lesson_are_free()
    {
        Arrange(player =>
        {
            player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_NEW_RENEW] = (int)EGrowthLesson.Grade;
            // Makes two boosters together with the one the account already has, enough for a free
            // use and a paid one.
            player.AddItem(ExpBooster, 1);
        });
        var feeding = new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = leader, tutorial = true };
        var boosting = new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = 1 };
        // The counts are what is left in stock. The free uses leave 3 fruits and 2 boosters.
        Assert.Equal((3, 2), (Ask(feeding).data.use_item_list[0].count, Ask(boosting).data.use_item_list[0].count));
        // The same two requests again, still with the tutorial flag on the feeding, now cost one
        // each: 3 becomes 2 and 2 becomes 1.
        Assert.Equal((2, 1), (Ask(feeding).data.use_item_list[0].count, Ask(boosting).data.use_item_list[0].count));
    }

    [Fact]
    public void Rolling_again_in_a_lesson_never_lowers_a_bonus()
    {
        // The highest value a single bonus can have, used for the start values and for the
        // expected result.
        int best = TableManager.GetRoraz(SystemValues.LessonCreature)!._random_count;
        Arrange(player =>
        {
            player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_NEW_RENEW] = (int)EGrowthLesson.Awakening;
            player.Monster(leader).awakening = 1;
            // Two bonuses start at the maximum and one is a point below it. The first two would
            // reveal a roll that lowers them, and the third must rise from best - 1 to best.
            Awakening.Set(player.Monster(leader), 1, best, best - 1, best);
        });
        var lesson = RollRequest(leader, 1);
        lesson.tutorial = true;
        var rolled = Ask(lesson).data.rorazVO;
        Assert.Equal((best, best, best),
            (rolled.awakening_point_att_1, rolled.awakening_point_def_1, rolled.awakening_point_hp_1));
    }

    [Fact]
    public void New_awakening_bonuses_can_be_better_or_worse()
    {
        int max = TableManager.GetRoraz(Dewpop)!._random_count;
        Arrange(player =>
        {
            player.Monster(newMonster).awakening = 2;
            // Both steps start with three bonuses at their maximum, which adds up to 3 * max
            // points per step. Any change to a step can therefore only be a loss at first.
            for (int step = 1; step <= 2; step++) Awakening.Set(player.Monster(newMonster), step, max, max, max);
            player.Set(GOODS_TYPE_KOLVA, 1000);
            player.AddItem(CRorazData.RewindPotion, 1);
        });
        // Steps count from 1, but the list of rolls from 0.
        int Points(int step) => Read(player => player.Monster(newMonster).Rolls()[step - 1].Points);
        List<int> rolled = [];
        for (int times = 0; times < 20; times++)
        {
            Ask(RollRequest(newMonster, 1));
            rolled.Add(Points(1));
        }
        // Pairs each result with the next one. Results of 5, 9, 4 give the pairs (5, 9) and (9,
        // 4), one rise and one fall. Twenty rolls give 19 such pairs, and both directions must
        // occur among them.
        Assert.Contains(rolled.Zip(rolled.Skip(1)), static pair => pair.Second < pair.First);
        Assert.Contains(rolled.Zip(rolled.Skip(1)), static pair => pair.Second > pair.First);
        // Step 2 was not named in the requests, so it must still have its full points after all
        // the rolls.
        Assert.Equal(3 * max, Points(2));

        // Takes back the second awakening, and the next experience brings it again with new
        // bonuses. The upper bound of 3 * max - 1 excludes the old full value, so the old bonuses
        // must not return.
        Ask(new ReqInvenDownAwakeningRoraz { inven_roraz_sid = newMonster });
        Arrange(player => player.GainExp(newMonster, 1));
        Assert.InRange(Points(2), 0, 3 * max - 1);
    }

    [Fact]
    public void Only_the_chosen_awakening_steps_are_rolled_again_and_each_has_its_price()
    {
        const int Before = 999; // more than any roll can give
        Arrange(player =>
        {
            player.Monster(newMonster).awakening = 4;
            for (int step = 1; step <= 4; step++)
                Awakening.Set(player.Monster(newMonster), step, Before, Before, Before);
        });
        // The price of one step. It belongs to the kind of monster, so it can be calculated
        // without the stored one.
        int price = new CRorazData(Dewpop, 0).AwakeningResetPrice;
        Ask(RollRequest(newMonster, 1, 3, 4));
        // Three steps are paid from the 100 kolva the account starts with; a price per request
        // would leave more.
        Assert.Equal(100 - 3 * price, Owned(GOODS_TYPE_KOLVA));
        // Position 0 is step 1, so the single true stands for step 2, the one left out of the
        // request. The other three have lost the marker value.
        Assert.Equal([false, true, false, false],
            Read(player =>
                player.Monster(newMonster).Rolls().Take(4).Select(static roll => roll.nHP == Before).ToList()));
    }

    [Fact]
    public void Only_awakening_steps_that_were_reached_can_be_rolled_again_or_taken_back()
    {
        // The monster has not awakened yet, so there is nothing to take back. The answer is Failed
        // although it has no rewind potion either.
        AssertRefused(new ReqInvenDownAwakeningRoraz { inven_roraz_sid = newMonster });
        Arrange(player => player.GainExp(newMonster, 150));
        var awake = Ask(new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = newMonster }).data.resInvenUpgrade;
        Assert.Equal((true, 1, 150), (awake.awakeningUpgrade, awake.rorazVo.awakening, awake.rorazVo.exp));
        // With one awakening, only [1] is valid. Refused are an empty list, a step below the
        // first, a step not yet reached, and the same step twice.
        foreach (int[] steps in (int[][])[[], [0], [2], [1, 1]]) AssertRefused(RollRequest(newMonster, steps));
        // Two kolva are less than one step costs for this monster, so a valid step now fails for
        // the price alone.
        Arrange(player => player.Set(GOODS_TYPE_KOLVA, 2));
        AssertRefused(RollRequest(newMonster, 1), eResult.NotEnoughKolva);
    }

    [Fact]
    public void Experience_beyond_the_grade_is_kept_for_the_next_one()
    {
        var cost = Read(player => GrowthCost.OfGrade(Player.ToRorazData(player.Monster(newMonster)))!);
        Arrange(player =>
        {
            // Far more experience than the grade can use. The rest has to show up after the
            // upgrade.
            player.GainExp(newMonster, 100_000);
            // Hands over exactly the calculated price, so the upgrade also confirms that
            // GrowthCost asks for enough.
            player.Add(GOODS_TYPE_COIN, cost.nFee);
            foreach (var material in cost.listMaterial) player.AddItem(material.nItemKey, material.nVolume);
        });
        // Both values are read after the experience was gained and before the grade changes,
        // because the upgrade alters the monster they come from.
        int before = Read(player => player.Monster(newMonster).awakening);
        int promised = Read(player => Player.ToRorazData(player.Monster(newMonster)).AtNextGrade().m_nAwakeningCount);
        var grown = Ask(new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = newMonster }).data.rorazVo;
        // The surplus turns into one more awakening at the new grade, with no experience left
        // over.
        Assert.Equal((before + 1, 0), (grown.awakening, grown.exp));
        // The preview calculated by AtNextGrade must agree with what the server really does.
        Assert.Equal(grown.awakening, promised);
    }

    [Fact]
    public void An_awakening_that_is_taken_back_happens_again_with_the_next_experience()
    {
        Arrange(player =>
        {
            // Feeds in portions of 50 and stops at the first awakening, so the test needs no
            // knowledge of the threshold and takes back just that one.
            player.AddItem(CRorazData.RewindPotion, 1);
            while (player.Monster(newMonster).awakening == 0) player.GainExp(newMonster, 50);
        });
        Assert.Equal(0, Ask(new ReqInvenDownAwakeningRoraz { inven_roraz_sid = newMonster }).data.rorazVO.awakening);
        // A single point is enough, so taking the awakening back must not cost the experience that
        // led to it.
        Arrange(player => player.GainExp(newMonster, 1));
        Arrange(player => Assert.Equal(1, player.Monster(newMonster).awakening));
    }

    /// <summary>
    /// Rarity counts besides the grade: at grade 6 a Normal costs 4 and a Special 5. At grade 1
    /// even a Unique costs only 1.
    /// </summary>
    [Theory]
    [InlineData(1, ERorazRarity.Unique, 1)]
    [InlineData(3, ERorazRarity.Normal, 1)]
    [InlineData(4, ERorazRarity.Normal, 2)]
    [InlineData(5, ERorazRarity.Special, 3)]
    [InlineData(6, ERorazRarity.Normal, 4)]
    [InlineData(6, ERorazRarity.Special, 5)]
    public void The_price_of_rolling_again_depends_on_the_highest_grade(int grade, ERorazRarity rarity, int kolva) =>
        Assert.Equal(kolva, new CRorazData { m_nMaxGrade = grade, m_eRarity = rarity }.AwakeningResetPrice);

    /// <summary>
    /// Slots run from 0 to 3, so -1 and 4 lie just outside. Slot 0 takes a red card but not a
    /// yellow one.
    /// </summary>
    [Theory]
    [InlineData(0, YellowCard)]
    [InlineData(-1, RedCard)]
    [InlineData(4, RedCard)]
    [InlineData(3, CRorazData.CardTweezers)] // not a card
    public void A_card_that_does_not_fit_into_the_slot_is_refused(int slot, int card) =>
        AssertRefused(EquipRequest(newMonster, slot, card));

    /// <summary>
    /// Tries the card types 0 to 29 on slot 3. Only the five listed ones may fit, so 15 and 16,
    /// which lie between them, are refused.
    /// </summary>
    [Fact]
    public void The_last_card_slot_takes_every_colour_but_only_the_monsters_own_class() =>
        // red, yellow, blue, special, and for shooters like Dewpop
        Assert.Equal([11, 12, 13, 14, 17], Enumerable.Range(0, 30).Where(type => new CRorazData(Dewpop, 0).Fits(3, type)));

    [Fact]
    public void An_option_card_can_be_used_once_and_removed_only_with_tweezers()
    {
        Ask(EquipRequest(newMonster, 0, RedCard));
        // The only red card is already in slot 0. Slot 3 would take a red one, so the refusal
        // comes from the missing card and not from the colour.
        AssertRefused(EquipRequest(newMonster, 3, RedCard), eResult.NotExistItem);
        // Slot 1 is empty. This is Failed, unlike the missing tweezers below.
        AssertRefused(new ReqInvenRemoveRorazOptionCard { inven_roraz_sid = newMonster, option_index = 1 });
        Arrange(player => player.TakeItem(CRorazData.CardTweezers, 2));
        AssertRefused(new ReqInvenRemoveRorazOptionCard { inven_roraz_sid = newMonster, option_index = 0 },
            eResult.NotExistItem);
    }

    [Fact]
    public void All_monsters_are_released_or_none()
    {
        var locked = NewMonster();
        var guard = NewMonster();
        var other = NewMonster();
        Ask(new ReqInvenToggleLockRoraz { inven_roraz_sid = locked });
        // use_deck decides here: a guard in a deck that is in use cannot be released, while one in
        // an idle deck can, as the next test shows.
        Arrange(player => player.Edit<GuardDecks>().List.Add(new() { roraz3_inven_sid = guard, use_deck = true }));
        // The free monster is named first, so releasing it before noticing the kept one would
        // change the snapshot.
        foreach (long kept in (long[])[locked, guard]) AssertRefused(ReleaseRequest(newMonster, kept));
        // A monster named twice must not pay out twice; the second mention counts as a monster
        // that does not exist.
        AssertRefused(ReleaseRequest(newMonster, newMonster), eResult.NotExistRoraz);
        AssertRefused(ReleaseRequest());

        // The card must come back when its monster is released, and the one block in stock makes
        // the amount gained differ from the new total.
        Ask(EquipRequest(newMonster, 0, RedCard));
        Arrange(player => player.AddItem(Block, 1));
        long coins = Owned(GOODS_TYPE_COIN);
        var reply = Ask(ReleaseRequest(newMonster, other)).data;
        // item_list holds what was gained, 10 blocks for the two monsters and the card.
        Assert.Equal([(Block, 10), (RedCard, 1)], reply.item_list.Select(stack => (stack.item_key, stack.count)));
        // use_item_list holds the new stock: 1 + 10 = 11 blocks, and the card that had left the
        // stock when it was equipped.
        Assert.Equal([(Block, 11), (RedCard, 1)], reply.use_item_list.Select(stack => (stack.item_key, stack.count)));
        Assert.Equal((400, coins + 400), (reply.coin, Goods(GOODS_TYPE_COIN)));
    }

    [Fact]
    public void A_released_monster_is_removed_from_every_deck_and_as_representative()
    {
        var castle = NewMonster();
        var idle = NewMonster();
        // The released monsters are spread over several decks: the leader is in deck 1 and the
        // crowd deck, castle in the crowd deck, and idle in a guard deck that is not in use.
        Ask(new ReqInvenUpdateCrowdDeck { roraz1_crowd_sid = leader, roraz7_crowd_sid = castle });
        Arrange(player =>
        {
            player.Edit<GuardDecks>().List.Add(new() { roraz1_inven_sid = idle, roraz2_inven_sid = newMonster });
            player.Monsters.Representative = leader;
        });
        Ask(ReleaseRequest(leader, castle, idle));
        Arrange(player =>
        {
            Assert.Equal((0, 0), (player.Monsters.Representative, Deck(1).roraz1_inven_sid));
            // Its neighbour in the same guard deck stays, so only the released monster's slot is
            // cleared.
            Assert.Equal(newMonster, player.Edit<GuardDecks>().List[0].roraz2_inven_sid);
            var owned = player.Monsters.List.Select(static monster => monster.sid);
            // Removes the owned monsters and 0, the mark of an empty slot, from all deck members.
            // Anything left would be a deck that still names a released monster.
            Assert.Empty(player.DeckMembers().Except(owned).Except([0]));
        });
    }

    [Fact]
    public void A_booster_lasts_an_hour_and_counts_for_a_battle_that_began_during_it()
    {
        // A negative count must not add boosters. It is Failed, whereas asking for 2 with only 1
        // in stock is a missing item.
        AssertRefused(new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = -1 });
        AssertRefused(
            new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = 2 }, eResult.NotExistItem);
        AssertRefused(new ReqAccountUseBooster { use_item_key = CRorazData.CardTweezers, use_item_count = 1 });
        Ask(new ReqAccountUseBooster { use_item_key = ExpBooster, use_item_count = 1 });
        // One second short of the hour, so the first battle begins with the booster and ends
        // without it.
        PassTime(3599);
        // The calls run from left to right. The first battle doubles 10 to 20, and the second
        // begins after the hour and gets the plain 10.
        Assert.Equal((20, 10), (Earned(), Earned()));

        // The battle begins before the time passes, since its start and not its end decides about
        // the booster.
        int Earned()
        {
            Arrange(static player => player.BeginBattle(EBattleType.Adventure, 0));
            PassTime();
            return Read(static player => player.Boosted(10, GOODS_TYPE_BOOSTER_EXP));
        }
    }

    [Fact]
    public void Boosts_of_coins_and_experience_combine_in_stages_and_clans_and_last_an_hour_each()
    {
        const int Stage = 10010101, Clan = 101;
        foreach (int booster in (int[])[ExpBooster, BattleBooster])
        {
            // Fills the stock up to four whatever the account starts with, so that using 1 leaves
            // 3 and using 2 more leaves 1.
            Arrange(player => player.AddItem(booster, 4 - player.CountItem(booster)));
            foreach (var (used, left) in ((int, int)[])[(1, 3), (2, 1)])
            {
                var use = Ask(new ReqAccountUseBooster { use_item_key = booster, use_item_count = used });
                Assert.Equal(left, use.data.use_item_list.Single().count);
            }
        }
        // Three boosters of an hour each last 10800 seconds. This stops 60 seconds before the end,
        // so both battles must start within that last minute, and hours that did not add up would
        // show.
        PassTime(3 * 3600 - 60);

        Ask(new ReqAdventureStageStart { stage_key = Stage });
        PassTime();
        var stage = Ask(new ReqAdventureStageFinish { stage_key = Stage, deck_sid = Deck(1).sid, win = true }).data;
        Ask(new ReqMahaStart { maha_key = Clan, ipjang_key = 1 });
        PassTime();
        var clan = Ask(new ReqMahaFinish
        {
            maha_key = Clan, ipjang_key = 1, deck_sid = Deck(AccountDeckVO.DECK_TYPE_MAHA_1).sid, win = true,
        }).data;
        var stageRow = table_world.Data.GetItem(Stage)!;
        var clanRow = table_mahatribe.Data.GetItem(Clan)!;
        // With both boosters running, coins and experience are each exactly twice the table's
        // value, not more.
        Assert.Equal((2 * stageRow._clear_coin, 2 * stageRow._clear_exp), (stage.receive_coin, stage.receive_exp));
        Assert.Equal((2 * clanRow._clear_coin_1, 2 * clanRow._clear_exp_1), (clan.receive_coin, clan.receive_exp));
    }

    [Fact]
    public void A_leader_skill_that_does_not_improve_cannot_be_raised()
    {
        // it protects from poison, the same at any level
        Assert.Equal(1, new CRorazData(Dewpop, 0).m_nMaxLeaderBuffLevel);
        // This skill is already at its maximum of 1, so it is Failed. The leader's skill can still
        // rise and only lacks the material, which shows that the two cases are told apart.
        AssertRefused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = newMonster, skill_gubun = LeaderSkill });
        AssertRefused(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = leader, skill_gubun = LeaderSkill },
            eResult.NotExistItem);
    }
}
