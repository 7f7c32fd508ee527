using QZO.TBL;

namespace Game;

/// <summary>
/// What a team gains for a whole battle, or for the first seconds of each round, and from where. Bonuses of one kind
/// do not add up: the one that comes last holds, whichever is stronger. First come the sets', then the buildings',
/// the deck's, the leader's and the helper's. So pages tell which would not count.
/// </summary>
public readonly record struct LastingBonus(string Effect, bool ForAll, string Source)
{
    [Text] const int CountsNot = 7060, CountsPartly = 7061, CountsInstead = 7063;

    public static IEnumerable<LastingBonus> OfLeader(CRorazData? leader) =>
        leader is null || table_roraz_leader_buff.Data.GetItem(leader.m_nLeaderBuffKey) is not { } row ? [] :
        from option in PassiveOption.Of(row)
        where option.StartType is > 0 and <= (int)PassiveSkill.eStartTypeName.combat_10s_psv
        select new LastingBonus(
            option.Effect, option.Target != (int)BaseSkill.eRestricted_target.owner, leader.m_strName);

    /// <summary>What it does for itself does not reach the team.</summary>
    public static IEnumerable<LastingBonus> OfHelper(CRorazData? helper) => OfLeader(helper).Where(static one => one.ForAll);

    public static IEnumerable<LastingBonus> OfSet(int key) =>
        table_setdeck.Data.GetItem(key) is { } row
            ? Named([row._use_key_1, row._use_key_2], row._name_key, forAll: !SDeckSetEffect.IsForLeader(row))
            : [];

    public static IEnumerable<LastingBonus> OfKind(table_deckshop.Data.Values? kind) =>
        kind is not null && kind.HasBonus() ? Named([kind._deck_opt], kind._name_key) : [];

    public static IEnumerable<LastingBonus> OfBuilding(int key) =>
        table_decoopt.Data.GetItem(key) is { } row ? Named([row._use_key_1], row._name_key) : [];

    static IEnumerable<LastingBonus> Named(string[] effects, int name, bool forAll = true) =>
        from effect in effects
        where !Skills.IsNone(effect)
        select new LastingBonus(effect, forAll, TableManager.GetString(name));

    /// <summary>A line under a source whose bonuses would not count; empty if all do.</summary>
    /// <param name="later">What comes after it, in this order.</param>
    public static string Note(IEnumerable<LastingBonus> source, IEnumerable<LastingBonus> later, bool onNavy = false)
    {
        List<LastingBonus> own = [.. source];
        List<LastingBonus> enders = [.. own.SelectMany(one => later.Where(one.GivesWayTo).TakeLast(1))];
        return enders is not [var last, ..] ? ""
            : Warning(enders.Count == own.Count ? CountsNot : CountsPartly, last, onNavy);
    }

    /// <summary>A line under a helper whose bonus would end one that the team has; empty if it ends none.</summary>
    /// <param name="earlier">What the team has, in the order in which it comes.</param>
    public static string NoteOfHelper(CRorazData helper, IEnumerable<LastingBonus> earlier)
    {
        List<LastingBonus> lent = [.. OfHelper(helper)];
        List<LastingBonus> ended = [.. earlier.Where(one => lent.Exists(one.GivesWayTo))];
        return ended is not [.., var last] ? "" : Warning(CountsInstead, last);
    }

    static string Warning(int text, LastingBonus other, bool onNavy = false) =>
        $"\n{TextTint.Lacking(CommonUtil.Format(text, other.Source), lacking: true, onNavy)}";

    bool GivesWayTo(LastingBonus other) => other.Effect == Effect && (other.ForAll || !ForAll);
}
