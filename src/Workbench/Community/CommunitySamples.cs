/*
 * Registers sample views of the friends page, with and without friends, and of the popups for
 * searching, requesting and choosing. The samples edit the game's shared data directly and
 * announce it with Data.Changed. With UsesMaxValues, names and texts are made as long as possible.
 */
using Game;

namespace Workbench;

sealed class CommunitySamples : Samples
{
    public CommunitySamples()
    {
        AddPage<UICommunity>(after: static _ =>
        {
            Player.Step(); // the page requests the friends when it opens
            if (!UsesMaxValues) return;
            Data.GetFriendList().ForEach(static friend => LengthenName(friend));
            Data.GetAccount().nAgentRorazSID = Data.GetInvenRorazList()
                .MaxBy(static roraz => roraz.m_strLeaderSkillDesc.Length)!.m_nSID;
            Data.Changed(EData.Friends);
        });
        AddPage<UICommunity>(after: static _ =>
        {
            Player.Step();
            // A copy is needed, because the shared list itself is emptied next; CleanUp puts the
            // friends back for later samples.
            List<CUserAccount> friends = [.. Data.GetFriendList()];
            Data.GetFriendList().Clear();
            Data.Changed(EData.Friends);
            CleanUp = () => Data.GetFriendList().AddRange(friends);
        }, variant: "empty");
        AddPages(EUIPage.UIPopupSearchFriend);
        AddPage<UIPopupSearchFriend>(after: static page =>
            page.FriendSearchComplete(LengthenName(Data.GetHelperList()[^1]), false),
            variant: "found");
        AddPage<UIPopupRequestFriend>(static page =>
            page.Open(LengthenName(Data.GetHelperList()[^1]), static () => { }));
        AddPage<UIPopupCommunityRorazEntry>(static page => page.OpenAgent(static () => { }));
        AddPage<UIPopupCommunityRorazEntry>(static page => page.OpenHelper(), variant: "helper");
    }

    /// <summary>
    /// Changes the given account itself and returns it only for chaining; without UsesMaxValues it
    /// stays as it is.
    /// </summary>
    static CUserAccount LengthenName(CUserAccount user)
    {
        if (UsesMaxValues) user.strNickname = GameHarness.LongestName;
        return user;
    }
}
