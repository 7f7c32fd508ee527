/*
 * Checks the rules of the absolute ranking: whom a player may challenge, and which news follows a
 * ranked battle. AfterRankBattle records a result with the ranks before and after it, and Take
 * hands out the key of a pending text among the terms it is given, or null if there is none.
 */
using Game;
using static Game.EAbsRankingMsgTerms;

namespace Tests.Modes;

public sealed class AltarTests
{
    /// <summary>
    /// The reach grows from one rank at 10 to two at 11, four at 35 and five at 45. Rank 0 stands
    /// for a player without a rank, who may challenge the last five of the hundred.
    /// </summary>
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
        // the keys of the texts
        const int First = 9060, Among50 = 9040, Among100 = 9030, Lost = 9070, RankLost = 9080;
        var news = new AbsoluteRankingNews();
        int? NewsAfter(bool won, int from, int to)
        {
            news.AfterRankBattle(won, from, to);
            return news.Take(Rank_Entry_1, Rank_Entry_10, Rank_Entry_50, Rank_Entry_100,
                Rank_Battle_Win_Rank_Down, Rank_Battle_Lose);
        }

        Assert.Equal(Among100, NewsAfter(won: true, from: 0, to: 96));
        Assert.Null(NewsAfter(won: true, from: 96, to: 91));
        Assert.Equal(Among50, NewsAfter(won: true, from: 52, to: 50));
        Assert.Equal(Lost, NewsAfter(won: false, from: 50, to: 50));
        Assert.Equal(Lost, NewsAfter(won: false, from: 50, to: 50));
        // Even a won battle can end on a worse rank, as a larger number is a lower place.
        Assert.Equal(RankLost, NewsAfter(won: true, from: 50, to: 53));
        // Rank 55 brings no news, but having been back at this lower milestone lets the top 50 be
        // announced again next.
        Assert.Null(NewsAfter(won: true, from: 60, to: 55));
        Assert.Equal(Among50, NewsAfter(won: true, from: 55, to: 50));
        Assert.Equal(First, NewsAfter(won: true, from: 2, to: 1));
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
