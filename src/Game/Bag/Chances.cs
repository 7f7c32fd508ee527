using QZO.TBL;

namespace Game;

/// <summary>How likely each thing is that an egg or a box of cards may hold, in words.</summary>
static class Chances
{
    [Text(Count = 3)] const int FirstRarity = 107010;
    const int AnyMonster = 20, AnyCard = 21;

    /// <summary>What it is, and what it may hold where that is left to luck.</summary>
    public static string Describe(CBaseItem item) =>
        (item.eCategory == EItemCategory.Egg || item.IsUseableItem())
            && TableManager.GetReward(item.nLinkID) is { } reward
            && Of(reward.Prizes()) is { Count: > 1 } chances
            ? $"{item.strDesc}\n{string.Join(" · ", chances)}"
            : item.strDesc;

    /// <summary>Of creatures by rarity, the rarest first, of cards by grade; nothing for other prizes.</summary>
    public static List<string> Of(Prize[] prizes)
    {
        float all = prizes.Sum(static prize => prize.Chance);
        if (prizes.All(static prize => prize.Type == AnyCard))
            return [.. prizes.Select(prize => $"{prize.Key}★ {100 * prize.Chance / all:0.#}%")];
        if (prizes.Any(static prize => prize.Type != AnyMonster)) return [];
        return
        [
            .. prizes.GroupBy(static prize => prize.Key / 10) // the key is ten times the rarity and the attribute
                .OrderByDescending(static rarity => rarity.Key)
                .Select(rarity => CommonUtil.Format(FirstRarity + rarity.Key - 1, 100 * rarity.Sum(static prize => prize.Chance) / all)),
        ];
    }
}
