/*
 * Raises, equips, releases and swaps monsters through the game's own screens, and checks what is
 * shown as well as the data behind it. A journey prepares the account with `EditAccount` or
 * `OnServer` where it needs to, opens a page, presses buttons by their captions and waits for
 * messages; `AssertSameAsServer` then compares the game's state with the server's. The properties
 * at the top look up live state at each use, so a value needed after a change is copied to a local
 * first. `MonsterTextTests` instead checks the layout of the monster page in two languages.
 */
using System.Numerics;
using Engine;
using Game;
using Server;
using Workbench;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

public sealed class GrowthJourney : InTheLobby
{
    /// <summary>
    /// Item keys of the attack cards of +15% and +3%. Only the weak one is added by the card
    /// journey; the account has to own the strong one already.
    /// </summary>
    const int Might = 1150001, WeakMight = 1110001;

    /// <summary>
    /// Looked up at each use: after a swap this is another monster, and after a release the slot is
    /// empty. Journeys that follow one monster through such a change keep it in a local.
    /// </summary>
    static CRorazData SecondMember => Deck.Slots[1]!;
    static CRorazData Unused => Data.GetInvenRorazList().First(static roraz => !roraz.m_bInsertDeck);
    static ModelView View => Stage.Find<UIPopupRorazInfo>()!.Node.GetInChildren<ModelView>()!;

    static int Owned(int key) => Data.GetInvenItemVolume(Data.GetBaseItem(key)!.eCategory, key);

    void GiveMaterials(GrowthCost cost) =>
        EditAccount(server =>
            cost.listMaterial.ForEach(material => server.AddItem(material.nItemKey, material.nVolume)));

    void OpenSecondMember()
    {
        OpenFirstStage();
        PressSlot(1);
    }

    void LongPress(CRorazData roraz)
    {
        RunFor(0.3f);
        var tiles = Stage.Find<UIPopupRorazEntry>()!.Node.GetAllInChildren<RorazSlot>();
        // The picker's tiles must stand in this order: deck members first, then the rest of the
        // inventory, as `Union` drops repeats. With four members, the first unused monster has
        // index 4, the fifth tile. A monster in neither list gives -1, and `ElementAt` throws.
        int index = Deck.Members.Union(Data.GetInvenRorazList()).ToList().IndexOf(roraz);
        var position = tiles.ElementAt(index).Node.Position.AsVector2();
        Pointer.Report(position, true);
        RunFor(1.2f);
        Pointer.Report(position, false);
    }

    [Fact]
    public void A_starter_reaches_its_next_grade_and_keeps_its_slot_and_its_awakening()
    {
        OpenSecondMember();
        Press("Raise");
        Press("Awaken");
        Press("Feed it");
        CloseMessage("Awakened!");
        Press("Upgrade");
        See("0/10");
        Press("Upgrade");
        CloseMessage("You're missing materials");

        GiveMaterials(GrowthCost.OfGrade(SecondMember)!);
        // Both are taken before the upgrade, because it changes `SecondMember`. The expected
        // values come from the game's own forecast and are compared with the result of the real
        // upgrade.
        var before = SecondMember.Snapshot();
        var expected = SecondMember.AtNextGrade().Snapshot();
        var coins = Data.GetGoodsCount(EGoodsType.Coin);
        See("10/10");
        Press("Upgrade");
        See("Upgraded!");
        See($"{expected.cStat.nHP:N0} (+{expected.cStat.nHP - before.cStat.nHP})");
        Back();
        // The awakening count of 1 comes from the step at the start and has to survive the
        // upgrade; 1500 is the fee.
        Assert.Equal((3, 1, expected, coins - 1500),
            (SecondMember.m_nGrade, SecondMember.m_nAwakeningCount, SecondMember.Snapshot(),
                Data.GetGoodsCount(EGoodsType.Coin)));
        Assert.Equal(expected.strModel, View.Model!.Name);
        AssertSameAsServer();

        Press("Take out"); // the page still knows the slot from which it was opened
        Until(() => Deck.Slots[1] is null, "the slot to be empty");
        AssertSameAsServer();
    }

    /// <summary>
    /// Assumes that every stage is won once, and the best one for each material a few times more, with average drops.
    /// </summary>
    [Fact]
    public void Two_chapters_pay_for_the_next_grade_of_all_young_starters()
    {
        const int MoreWins = 4;
        var stages = RealTables.Design["table_world"].Rows.Take(20).ToList();
        var costs = Deck.Members.Where(static roraz => roraz.m_nGrade == 2)
            .Select(static roraz => GrowthCost.OfGrade(roraz)!).ToList();
        // Makes sure that there is something to check, since `Assert.All` passes on an empty list.
        Assert.Equal(3, costs.Count);
        Assert.InRange(costs.Sum(static cost => cost.nFee), 1, stages.Sum(static row => row.Int("clear_coin")));
        Assert.All(costs.SelectMany(static cost => cost.listMaterial), material =>
        {
            // Average yield of one win, for each stage. If these add up to 12 and the best stage
            // gives 2, the limit is 12 + 4 × 2 = 20.
            var drops = stages.ConvertAll(stage =>
                AverageAmount(
                    RealTables.Design["table_reward"].Find(stage.Int("clear_reward_key"))!, material.nItemKey));
            Assert.InRange(material.nVolume, 1, drops.Sum() + MoreWins * drops.Max());
        });

        // Chances are in ten-thousandths: an amount of 2 with 2500 adds 2 × 2500 / 10000 = 0.5. An
        // item in several of the ten places is added up, and a reward without it gives 0.
        static double AverageAmount(global::Content.Row reward, int item) => Enumerable.Range(1, 10)
            .Where(index => reward.Int($"item_key_{index}") == item)
            .Sum(index => reward.Int($"item_value_{index}") * reward.Int($"item_probable_{index}") / 10000.0);
    }

    [Fact]
    public void A_skill_levels_up_once_its_fee_can_be_paid()
    {
        var cost = GrowthCost.OfSkill(SecondMember, ESkillKind.Active)!;
        GiveMaterials(cost);
        // One coin short, to try the exact limit: the first attempt fails, and the single coin
        // added later is enough.
        EditAccount(server => server.Set(GOODS_TYPE_COIN, cost.nFee - 1));
        OpenSecondMember();
        Press("Skills");
        Press("Skill");
        Press("Level up");
        See(TableManager.GetString(CommonUtil.GetLackGoodsStringID(EGoodsType.Coin)));
        Back();
        EditAccount(static server => server.Add(GOODS_TYPE_COIN, 1));
        Press("Skill");
        Press("Level up");
        See($"Lv.2 {SecondMember.m_strSkillName}");
        Press("Lock");
        Until(static () => SecondMember.m_bLocked, "the lock");
        RunFor(0.2f);
        Assert.True(CanPress("Skill"), "ready for the next level");
        // Coins and blocks are used up to the last one, and the leader skill stays at 1 because
        // only the active skill was raised.
        Assert.Equal((0, 0, 1),
            (Data.GetGoodsCount(EGoodsType.Coin), Owned(SecondMember.BlockKey), SecondMember.m_nLeaderSkillLevel));
        AssertSameAsServer();
    }

    [Fact]
    public void An_awakening_is_rolled_again_and_undone()
    {
        // This much experience brings the starter to its second awakening, the last one at its
        // grade, so both steps can be read and "Awaken" is refused below.
        EditAccount(static server => server.GainExp(SecondMember.m_nSID, 100_000));
        var first = SecondMember.GetAwakeningStep(1);
        var second = SecondMember.GetAwakeningStep(2);
        var kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        OpenSecondMember();
        Press("Raise");
        Press("Awaken");
        CloseMessage("It can't awaken any further at this grade");
        Press("Roll again");
        Press("Roll again");
        CloseMessage("Pick at least one step");
        // Each press toggles a step, so 1★ is chosen and dropped again and only 2★ is rolled. That
        // is why the first step must stay the same and the price is 3 Kolva.
        foreach (string step in (string[])["1★", "2★", "1★"]) Press(step);
        Press("Roll again");
        CloseMessage("Roll the stats of the chosen steps again?", "Roll again");
        CloseMessage("The new rolls");
        Assert.Equal((first, kolva - 3), (SecondMember.GetAwakeningStep(1), Data.GetGoodsCount(EGoodsType.Kolva)));
        Assert.NotEqual(second, SecondMember.GetAwakeningStep(2));
        AssertSameAsServer();

        Press("Undo");
        Press("Drink it");
        CloseMessage("Awakening undone");
        // The first undo has used up the only potion, so this one is refused and the count stays
        // at 1.
        Press("Undo");
        Press("Drink it");
        CloseMessage("You have no rewind potion");
        Assert.Equal(1, SecondMember.m_nAwakeningCount);
        AssertSameAsServer();
    }

    [Fact]
    public void An_option_card_is_equipped_swapped_and_removed_and_every_popup_leads_back()
    {
        EditAccount(static server => server.AddItem(WeakMight, 1));
        OpenSecondMember();
        Press("Red slot");
        Assert.False(Shows("Card of Stone"));
        Back();
        Press("Red slot");
        Press("Attack +3%");
        Press("Equip");
        See($"{SecondMember.m_cStat.nAtk} + ");
        AssertSameAsServer();

        Press("Red slot");
        Press("Swap");
        See("Which card");
        Back();
        Press("Swap");
        Press("Attack +15%");
        Press("Equip");
        CloseMessage("The old card is lost", "Swap");
        Press("Red slot");
        Press("Take off");
        CloseMessage("Use a pair of card tweezers", "Take off");
        CloseMessage("You took the card off.");
        // The swap destroyed the weak card, while the tweezers gave the strong one back to the
        // bag. One pair of tweezers is left.
        Assert.Equal((0, 1, 0, 1),
            (SecondMember.CardKeyIn(0), Owned(Might), Owned(WeakMight), Owned(CRorazData.CardTweezers)));
        AssertSameAsServer();

        Press("Special slot");
        Press("Sort");
        Press("Support");
        Press("Sort");
        Assert.Equal([EItemSubType.BlueCard],
            Data.GetInvenItemList(EItemCategory.Card).Take(1).Select(static card => card.eSubType));
        Press("Close");
        Until(() => CanPress("Take out"), "the monster in its slot");
    }

    [Fact]
    public void Only_an_unlocked_monster_is_released_and_leaves_its_decks()
    {
        var second = SecondMember;
        // Worked out before the release: with 5 blocks owned and 3 as reward, 8 are expected.
        int blocks = Owned(second.BlockKey) + second.ReleaseReward.nBlocks;
        Assert.Contains(second, Data.GetBrakkaDeckList()[0].Members);
        // Sets the representative on both sides, so that they agree before the release, which has
        // to reset it to 0.
        OnServer(server => server.Monsters.Representative = Account.nAgentRorazSID = second.m_nSID);
        OpenSecondMember();
        Press("Lock");
        Until(() => second.m_bLocked, "the lock");
        AssertSameAsServer();
        Press("Send off");
        CloseMessage("Locked Roraz");
        Press("Lock");
        Press("Send off");
        See("They're in a deck");
        See("help your friends in battle");
        CloseMessage("They won't come back", "Send off");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupItemRecv) && !Screens.IsOpen(EUIPage.UIPopupRorazInfo),
            "its reward");
        Assert.Equal((null, null, 0, blocks),
            (Data.GetInvenRoraz(second.m_nSID), Deck.Slots[1], Account.nAgentRorazSID, Owned(second.BlockKey)));
        AssertSameAsServer();
    }

    [Fact]
    public void A_monster_is_put_into_a_slot_from_its_page_and_a_missing_one_is_reported()
    {
        var unused = Unused;
        OpenSecondMember();
        Press("Swap");
        LongPress(unused);
        Press("Take out");
        CloseMessage("isn't in that slot");
        Press("Put in");
        Until(() => CanPress("Start!"), "the picker to close");
        Assert.Same(unused, SecondMember);

        PressSlot(1);
        // Removed on the server only: the game still shows the monster, and the lock must fail
        // without being set locally.
        OnServer(server => server.Monsters.List.RemoveAll(monster => monster.sid == unused.m_nSID));
        Press("Lock");
        CloseMessage(NetBase.ErrorText(eResult.NotExistRoraz, ""));
        Assert.False(unused.m_bLocked);
    }

    [Fact]
    public void The_model_rotates_while_dragged_and_jumps_at_a_tap()
    {
        OpenSecondMember();
        RunFor(0.4f);
        var middle = View.Node.Position.AsVector2();
        // Drags 200 units to the right in steps of 20, one frame each, and lets go at the last.
        // The model must turn by this and not take the release for a tap.
        for (int step = 0; step <= 10; step++)
        {
            Pointer.Report(middle + new Vector2(20 * step, 0), step < 10);
            Player.Step();
        }
        Assert.InRange(View.Angle, 120, 150);
        Assert.False(View.Animator!.IsPlaying("win"));
        Tap(middle);
        Assert.True(View.Animator.IsPlaying("win"));
        Until(() => View.Animator.IsPlaying("idle"), "the jump to end", timeout: 3);
    }

    [Fact]
    public void A_mango_raises_everything_and_shows_the_remaining_ones()
    {
        EditAccount(static server => server.AddItem(CRorazData.SuperMango, 2));
        Press("Bag");
        Press("Items");
        Press(static widget =>
            widget.Get<ItemTile>() != null
                && widget.Node.GetAllInChildren<Sprite>().Any(static icon => icon.Image == "mango"),
            "the mango");
        Press("Use");
        // Sets the limit to exactly the present cost, so any dearer deck is over it. The warning
        // must appear, and backing out must use no mango.
        Account.nMaxDeckCost = Deck.Cost;
        Pick(Deck.Slots[1]!);
        See("Would be over the cost limit: Adventure deck 1");
        Back();
        Assert.Equal((2, 2), (Deck.Slots[1]!.m_nGrade, Owned(CRorazData.SuperMango)));

        Account.nMaxDeckCost = 1000;
        Pick(Deck.Slots[1]!);
        See("Grade 2 → 5");
        See("Skill Lv.1 → 10");
        Assert.False(Shows("over the cost limit"));
        CloseMessage("Feed the king mango", "Feed it");
        CloseMessage("All grown up!");
        See("×1");
        var grown = Deck.Slots[1]!;
        Assert.Equal((5, 5, 10), (grown.m_nGrade, grown.m_nAwakeningCount, grown.m_nSkillLevel));
        AssertSameAsServer();
    }

    [Fact]
    public void Boosters_extend_the_boost_until_none_is_left()
    {
        // The caption "Use" alone does not tell the boosters apart, so the right button is found
        // by the label in its row.
        bool IsCraftingBoosterButton(Widget widget) => widget is Button
            && widget.Node.GetInParents<BuffSlot>() is { } row
            && row.Node.GetAllInChildren<Label>().Any(static label => label.Text == "Crafting Booster");
        Press(static widget => widget is Button && widget.Node.GetInParents<UIMyInfo>() != null
            && widget.Node.GetAllInChildren<Sprite>().Any(static sprite => sprite.Image == "icon-lightning"), "the boosters");
        Press(IsCraftingBoosterButton, "Use");
        See("Crafting boost is on!");
        See("00:59:58");
        Press(IsCraftingBoosterButton, "Use");
        // The last digit is left out, so that any time from 01:59:50 to 01:59:59 matches, whatever
        // the steps before took.
        See("01:59:5");
        Press(IsCraftingBoosterButton, "Use");
        See("You have no booster");
        AssertSameAsServer();
    }

    [Fact]
    public void A_helper_is_viewed_and_removed()
    {
        OpenFirstStage();
        var helper = Data.GetHelperList()[0];
        Press(helper.strNickname);
        Until(() => Data.GetHelper() is not null, "the helper");
        // The helper's slot is the one that lies neither in the scrolling list nor in the deck
        // editor.
        Press(static widget => widget.Get<RorazSlot>() != null && widget.Node.GetInParents<UIScrollViewReuse>() == null
            && widget.Node.GetInParents<DeckEditor>() == null, "the helper's slot");
        See("As a helper");
        Assert.False(CanPress("Raise") || CanPress("Lock"));
        Press("Take out");
        Assert.Null(Data.GetHelper());
    }
}

public sealed class MonsterTextTests : Journey
{
    [Theory]
    [InlineData(Language.English)]
    [InlineData(Language.Korean)]
    public void The_texts_of_every_monster_fit_beside_the_buttons_of_a_deck(Language language)
    {
        StartInLobby(language);
        var layoutFaults = new LayoutFaults();
        foreach (var row in QZO.TBL.table_roraz.Data._list.Where(static row => row._grade == 1))
        {
            var roraz = new CRorazData(row._key, 0) { m_nSkillLevel = 10, m_nLeaderSkillLevel = 10 };
            UIPopupRorazInfo.Open(roraz, hideButton: true).SetDeckData(new(Data.GetDeck(ERorazDeckType.Stage, 0)!, 0));
            Player.Step();
            layoutFaults.Check(roraz.m_strName);
        }
        // Faults are gathered over all monsters first, so that one run reports the whole list.
        Assert.True(layoutFaults.Report.Count == 0, string.Join('\n', layoutFaults.Report));
    }
}
