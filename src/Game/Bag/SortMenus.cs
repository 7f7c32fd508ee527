using Engine;

namespace Game;

public enum ESortOrder { ASC, DESC }

public enum ERorazSortMenu { Index, Level, MaxGrade, CurGrade, Atk, Def, HP, BaseKey, Attribute, Class }

public enum EItemSortMenu { Index, Volume, Material, Consume, Useable, OnlySell }

public enum ECardSortMenu { Index, Grade, Atk, Def, Sup, Special, MAX }

public enum EEggSortMenu { Index, Grade, Name, Volume }

/// <summary>Saves how the player sorts each category of the bag. By default the newest come first.</summary>
public static class BagOrder
{
    // the type that comes first for each entry of the sort menu; MAX for none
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

    static string PrefsKey(EItemCategory category) => $"SORT_{category}";

    public static (int Menu, ESortOrder Order) Of(EItemCategory category)
    {
        // an ascending order is saved as the complement of the menu entry, which is negative
        int saved = Prefs.GetInt(PrefsKey(category));
        return saved >= 0 ? (saved, ESortOrder.DESC) : (~saved, ESortOrder.ASC);
    }

    public static void Choose(EItemCategory category, int menu, ESortOrder order)
    {
        Prefs.Set(PrefsKey(category), order == ESortOrder.DESC ? menu : ~menu);
        Apply(category);
    }

    public static void Apply(EItemCategory category)
    {
        var (menu, order) = Of(category);
        var data = DataManager.Instance;
        switch (category)
        {
            case EItemCategory.Roraz: data.SetInvenRorazSort((ERorazSortMenu)menu, order); break;
            case EItemCategory.Egg: data.SetInvenEggSort((EEggSortMenu)menu, order); break;
            case EItemCategory.Card: data.SetInvenCardSort((ECardSortMenu)menu, order, firstCards.ElementAtOrDefault(menu)); break;
            case EItemCategory.Item: data.SetInvenItemSort((EItemSortMenu)menu, order, firstItems.ElementAtOrDefault(menu)); break;
        }
    }
}
