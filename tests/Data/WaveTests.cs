/*
 * Checks how a stage builds its waves of enemies from table rows. The constructor adds nine
 * monsters and stage 5, whose _deploy_key 3 points to the row that SetFirstWaves adds, so that
 * method has to run before the stage is created. Waves are written as text with one digit for a
 * monster's key and four places to a wave, where 0 is an empty place. TextOfWaves turns the
 * finished stage back into such text, without the empty places.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Tests;

public sealed class WaveTests : StoreTest
{
    public WaveTests()
    {
        // Odd keys have set key 1 and even keys 0, and the base is 100 + key, so monster 2 has
        // base 102. The test of deck sets relies on both.
        for (int key = 1; key <= 9; key++)
            AddRows<table_roraz.Data.Values>([new() { _key = key, _base_roraz = 100 + key, _set_key = key % 2 }]);
        AddRows<table_world.Data.Values>([new()
        {
            _key = 5, _deploy_key = 3, _type_2 = 3, _type_3 = 7, _name_key = 1, _cost_type = 2, _hp_add_r = 50,
        }]);
        AddRows<table_string.Data.Values>([new() { _key = 1, _en_US = "{0}-{1}" }]);
    }

    /// <summary>
    /// Finds the fields by name, so that it works for the fixed and the random deployment table
    /// alike.
    /// </summary>
    static TRow CreateWaves<TRow>(string monsters, int boss) where TRow : TableRow, new()
    {
        var row = new TRow();
        // Zip stops at the shorter side: "4000" fills the first four places, and the others stay
        // 0.
        foreach (var (field, key) in TableFormat.Fields(typeof(TRow))
            .Where(field => field.Name.StartsWith("_monster"))
            .Zip(monsters.Replace(" ", "")))
        {
            field.SetValue(row, key - '0');
        }
        typeof(TRow).GetField("_boss_key")!.SetValue(row, boss);
        // Set even without a boss, to show that the stage then ignores it and reports 0.
        typeof(TRow).GetField("_boss_set_key")!.SetValue(row, 77);
        return row;
    }

    static void SetFirstWaves(string monsters, int boss = 0)
    {
        var row = CreateWaves<table_deploy.Data.Values>(monsters, boss);
        row._key = 3;
        AddRows(row);
    }

    /// <summary>
    /// Asks for waves -1 to 4, although a stage has at most 0 to 3. Waves that don't exist are null
    /// and are dropped by OfType, so indices out of range are tested too.
    /// </summary>
    static string TextOfWaves(CStageData stage) =>
        string.Join(' ',
            Enumerable.Range(-1, 6)
                .Select(stage.GetWaveRoraz)
                .OfType<List<CRorazData>>()
                .Select(wave => string.Concat(wave.Select(roraz => roraz.m_nKey))));

    /// <summary>
    /// An empty wave is left out and later ones move up: in the first case the third wave becomes
    /// the second. A boss gets a wave of its own while there is room, as in "1111 9". With four
    /// waves it takes the last place of the last one, so 4444 becomes 4449.
    /// </summary>
    [Theory]
    [InlineData("1234 0000 5000 6789", 0, "1234 5 6789")]
    [InlineData("0000 0000 0000 0012", 0, "12")]
    [InlineData("1111 2222 0000 0000", 0, "1111 2222")]
    [InlineData("1111 2222 3333 4444", 9, "1111 2222 3333 4449")]
    [InlineData("1111 0000 0000 0000", 9, "1111 9")]
    [InlineData("0000 0000 0000 0000", 0, "")]
    public void Waves_have_no_gaps(string monsters, int boss, string waves)
    {
        SetFirstWaves(monsters, boss);
        var stage = new CStageData(5);
        Assert.Equal(waves, TextOfWaves(stage));
        Assert.Equal((boss != 0, boss == 0 ? 0 : 77), (stage.IsExistBoss, stage.nBossSetKey));
        // Splitting an empty text still gives one part, so the expected index is 0 both for one
        // wave and for none.
        Assert.Equal(Math.Max(0, waves.Split(' ').Length - 1), stage.nLastWaveIndex);
        // _type_2 and _type_3 fill the name "{0}-{1}", and the 50 percent of _hp_add_r become 0.5.
        Assert.Equal(("3-7", EGoodsType.AltarTicket, 0.5f), (stage.strName, stage.eAdmissionType, stage.fAddHPRatio));
    }

    [Fact]
    public void A_cleared_stage_has_random_enemies_if_its_table_has_any()
    {
        SetFirstWaves("1111 2222 3333 0000", 9);
        var stage = new CStageData(5);
        // No random rows exist yet, so the call must leave the fixed waves and the boss as they
        // are.
        stage.SetDeplay_R();
        Assert.Equal("1111 2222 3333 9", TextOfWaves(stage));

        for (int i = 0; i < 3; i++)
        {
            var row = CreateWaves<table_deploy_r.Data.Values>($"{i + 4}000", 0);
            row._key = i;
            // Monsters 4 and 5 are in group 3, the stage's deploy key. Monster 6 is in group 4 and
            // must never be drawn.
            row._group_key = i < 2 ? 3 : 4;
            AddRows(row);
        }
        // The fixed seed makes the 30 draws repeatable. The source is shared, so it is replaced
        // again afterwards.
        Dice.Source = new Random(1);
        var drawn = Enumerable.Range(0, 30).Select(_ =>
        {
            stage.SetDeplay_R();
            return TextOfWaves(stage);
        }).ToHashSet();
        Dice.Source = new();
        Assert.Equal(["4", "5"], drawn.Order());
        Assert.Equal((0, false), (stage.nLastWaveIndex, stage.IsExistBoss));
    }

    [Fact]
    public void Enemies_get_the_effects_of_deck_sets()
    {
        // Row 2 has the same code as row 1 but is excluded for stages, so the first wave gets one
        // effect, not two.
        AddRows<table_setdeck.Data.Values>(new() { _key = 1, _deck_cd = 1 },
            new() { _key = 2, _deck_cd = 1, _ex_key = 2 }, new() { _key = 3, _deck_cd = 102 });
        AddRows<table_roraz.Data.Values>([new() { _key = 99 }]);
        // Wave 0 has 1, 3 and 5 of set 1. Its empty place is gone, so they stand in slots 0, 1 and
        // 2. Wave 1 has just one odd key and gets an empty list. Wave 2 has monster 2 three times,
        // whose base 102 is the code of row 3. A fourth wave does not exist and gives null.
        SetFirstWaves("1305 1020 2220 0000");
        var stage = new CStageData(5);
        var effect = Assert.Single(stage.GetSetDeckEffect(0)!);
        Assert.Equal((1, "0 1 2"), (effect.nTblKey, string.Join(' ', effect.listApplySlot)));
        Assert.Empty(stage.GetSetDeckEffect(1)!);
        Assert.Equal(3, Assert.Single(stage.GetSetDeckEffect(2)!).nTblKey);
        Assert.Null(stage.GetSetDeckEffect(3));
    }

    /// <summary>
    /// The difficulty selects the numbered columns: 1 for Easy, 2 for Normal, 4 for Special. Normal
    /// has a ticket and a bonus but no _reference_deploy_2, so these are filled in while the method
    /// returns false.
    /// </summary>
    [Theory]
    [InlineData(EDifficulty.Easy, true, 41, 0.5f)]
    [InlineData(EDifficulty.Special, true, 44, 2f)]
    [InlineData(EDifficulty.Normal, false, 42, 1f)]
    public void A_clan_has_only_some_of_the_difficulties(EDifficulty difficulty, bool fights, int ticket, float bonus)
    {
        SetFirstWaves("1111");
        AddRows<table_mahatribe.Data.Values>([new()
        {
            _key = 8, _reference_deploy_1 = 3, _reference_deploy_4 = 3, _Ipjang_key_1 = 41, _Ipjang_key_2 = 42, _Ipjang_key_4 = 44,
            _atk_add_r_1 = 50, _atk_add_r_2 = 100, _atk_add_r_4 = 200,
        }]);
        var stage = new CStageData();
        Assert.False(stage.InitMahaClan(9, difficulty, "Clan"));
        // InitMahaClan comes first in the tuple because the other two values are read from the
        // stage it fills.
        Assert.Equal((fights, ticket, bonus),
            (stage.InitMahaClan(8, difficulty, "Clan"), stage.nAdmissionItem, stage.fAddAtkRatio));
        Assert.Equal(fights ? "1111" : "", TextOfWaves(stage));
    }

    [Fact]
    public void All_stages_of_the_game_have_enemies_each_time()
    {
        RealTables.Load();
        Data.InitStageList();
        Assert.NotEmpty(Data.GetStageList());
        // Stages without a deploy key have no enemies to check.
        foreach (var stage in Data.GetStageList().Where(stage => stage.nDeployKey != 0))
        {
            AssertHasEnemies(stage);
            stage.SetDeplay_R();
            AssertHasEnemies(stage);
        }

        static void AssertHasEnemies(CStageData stage)
        {
            // nLastWaveIndex is itself a valid index, hence <=. A missing wave fails here as well
            // as a monster with key 0.
            for (int wave = 0; wave <= stage.nLastWaveIndex; wave++)
                Assert.All(stage.GetWaveRoraz(wave)!, enemy => Assert.NotEqual(0, enemy.m_nKey));
        }
    }
}
