using QZO.TBL;

namespace Game;

/// <summary>What the pages say about decks.</summary>
public static class DeckWords
{
    [Text] const int NoLeader = 325, TerritoryDeck = 104000, NewCost = 7105, TooExpensive = 7106;
    [Text] static readonly Dictionary<ERorazDeckType, int> titles = new()
    {
        [ERorazDeckType.Stage] = 510, [ERorazDeckType.MahaClan] = 516, [ERorazDeckType.Attack] = 512,
        [ERorazDeckType.Altar] = 511, [ERorazDeckType.Croud] = 515, [ERorazDeckType.PondMoon] = 517,
    };

    public static string Title(ERorazDeckType type) => TableManager.GetString(titles.GetValueOrDefault(type));

    public static string Title(CRorazDeckData deck) =>
        deck.bTerritory ? TableManager.GetString(deck.Kind?._name_key ?? TerritoryDeck) : Title(deck.eDeckType);

    /// <summary>What a monster will cost once it is of a higher grade, and in red the decks that could not fight then.</summary>
    public static (string Cost, string Broken) AfterGrowth(CRorazData roraz, int grownKey)
    {
        var data = DataManager.Instance;
        int cost = roraz.GetDeckCost(), more = TableManager.GetRoraz(grownKey)!._deck_cost - roraz.m_nDeckCost;
        var broken = from type in Enum.GetValues<ERorazDeckType>()
                     from index in Enumerable.Range(0, data.GetDeckListCount(type))
                     let deck = data.GetDeck(type, index)
                     where deck.HasCostLimit && deck.Members.Contains(roraz) && deck.Cost <= deck.CostLimit && deck.Cost + more > deck.CostLimit
                     select $"{Title(type)} {index + 1}";
        string names = string.Join(", ", broken);
        return (TextTint.Lacking(CommonUtil.Format(NewCost, cost, cost + more), names != ""),
            names == "" ? "" : TextTint.Of(CommonUtil.Format(TooExpensive, names), "warning"));
    }

    /// <summary>Who may join a kind of territory deck, and what it gives them.</summary>
    public static string Terms(table_deckshop.Data.Values? kind) => kind is null ? "" : TableManager.GetString(kind._desc_key);

    public static string LeaderEffect(CRorazData? leader) => leader?.m_strLeaderSkillDesc ?? TableManager.GetString(NoLeader);

    /// <summary>The keys of the sets that these monsters earn together. Of an attack deck only the power counts.</summary>
    public static List<int> Sets(IReadOnlyList<CRorazData?> slots, ERorazDeckType type)
    {
        List<SDeckSetEffect> effects = [];
        if (type != ERorazDeckType.Attack) SDeckSetEffect.Find(slots, type, effects);
        return effects.ConvertAll(static effect => effect.nTblKey);
    }

    public static string Describe(IEnumerable<int> sets) => string.Join("\n", sets.Select(static key => table_setdeck.Data.GetItem(key)!)
        .Select(static set => $"{TableManager.GetString(set._name_key)}: {TableManager.GetString(set._desc_key)}"));
}
