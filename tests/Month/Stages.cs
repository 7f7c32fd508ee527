using Game;
using QZO.TBL;

namespace Tests.Month;

// Forward for as long as it goes; after three defeats back to the stages that bring what is lacking, or what others
// need to grow, and not again to one that was won by luck.
public partial class MonthOfPlay
{
    const int DefeatsADay = 3;

    /// <summary>The last three days and this one have brought no new stage.</summary>
    bool IsHeldUp => diary.Days is [.., var before, _, _, _]
        && before.Standing.Stages == Data.GetStageList().Count(static stage => stage.IsClear);

    /// <summary>The first prize of each stage: the blocks of its first enemy.</summary>
    static readonly Lazy<HashSet<int>> Plentiful = new(static () => [.. table_world.Data._list
        .SelectMany(static stage => table_reward.Data.GetItem(stage._clear_reward_key)?.Prizes().Take(1) ?? [])
        .Select(static prize => prize.Key)]);

    int defeatsAtTheFront;

    /// <summary>Old stages lost today.</summary>
    readonly HashSet<int> tooHard = [];

    void Stages(int count)
    {
        for (; count > 0; count--)
        {
            var front = defeatsAtTheFront < DefeatsADay
                ? Data.GetStageList().Find(static stage => stage is { IsClear: false, eType: <= EWorldType.Maniac }) : null;
            var stage = front
                ?? Data.GetStageList()
                    .Where(stage => stage.IsClear && !tooHard.Contains(stage.nKey))
                    .MaxBy(Worth())!;
            if (Bananas < stage.nAdmissionFee + CastleFee) return;
            revives = front is not null && IsHeldUp;
            bool won = Fight(() => new Admission(stage).Start(Helper()), EUIPage.UIAdventureResult);
            revives = false;
            if (!won && front is null) tooHard.Add(stage.nKey);
            else if (!won) defeatsAtTheFront++;
            if (front is not null && won) beaten.Clear();
            foreach (string name in Team.Select(static member => member.m_strName))
            {
                diary.Debuts.TryAdd(name, diary.Today);
                if (front is not null && !won) beaten.Add(name);
            }
            Do(Net.RequestStageList());
        }
        if (!Account.bRecvMissionStar && Data.GetStageGainStarCount() >= SystemValues.StarsForPresent) Do(Net.RequestStageReward());
    }

    /// <summary>
    /// The share of each lack that a win makes good; among equals the later stage. Who is held up raises one at a time.
    /// </summary>
    Func<CStageData, (double, double, int)> Worth()
    {
        var first = IsHeldUp ? WeakestLacks() : [];
        var lacking = NextSteps().Any() ? Lacking() : Treats();
        return stage =>
        {
            int reward = table_world.Data.GetItem(stage.nKey)!._clear_reward_key;
            return (Use(reward, first), Use(reward, lacking), stage.nKey);
        };
    }

    /// <summary>What keeps the weakest of the team from the next grade.</summary>
    static Dictionary<int, int> WeakestLacks()
    {
        Dictionary<int, int> lacking = [];
        var step = Team.OrderBy(static one => one.m_nGrade).Select(GradeStep).OfType<Step>().FirstOrDefault();
        foreach (var (item, count) in step?.Cost.listMaterial ?? []) Want(lacking, item, count);
        return lacking;
    }

    static double Use(int reward, Dictionary<int, int> lacking) => table_reward.Data.GetItem(reward)!.Prizes()
        .Sum(prize =>
            lacking.TryGetValue(prize.Key, out int lack)
                ? Math.Min(1, prize.Amount * prize.Chance / (double)Content.Portion.Always / lack)
                : 0);
}
