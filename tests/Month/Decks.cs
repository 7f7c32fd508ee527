using Game;
using Server;

namespace Tests.Month;

// The player uses one team for almost everything: the best monster of each class that the deck can afford. New ones
// that are nearly as good are tried too.
public partial class MonthOfPlay
{
    const int TeamSize = global::Server.Decks.Size;

    static List<CRorazData> Team => [.. Deck.Members];
    static IEnumerable<CRorazData> ByStrength => Data.GetInvenRorazList().OrderByDescending(StrengthOf);

    static double StrengthOf(CRorazData roraz) => Strength.Of(roraz).Strength;

    /// <summary>
    /// The value of a monster for the team, without its awakenings and cards: it gets both after it has joined.
    /// </summary>
    static double TeamValue(CRorazData roraz) =>
        AttributeFactor(roraz) * Strength.Of(TableManager.GetRoraz(roraz.m_nKey)!, roraz.m_nSkillLevel).Strength;

    /// <summary>
    /// The factor for a monster's attribute against that of the next chapter. Damage dealt counts twice as much as
    /// damage taken, as in <see cref="Strength"/>.
    /// </summary>
    static double AttributeFactor(CRorazData roraz)
    {
        var theirs = (Data.GetStageList().Find(static stage => stage is { IsClear: false, eType: <= EWorldType.Maniac })
            ?? Data.GetStageList()[^1]).eMapAttribute;
        return Math.Pow(Bonus(roraz.m_eAttribute, theirs), 0.5) / Math.Pow(Bonus(theirs, roraz.m_eAttribute), 0.25);

        static double Bonus(EAttribute attacker, EAttribute attacked) =>
            Roraz.AttributeBeatenBy(attacker) == attacked ? 1 + SystemValues.AttributeBonusPercent / 100.0 : 1;
    }

    /// <summary>
    /// The factor in favour of a monster that is new, or has not been defeated where the player is stuck.
    /// </summary>
    const double UntriedBonus = 1.08;

    /// <summary>Names of the monsters that have lost at the new stage where the player is stuck.</summary>
    readonly HashSet<string> defeatedMembers = [];

    /// <summary>
    /// Rates a monster for the team. A player who is stuck counts its present strength, with cards and awakenings.
    /// </summary>
    double SelectionScore(CRorazData roraz) =>
        (IsStuck ? AttributeFactor(roraz) * StrengthOf(roraz) : TeamValue(roraz)) * (IsUntried(roraz.m_strName) ? UntriedBonus : 1);
    bool IsUntried(string name) =>
        !log.FirstTeamDays.ContainsKey(name) || defeatedMembers.Count > 0 && !defeatedMembers.Contains(name);

    void Decks()
    {
        foreach (var (slot, member) in Team.Index())
        {
            if (ByStrength
                .Where(other => other.m_eClass == member.m_eClass && new DeckSlot(Deck, slot).CanAfford(other))
                .MaxBy(SelectionScore) is { } best
                && SelectionScore(best) > SelectionScore(member))
            {
                Do(Net.RequestInvenDeckUpdate(Deck.nSID, best.m_nSID, slot));
            }
        }

        FillDeck(Data.GetCurrentDeck(ERorazDeckType.Altar)!, AltarTeam);
        FillDeck(Data.GetCurrentDeck(ERorazDeckType.Attack)!, Team);
        for (int index = 0; index < TeamSize; index++)
            FillDeck(Data.GetDeck(ERorazDeckType.PondMoon, index)!, Team[..(index + 1)]);

        List<long> castle = [.. Team
            .Concat(ByStrength)
            .DistinctBy(static one => (one.m_nBase, one.m_eAttribute))
            .Select(static one => one.m_nSID)
            .Concat(Enumerable.Repeat(0L, global::Server.Decks.CastleSize)).Take(global::Server.Decks.CastleSize)];
        if (!castle.SequenceEqual(CroudRun.Deck!.listRorazSid)) Do(Net.RequestCroudDeckUpdate(castle));
    }

    /// <summary>
    /// The strongest monster of each class if the deck can afford them, otherwise the team. At the altar the attribute
    /// of the next chapter does not matter.
    /// </summary>
    static List<CRorazData> AltarTeam
    {
        get
        {
            var best = ByStrength.DistinctBy(static one => one.m_eClass).OrderBy(static one => one.m_eClass).ToList();
            int cost = best.Sum(static one => one.GetDeckCost());
            return best.Count == TeamSize && cost <= Account.nMaxDeckCost ? best : Team;
        }
    }

    void FillDeck(CRorazDeckData deck, List<CRorazData> members)
    {
        if (deck.Members.SequenceEqual(members)) return;
        Do(Net.RequestInvenDeckClear(deck.nSID));
        foreach (var (slot, member) in members.Index()) Do(Net.RequestInvenDeckUpdate(deck.nSID, member.m_nSID, slot));
    }

    /// <summary>
    /// Chooses the strongest allowed monsters, but reserves enough cost to fill the remaining slots.
    /// </summary>
    static List<CRorazData> Strongest(Func<CRorazData, bool> isAllowed, int maxCost)
    {
        const int ReservedPerSlot = 4;
        List<CRorazData> team = [];
        foreach (var one in ByStrength.Where(isAllowed))
            if (team.Count < TeamSize
                && team.Append(one).Sum(static member => member.GetDeckCost()) + ReservedPerSlot * (TeamSize - team.Count - 1) <= maxCost)
            {
                team.Add(one);
            }
        return [.. team.OrderBy(static member => member.m_eClass)];
    }
}
