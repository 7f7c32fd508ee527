using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// A developer's battle without end: one monster whose skill is always ready and costs nothing, against two who keep
/// theirs back.
/// </summary>
public sealed class SkillTest : Component
{
    const int Health = 10_000_000;
    [KeyOf<table_roraz>] static readonly int[] dummies = [1011322, 1231516];

    /// <summary>One for each skill that a monster can have.</summary>
    public static List<CRorazData> Monsters =>
        [.. table_roraz.Data._list.Select(static row => new CRorazData(row._key, 0)).DistinctBy(static monster => monster.m_strSkillName)];

    public static BattleOrder Order(int monsterKey) =>
        BattleOrder.Versus(Lasting(monsterKey), Lasting(dummies), EBattleType.Friendly) with { IsSkillTest = true };

    static Team Lasting(params IEnumerable<int> keys)
    {
        var team = Team.Of(keys);
        foreach (var monster in team.Slots) monster!.m_cStat.nHP = Health;
        return team;
    }

    protected override void OnUpdate()
    {
        var battle = Get<BattleManager>()!;
        battle.ResetClockAndSP();
        battle.Mine.SP.Value = battle.Mine.SP.Max;
        battle.Opponent.SP.Value = 0;
        foreach (var unit in battle.Mine.Lineup) if (unit.activeSkill is { IsRunning: false } skill) skill.fCurrCoolTime = 0;
    }
}
