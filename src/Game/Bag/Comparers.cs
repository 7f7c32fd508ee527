/*
 * Orders monsters, eggs, option cards and items by the player's chosen menu. The base class
 * handles the direction, and each subclass turns an entry into two numbers according to eMenu.
 * BagCategory sorts with these comparers and settles remaining ties by sid, the newest first in
 * either direction.
 */
namespace Game;

/// <summary>Compares by two numbers: the second one counts if the first ones are equal.</summary>
public abstract class SortComparer<T, TMenu> : IComparer<T>
{
    public required TMenu eMenu;
    public ESortOrder eOrder;

    /// <summary>
    /// Descending order swaps the arguments, which reverses both numbers and, for eggs, the names.
    /// Entries must not be null.
    /// </summary>
    public int Compare(T? a, T? b) => eOrder == ESortOrder.ASC ? CompareAscending(a!, b!) : CompareAscending(b!, a!);

    /// <summary>
    /// Tuples compare by the first number, then the second: ascending, (5, 2) comes before (5, 9),
    /// and both before (7, 1).
    /// </summary>
    protected virtual int CompareAscending(T a, T b) => SortKeys(a).CompareTo(SortKeys(b));
    protected abstract (long, long) SortKeys(T item);
}

public class CRorazComparer : SortComparer<CRorazData, ERorazSortMenu>
{
    /// <summary>
    /// An unlisted menu gives (0, 0) for all, which leaves the order to the caller's tie-break.
    /// </summary>
    protected override (long, long) SortKeys(CRorazData roraz) => eMenu switch
    {
        ERorazSortMenu.Index => (roraz.m_nSID, 0),
        ERorazSortMenu.Level => (roraz.m_nAwakeningCount, roraz.m_nKey),
        ERorazSortMenu.MaxGrade => (roraz.m_nMaxGrade, roraz.m_nKey),
        ERorazSortMenu.CurGrade => (roraz.m_nGrade, roraz.m_nKey),
        ERorazSortMenu.Atk => (roraz.m_cStat.nAtk, roraz.m_nKey),
        ERorazSortMenu.Def => (roraz.m_cStat.nDef, roraz.m_nKey),
        ERorazSortMenu.HP => (roraz.m_cStat.nHP, roraz.m_nKey),
        ERorazSortMenu.BaseKey => (roraz.m_nBase, roraz.m_nKey),
        ERorazSortMenu.Attribute => ((long)roraz.m_eAttribute, roraz.m_nKey),
        ERorazSortMenu.Class => ((long)roraz.m_eClass, roraz.m_nKey),
        _ => default,
    };
}

public class CItemComparer : SortComparer<CBaseItem, EItemSortMenu>
{
    protected override (long, long) SortKeys(CBaseItem item) =>
        eMenu == EItemSortMenu.Volume ? (item.nVolume, item.nSID) : (item.nSID, 0);
}

public class COptCardComparer : SortComparer<CBaseItem, ECardSortMenu>
{
    protected override (long, long) SortKeys(CBaseItem card) =>
        eMenu == ECardSortMenu.Grade ? (card.nGrade, card.nSID) : (card.nSID, 0);
}

public class CEggComparer : SortComparer<CBaseItem, EEggSortMenu>
{
    /// <summary>
    /// Names are text and do not fit into SortKeys, so they are compared here first; equal names
    /// fall back to the sid.
    /// </summary>
    protected override int CompareAscending(CBaseItem a, CBaseItem b)
    {
        int byName = eMenu == EEggSortMenu.Name
            ? string.Compare(a.strName, b.strName, StringComparison.InvariantCulture)
            : 0;
        return byName != 0 ? byName : base.CompareAscending(a, b);
    }

    /// <summary>
    /// Menus not listed here sort by item key, so stacks of one kind tie.
    /// </summary>
    protected override (long, long) SortKeys(CBaseItem egg) => eMenu switch
    {
        EEggSortMenu.Index or EEggSortMenu.Name => (egg.nSID, 0),
        EEggSortMenu.Grade => (egg.nGrade, egg.nSID),
        EEggSortMenu.Volume => (egg.nVolume, egg.nSID),
        _ => (egg.nKey, 0),
    };
}
