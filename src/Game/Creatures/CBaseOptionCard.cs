using QZO.TBL;

namespace Game;

/// <summary>An option card that a monster carries; an empty slot has no key.</summary>
public class CBaseOptionCard
{
    public int nKey;
    public readonly List<CCardInfo> listInfo = [];

    public CBaseOptionCard() { }

    public CBaseOptionCard(int itemKey)
    {
        if (table_option_card.Data.GetItem(itemKey) is not { } row) return;
        nKey = itemKey;
        listInfo.Add(new(row._start_type_1, row._target_1, row._option_value_1, row._option_type_1));
        listInfo.Add(new(row._start_type_2, row._target_2, row._option_value_2, row._option_type_2));
    }

    public void Clear()
    {
        nKey = 0;
        listInfo.Clear();
    }
}

/// <summary>One effect of an option card: when it works, on whom, how much, and the word for what it does.</summary>
public record CCardInfo(int nStartType, int nTarget, int nValue, string strType)
{
    /// <summary>Changes the monster that carries the card once and for all; other effects wait for the battle. Only the kinds that a
    /// monster's values can hold are counted there: this does not say that the battle may leave the card out.</summary>
    public bool IsPermanent => nStartType == 1 && nTarget == 1;
}
