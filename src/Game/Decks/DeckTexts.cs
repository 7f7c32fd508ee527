using QZO.TBL;

namespace Game;

/// <summary>Texts about decks.</summary>
public static class DeckTexts
{
    [Text] const int NoLeader = 325, TerritoryDeck = 104000, NewCost = 7105, ExceedsLimit = 7106;
    [Text]
    static readonly Dictionary<ERorazDeckType, int> titles = new()
    {
        [ERorazDeckType.Stage] = 510, [ERorazDeckType.MahaClan] = 516, [ERorazDeckType.Attack] = 512,
        [ERorazDeckType.Altar] = 511, [ERorazDeckType.Croud] = 515, [ERorazDeckType.PondMoon] = 517,
    };

    public static string Title(ERorazDeckType type) => TableManager.GetString(titles.GetValueOrDefault(type));

    public static string Title(CRorazDeckData deck) =>
        deck.bTerritory ? TableManager.GetString(deck.Kind?._name_key ?? TerritoryDeck) : Title(deck.eDeckType);

    /// <summary>
    /// Returns the text about a monster's deck cost at a higher grade, and a red one with the decks that would then
    /// exceed their limit; that one is empty if there are none.
    /// </summary>
    public static (string Cost, string Warning) DescribeCostAfterGrowth(CRorazData roraz, int grownKey)
    {
        var data = DataManager.Instance;
        int cost = roraz.GetDeckCost();
        // option cards lower the cost by the same amount at every grade
        int increase = TableManager.GetRoraz(grownKey)!._deck_cost - roraz.m_nDeckCost;
        var exceeded = from type in Enum.GetValues<ERorazDeckType>()
                       from index in Enumerable.Range(0, data.GetDeckListCount(type))
                       let deck = data.GetDeck(type, index)
                       where deck.HasCostLimit
                           && deck.Members.Contains(roraz)
                           && deck.Cost <= deck.CostLimit
                           && deck.Cost + increase > deck.CostLimit
                       select $"{Title(type)} {index + 1}";
        string names = string.Join(", ", exceeded);
        return (TextTint.Lacking(CommonUtil.Format(NewCost, cost, cost + increase), names != ""),
            names == "" ? "" : TextTint.Of(CommonUtil.Format(ExceedsLimit, names), "warning"));
    }

    /// <summary>Describes the rules and the bonus of a kind of territory deck.</summary>
    public static string DescribeRules(table_deckshop.Data.Values? kind, CRorazData? leader = null) => kind is null ? ""
        : TableManager.GetString(kind._desc_key) + LastingBonus.GetWarning(LastingBonus.OfKind(kind), LastingBonus.OfLeader(leader));

    public static string DescribeLeaderEffect(CRorazData? leader) =>
        leader?.m_strLeaderSkillDesc ?? TableManager.GetString(NoLeader);

    /// <summary>
    /// Returns the keys of the sets that these monsters form; none for the field deck, where only power counts.
    /// </summary>
    public static List<int> FindSets(IReadOnlyList<CRorazData?> slots, ERorazDeckType type)
    {
        List<SDeckSetEffect> effects = [];
        if (type != ERorazDeckType.Attack) SDeckSetEffect.Find(slots, type, effects);
        return effects.ConvertAll(static effect => effect.nTblKey);
    }

    /// <param name="leader">The deck's leader, to warn about set bonuses that the leader skill would replace.</param>
    public static string DescribeSets(IReadOnlyList<int> sets, CRorazData? leader = null) => string.Join("\n",
        from set in sets.Index()
        let row = table_setdeck.Data.GetItem(set.Item)!
        let later = sets.Skip(set.Index + 1).SelectMany(LastingBonus.OfSet).Concat(LastingBonus.OfLeader(leader))
        let note = LastingBonus.GetWarning(LastingBonus.OfSet(set.Item), later)
        select $"{TableManager.GetString(row._name_key)}: {TableManager.GetString(row._desc_key)}{note}");
}
