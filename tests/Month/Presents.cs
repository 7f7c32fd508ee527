/*
 * Claims what the client's data shows as ready, after a request that loads the list concerned. The
 * three methods are separate habits of the day, and Do synchronises after each claim, so later
 * checks see its result.
 */
using Game;

namespace Tests.Month;

// The player collects all rewards: of the mail, the missions and the collection book.
public partial class MonthOfPlay
{
    void Mail()
    {
        Do(Net.RequestMailList(0, 0, blocksInput: true)!);
        foreach (var friendRequest in Data.GetMailList().FindAll(static mail => mail.m_nMailType == AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST))
            Do(Net.RequestMailFriendAgree(friendRequest.m_nSID));
        // The list of categories is fixed before the first request, because receiving mail may
        // change the list it comes from.
        foreach (var category in Data.GetMailList().Select(static mail => mail.m_eCategory).Distinct().ToList())
            Do(Net.RequestMailRecvAll((int)category));
    }

    void Missions()
    {
        Do(Net.RequestMissionList());
        // The search starts again after each claim and ends only because a claimed mission has
        // bRecvReward set.
        while (Data.GetDailyMissionList().Find(static one => one is { bSuccess: true, bRecvReward: false }) is { } done)
            Do(Net.RequestMissionAcquire(done.nType));
        // Each call adds the open missions again, so this must run once a day.
        log.UndoneMissions.AddRange(Data.GetDailyMissionList().Where(static one => !one.bSuccess)
            .Select(static one => one.strDesc));
    }

    void Book()
    {
        Do(Net.RequestArchiveRorazList());
        // Rewards are counted from 0 in the page, but from 1 in the request.
        foreach (var page in Data.GetArchiveList())
            foreach (int reward in Enumerable.Range(0, page.arrReward.Length).Where(page.CanCollect))
                Do(Net.RequestArchiveRorazReward(page.nKey, reward + 1));
    }
}
