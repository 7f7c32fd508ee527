using Game;
using QZO.TBL;

namespace Tests.Month;

// Those fortresses of the day first that bring what is lacking, each one difficulty higher after a clear win and one
// lower after a defeat or for want of masks. The last try for the day's mission is the easiest.
public partial class MonthOfPlay
{
    readonly Dictionary<int, EDifficulty> dared = [];

    void Fortresses()
    {
        foreach (var clan in Data.GetMahaClanList().FindAll(static clan => clan is { IsThere: true, m_bOpen: false }))
            if (Held(clan.GetOpenGoods()) >= clan.m_nOpenFee) Do(Net.RequestMahaClanOpen(clan.m_nTableKey, clan.m_nSID));

        for (int visit = 0, wins = 0; visit < temper.Fortresses || wins == 0 && visit == temper.Fortresses; visit++)
        {
            ToLobby();
            var lacking = Lacking();
            var open = from clan in Data.GetMahaClanList()
                       where clan is { IsThere: true, m_bOpen: true } and ({ m_bCountdown: false } or { m_nCount: > 0 })
                       let hardest = visit < temper.Fortresses ? dared.GetValueOrDefault(clan.m_nTableKey) : EDifficulty.Easy
                       let choice = Enumerable.Range(0, (int)hardest + 1).Reverse()
                           .Select(difficulty => Fortress(clan.m_nTableKey, (EDifficulty)difficulty)!)
                           .Select(static stage => (Stage: stage, Team: Strongest(EntryLimit.Of(stage).Admits, Account.nMaxDeckCost)))
                           .FirstOrDefault(static choice =>
                               Held(choice.Stage.nAdmissionItem) >= choice.Stage.nAdmissionFee
                                   && choice.Team.Count == TeamSize)
                       where choice.Stage is not null
                       orderby Use(table_mahatribe.Data.GetItem(clan.m_nTableKey)!._clear_reward_key_1,
                           lacking) descending, choice.Team.Sum(Might) descending
                       select choice;
            if (open.FirstOrDefault() is not ({ } fortress, { } party)) return;

            Line(Data.GetCurrentDeck(ERorazDeckType.MahaClan)!, party);
            Account.cMahaStage = fortress;
            bool won = Fight(() => new Admission(fortress).Start(Helper()), EUIPage.UIMahaClanResult);
            var next = fortress.eDifficulty
                + (!won ? -1 : BattleManager.Instance.Mine.HealthFraction() > 0.6f ? 1 : 0);
            if (next >= 0 && Fortress(fortress.nKey, next) is not null) dared[fortress.nKey] = next;
            if (won) wins++;
        }
    }

    static CStageData? Fortress(int clan, EDifficulty difficulty) =>
        new CStageData() is var stage && stage.InitMahaClan(clan, difficulty, "") ? stage : null;
}
