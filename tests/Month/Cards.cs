using Game;

namespace Tests.Month;

// The team gets the best cards, five that it does not need are turned into a new one by the mystery cube, and the
// guards get the rest.
public partial class MonthOfPlay
{
    const int CubeOffer = 3004;
    /// <summary>From this grade on, a monster leaves cards of grade 1 to others.</summary>
    const int CardGradeDivisor = 5;

    /// <summary>Cards that no monster wears, each as often as it is owned, lowest grade first.</summary>
    static List<CBaseItem> UnusedCards => [.. Data.GetInvenItemList(EItemCategory.Card).OrderBy(static card => card.nGrade)
        .SelectMany(static card => Enumerable.Repeat(card, card.nVolume))];

    static CBaseItem? Cube => Items.Find(static thing => thing.nType == CBaseItem.Cube);

    /// <summary>
    /// Cards on monsters outside the team. Those of guards only count if the team has a free slot for them.
    /// </summary>
    static IEnumerable<(CRorazData Roraz, int Slot)> CardsOutsideTeam =>
        from one in Data.GetInvenRorazList().Except(Team)
        from slot in Enumerable.Range(0, CRorazData.CardSlots)
        where one.CardKeyIn(slot) != 0 && (!Guards.Contains(one) || IsUsefulForTeam(one.CardKeyIn(slot)))
        select (one, slot);

    static bool IsUsefulForTeam(int card) => Data.GetBaseItem(card) is { } item && Team.Exists(member =>
        item.nGrade > member.m_nGrade / CardGradeDivisor
            && Enumerable.Range(0, CRorazData.CardSlots).Any(slot => member.CardKeyIn(slot) == 0 && member.Fits(slot, item.nType)));

    void Cards()
    {
        RecoverCards();
        EquipCards(Team);
        while (UnusedCards is [var a, var b, var c, var d, var e, ..] && (Cube is not null || Buy(CubeOffer)))
        {
            Do(Net.RequestUseMisteryCube(Cube!.nSID, a.nKey, b.nKey, c.nKey, d.nKey, e.nKey));
            EquipCards(Team);
        }
        EquipCards(Guards, aboveGrade: 2);
    }

    void RecoverCards()
    {
        foreach (var (former, slot) in CardsOutsideTeam.Take(Owned(CRorazData.CardTweezers)).ToList())
            Do(Net.RequestUnequipCard(former.m_nSID, slot));
    }

    /// <summary>
    /// Replaces cards by ones of a higher grade. The old card is recovered if there are tweezers, otherwise it is
    /// lost.
    /// </summary>
    void EquipCards(IEnumerable<CRorazData> monsters, int aboveGrade = 0)
    {
        foreach (var member in monsters.ToList())
            for (int slot = 0; slot < CRorazData.CardSlots; slot++)
            {
                var best = UnusedCards.FindLast(card => member.Fits(slot, card.nType));
                var currentGrade = Data.GetBaseItem(member.CardKeyIn(slot))?.nGrade ?? 0;
                if (best is null || best.nGrade <= Math.Max(Math.Max(currentGrade, aboveGrade), member.m_nGrade / CardGradeDivisor)) continue;
                if (currentGrade > 0 && Owned(CRorazData.CardTweezers) > 0)
                    Do(Net.RequestUnequipCard(member.m_nSID, slot));
                Do(Net.RequestEquipCard(member.m_nSID, slot, best.nKey));
            }
    }
}
