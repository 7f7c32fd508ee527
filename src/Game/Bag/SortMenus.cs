using Engine;

namespace Game;

public enum ESortOrder { ASC, DESC }

public enum ERorazSortMenu { Index, Level, MaxGrade, CurGrade, Atk, Def, HP, BaseKey, Attribute, Class }

public enum EItemSortMenu { Index, Volume, Material, Consume, Useable, OnlySell }

public enum ECardSortMenu { Index, Grade, Atk, Def, Sup, Special, MAX }

public enum EEggSortMenu { Index, Grade, Name, Volume }

/// <summary>
/// How the player last sorted each shelf of the bag, also in an earlier run. Until then the newest come first.
/// </summary>
public static class BagOrder
{
    // the kind of things that comes first, by the entry of the sort menu; MAX for none
    static readonly EItemSubType[] firstItems =
    [
        EItemSubType.MAX, EItemSubType.MAX,
        EItemSubType.Material, EItemSubType.Consume, EItemSubType.Useable, EItemSubType.OnlySell,
    ];
    static readonly EItemSubType[] firstCards =
    [
        EItemSubType.MAX, EItemSubType.MAX,
        EItemSubType.RedCard, EItemSubType.YellowCard, EItemSubType.BlueCard, EItemSubType.SpecialCard,
    ];

    static string Name(EItemCategory shelf) => $"SORT_{shelf}";

    public static (int Menu, ESortOrder Order) Of(EItemCategory shelf)
    {
        int kept = Prefs.GetInt(Name(shelf));
        return kept >= 0 ? (kept, ESortOrder.DESC) : (~kept, ESortOrder.ASC);
    }

    public static void Choose(EItemCategory shelf, int menu, ESortOrder order)
    {
        Prefs.Set(Name(shelf), order == ESortOrder.DESC ? menu : ~menu);
        Apply(shelf);
    }

    public static void Apply(EItemCategory shelf)
    {
        var (menu, order) = Of(shelf);
        var data = DataManager.Instance;
        switch (shelf)
        {
            case EItemCategory.Roraz: data.SetInvenRorazSort((ERorazSortMenu)menu, order); break;
            case EItemCategory.Egg: data.SetInvenEggSort((EEggSortMenu)menu, order); break;
            case EItemCategory.Card: data.SetInvenCardSort((ECardSortMenu)menu, order, firstCards.ElementAtOrDefault(menu)); break;
            case EItemCategory.Item: data.SetInvenItemSort((EItemSortMenu)menu, order, firstItems.ElementAtOrDefault(menu)); break;
        }
    }
}
