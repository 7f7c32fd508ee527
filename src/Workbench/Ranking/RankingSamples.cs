/*
 * Shows the ranking popups, the rewards for a rank and the player's own record. CreateRanking
 * invents a list of 100 players, which ShowList puts into a popup that is already open. The reward
 * samples need no list, since they pass their rank and score directly to Open.
 */
using Game;
using static Game.UIPopupRanking;

namespace Workbench;

sealed class RankingSamples : Samples
{
    static RankingList CreateRanking(bool grades)
    {
        // Scores fall as bestScore / rank in whole numbers: 6,210 gives 1,242 for rank 5 and 62
        // for rank 100.
        long bestScore = UsesMaxValues ? 999_999_999 : 6_210;
        var ranked = Enumerable.Range(1, 100).Select(rank =>
        {
            var user = new CUserAccount();
            // Rank 5 carries the player's own id and the others -1, so the list contains the
            // player once. The last number falls from 51 at rank 1 to 1 at rank 100.
            user.SetOpponent(rank == 5 ? Data.GetAccount().nSid : -1, rank % 8 + 1, 51 - rank / 2,
                UsesMaxValues ? GameHarness.LongestName : "HoneyPot");
            // Grades rise by one every two ranks and stop at 7: rank 1 gives 1, ranks 2 and 3 give
            // 2, and 7 applies from rank 12.
            var grade = grades ? (EAltarGrade)Math.Min(rank / 2 + 1, 7) : EAltarGrade.None;
            return (User: user, Entry: new RankingEntry(rank, bestScore / rank, grade));
        }).ToList();
        // Index 4 is rank 5, the player's entry. The copy can carry rank 9,999 while the entry in
        // the list keeps 5.
        return new(ranked[4].Entry with { Rank = UsesMaxValues ? 9_999 : 5 }, ranked);
    }

    public RankingSamples()
    {
        Add(nameof(UIPopupRanking), static () => Open(ETabButton.Daily));
        Add(nameof(UIPopupRanking), static () => Open(ETabButton.Absolute), "absolute");
        AddPage<UIPopupRanking>(static _ => Open(ETabButton.Altar),
            static page => page.ShowList(CreateRanking(grades: true)), "altar");
        AddPage<UIPopupRanking>(static _ => Open(ETabButton.Daily), static page => page.ShowList(null), "failed");
        AddPage<UIPopupBrakkaRanking>(after: static page => page.ShowList(CreateRanking(grades: false)));
        AddPage<UIPopupBrakkaRanking>(after: static page => page.ShowList(new(new(0, 0), [])), variant: "empty");

        Add(nameof(UIPopupRankReward),
            static () => UIPopupRankReward.Open(RankReward.Daily, ESeason.Day, new(24, 300)));
        Add(nameof(UIPopupRankReward), static () =>
            UIPopupRankReward.Open(RankReward.Altar, ESeason.Month, new(40, 1_940, EAltarGrade.Gold)), "altar");
        Add(nameof(UIPopupRankReward), static () =>
            UIPopupRankReward.Open(RankReward.Of(SystemValues.AbsoluteRankRewards), ESeason.Week, null), "absolute");

        AddPages(EUIPage.UIPopupMyRecord);
        // Writes the counts once the request is answered, so that the answer does not replace
        // them. From 37 come 12 losses, 148 plays and 36,963 coins.
        AddPage<UIPopupMyRecord>(after: static _ => NetManager.Instance.RequestMyRecord().Then(Screens, static _ =>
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
