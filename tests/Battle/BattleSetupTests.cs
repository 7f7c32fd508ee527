/*
 * Fills the global data stores with an account, monsters, decks and table rows, lets
 * BattleSetupBuilder.Build make a setup from them, and compares the result as a short text. Build
 * gets only the battle type, so whatever a test wants to see in the setup has to be stored before
 * the call. The constructor supplies the player's account and four monsters, and each test adds
 * the rows and choices of its own mode.
 */
using Game;
using QZO.TBL;

namespace Tests.Battle;

/// <summary>How the setup of a battle is built from the player's choices.</summary>
public sealed class BattleSetupTests : StoreTest
{
    const long Me = 1, Rival = 2, Stranger = 3;
    const int AltarDeck = 11;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    public BattleSetupTests()
    {
        GameManagerContainer.Instance.CompulsionTutorialComplete();
        Data.InitAccount(new() { sid = Me });
        // All four monsters belong to set 5, so decks made of them can earn the bonus of a set row
        // with _deck_cd 5.
        for (int key = 1; key <= 4; key++) AddRows<table_roraz.Data.Values>([new() { _key = key, _set_key = 5 }]);
        Data.InitInventory(new() { roraz_list = [.. Enumerable.Range(1, 4).Select(Monster)] });
    }

    /// <summary>
    /// The inventory id equals the monster's key, so a deck that names inventory id 3 shows up as
    /// monster 3 in the expected texts.
    /// </summary>
    static AccountInventoryRorazVO Monster(int key) => new() { sid = key, roraz_key = key };

    [Fact]
    public void Both_teams_have_the_set_bonuses_and_the_skill_order_of_their_decks()
    {
        AddRows<table_setdeck.Data.Values>([new() { _key = 40, _deck_cd = 5 }]);
        Data.InitRorazDeck([new()
        {
            sid = 9, deck_type = AltarDeck, skill_order3 = 1,
            roraz1_inven_sid = 1, roraz2_inven_sid = 2, roraz3_inven_sid = 3,
        }]);
        var rival = new CUserAccount { nSid = Rival, strNickname = "Lora" };
        // The rival's deck carries its monsters itself, as they are not looked up in the player's
        // inventory. Their order is the reverse of the player's, so swapped sides would fail the
        // test.
        rival.SetDeck(new AccountDeckRorazVO
        {
            voRoraz1 = Monster(4), voRoraz2 = Monster(3), voRoraz3 = Monster(2), voRoraz4 = Monster(1),
            skill_order1 = 2, skill_order4 = 1, repeat = true,
        });
        Data.SetMatchPlayer(rival, ERorazDeckType.Altar);

        var setup = BattleSetupBuilder.Build(EBattleType.Altar);
        Assert.Equal("1 2 3 -, in turn 0 0 1 0, set 40 for 0 1 2", Describe(setup.Mine));
        Assert.Equal("4 3 2 1, in turn 2 0 0 1 again and again, set 40 for 0 1 2 3", Describe(setup.Opponent!));

        static string Describe(Team team) =>
            $"{string.Join(' ', team.Slots.Select(static one => one?.m_nKey.ToString() ?? "-"))}, "
            + $"in turn {string.Join(' ', team.SkillOrder)}{(team.RepeatsOrder ? " again and again" : "")}"
            + string.Concat(team.SetEffects.Select(static set =>
                $", set {set.nTblKey} for {string.Join(' ', set.listApplySlot)}"));
    }

    /// <summary>
    /// The same buildings stand in both cases. Only in the private area do they count, while the
    /// bonuses of the decks stay the same.
    /// </summary>
    [Theory]
    [InlineData(EAreaType.Private, "atk 10 def 5", "hp 7")]
    [InlineData(EAreaType.Public, "", "")]
    public void In_a_battle_for_land_each_side_has_the_bonuses_of_its_buildings_and_its_deck(EAreaType area,
        string mine, string theirs)
    {
        AddRows<table_decoopt.Data.Values>(
            new() { _key = 51, _use_key_1 = "atk", _use_value_1 = 5 },
            new() { _key = 52, _use_key_1 = "def", _use_value_1 = 5 },
            new() { _key = 53, _use_key_1 = "hp", _use_value_1 = 7 },
            new() { _key = 54, _use_key_1 = "eva", _use_value_1 = 9 });
        AddRows<table_deckshop.Data.Values>(
            new() { _key = 1001, _deck_opt = "cri", _deck_opt_value = 3 },
            new() { _key = 1002, _deck_opt = "spd", _deck_opt_value = 4 });
        Data.InitBrakkaDeck([new() { deck_index = 1, kingdeck_key = 1001, roraz1_inven_sid = 1 }]);
        Data.SetBrakkaDeckIndex(1);
        Data.SetBrakkaMatchPlayer(new() { nSid = Rival });
        Field.fieldZoneCondition = (int)area;
        Field.kingFieldZoneInfo = new() { owner_account_sid = Rival, owner_tree_sid = 8 };
        Field.kingAreaJoin = new() { owner_account_sid = Rival, deploy_sid = 8 };
        Field.kingDeckVo = new() { kingdeck_key = 1002 };
        // Two buildings with key 51 add up to atk 10, and key 52 gives def 5. The rival gets hp 7
        // from key 53, while the stranger's eva 9 must reach neither side.
        Field.zoneObjList =
        [
            Building(Me, 51), Building(Me, 51), Building(Me, 52), Building(Rival, 53), Building(Stranger, 54),
        ];
        // Both calculations come after the zone, its owner and the decks are filled in, and before
        // the setup is built.
        Field.BattleBuffCalculation();
        Field.BattleBrakkaDeckBuffCalculation();

        var setup = BattleSetupBuilder.Build(EBattleType.BrakkaGo);
        Assert.Equal((mine, theirs), (Describe(setup.Mine.DecoBonuses), Describe(setup.Opponent!.DecoBonuses)));
        Assert.Equal(("cri 3", "spd 4"), (Describe(setup.Mine.DeckBonuses), Describe(setup.Opponent.DeckBonuses)));

        static AccountZoneObjVO Building(long owner, int key) =>
            new() { account_sid = owner, deploy_type = ZoneObjects.Decoration, deploy_key = key };
        static string Describe(IEnumerable<KeyValuePair<string, int>> bonuses) =>
            string.Join(' ', bonuses.Select(static one => $"{one.Key} {one.Value}"));
    }

    [Theory]
    [InlineData(false, false, "")]
    [InlineData(true, false, "potion 3")]
    [InlineData(false, true, "scroll3 9, scroll0 2")]
    [InlineData(true, true, "potion 3, scroll3 9, scroll0 2")]
    public void A_castle_run_takes_along_a_few_potions_and_all_scrolls_of_the_chosen_kinds_in_order(bool potions,
        bool scrolls, string taken)
    {
        // Of the 8 potions below only 3 may come along, whereas scrolls are taken in full.
        AddRows<table_system_value.Data.Values>([new() { _key = SystemValues.CroudPotions.Key, _value_1 = 3 }]);
        AddItem(BattleSetupBuilder.Potion, 8);
        AddItem(BattleSetupBuilder.Scrolls[0], 2); // and none of the next kind
        // Owned but not among the chosen kinds, so it must be missing from the setup.
        AddItem(BattleSetupBuilder.Scrolls[2], 5);
        AddItem(BattleSetupBuilder.Scrolls[3], 9);
        var settings = GameManagerContainer.Instance.m_SettingInfo;
        // The scroll switch comes first here, the reverse of this test's own parameters.
        settings.SetToggleCroudSetting(scrolls, potions);
        // Kinds are indices into Scrolls, and their order is kept: 3 gives 9 scrolls, 1 is skipped
        // as none is owned, and 0 gives 2.
        settings.SetAutoMagicScroll([3, 1, 0]);
        settings.SetPotionHPRate(0.3f);

        var setup = BattleSetupBuilder.Build(EBattleType.CroudCastle);
        Assert.Equal(taken, string.Join(", ", setup.Items.Select(static item => $"{NameOf(item.Key)} {item.Count}")));
        // The rate is handed on even when no potions are taken.
        Assert.Equal(0.3f, setup.PotionHPRate);

        static string NameOf(int key) =>
            key == BattleSetupBuilder.Potion ? "potion" : $"scroll{Array.IndexOf(BattleSetupBuilder.Scrolls, key)}";
        static void AddItem(int key, int count)
        {
            AddRows<table_item.Data.Values>([new() { _key = key, _item_type = 51 }]);
            Data.AddInvenItem(new()
            {
                sid = key, item_key = key, item_type = AccountInventoryVO.INVENTORY_ITEM_TYPE_ITEM, count = count,
            });
        }
    }
}
