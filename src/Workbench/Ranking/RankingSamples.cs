using Game;
using static Game.UIPopupRanking;

namespace Workbench;

sealed class RankingSamples : Samples
{
    static RankingList Some(bool grades)
    {
        long nBest = UsesMaxValues ? 999_999_999 : 6_210;
        var best = Enumerable.Range(1, 100).Select(place =>
        {
            var user = new CUserAccount();
            user.SetOpponent(place == 5 ? Data.GetAccount().nSid : -1, place % 8 + 1, 51 - place / 2,
                UsesMaxValues ? GameHarness.LongestName : "HoneyPot");
            return (user, new RankingEntry(place, nBest / place, grades ? (EAltarGrade)Math.Min(place / 2 + 1, 7) : EAltarGrade.None));
        }).ToList();
        return new(best[4].Item2 with { Rank = UsesMaxValues ? 9_999 : 5 }, best);
    }

    public RankingSamples()
    {
        Add(nameof(UIPopupRanking), static () => Open(ETabButton.Daily));
        Add(nameof(UIPopupRanking), static () => Open(ETabButton.Absolute), "absolute");
        Page<UIPopupRanking>(static _ => Open(ETabButton.Altar),
            static page => page.Present(Some(grades: true)), "altar");
        Page<UIPopupRanking>(static _ => Open(ETabButton.Daily), static page => page.Present(null), "failed");
        Page<UIPopupBrakkaRanking>(after: static page => page.Present(Some(grades: false)));
        Page<UIPopupBrakkaRanking>(after: static page => page.Present(new(new(0, 0), [])), variant: "empty");

        Add(nameof(UIPopupRankReward),
            static () => UIPopupRankReward.Open(RankPrize.Daily, ESeason.Day, new(24, 300)));
        Add(nameof(UIPopupRankReward), static () =>
            UIPopupRankReward.Open(RankPrize.Altar, ESeason.Month, new(40, 1_940, EAltarGrade.Gold)), "altar");
        Add(nameof(UIPopupRankReward), static () =>
            UIPopupRankReward.Open(RankPrize.Of(SystemValues.AbsoluteRankRewards), ESeason.Week, null), "absolute");

        Pages(EUIPage.UIPopupMyRecord);
        Page<UIPopupMyRecord>(after: static _ => NetManager.Instance.RequestMyRecord().Then(Screens, static _ =>
        {
            int many = UsesMaxValues ? 9_999 : 37;
            Data.GetAccount().SetRecord(new()
            {
                altar_win_count = many, altar_lose_count = many / 3,
                adventure_play_count = many * 4, summon_coin_count = many * 999
            });
        }), variant: "played");
    }
}
