/*
 * Appends a line to the Korean and English description of each material that lists where players
 * get it. Apply walks the materials, Sources yields one pair of texts per kind of source, and
 * StageName words the best stage. All of it is looked up in tables that other rules fill, such as
 * those of WorldRule, so this rule has to run after them.
 */
using Game;

namespace Content;

/// <summary>Adds the sources of blocks and materials, as found in the finished tables, to their descriptions.</summary>
sealed class SourceRule : IRule
{
    /// <summary>
    /// World 1 has its name at this key and the other worlds follow without gaps, so world 3 is at
    /// 7003.
    /// </summary>
    const int FirstWorldName = 7001;

    public int Order => 20;

    public void Apply(Design design)
    {
        // Collected once, so that the creatures need not be searched again for each material.
        var blocks = Monster.All(design).Select(monster => monster.BlockKey).ToHashSet();
        foreach (var item in design["table_item"].Rows.Where(item => item.Int("item_type") == ItemTypes.Material))
        {
            // The list is read twice, once per language; without ToList all table searches would
            // run again.
            var sources = Sources(design, item.Int("key"), blocks).ToList();
            // The text must exist and belong to one material alone, because the line is added to
            // whatever is there.
            var text = design["table_string"].Find(item.Int("desc_key"))!;
            text.Set("ko_KR", $"{text["ko_KR"]}\n얻는 곳: {string.Join(", ", sources.Select(source => source.Ko))}")
                .Set("en_US", $"{text["en_US"]}\nFrom: {string.Join(", ", sources.Select(source => source.En))}");
        }
    }

    static IEnumerable<(string Ko, string En)> Sources(Design design, int item, HashSet<int> blocks)
    {
        // the stage with the highest chance, or the first of several
        if (design["table_world"].Rows.MaxBy(stage => Chance(stage.Int("clear_reward_key"))) is { } best
            && Chance(best.Int("clear_reward_key")) > 0)
        {
            yield return (StageName(design, best, "ko_KR"), StageName(design, best, "en_US"));
        }
        // A dungeon has four reward columns, and one that can give the item is enough.
        if (design["table_mahatribe"].Rows.Any(dungeon =>
            Enumerable.Range(1, 4).Any(i => Chance(dungeon.Int($"clear_reward_key_{i}")) > 0)))
        {
            yield return ("마하 요새", "Maha fortresses");
        }
        if (design["table_recipe"].Rows.Any(recipe => recipe.Int("make_item") == item))
            yield return ("제작소", "the workshop");
        if (design["table_shop"].Rows
            .Any(offer => offer.Int("key") <= CShopItemData.LastDailyOfferKey && offer.Int("type_key") == item))
            yield return ("상점", "the shop");
        if (blocks.Contains(item))
            yield return ("이 계열 돌려보내기", "sending one off");

        // Returns the item's highest chance in a reward, or 0 if the reward is missing or lacks
        // the item; DefaultIfEmpty supplies that 0, as Max would throw on an empty sequence.
        int Chance(int reward) => design["table_reward"].Find(reward) is { } row
            ? RewardTable.EntriesOf(row)
                .Where(entry => entry.Type == Goods.ItemReward && entry.Key == item)
                .Select(entry => entry.Chance)
                .DefaultIfEmpty()
                .Max()
            : 0;
    }

    static string StageName(Design design, Row stage, string language)
    {
        string Text(int key) => design["table_string"].Find(key)![language];
        // The stage's name is a pattern such as "Name {0}-{1}", so chapter 2, stage 5 becomes
        // "Name 2-5".
        var name = string.Format(Text(stage.Int("name_key")), stage["type_2"], stage["type_3"]);
        // with the world, because the rewards of a stage differ between worlds
        return $"{name} ({Text(FirstWorldName + stage.Int("type_1") - 1)})";
    }
}
