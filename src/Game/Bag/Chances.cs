using QZO.TBL;

namespace Game;

/// <summary>How likely each thing is that an egg or a box may hold, in words.</summary>
static class Chances
{
    [Text(Count = 3)] const int FirstRarity = 107010;
    const int AnyMonster = 20, AnyCard = 21, OneOfThem = 1;
    /// <summary>A space at which no line ends: a share stays beside its name.</summary>
    const char Bond = '\u00A0';

    /// <summary>What it is, and what it may hold where that is left to luck.</summary>
    public static string Describe(CBaseItem item) =>
        (item.eCategory == EItemCategory.Egg || item.IsUseableItem())
            && TableManager.GetReward(item.nLinkID) is { _select_type: OneOfThem } reward
            && Of(reward.Prizes()) is { Count: > 1 } chances
            ? $"{item.strDesc}\n{string.Join(" · ", chances)}"
            : item.strDesc;

    /// <summary>Of creatures by rarity, the rarest first; of cards by grade, and of items by name.</summary>
    public static List<string> Of(Prize[] prizes)
    {
        float all = prizes.Sum(static prize => prize.Chance);
        if (prizes.All(static prize => prize.Type != AnyMonster))
            return [.. prizes.Select(prize => $"{Name(prize)} {100 * prize.Chance / all:0.#}%".Replace(' ', Bond))];
        return
        [
            .. prizes.GroupBy(static prize => prize.Key / 10) // the key is ten times the rarity and the attribute
                .OrderByDescending(static rarity => rarity.Key)
                .Select(rarity => CommonUtil.Format(FirstRarity + rarity.Key - 1, 100 * rarity.Sum(static prize => prize.Chance) / all)),
        ];
    }

    static string Name(Prize prize) =>
        prize.Type == AnyCard ? $"{prize.Key}★" : TableManager.GetString(TableManager.GetItem(prize.Key)?._name_key ?? 0);
}
