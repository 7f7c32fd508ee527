/*
 * Registers sample views of the ranking pages, the reward popup and the player's record, in
 * ordinary, empty, failed and filled variants. Some builds the made-up ranking that several of
 * them present. Where Overfull is set, it and the record sample use very long names and large
 * numbers to strain the layout.
 */
using Game;
using static Game.UIPopupRanking;

namespace Desktop;

sealed class RankingSamples : Samples
{
    static Standings Some(bool bGrades)
    {
        // Divided by the place below, so the figures fall down the list: 6,210 for the first,
        // 1,242 for the fifth.
        long nBest = Overfull ? 999_999_999 : 6_210;
        var best = Enumerable.Range(1, 100).Select(nPlace =>
        {
            // The fifth row carries the player's own id, so that it is marked as theirs. The third
            // argument falls from 51 to 1 and so stays positive.
            var cUser = new CUserAccount();
            cUser.SetOpponent(nPlace == 5 ? Data.GetAccount().nSid : -1, nPlace % 8 + 1, 51 - nPlace / 2,
                Overfull ? Visitor.LongestName : "HoneyPot");
            // Place 1 gives grade 1, places 2 and 3 give 2, and from place 12 on the grade stays
            // at 7.
            return (cUser, new Standing(nPlace, nBest / nPlace, bGrades ? (EAltarGrade)Math.Min(nPlace / 2 + 1, 7) : EAltarGrade.None));
        }).ToList();
        // Index 4 is place 5, the player's own row.
        return new(best[4].Item2 with { Place = Overfull ? 9_999 : 5 }, best);
    }

    public RankingSamples()
    {
        Add(nameof(UIPopupRanking), static () => Open(ETabButton.Daily));
        Add(nameof(UIPopupRanking), static () => Open(ETabButton.Absolute), "absolute");
        Page<UIPopupRanking>(static _ => Open(ETabButton.Altar), static page => page.Present(Some(bGrades: true)), "altar");
        Page<UIPopupRanking>(static _ => Open(ETabButton.Daily), static page => page.Present(null), "failed");
        Page<UIPopupBrakkaRanking>(after: static page => page.Present(Some(bGrades: false)));
        // Place 0 with no rows is a ranking that arrived empty, unlike the null of the failed
        // variant.
        Page<UIPopupBrakkaRanking>(after: static page => page.Present(new(new(0, 0), [])), variant: "empty");

        Add(nameof(UIPopupRankReward), static () => UIPopupRankReward.Open(RankPrize.Daily, ESeason.Day, new(24, 300)));
        Add(nameof(UIPopupRankReward), static () =>
            UIPopupRankReward.Open(RankPrize.Altar, ESeason.Month, new(40, 1_940, EAltarGrade.Gold)), "altar");
        Add(nameof(UIPopupRankReward), static () =>
            UIPopupRankReward.Open(RankPrize.Of(SystemValues.AbsoluteRankRewards), ESeason.Week, null), "absolute");

        Pages(EUIPage.UIPopupMyRecord);
        Page<UIPopupMyRecord>(after: static _ => NetManager.Instance.RequestMyRecord().Then(Screens, static _ =>
        {
            // With 37 wins this gives 12 losses, 148 adventures and 36,963 coins.
            int nMany = Overfull ? 9_999 : 37;
            Data.GetAccount().SetRecord(new() { altar_win_count = nMany, altar_lose_count = nMany / 3,
                adventure_play_count = nMany * 4, summon_coin_count = nMany * 999 });
        }), variant: "played");
    }
}
