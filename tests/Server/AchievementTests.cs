/*
 * Checks that achievements are counted from what the server has recorded about a player, and that
 * a reached step pays once. The constructor joins as Mara; the tests then write records directly
 * through Arrange and look at the resulting counts or at the replies to requests.
 */
using Game;
using QZO.TBL;
using Server;
using Server.Operations;

namespace Tests.Server;

public sealed class AchievementTests : ServerTest
{
    public AchievementTests() => Join("Mara");

    /// <summary>
    /// Picks a step by its place, from 0, among the table rows of one feat, so the tests need no
    /// fixed keys.
    /// </summary>
    static table_achievement.Data.Values Step(Feat feat, int place) =>
        table_achievement.Data._list.Where(step => step._ach_type == (int)feat).ElementAt(place);

    [Fact]
    public void What_was_written_down_before_there_were_achievements_counts()
    {
        Arrange(static player =>
        {
            player.Own<AdventureOperations.Journey>().Stages = [new(), new(), new()];
            // Two entries, one of them awakened, give LinesMet 2 and LinesAwakened 1. Stages and
            // lands are likewise counted from their lists, while the other records hold the number
            // itself.
            player.Own<Book>().List = [new() { dic_key = 1, max_awakening = 1 }, new() { dic_key = 2 }];
            var record = player.Own<global::Server.Record>();
            record.altar_win_count = 4;
            record.moonpond_max_win_count = 5;
            record.crowd_max_count = 6;
            record.inven_marking_count = 7;
            player.Own<Friends>().Used = 8;
            player.Own<Holdings>().Held = [new(1, 1), new(1, 2)];
            player.Own<Visits>().DaysPlayed = 9;
        });
        (Feat, int)[] expected =
        [
            (Feat.StagesWon, 3), (Feat.LinesMet, 2), (Feat.LinesAwakened, 1), (Feat.AltarWins, 4), (Feat.PondChain, 5),
            (Feat.CastleRooms, 6), (Feat.LandsHeld, 2), (Feat.ThingsMade, 7), (Feat.FriendsHelped, 8), (Feat.DaysPlayed, 9),
        ];
        Assert.Equal(expected, expected.Select(one => (one.Item1, Achieved(one.Item1))));
    }

    [Fact]
    public void Each_step_is_paid_once_and_news_of_it_comes_with_any_reply()
    {
        var step = Step(Feat.StagesWon, 0);
        var receive = new ReqAchievementReceive { ach_key = step._key };
        // One stage fewer than the step demands, so the first claim is refused and the single
        // stage added below completes it.
        Arrange(player => player.Own<AdventureOperations.Journey>().Stages.AddRange(Enumerable.Range(1, step._type_count - 1)
            .Select(static _ => new AccountStageVO())));
        Assert.Equal(eResult.Failed, Result(receive));
        Assert.Equal(eResult.NotExist, Result(new ReqAchievementReceive { ach_key = -1 }));
        long news = envelope.refresh_achievement;

        Arrange(static player => player.Own<AdventureOperations.Journey>().Stages.Add(new()));
        // Any request will do: it has nothing to do with achievements, yet its envelope must bring
        // a changed number.
        Ask(new ReqMissionList());
        Assert.NotEqual(news, envelope.refresh_achievement);
        long coins = Owned(AccountGoodsVO.GOODS_TYPE_COIN);
        Ask(receive);
        Assert.Equal(eResult.Failed, Result(receive));
        // For this step _reward_key is the amount of coins. One payment is expected although the
        // claim was sent twice after the step was reached.
        Assert.Equal(coins + step._reward_key, Owned(AccountGoodsVO.GOODS_TYPE_COIN));
        Login("id of Mara");
        // Asked after a new login, so the claim must have been saved with the account.
        Assert.Equal([step._key], Ask(new ReqAchievementList()).data.achievement_list.SelectMany(static chain => chain.recv_list));
    }
}
