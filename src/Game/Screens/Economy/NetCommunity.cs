namespace Game;

/// <summary>Handles the replies of friends and helpers.</summary>
public partial class NetCommunity
{
    protected override void Handlers()
    {
        On<CResCommunityFriendList>(OnRecvFriendList);
        On<CResCommunityFindFriend>(Answered);
        On<CResCommunityDeleteFriend>(Answered);
        On<CResCommunityRequestFriend>(Answered);
        On<CResCommunityChangeRoraz>(Answered);
        On<CResCommunityRepresentRorazDetail>(Answered);
        On<CResCommunityFriendBattle>(Answered);
    }

    void OnRecvFriendList(CResCommunityFriendList cEvent)
    {
        NetManager.Instance.InitRecvData = true;
        if (!Succeeded(cEvent.data)) return;
        var (friends, account) = (cEvent.data, DataManager.Instance.GetAccount());
        (account.nRorazUsedCount, account.nAgentRorazSID) = (friends.used_count, friends.inven_sid);
        account.SetAltarPointWithGrandPoint(friends.grandmaster_point, friends.my_point);
        DataManager.Instance.InitFriendList(friends.grandmaster_point, friends.friendList);
    }
}
