namespace Game;

/// <summary>The advice after a lost battle: the likely reason, and what would help.</summary>
static class Advice
{
    /// <summary>The advice against the first attribute. Those against the other two follow it.</summary>
    [Text(Count = 3)] const int FirstAttribute = 7048;
    [Text] const int AimBetter = 7052, Grow = 7054, Reorder = 7057, TakeMore = 7058, UseSkills = 7059;
    /// <summary>Attributes are the reason if the opponents are ahead in more than this fraction of pairs.</summary>
    const float MaxAdvantage = 2 / 16f;

    /// <summary>Returns the advice for the battle that was just lost; empty if the player gave up.</summary>
    public static string For(BattleManager battle)
    {
        if (battle.IsSurrender) return "";
        if (!battle.SkillUse.HasPlayerUsedSkill && !battle.Controls.IsAutoBattle)
            return TableManager.GetString(UseSkills);
        if (battle.BattleType == EBattleType.CroudCastle && CroudRun.CanAddMonster)
            return TableManager.GetString(TakeMore);
        var mine = battle.Mine.Team;
        var theirs = battle.Opponent.Team;
        // Strength ignores the bonuses of a stage's enemies, so a stage always counts as hard
        bool wasHard = battle.BattleType is EBattleType.Adventure or EBattleType.MahaClan
            || Strength.Odds(Strength.Points(mine), Strength.Points(theirs)) == EOdds.Hard;
        // a fortress may admit only some grades, and a monster that grows could be shut out
        var grades = EntryLimit.Of(battle.stageData).Grade;
        bool mayGrow = mine.Slots.OfType<CRorazData>().All(one => grades.Admits(one.m_nGrade + 1));
        return For([.. mine.Slots.OfType<CRorazData>()], [.. theirs.Slots.OfType<CRorazData>()],
            wasHard && mayGrow, battle.Controls.IsAutoLocked);
    }

    /// <param name="wasHard">True if the opponents were stronger, and the team may grow.</param>
    /// <param name="isAutomatic">True if the team fought by itself: the player could not have aimed better.</param>
    public static string For(CRorazData[] mine, CRorazData[] theirs, bool wasHard, bool isAutomatic = false)
    {
        if (Advantage(theirs, mine) > MaxAdvantage * theirs.Length * mine.Length)
        {
            var worst = theirs.MaxBy(one => Advantage([one], mine))!;
            return TableManager.GetString(FirstAttribute - 1 + (int)worst.m_eAttribute);
        }
        bool canGrow = Array.Exists(mine,
            static one => one.m_nGrade < one.m_nMaxGrade || one.m_nAwakeningCount < one.m_nMaxGrade);
        return TableManager.GetString(wasHard && canGrow ? Grow : isAutomatic ? Reorder : AimBetter);
    }

    /// <summary>
    /// Counts the pairs in which one of the first team beats one of the second, minus those the other way round. Light
    /// and dark beat each other, so they cancel out.
    /// </summary>
    static int Advantage(CRorazData[] team, CRorazData[] opponents) =>
        WinningPairs(team, opponents) - WinningPairs(opponents, team);

    static int WinningPairs(CRorazData[] team, CRorazData[] opponents) =>
        team.Sum(one =>
            opponents.Count(other =>
                other.m_eAttribute != EAttribute.None
                && other.m_eAttribute == Roraz.AttributeBeatenBy(one.m_eAttribute)));
}
