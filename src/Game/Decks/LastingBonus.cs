using QZO.TBL;

namespace Game;

/// <summary>
/// A bonus that a team has for a whole battle or for the first seconds of each round, and its source. Bonuses of the
/// same kind do not add up: the one applied last counts, even if it is weaker. The order is sets, buildings, deck,
/// leader, helper. Pages warn about bonuses that would not count.
/// </summary>
/// <param name="ForAll">True if the whole team gets it; false if only the leader or the helper does.</param>
public readonly record struct LastingBonus(string Effect, bool ForAll, string Source)
{
    [Text] const int AllReplaced = 7060, PartlyReplaced = 7061, ReplacesOther = 7063;

    public static IEnumerable<LastingBonus> OfLeader(CRorazData? leader) =>
        leader is null || table_roraz_leader_buff.Data.GetItem(leader.m_nLeaderBuffKey) is not { } row ? [] :
        from option in PassiveOption.Of(row)
        where option.StartType is > 0 and <= (int)PassiveSkill.eStartTypeName.combat_10s_psv
        select new LastingBonus(
            option.Effect, option.Target != (int)BaseSkill.eRestricted_target.owner, leader.m_strName);

    /// <summary>Returns the bonuses that a helper gives to the team, without those for itself.</summary>
    public static IEnumerable<LastingBonus> OfHelper(CRorazData? helper) =>
        OfLeader(helper).Where(static one => one.ForAll);

    public static IEnumerable<LastingBonus> OfSet(int key) =>
        table_setdeck.Data.GetItem(key) is { } row
            ? FromEffects([row._use_key_1, row._use_key_2], row._name_key, forAll: !SDeckSetEffect.IsForLeader(row))
            : [];

    public static IEnumerable<LastingBonus> OfKind(table_deckshop.Data.Values? kind) =>
        kind is not null && kind.HasBonus() ? FromEffects([kind._deck_opt], kind._name_key) : [];

    public static IEnumerable<LastingBonus> OfBuilding(int key) =>
        table_decoopt.Data.GetItem(key) is { } row ? FromEffects([row._use_key_1], row._name_key) : [];

    static IEnumerable<LastingBonus> FromEffects(string[] effects, int name, bool forAll = true) =>
        from effect in effects
        where !Skills.IsNone(effect)
        select new LastingBonus(effect, forAll, TableManager.GetString(name));

    /// <summary>Returns a warning line if some of a source's bonuses would not count; empty if all do.</summary>
    /// <param name="later">The bonuses that are applied later, in this order.</param>
    public static string GetWarning(IEnumerable<LastingBonus> source, IEnumerable<LastingBonus> later, bool onNavy = false)
    {
        List<LastingBonus> own = [.. source];
        List<LastingBonus> replacements = [.. own.SelectMany(one => later.Where(one.IsReplacedBy).TakeLast(1))];
        return replacements is not [var replacement, ..] ? ""
            : Warning(replacements.Count == own.Count ? AllReplaced : PartlyReplaced, replacement, onNavy);
    }

    /// <summary>Returns a warning line if a helper's bonus would replace one of the team's; empty if not.</summary>
    /// <param name="earlier">The team's bonuses, in the order in which they are applied.</param>
    public static string GetHelperWarning(CRorazData helper, IEnumerable<LastingBonus> earlier)
    {
        List<LastingBonus> helperBonuses = [.. OfHelper(helper)];
        List<LastingBonus> replaced = [.. earlier.Where(one => helperBonuses.Exists(one.IsReplacedBy))];
        return replaced is not [.., var last] ? "" : Warning(ReplacesOther, last);
    }

    static string Warning(int text, LastingBonus other, bool onNavy = false) =>
        $"\n{TextTint.Lacking(CommonUtil.Format(text, other.Source), lacking: true, onNavy)}";

    bool IsReplacedBy(LastingBonus other) => other.Effect == Effect && (other.ForAll || !ForAll);
}
