/*
 * Defines the two achievement calls, one for the progress of the chains and one to collect a
 * reward, with the NetManager methods that send them.
 */
namespace Game;

public class ReqAchievementList() : ReqBase<CResAchievementList>("achievement/get_achievement_list.do");

/// <summary>How far one chain of achievements has come.</summary>
public class AccountAchievementVO : VOBase
{
    /// <summary>The chain, by its <see cref="Feat"/>.</summary>
    public int ach_type;
    /// <summary>
    /// One count serves the whole chain, as its steps differ only in the count they require.
    /// </summary>
    public int ach_count;

    /// <summary>The steps whose rewards were taken.</summary>
    public List<int> recv_list = [];
}

public class ResAchievementList : ResBase
{
    public List<AccountAchievementVO> achievement_list = [];
}

public class CResAchievementList : ResponseEvent<ReqAchievementList, ResAchievementList>;

public class ReqAchievementReceive() : ReqBase<CResAchievementReceive>("achievement/receive_achievement.do", "g")
{
    public int ach_key;
}

/// <summary>
/// Adds no fields to ResBase, so a handler has to take the collected key from the request that is
/// paired with it.
/// </summary>
public class ResAchievementReceive : ResBase;

public class CResAchievementReceive : ResponseEvent<ReqAchievementReceive, ResAchievementReceive>;

public partial class NetManager
{
    public ReqAchievementList RequestAchievementList() => Send(new ReqAchievementList(), covered: false);

    public ReqAchievementReceive RequestAchievementReward(int key) => Send(new ReqAchievementReceive { ach_key = key });
}
