using Game;

namespace Workbench;

sealed class CommunitySamples : Samples
{
    public CommunitySamples()
    {
        Page<UICommunity>(after: static _ =>
        {
            Player.Step(); // the page requests the friends when it opens
            if (!UsesMaxValues) return;
            Data.GetFriendList().ForEach(static friend => LengthenName(friend));
            Data.GetAccount().nAgentRorazSID = Data.GetInvenRorazList()
                .MaxBy(static roraz => roraz.m_strLeaderSkillDesc.Length)!.m_nSID;
            Data.Changed(EData.Friends);
        });
        Page<UICommunity>(after: static _ =>
        {
            Player.Step();
            List<CUserAccount> friends = [.. Data.GetFriendList()];
            Data.GetFriendList().Clear();
            Data.Changed(EData.Friends);
            CleanUp = () => Data.GetFriendList().AddRange(friends);
        }, variant: "empty");
        Pages(EUIPage.UIPopupSearchFriend);
        Page<UIPopupSearchFriend>(after: static page =>
            page.FriendSearchComplete(LengthenName(Data.GetHelperList()[^1]), false),
            variant: "found");
        Page<UIPopupRequestFriend>(static page => page.Open(LengthenName(Data.GetHelperList()[^1]), static () => { }));
        Page<UIPopupCommunityRorazEntry>(static page => page.OpenAgent(static () => { }));
        Page<UIPopupCommunityRorazEntry>(static page => page.OpenHelper(), variant: "helper");
    }

    static CUserAccount LengthenName(CUserAccount user)
    {
        if (UsesMaxValues) user.strNickname = GameHarness.LongestName;
        return user;
    }
}
