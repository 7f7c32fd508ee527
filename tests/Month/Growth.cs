using Game;
using Server;

namespace Tests.Month;

// The player raises grades before skills, and the team before the monsters that may replace its members. Surplus
// materials raise guards, reserves, and the monsters that complete pages of the collection book.
public partial class MonthOfPlay
{
    const int ReserveCount = 12, BookCandidateCount = 3, CoinReserve = 30_000, MaterialReserve = 8, MinAwakeningScore = 50;

    sealed record GrowthStep(CRorazData Roraz, GrowthCost Cost, ESkillKind? Skill = null);

    static int BlockOf(CRorazData roraz) => Content.Monster.BlockKeyOf(roraz.m_nBase);

    static double Potential(CRorazData roraz) =>
        AttributeFactor(roraz) * Strength.Of(TableManager.GetRoraz(roraz.m_nKey + roraz.m_nMaxGrade - roraz.m_nGrade)!, skillLevel: 1).Strength;

    static bool IsEasyToRaise(CRorazData roraz) => FirstRewards.Value.Contains(BlockOf(roraz));

    /// <summary>
    /// The monsters that may replace a team member of their class: the best that will be stronger when both are fully
    /// raised, and the best of the easily raised ones that will be stronger than the member is now.
    /// </summary>
    static IEnumerable<CRorazData> Successors => Team.SelectMany(static member =>
    {
        var others = ByStrength.Where(other => other != member && other.m_eClass == member.m_eClass).ToList();
        return new[]
        {
            others.Where(other => Potential(other) > Potential(member)).MaxBy(Potential),
            others.Where(other => IsEasyToRaise(other) && Potential(other) > TeamValue(member)).MaxBy(Potential),
        };
    }).OfType<CRorazData>().Distinct();

    static IEnumerable<GrowthStep> NextSteps() =>
        Team.Concat(Successors).OrderBy(static one => one.m_nGrade).Select(GradeStep)
            .Concat(Team.Where(static one => one.m_nGrade == one.m_nMaxGrade).OrderBy(static one => one.m_nSkillLevel)
                .Select(static one => SkillStep(one, ESkillKind.Active)))
            .Append(Team[0].m_nGrade == Team[0].m_nMaxGrade ? SkillStep(Team[0], ESkillKind.Leader) : null).OfType<GrowthStep>();

    /// <summary>The best monsters of the lines whose book pages are closest to completion.</summary>
    static IEnumerable<CRorazData> BookCandidates => Data.GetArchiveList()
        .Where(static page => page.IsMet && page.bRewardAble.Contains(false))
        .Select(static page => ByStrength.FirstOrDefault(one => page.listRorazKey.Contains(one.m_nKey)))
        .OfType<CRorazData>()
        .OrderByDescending(static one => one.m_nGrade + one.m_nAwakeningCount - 2 * one.m_nMaxGrade)
        .Take(BookCandidateCount);

    static IEnumerable<GrowthStep> LaterSteps() =>
        Guards.OrderBy(static one => one.m_nGrade)
            .Concat(ByStrength.Take(TeamSize + ReserveCount))
            .Concat(BookCandidates)
            .Select(GradeStep)
            .Concat(Guards
                .OrderBy(static one => one.m_nSkillLevel)
                .Select(static one => SkillStep(one, ESkillKind.Active)))
            .OfType<GrowthStep>();

    static bool CanAwaken(CRorazData roraz) => roraz.m_nAwakeningCount < roraz.m_nGrade;

    static GrowthStep? GradeStep(CRorazData roraz) =>
        GrowthCost.OfGrade(roraz) is { } cost && FitsDeckCost(roraz, roraz.m_nGrade + 1) ? new(roraz, cost) : null;
    static GrowthStep? SkillStep(CRorazData roraz, ESkillKind kind) =>
        GrowthCost.OfSkill(roraz, kind) is { } cost ? new(roraz, cost, kind) : null;

    /// <summary>True if the deck can still afford a team member after it has reached the grade.</summary>
    static bool FitsDeckCost(CRorazData roraz, int grade) => !Team.Contains(roraz)
        || Deck.Cost - roraz.m_nDeckCost + new CBaseRoraz(roraz.m_nKey + grade - roraz.m_nGrade).m_nDeckCost <= Deck.CostLimit;

    static bool CanPay(GrowthStep step) => Owned(step.Cost.eGoodsType) >= step.Cost.nFee
        && step.Cost.listMaterial.TrueForAll(static one => Owned(one.nItemKey) >= one.nVolume);

    /// <summary>
    /// True for a skill step that uses up materials which a next grade needs, such as class emblems.
    /// </summary>
    static bool DelaysGradeStep(GrowthStep step, List<GrowthStep> next) => step.Skill is not null
        && next.Exists(other =>
            other.Skill is null && other.Cost.listMaterial.Exists(one => Needs(step, one.nItemKey)));

    static bool Needs(GrowthStep step, int item) => step.Cost.listMaterial.Exists(one => one.nItemKey == item);

    /// <summary>True if a later step leaves enough coins and materials for the team's next steps.</summary>
    static bool CanAffordLaterStep(GrowthStep step, List<GrowthStep> next) => CanPay(step)
        && Owned(EGoodsType.Coin) - step.Cost.nFee >= next.Select(static other => other.Cost.nFee).Append(CoinReserve).Max()
        && step.Cost.listMaterial.TrueForAll(one => !next.Exists(other => Needs(other, one.nItemKey))
            || one.nItemKey != BlockOf(step.Roraz) && Owned(one.nItemKey) >= one.nVolume + MaterialReserve);

    /// <summary>True if the team needs nothing more. The player then fights for ranks.</summary>
    static bool IsTeamFullyGrown =>
        Team.TrueForAll(static one => GradeStep(one) is null && SkillStep(one, ESkillKind.Active) is null);

    static GrowthStep? NextStep()
    {
        List<GrowthStep> next = [.. NextSteps()];
        return next.Find(step => CanPay(step) && !DelaysGradeStep(step, next))
            ?? LaterSteps().FirstOrDefault(step => CanAffordLaterStep(step, next));
    }

    void Growth()
    {
        while (NextStep() is { } step)
        {
            if (step.Skill is { } kind) Do(Net.RequestSkillLevelUp(step.Roraz.m_nSID, (int)kind));
            else Do(Net.RequestUpgradeRoraz(step.Roraz.m_nSID));
        }
        while (Owned(CRorazData.AwakeningFruit) > 0
            && Team.Concat(BookCandidates).Concat(ByStrength).FirstOrDefault(CanAwaken) is { } awakened)
        {
            Do(Net.RequestAwakeningLevelUp(awakened.m_nSID));
        }
        if (Owned(CRorazData.SuperMango) > 0 && Team.Concat(Successors).Where(static one => !one.IsFullyGrown && FitsDeckCost(one, one.m_nMaxGrade))
                .MaxBy(static one => Potential(one) - StrengthOf(one)) is { } chosen)
        {
            Do(Net.RequestSuperMango(chosen.m_nSID));
        }
        RerollPoorAwakenings();
    }

    /// <summary>
    /// Spends Kolva on new values for poor awakenings of fully grown team members, before eggs are bought.
    /// </summary>
    void RerollPoorAwakenings()
    {
        foreach (var member in Team.Where(static one => one.m_nGrade == one.m_nMaxGrade))
            if (Enumerable.Range(1, member.m_nAwakeningCount).Where(step => member.GetAwakeningScore(step) < MinAwakeningScore)
                .Take(Owned(EGoodsType.Kolva) / member.AwakeningResetPrice).ToList() is [_, ..] poor)
            {
                Do(Net.RequestAwakeningReset(member.m_nSID, poor));
            }
    }
}
