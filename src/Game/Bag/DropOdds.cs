using QZO.TBL;

namespace Game;

/// <summary>Texts with the odds for the contents of eggs and boxes.</summary>
static class DropOdds
{
    [Text(Count = 3)] const int FirstRarity = 107010;
    /// <summary>Types of entries for which the server draws a monster or a card.</summary>
    const int RandomMonster = 20, RandomCard = 21;
    /// <summary>The select type of rewards that give only one of their entries, at random.</summary>
    const int SelectOne = 1;
    /// <summary>A no-break space, which keeps a percentage on the same line as its name.</summary>
    const char NoBreakSpace = '\u00A0';

    /// <summary>Returns the description of an item, with the odds if its content is random.</summary>
    public static string Describe(CBaseItem item) =>
        (item.eCategory == EItemCategory.Egg || item.IsUseableItem())
            && TableManager.GetReward(item.nLinkID) is { _select_type: SelectOne } reward
            && ListOdds(reward.Entries()) is { Count: > 1 } odds
            ? $"{item.strDesc}\n{string.Join(" · ", odds)}"
            : item.strDesc;

    /// <summary>
    /// Returns texts with the odds: of monsters by rarity, rarest first; of cards by grade; of items by name.
    /// </summary>
    public static List<string> ListOdds(RewardEntry[] entries)
    {
        float total = entries.Sum(static entry => entry.Chance);
        if (entries.All(static entry => entry.Type != RandomMonster))
        {
            return
            [
                .. entries.Select(entry =>
                    $"{NameOf(entry)} {100 * entry.Chance / total:0.#}%".Replace(' ', NoBreakSpace)),
            ];
        }
        return
        [
            .. entries.GroupBy(static entry => entry.Key / 10) // the key is 10 * rarity + attribute
                .OrderByDescending(static rarity => rarity.Key)
                .Select(rarity => CommonUtil.Format(
                    FirstRarity + rarity.Key - 1, 100 * rarity.Sum(static entry => entry.Chance) / total)),
        ];
    }

    static string NameOf(RewardEntry entry) =>
        entry.Type == RandomCard
            ? $"{entry.Key}★"
            : TableManager.GetString(TableManager.GetItem(entry.Key)?._name_key ?? 0);
}
