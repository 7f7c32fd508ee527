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
    public void The_higher_the_place_the_fewer_are_in_reach(int mine, string reached) =>
        Assert.Equal(reached, string.Join(' ', Enumerable.Range(1, AltarRules.Places).Where(theirs => AltarRules.Reaches(mine, theirs))));

    [Fact]
    public void A_height_is_told_once_and_again_after_a_fall_from_it()
    {
        var news = new RankNews();
        int? After(bool won, int from, int to)
        {
            news.AfterRankBattle(won, from, to);
            return news.Take(Rank_Entry_1, Rank_Entry_10, Rank_Entry_50, Rank_Entry_100, Rank_Battle_Win_Rank_Down, Rank_Battle_Lose);
        }

        Assert.Equal([9030, null, 9040, 9070, 9070, 9080, null, 9040, 9060],
            [After(true, 0, 96), After(true, 96, 91), After(true, 52, 50), After(false, 50, 50), After(false, 50, 50), After(true, 50, 53),
                After(true, 60, 55), After(true, 55, 50), After(true, 2, 1)]);
    }

    [Fact]
    public void Nobody_is_consoled_for_a_defeat_before_a_victory()
    {
        var news = new RankNews();
        news.AfterRankBattle(won: false, 50, 50);
        news.AfterRankBattle(won: true, 50, 49);
        Assert.Null(news.Take(Rank_Battle_Lose));
    }
}
