using Game;

namespace Tests.Month;

// The team wears the best cards, five that it does not need go into the mystery cube, and the guards wear what is left.
public partial class MonthOfPlay
{
    const int CubeOffer = 3004, NearlyGrown = 5;

    /// <summary>Each as often as it is held, the worst first.</summary>
    static List<CBaseItem> SpareCards => [.. Data.GetInvenItemList(EItemCategory.Card).OrderBy(static card => card.nGrade)
        .SelectMany(static card => Enumerable.Repeat(card, card.nVolume))];

    static CBaseItem? Cube => Things.Find(static thing => thing.nType == CBaseItem.Cube);

    /// <summary>On those who have left the team. Guards keep theirs while the team has no place for it.</summary>
    static IEnumerable<(CRorazData Roraz, int Slot)> CardsOutside => from one in Data.GetInvenRorazList().Except(Team)
                                                                     from slot in Enumerable.Range(0, CRorazData.CardSlots)
                                                                     where one.CardIn(slot) != 0
                                                                         && (!Guards.Contains(one) || IsMissed(one.CardIn(slot)))
                                                                     select (one, slot);

    static bool IsMissed(int card) => Data.GetBaseItem(card) is { } item && Team.Exists(member =>
        item.nGrade > member.m_nGrade / NearlyGrown
            && Enumerable.Range(0, CRorazData.CardSlots).Any(slot => member.CardIn(slot) == 0 && member.Fits(slot, item.nType)));

    void Cards()
    {
        SaveCards();
        Wear(Team);
        while (SpareCards is [var a, var b, var c, var d, var e, ..] && (Cube is not null || Buy(CubeOffer)))
        {
            Do(Net.RequestUseMisteryCube(Cube!.nSID, a.nKey, b.nKey, c.nKey, d.nKey, e.nKey));
            Wear(Team);
        }
        Wear(Guards, above: 1);
    }

    void SaveCards()
    {
        foreach (var (former, slot) in CardsOutside.Take(Held(CRorazData.CardTweezers)).ToList())
            Do(Net.RequestUnequipCard(former.m_nSID, slot));
    }

    /// <summary>
    /// A card of a higher grade takes the place of the one that is worn, which is saved if there are tweezers. Those
    /// who are nearly grown leave the cards of the first grade to the cube, and so do guards.
    /// </summary>
    void Wear(IEnumerable<CRorazData> wearers, int above = 0)
    {
        foreach (var member in wearers.ToList())
            for (int slot = 0; slot < CRorazData.CardSlots; slot++)
            {
                var best = SpareCards.FindLast(card => member.Fits(slot, card.nType));
                var worn = Data.GetBaseItem(member.CardIn(slot))?.nGrade ?? 0;
                if (best is null || best.nGrade <= Math.Max(Math.Max(worn, above), member.m_nGrade / NearlyGrown)) continue;
                if (worn > 0 && Held(CRorazData.CardTweezers) > 0) Do(Net.RequestUnequipCard(member.m_nSID, slot));
                Do(Net.RequestEquipCard(member.m_nSID, slot, best.nKey));
            }
    }
}
