using Game;
using static Game.EAbsRankingMsgTerms;

namespace Tests.Modes;

public sealed class AltarTests
{
    [Theory]
    [InlineData(1, "")]
    [InlineData(10, "9")]
    [InlineData(11, "9 10")]
    [InlineData(35, "31 32 33 34")]
    [InlineData(45, "40 41 42 43 44")]
    [InlineData(0, "96 97 98 99 100")]
    public void Highly_ranked_players_can_challenge_fewer_others(int mine, string reached) =>
        Assert.Equal(reached, string.Join(' ', Enumerable.Range(1, AltarRules.AbsoluteRankingSize)
            .Where(theirs => AltarRules.CanChallenge(mine, theirs))));

    [Fact]
    public void A_milestone_is_announced_once_and_again_after_a_lower_one_was_reached()
    {
        var news = new AbsoluteRankingNews();
        int? NewsAfter(bool won, int from, int to)
        {
            news.AfterRankBattle(won, from, to);
            return news.Take(Rank_Entry_1, Rank_Entry_10, Rank_Entry_50, Rank_Entry_100,
                Rank_Battle_Win_Rank_Down, Rank_Battle_Lose);
        }

        // the keys of the texts
        Assert.Equal([9030, null, 9040, 9070, 9070, 9080, null, 9040, 9060],
        [
            NewsAfter(true, 0, 96), NewsAfter(true, 96, 91), NewsAfter(true, 52, 50), NewsAfter(false, 50, 50),
            NewsAfter(false, 50, 50), NewsAfter(true, 50, 53), NewsAfter(true, 60, 55), NewsAfter(true, 55, 50),
            NewsAfter(true, 2, 1),
        ]);
    }

    [Fact]
    public void A_win_cancels_the_consolation_for_an_earlier_defeat()
    {
        var news = new AbsoluteRankingNews();
        news.AfterRankBattle(won: false, 50, 50);
        news.AfterRankBattle(won: true, 50, 49);
        Assert.Null(news.Take(Rank_Battle_Lose));
    }
}
