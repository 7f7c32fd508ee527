using QZO.TBL;

namespace Game;

/// <summary>Texts with the odds for the contents of eggs and boxes.</summary>
static class DropOdds
{
    [Text(Count = 3)] const int FirstRarity = 107010;
    /// <summary>Types of prizes for which the server draws a monster or a card.</summary>
    const int RandomMonster = 20, RandomCard = 21;
    /// <summary>The select type of rewards that give only one of their prizes, at random.</summary>
    const int SelectOne = 1;
    /// <summary>A no-break space, which keeps a percentage on the same line as its name.</summary>
    const char NoBreakSpace = '\u00A0';

    /// <summary>Returns the description of an item, with the odds if its content is random.</summary>
    public static string Describe(CBaseItem item) =>
        (item.eCategory == EItemCategory.Egg || item.IsUseableItem())
            && TableManager.GetReward(item.nLinkID) is { _select_type: SelectOne } reward
            && ListOdds(reward.Prizes()) is { Count: > 1 } odds
            ? $"{item.strDesc}\n{string.Join(" · ", odds)}"
            : item.strDesc;

    /// <summary>
    /// Returns texts with the odds: of monsters by rarity, rarest first; of cards by grade; of items by name.
    /// </summary>
    public static List<string> ListOdds(Prize[] prizes)
    {
        float total = prizes.Sum(static prize => prize.Chance);
        if (prizes.All(static prize => prize.Type != RandomMonster))
        {
            return
            [
                .. prizes.Select(prize =>
                    $"{NameOf(prize)} {100 * prize.Chance / total:0.#}%".Replace(' ', NoBreakSpace)),
            ];
        }
        return
        [
            .. prizes.GroupBy(static prize => prize.Key / 10) // the key is 10 * rarity + attribute
                .OrderByDescending(static rarity => rarity.Key)
                .Select(rarity => CommonUtil.Format(
                    FirstRarity + rarity.Key - 1, 100 * rarity.Sum(static prize => prize.Chance) / total)),
        ];
    }

    static string NameOf(Prize prize) =>
        prize.Type == RandomCard
            ? $"{prize.Key}★"
            : TableManager.GetString(TableManager.GetItem(prize.Key)?._name_key ?? 0);
}
