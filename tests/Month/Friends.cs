using Game;

namespace Tests.Month;

// The best Roraz is lent out, and the best helper of the day is asked to be a friend.
public partial class MonthOfPlay
{
    void Friends()
    {
        if (ByMight.First().m_nSID is var best && best != Account.nAgentRorazSID) Do(Net.RequestChangeAgent(best));
        Do(Net.RequestFriendList());
        Do(Net.RequestHelperList());
        // one place stays free, for the answer that may be on its way
        if (Data.GetFriendList().Count + 1 < Account.nMaxFriend
            && Data.GetHelperList().Where(static user => user.bHelper).MaxBy(static user => user.cAgentRoraz!.m_nGrade) is { } stranger)
        {
            Do(Net.RequestFriend(stranger.nSid));
        }
    }

    /// <summary>Somebody always comes along, for the hearts.</summary>
    long Helper()
    {
        Do(Net.RequestHelperList());
        var helper = Data.GetHelperList().MaxBy(static user => user.cAgentRoraz!.m_nGrade)!;
        Exchange(() => Helpers.Choose(helper, Screens, static () => { }));
        return helper.nSid;
    }
}
