namespace Game;

/// <summary>Handles the replies of friends and helpers.</summary>
public class NetCommunity() : NetBase(ENetAPI_ID.COMMUNITY)
{
    protected override void Handlers() => On<CResCommunityFriendList>(OnRecvFriendList);

    void OnRecvFriendList(CResCommunityFriendList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var (friends, account) = (cEvent.data, Data.GetAccount());
        (account.nRorazUsedCount, account.nAgentRorazSID) = (friends.used_count, friends.inven_sid);
        account.SetAltarPointWithGrandPoint(friends.grandmaster_point, friends.my_point);
        Data.InitFriendList(friends.grandmaster_point, friends.friendList);
    }
}
