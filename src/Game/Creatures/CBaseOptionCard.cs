using QZO.TBL;

namespace Game;

/// <summary>An option card in a slot of a monster. Key 0 is an empty slot.</summary>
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

/// <summary>One effect of an option card: when it starts, its target, its value and the name of the effect.</summary>
public record CCardInfo(int nStartType, int nTarget, int nValue, string strType)
{
    /// <summary>
    /// True if the effect applies to the monster itself all the time. Most of these are included in the monster's
    /// stats; the others still have to be applied in battle.
    /// </summary>
    public bool IsPermanent =>
        nStartType == (int)PassiveSkill.eStartTypeName.regular_psv
        && nTarget == (int)BaseSkill.eRestricted_target.owner;
}
