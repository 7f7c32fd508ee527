using Game;
using Server;

namespace Tests.Month;

// Grades before skills, the team before those who may one day outgrow it. What is left over raises guards, reserves,
// and line by line those who fill the book.
public partial class MonthOfPlay
{
    const int Reserves = 12, Pupils = 3, SpareCoins = 30_000, SpareMaterials = 8, PoorRoll = 50;

    sealed record Step(CRorazData Roraz, GrowthCost Cost, ESkillKind? Skill = null);

    static int BlockOf(CRorazData roraz) => Content.Monster.BlockOf(roraz.m_nBase);

    static double Promise(CRorazData roraz) =>
        Fit(roraz) * Strength.Of(TableManager.GetRoraz(roraz.m_nKey + roraz.m_nMaxGrade - roraz.m_nGrade)!, skill: 1).Strength;

    static bool IsEasyToRaise(CRorazData roraz) => Plentiful.Value.Contains(BlockOf(roraz));

    /// <summary>
    /// Of each class the best that can outgrow the member when both are raised, and the best of the easy ones that can
    /// outgrow it as it is.
    /// </summary>
    static IEnumerable<CRorazData> Hopefuls => Team.SelectMany(static member =>
    {
        var others = ByMight.Where(other => other != member && other.m_eClass == member.m_eClass).ToList();
        return new[]
        {
            others.Where(other => Promise(other) > Promise(member)).MaxBy(Promise),
            others.Where(other => IsEasyToRaise(other) && Promise(other) > Worth(member)).MaxBy(Promise),
        };
    }).OfType<CRorazData>().Distinct();

    static IEnumerable<Step> NextSteps() =>
        Team.Concat(Hopefuls).OrderBy(static one => one.m_nGrade).Select(GradeStep)
            .Concat(Team.Where(static one => one.m_nGrade == one.m_nMaxGrade).OrderBy(static one => one.m_nSkillLevel)
                .Select(static one => SkillStep(one, ESkillKind.Active)))
            .Append(Team[0].m_nGrade == Team[0].m_nMaxGrade ? SkillStep(Team[0], ESkillKind.Leader) : null).OfType<Step>();

    /// <summary>Of the lines whose pages in the book are not full, the best of those that come nearest to it.</summary>
    static IEnumerable<CRorazData> ForTheBook => Data.GetArchiveList()
        .Where(static page => page.IsMet && page.bRewardAble.Contains(false))
        .Select(static page => ByMight.FirstOrDefault(one => page.listRorazKey.Contains(one.m_nKey)))
        .OfType<CRorazData>()
        .OrderByDescending(static one => one.m_nGrade + one.m_nAwakeningCount - 2 * one.m_nMaxGrade)
        .Take(Pupils);

    static IEnumerable<Step> LaterSteps() =>
        Guards.OrderBy(static one => one.m_nGrade)
            .Concat(ByMight.Take(TeamSize + Reserves))
            .Concat(ForTheBook)
            .Select(GradeStep)
            .Concat(Guards
                .OrderBy(static one => one.m_nSkillLevel)
                .Select(static one => SkillStep(one, ESkillKind.Active)))
            .OfType<Step>();

    static bool CanAwaken(CRorazData roraz) => roraz.m_nAwakeningCount < roraz.m_nGrade;

    static Step? GradeStep(CRorazData roraz) =>
        GrowthCost.OfGrade(roraz) is { } cost && Fits(roraz, roraz.m_nGrade + 1) ? new(roraz, cost) : null;
    static Step? SkillStep(CRorazData roraz, ESkillKind kind) =>
        GrowthCost.OfSkill(roraz, kind) is { } cost ? new(roraz, cost, kind) : null;

    /// <summary>The team must not outgrow its deck.</summary>
    static bool Fits(CRorazData roraz, int grade) => !Team.Contains(roraz)
        || Deck.Cost - roraz.m_nDeckCost + new CBaseRoraz(roraz.m_nKey + grade - roraz.m_nGrade).m_nDeckCost <= Deck.CostLimit;

    static bool CanPay(Step step) => Held(step.Cost.eGoodsType) >= step.Cost.nFee
        && step.Cost.listMaterial.TrueForAll(static one => Held(one.nItemKey) >= one.nVolume);

    /// <summary>The leader's skill asks for the emblems of its class, which somebody's next grade may be waiting for.</summary>
    static bool TakesFromGrades(Step step, List<Step> next) => step.Skill is not null
        && next.Exists(other =>
            other.Skill is null && other.Cost.listMaterial.Exists(one => Takes(step, one.nItemKey)));

    static bool Takes(Step step, int item) => step.Cost.listMaterial.Exists(one => one.nItemKey == item);

    /// <summary>The team's next steps keep their coins and blocks, and some of what else they need.</summary>
    static bool CanSpare(Step step, List<Step> next) => CanPay(step)
        && Held(EGoodsType.Coin) - step.Cost.nFee >= next.Select(static other => other.Cost.nFee).Append(SpareCoins).Max()
        && step.Cost.listMaterial.TrueForAll(one => !next.Exists(other => Takes(other, one.nItemKey))
            || one.nItemKey != BlockOf(step.Roraz) && Held(one.nItemKey) >= one.nVolume + SpareMaterials);

    /// <summary>Who has a finished team goes for rank.</summary>
    static bool IsTeamGrown =>
        Team.TrueForAll(static one => GradeStep(one) is null && SkillStep(one, ESkillKind.Active) is null);

    static Step? NextStep()
    {
        List<Step> next = [.. NextSteps()];
        return next.Find(step => CanPay(step) && !TakesFromGrades(step, next))
            ?? LaterSteps().FirstOrDefault(step => CanSpare(step, next));
    }

    void Growth()
    {
        while (NextStep() is { } step)
        {
            if (step.Skill is { } kind) Do(Net.RequestSkillLevelUp(step.Roraz.m_nSID, (int)kind));
            else Do(Net.RequestUpgradeRoraz(step.Roraz.m_nSID));
        }
        while (Held(CRorazData.AwakeningFruit) > 0
            && Team.Concat(ForTheBook).Concat(ByMight).FirstOrDefault(CanAwaken) is { } sleeper)
        {
            Do(Net.RequestAwakeningLevelUp(sleeper.m_nSID));
        }
        if (Held(CRorazData.SuperMango) > 0 && Team.Concat(Hopefuls).Where(static one => !one.IsFullyGrown && Fits(one, one.m_nMaxGrade))
                .MaxBy(static one => Promise(one) - Might(one)) is { } chosen)
        {
            Do(Net.RequestSuperMango(chosen.m_nSID));
        }
        RollAgain();
    }

    /// <summary>The poor awakenings of those who have reached their last grade, before the Kolva goes into eggs.</summary>
    void RollAgain()
    {
        foreach (var member in Team.Where(static one => one.m_nGrade == one.m_nMaxGrade))
            if (Enumerable.Range(1, member.m_nAwakeningCount).Where(step => member.GetAwakeningScore(step) < PoorRoll)
                .Take(Held(EGoodsType.Kolva) / member.AwakeningResetFee).ToList() is [_, ..] poor)
            {
                Do(Net.RequestAwakeningReset(member.m_nSID, poor));
            }
    }
}
