/*
 * Builds a setup whose IsSkillTest flag makes Scene_Game add this component to the battle, where
 * each update then refills the player's SP, empties the opponents' and clears the player's
 * cooldowns.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>An endless battle to try a monster's skill. It is always ready, and the opponents use none.</summary>
public sealed class SkillTest : Component
{
    const int Health = 10_000_000;
    [KeyOf<table_roraz>] static readonly int[] dummies = [1011322, 1231516];

    /// <summary>One monster for each skill.</summary>
    public static List<CRorazData> Monsters =>
    [
        .. table_roraz.Data._list
            .Select(static row => new CRorazData(row._key, 0))
            .DistinctBy(static monster => monster.m_strSkillName),
    ];

    public static BattleSetup CreateSetup(int monsterKey)
    {
        var setup = BattleSetup.Versus(CreateTeam(monsterKey), CreateTeam(dummies), EBattleType.Friendly);
        return setup with { IsSkillTest = true };
    }

    static Team CreateTeam(params IEnumerable<int> keys)
    {
        var team = Team.Of(keys);
        // Slots holds no null here, as Team.Of creates a monster for every key. The health must be
        // set before InitRoraz creates units from this data.
        foreach (var monster in team.Slots) monster!.m_cStat.nHP = Health;
        return team;
    }

    protected override void OnUpdate()
    {
        var battle = Get<BattleManager>()!;
        battle.ResetClockAndSP();
        battle.Mine.SP.Value = battle.Mine.SP.Max;
        battle.Opponent.SP.Value = 0;
        // A running skill is skipped, so its cooldown is cleared only after it ends.
        foreach (var unit in battle.Mine.Lineup)
            if (unit.activeSkill is { IsRunning: false } skill) skill.fCurrCoolTime = 0;
    }
}
