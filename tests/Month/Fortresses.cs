/*
 * Spends what the client's data says the player can afford: first on opening scheduled fortresses,
 * then on a limited number of fights. Each pass returns to the lobby and ranks the open fortresses
 * afresh, since the fight before may have changed items, masks and team. The chosen stage and
 * party go into the account and the deck before Fight starts. The outcome moves the entry in
 * lastDifficulties, which the next pass reads.
 */
using Game;
using QZO.TBL;

namespace Tests.Month;

// The player first enters the fortresses whose rewards they need. After a clear victory they choose a higher
// difficulty there, after a defeat or without enough masks a lower one. The last attempt for the daily mission is the
// easiest.
public partial class MonthOfPlay
{
    /// <summary>
    /// Keyed by the fortress's table key and never cleared here, so a new day goes on from the
    /// difficulty reached before. A missing key reads as the enum's zero value.
    /// </summary>
    readonly Dictionary<int, EDifficulty> lastDifficulties = [];

    void Fortresses()
    {
        foreach (var clan in Data.GetMahaClanList().FindAll(static clan => clan is { IsScheduledNow: true, m_bOpen: false }))
            if (Owned(clan.GetOpenGoods()) >= clan.m_nOpenFee)
                Do(Net.RequestMahaClanOpen(clan.m_nTableKey, clan.m_nSID));

        // The extra visit happens only if no fight was won: with Fortresses at 3, visits 0 to 2
        // are regular, and visit 3 follows only three defeats.
        for (int visit = 0, wins = 0; visit < profile.Fortresses || wins == 0 && visit == profile.Fortresses; visit++)
        {
            ToLobby();
            var lacking = MissingItems();
            // Difficulties are tried downwards, so a stored 2 gives 2, 1, 0, and the first with
            // enough masks and a full team is taken. If none fits, the default tuple has a null
            // stage and the fortress drops out.
            var open = from clan in Data.GetMahaClanList()
                       where clan is { IsScheduledNow: true, m_bOpen: true } and ({ m_bCountdown: false } or { m_nCount: > 0 })
                       let hardest = visit < profile.Fortresses ? lastDifficulties.GetValueOrDefault(clan.m_nTableKey) : EDifficulty.Easy
                       let choice = Enumerable.Range(0, (int)hardest + 1).Reverse()
                           .Select(difficulty => Fortress(clan.m_nTableKey, (EDifficulty)difficulty)!)
                           .Select(static stage => (Stage: stage, Team: Strongest(EntryLimit.Of(stage).Admits, Account.nMaxDeckCost)))
                           .FirstOrDefault(static choice =>
                               Owned(choice.Stage.nAdmissionItem) >= choice.Stage.nAdmissionFee
                                   && choice.Team.Count == TeamSize)
                       where choice.Stage is not null
                       orderby Usefulness(table_mahatribe.Data.GetItem(clan.m_nTableKey)!._clear_reward_key_1,
                           lacking) descending, choice.Team.Sum(StrengthOf) descending
                       select choice;
            // An empty query gives a tuple of nulls, which fails the pattern and ends the visits.
            if (open.FirstOrDefault() is not ({ } fortress, { } party)) return;

            FillDeck(Data.GetCurrentDeck(ERorazDeckType.MahaClan)!, party);
            Account.cMahaStage = fortress;
            bool won = Fight(() => new StageAdmission(fortress).Start(Helper()), EUIPage.UIMahaClanResult);
            // A victory with 60% of health or less keeps the difficulty. A step below zero, or to
            // a stage that does not exist, leaves the stored entry as it was.
            var next = fortress.eDifficulty
                + (!won ? -1 : BattleManager.Instance.Mine.HealthFraction() > 0.6f ? 1 : 0);
            if (next >= 0 && Fortress(fortress.nKey, next) is not null) lastDifficulties[fortress.nKey] = next;
            if (won) wins++;
        }
    }

    static CStageData? Fortress(int clan, EDifficulty difficulty) =>
        new CStageData() is var stage && stage.InitMahaClan(clan, difficulty, "") ? stage : null;
}
