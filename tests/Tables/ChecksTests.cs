/*
 * Writes a few CSV rows into the temporary folder, builds a Design from it and asserts what the
 * content checks report. Some tests run all of CheckStep, others a single check, so that unrelated
 * mistakes don't interfere. A reference to a table that the test hasn't written finds no row. The
 * last test instead holds the types of whole programs against the game's real tables.
 */
using Content;
using Game;
using QZO.TBL;

namespace Tests;

public sealed class ChecksTests : TempFolder
{
    /// <summary>
    /// One row can break several rules: 30126 is listed twice with the same text because it lacks a
    /// row in table_roraz_upgrade as well as one in table_roraz_exp.
    /// </summary>
    [Theory]
    [InlineData("table_dialog", "key,string\n1,77\n", "1 has string 77, which table_string lacks")]
    [InlineData("table_roraz", "key,grade,max_grade,exp_group_key\n30126,2,3,9\n", "30126 needs a row 126 in table_roraz_upgrade")]
    [InlineData("table_roraz", "key,grade,max_grade,exp_group_key\n30126,2,3,9\n", "30126 needs a row 92 in table_roraz_exp")]
    [InlineData("table_roraz_upgrade", "key,upgrade_group\n126,5\n", "126 is a level step")]
    [InlineData("table_world", "key,deploy_key\n10,0\n9,0\n", "9 is played after a stage with a higher key")]
    [InlineData("table_world", "key,deploy_key\n10,4\n", "10 has no waves once it is cleared")]
    [InlineData("table_deploy", "key,monster_key4_1,boss_key\n10,1,2\n", "10 has a boss but no wave before it")]
    [InlineData("table_system_value", "key,value_4\n202,5\n", "202 needs a value_5 above 0")]
    [InlineData("table_system_value", "key,value_3\n7,5\n", "7 has value_3 5, which table_roraz lacks")]
    [InlineData("table_account_level", "key\n1\n3\n", "3 is where level 2 should be")]
    [InlineData("table_shop", "key\n2101\n2103\n", "2103 is never shown")]
    [InlineData("table_pvp_altar", "key,min_point\n10000,5\n20000,5\n", "20000 must need fewer points")]
    [InlineData("table_roraz_leader_buff", "key,value_type_1\n7,100\n", "7 has a value_type 0")]
    [InlineData("table_deploy_info", "key,deploy_type,deploy_key,deploy_count_max\n1,1,5,2\n", "1 uses group 5")]
    [InlineData("table_item", "key,item_type,type_key\n9,101,5\n", "9 contains reward 5, which is missing in rewards.csv")]
    [InlineData("table_reward", "key,item_type_2,item_key_2,item_probable_2\n1,11,5,1\n", "1 gives item 5, which does not exist")]
    [InlineData("table_reward", "key,item_type_1,item_key_1,item_probable_1\n1,20,32,3\n", "1 draws from kind 32")]
    [InlineData("table_shop", "key,item_type,item_value,price_type,price_value\n2101,2,10,1,100\n2201,1,11,2,1\n",
        "2201 makes a profit")]
    public void A_broken_rule_is_reported_with_its_row(string table, string text, string message)
    {
        Write($"tables/{table}.csv", text);
        // Further messages are allowed, as a lone table may break other rules too. The key has to
        // follow the table name directly, while the line number is left open.
        Assert.Contains(CheckStep.Messages(new Design(folder)),
            m => m.Contains($"{table}.csv:") && m.Contains($": {table} {message}"));
    }

    [Theory]
    [InlineData("10,0", true)]
    [InlineData("0,10", true)]
    [InlineData("10,10", false)]
    public void A_description_with_more_numbers_than_grow_is_reported(string growth, bool isReported)
    {
        // The text has two placeholders, so two of the skill's values must grow. With 10,0 or 0,10
        // only one does, which is reported; with 10,10 both do.
        Write("texts/one.csv", "key,ko,en\n1,{0}% {1}초,{0}% {1} s\n");
        Write("tables/table_roraz_skill.csv", $"key,desc_key,skill_up_dam,skill_up_time_1\n7,1,{growth}\n");
        Assert.Equal(isReported, new PlaceholdersHaveValues().Run(new Design(folder)).Any());
    }

    static class Marked
    {
        /// <summary>
        /// Text 1 is the only one written, so There passes and Lost fails.
        /// </summary>
        [Text] public const int There = 1, Lost = 3;
        /// <summary>
        /// Count makes this stand for keys 1 and 2, of which 2 is reported.
        /// </summary>
        [Text(Count = 2)] public const int Family = 1;
        /// <summary>
        /// The numbers in the array are the item keys. Without any items 1 is reported, but 0 is
        /// not, nor is the dictionary's own key 8.
        /// </summary>
        [KeyOf<table_item>] public static readonly Dictionary<int, int[]> Presents = new() { [8] = [0, 1] };
    }

    [Fact]
    public void Marked_constants_without_a_row_are_reported()
    {
        Write("texts/one.csv", "key,ko,en\n1,하나,one\n");
        Assert.Equal(
            ["Marked.Family is 2, which table_string lacks", "Marked.Lost is 3, which table_string lacks",
                "Marked.Presents is 1, which table_item lacks"],
            NamedKeysExist.Mistakes(new Design(folder), [typeof(Marked)]).Order());
    }

    /// <summary>
    /// Each type merely leads to its assembly, whose types are all searched.
    /// </summary>
    [Theory]
    [InlineData(typeof(global::Server.GameServer))]
    [InlineData(typeof(global::Workbench.Samples))]
    public void All_rows_that_a_program_refers_to_exist(Type ofProgram) =>
        Assert.Empty(NamedKeysExist.Mistakes(RealTables.Design, ofProgram.Assembly.GetTypes()));
}
