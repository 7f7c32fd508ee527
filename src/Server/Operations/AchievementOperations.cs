/*
 * Lists achievements as chains of steps that share a type and one progress count, and pays a
 * step's reward once, remembering the paid keys in the stored Achievements.
 */
using Game;
using QZO.TBL;

namespace Server.Operations;

static class AchievementOperations
{
    public static ResAchievementList List(Player player, ReqAchievementList request) => new()
    {
        achievement_list = [.. table_achievement.Data._list.GroupBy(static step => step._ach_type).Select(chain => new AccountAchievementVO
        {
            ach_type = chain.Key,
            ach_count = player.Progress((Feat)chain.Key),
            recv_list = [.. chain.Select(static step => step._key).Where(player.Read<Achievements>().Received.Contains)],
        })],
    };

    /// <summary>Each step is paid once, when it has been reached.</summary>
    public static ResAchievementReceive Receive(Player player, ReqAchievementReceive request)
    {
        var step = table_achievement.Data.GetItem(request.ach_key) ?? throw new Refusal(eResult.NotExist);
        var received = player.Own<Achievements>().Received;
        // Progress equal to the step's count is enough: with a count of 10, 9 is refused and 10 is
        // paid.
        Refusal.If(received.Contains(step._key) || player.Progress((Feat)step._ach_type) < step._type_count);
        received.Add(step._key);
        player.Add(Player.GoodsOf(step._raward_type), step._reward_key);
        return new();
    }
}
