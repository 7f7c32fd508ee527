using Game;

namespace Tests.Month;

// The player lends out their best monster, and sends a friend request to the best helper of the day.
public partial class MonthOfPlay
{
    void Friends()
    {
        if (ByStrength.First().m_nSID is var best && best != Account.nAgentRorazSID) Do(Net.RequestChangeAgent(best));
        Do(Net.RequestFriendList());
        Do(Net.RequestHelperList());
        // one slot stays free, because an earlier request may still be accepted
        if (Data.GetFriendList().Count + 1 < Account.nMaxFriend
            && Data.GetHelperList().Where(static user => user.bHelper).MaxBy(static user => user.cAgentRoraz!.m_nGrade) is { } stranger)
        {
            Do(Net.RequestFriend(stranger.nSid));
        }
    }

    /// <summary>Chooses a helper, which earns hearts, and returns its sid.</summary>
    long Helper()
    {
        Do(Net.RequestHelperList());
        var helper = Data.GetHelperList().MaxBy(static user => user.cAgentRoraz!.m_nGrade)!;
        Exchange(() => Helpers.Choose(helper, Screens, static () => { }));
        return helper.nSid;
    }
}
