namespace Game;

/// <summary>What was the matter with a lost battle, and what helps.</summary>
static class Advice
{
    /// <summary>What to take along, by the attribute of the others that does the most harm.</summary>
    [Text(Count = 3)] const int FirstAttribute = 7048;
    [Text] const int AimBetter = 7052, Grow = 7054, Reorder = 7057, TakeMore = 7058;
    /// <summary>Up to what share of all pairs the others may be ahead before attributes are the reason.</summary>
    const float Harmless = 2 / 16f;

    public static string For(BattleManager battle)
    {
        if (battle.IsSurrender) return "";
        if (battle.BattleType == EBattleType.CroudCastle && CroudRun.CouldBeMore) return TableManager.GetString(TakeMore);
        var mine = battle.Mine.Team;
        var theirs = battle.Opponent.Team;
        // a stage makes its enemies stronger than their kind is; of all others the page before has told the odds
        bool wasHard = battle.BattleType is EBattleType.Adventure or EBattleType.MahaClan
            || Strength.Odds(Strength.Points(mine), Strength.Points(theirs)) == EOdds.Hard;
        // a fortress may let in only one grade
        var grades = EntryLimit.Of(battle.stageData).Grade;
        bool mayGrow = mine.Slots.OfType<CRorazData>().All(one => grades.Admits(one.m_nGrade + 1));
        return For([.. mine.Slots.OfType<CRorazData>()], [.. theirs.Slots.OfType<CRorazData>()],
            wasHard && mayGrow, battle.Controls.IsAutoLocked);
    }

    /// <param name="wasHard">The others were stronger.</param>
    /// <param name="isWatched">Nobody could have aimed better: the team fights by itself.</param>
    public static string For(CRorazData[] mine, CRorazData[] theirs, bool wasHard, bool isWatched = false)
    {
        if (Harm(theirs, mine) > Harmless * theirs.Length * mine.Length)
        {
            var worst = theirs.MaxBy(one => Harm([one], mine))!;
            return TableManager.GetString(FirstAttribute - 1 + (int)worst.m_eAttribute);
        }
        bool canGrow = Array.Exists(mine,
            static one => one.m_nGrade < one.m_nMaxGrade || one.m_nAwakeningCount < one.m_nMaxGrade);
        return TableManager.GetString(wasHard && canGrow ? Grow : isWatched ? Reorder : AimBetter);
    }

    /// <summary>
    /// In how many more pairs one of the first is strong against one of the second than the other way round; light and
    /// dark make up for each other.
    /// </summary>
    static int Harm(CRorazData[] ones, CRorazData[] others) => Pairs(ones, others) - Pairs(others, ones);

    static int Pairs(CRorazData[] ones, CRorazData[] others) =>
        ones.Sum(one =>
            others.Count(other =>
                other.m_eAttribute != EAttribute.None && other.m_eAttribute == Roraz.Beats(one.m_eAttribute)));
}
