using Game;
using QZO.TBL;

namespace Tests.Month;

// The player attempts the next new stage. After three defeats in a day they repeat old stages for the materials that
// they need, except those that they have lost today.
public partial class MonthOfPlay
{
    const int MaxNewStageDefeats = 3;

    /// <summary>True if no new stage was won today and on the last three days.</summary>
    bool IsStuck => log.Days is [.., var before, _, _, _]
        && before.Progress.Stages == Data.GetStageList().Count(static stage => stage.IsClear);

    /// <summary>The first reward of each stage: the blocks of its first enemy, which are easy to get.</summary>
    static readonly Lazy<HashSet<int>> FirstRewards = new(static () => [.. table_world.Data._list
        .SelectMany(static stage => table_reward.Data.GetItem(stage._clear_reward_key)?.Entries().Take(1) ?? [])
        .Select(static prize => prize.Key)]);

    int newStageDefeats;

    /// <summary>Keys of the old stages that were lost today.</summary>
    readonly HashSet<int> lostOldStages = [];

    void Stages(int count)
    {
        for (; count > 0; count--)
        {
            var newStage = newStageDefeats < MaxNewStageDefeats
                ? Data.GetStageList().Find(static stage => stage is { IsClear: false, eType: <= EWorldType.Maniac }) : null;
            var stage = newStage
                ?? Data.GetStageList()
                    .Where(stage => stage.IsClear && !lostOldStages.Contains(stage.nKey))
                    .MaxBy(RateStages())!;
            if (Bananas < stage.nAdmissionFee + CastleFee) return;
            revives = newStage is not null && IsStuck;
            bool won = Fight(() => new StageAdmission(stage).Start(Helper()), EUIPage.UIAdventureResult);
            revives = false;
            if (!won && newStage is null) lostOldStages.Add(stage.nKey);
            else if (!won) newStageDefeats++;
            if (newStage is not null && won) defeatedMembers.Clear();
            foreach (string name in Team.Select(static member => member.m_strName))
            {
                log.FirstTeamDays.TryAdd(name, log.Today);
                if (newStage is not null && !won) defeatedMembers.Add(name);
            }
            Do(Net.RequestStageList());
        }
        if (!Account.bRecvMissionStar && Data.GetStageGainStarCount() >= SystemValues.StarsForReward)
            Do(Net.RequestStageReward());
    }

    /// <summary>
    /// Rates stages by how much of the missing materials a victory gives; among equal ones the later stage is better.
    /// A player who is stuck first collects materials for the weakest team member.
    /// </summary>
    Func<CStageData, (double, double, int)> RateStages()
    {
        var first = IsStuck ? MissingForWeakest() : [];
        var lacking = NextSteps().Any() ? MissingItems() : OptionalItems();
        return stage =>
        {
            int reward = table_world.Data.GetItem(stage.nKey)!._clear_reward_key;
            return (Usefulness(reward, first), Usefulness(reward, lacking), stage.nKey);
        };
    }

    /// <summary>The materials that the weakest team member needs for its next grade.</summary>
    static Dictionary<int, int> MissingForWeakest()
    {
        Dictionary<int, int> lacking = [];
        var step = Team.OrderBy(static one => one.m_nGrade).Select(GradeStep).OfType<GrowthStep>().FirstOrDefault();
        foreach (var (item, count) in step?.Cost.listMaterial ?? []) AddMissing(lacking, item, count);
        return lacking;
    }

    static double Usefulness(int reward, Dictionary<int, int> lacking) => table_reward.Data.GetItem(reward)!.Entries()
        .Sum(prize =>
            lacking.TryGetValue(prize.Key, out int lack)
                ? Math.Min(1, prize.Amount * prize.Chance / (double)Content.Portion.Always / lack)
                : 0);
}
