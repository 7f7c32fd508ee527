using Game;
using Server;

namespace Tests.Month;

// One team for everything: the best of each class that the deck can afford. Newcomers who are a match get their turn.
public partial class MonthOfPlay
{
    const int TeamSize = global::Server.Decks.Size;

    static List<CRorazData> Team => [.. Deck.Members];
    static IEnumerable<CRorazData> ByMight => Data.GetInvenRorazList().OrderByDescending(Might);

    static double Might(CRorazData roraz) => Strength.Of(roraz).Strength;

    /// <summary>What decides about a place in the team: who joins it awakens by fighting, and wears the cards of who leaves.</summary>
    static double Worth(CRorazData roraz) => Fit(roraz) * Strength.Of(TableManager.GetRoraz(roraz.m_nKey)!, roraz.m_nSkillLevel).Strength;

    /// <summary>Against the attribute that the next chapter shows. What is dealt counts twice, as in every strength.</summary>
    static double Fit(CRorazData roraz)
    {
        var theirs = (Data.GetStageList().Find(static stage => stage is { IsClear: false, eType: <= EWorldType.Maniac })
            ?? Data.GetStageList()[^1]).eMapAttribute;
        return Math.Pow(Bonus(roraz.m_eAttribute, theirs), 0.5) / Math.Pow(Bonus(theirs, roraz.m_eAttribute), 0.25);

        static double Bonus(EAttribute attacker, EAttribute attacked) =>
            Roraz.Beats(attacker) == attacked ? 1 + SystemValues.AttributeBonusPercent / 100.0 : 1;
    }

    /// <summary>By how much somebody may be weaker and is tried all the same, being new, or because the others have lost.</summary>
    const double Curiosity = 1.08;

    /// <summary>By name: who has lost at the stage where the player is held up.</summary>
    readonly HashSet<string> beaten = [];

    /// <summary>Who is held up asks who is the strongest today, not who will be.</summary>
    double Appeal(CRorazData roraz) =>
        (IsHeldUp ? Fit(roraz) * Might(roraz) : Worth(roraz)) * (IsWorthATry(roraz.m_strName) ? Curiosity : 1);
    bool IsWorthATry(string name) => !diary.Debuts.ContainsKey(name) || beaten.Count > 0 && !beaten.Contains(name);

    void Decks()
    {
        foreach (var (slot, member) in Team.Index())
        {
            if (ByMight
                .Where(other => other.m_eClass == member.m_eClass && new DeckSlot(Deck, slot).CanAfford(other))
                .MaxBy(Appeal) is { } best
                && Appeal(best) > Appeal(member))
            {
                Do(Net.RequestInvenDeckUpdate(Deck.nSID, best.m_nSID, slot));
            }
        }

        Line(Data.GetCurrentDeck(ERorazDeckType.Altar)!, Champions);
        Line(Data.GetCurrentDeck(ERorazDeckType.Attack)!, Team);
        for (int index = 0; index < TeamSize; index++) Line(Data.GetDeck(ERorazDeckType.PondMoon, index)!, Team[..(index + 1)]);

        List<long> castle = [.. Team
            .Concat(ByMight)
            .DistinctBy(static one => (one.m_nBase, one.m_eAttribute))
            .Select(static one => one.m_nSID)
            .Concat(Enumerable.Repeat(0L, global::Server.Decks.CastleSize)).Take(global::Server.Decks.CastleSize)];
        if (!castle.SequenceEqual(CroudRun.Deck!.listRorazSid)) Do(Net.RequestCroudDeckUpdate(castle));
    }

    /// <summary>
    /// At the altar no chapter waits whose attribute decides: the strongest of each class, if the deck can afford them.
    /// </summary>
    static List<CRorazData> Champions
    {
        get
        {
            var best = ByMight.DistinctBy(static one => one.m_eClass).OrderBy(static one => one.m_eClass).ToList();
            int cost = best.Sum(static one => one.GetDeckCost());
            return best.Count == TeamSize && cost <= Account.nMaxDeckCost ? best : Team;
        }
    }

    void Line(CRorazDeckData deck, List<CRorazData> members)
    {
        if (deck.Members.SequenceEqual(members)) return;
        Do(Net.RequestInvenDeckClear(deck.nSID));
        foreach (var (slot, member) in members.Index()) Do(Net.RequestInvenDeckUpdate(deck.nSID, member.m_nSID, slot));
    }

    /// <summary>Of those who may come, leaving room for the cheapest in the places that are still free.</summary>
    static List<CRorazData> Strongest(Func<CRorazData, bool> admitted, int mostCost)
    {
        const int Cheapest = 4;
        List<CRorazData> party = [];
        foreach (var one in ByMight.Where(admitted))
            if (party.Count < TeamSize
                && party.Append(one).Sum(static member => member.GetDeckCost()) + Cheapest * (TeamSize - party.Count - 1) <= mostCost)
            {
                party.Add(one);
            }
        return [.. party.OrderBy(static member => member.m_eClass)];
    }
}
