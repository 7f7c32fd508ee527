using QZO.TBL;

namespace Game;

/// <summary>
/// What a team gains for a whole battle, and from where. Bonuses of one kind do not add up: the best holds, and of equal ones
/// the leader's, then the sets', the deck's, the buildings' and the helper's. So pages tell which would not count.
/// </summary>
public readonly record struct LastingBonus(string Effect, int Value, bool ForAll, string Source, int Rank)
{
    [Text] const int CountsNot = 7060, CountsPartly = 7061;

    (int, int) Worth => (Math.Abs(Value), -Rank);

    /// <param name="lent">It is a friend's.</param>
    public static IEnumerable<LastingBonus> OfLeader(CRorazData? leader, bool lent = false) =>
        leader is null || table_roraz_leader_buff.Data.GetItem(leader.m_nLeaderBuffKey) is not { } row ? [] :
        from option in PassiveOption.Of(row)
        where option.StartType == (int)PassiveSkill.eStartTypeName.regular_psv
        select new LastingBonus(option.Effect, option.ValueAt(leader.m_nLeaderSkillLevel),
            option.Target != (int)BaseSkill.eRestricted_target.owner,
            leader.m_strName, Rank: lent ? 4 : 0);

    public static IEnumerable<LastingBonus> OfSet(int key) =>
        table_setdeck.Data.GetItem(key) is { } row ? Named([(row._use_key_1, row._use_value_1), (row._use_key_2, row._use_value_2)],
            row._name_key, rank: 1, forAll: !SDeckSetEffect.IsForLeader(row)) : [];

    public static IEnumerable<LastingBonus> OfKind(table_deckshop.Data.Values? kind) =>
        kind is not null && kind.HasBonus() ? Named([(kind._deck_opt, kind._deck_opt_value)], kind._name_key, rank: 2) : [];

    /// <summary>Of buildings those that give the same do add up.</summary>
    /// <param name="key">By whose name they go.</param>
    public static IEnumerable<LastingBonus> OfBuildings(int key, IEnumerable<int> beside) =>
        table_decoopt.Data.GetItem(key) is not { } row
            ? []
            : Named([(row._use_key_1, row._use_value_1 + beside.Select(table_decoopt.Data.GetItem)
            .Sum(other => other?._use_key_1 == row._use_key_1 ? other._use_value_1 : 0))], row._name_key, rank: 3);

    static IEnumerable<LastingBonus> Named((string Effect, int Value)[] gains, int name, int rank, bool forAll = true) =>
        from gain in gains
        where !Skills.IsNone(gain.Effect)
        select new LastingBonus(gain.Effect, gain.Value, forAll, TableManager.GetString(name), rank);

    /// <summary>A line under a source whose bonuses would not count beside these; empty if all do.</summary>
    public static string Note(IEnumerable<LastingBonus> source, IEnumerable<LastingBonus> others)
    {
        List<LastingBonus> own = [.. source];
        List<LastingBonus> eclipses = [.. own.SelectMany(one => others.Where(one.IsEclipsedBy).Take(1))];
        return eclipses is not [var better, ..] ? ""
            : $"\n{TextTint.Of(CommonUtil.Format(eclipses.Count == own.Count ? CountsNot : CountsPartly, better.Source), "warning")}";
    }

    bool IsEclipsedBy(LastingBonus other) => other.Effect == Effect && other.Worth.CompareTo(Worth) > 0 && (other.ForAll || !ForAll);
}
