namespace Game;

/// <summary>Handles the replies of friends and helpers.</summary>
public class NetCommunity() : NetBase(ENetAPI_ID.COMMUNITY)
{
    protected override void Handlers()
    {
        On<CResCommunityFriendBattle>(static cEvent => { if (Succeeded(cEvent.data)) UIAltarReady.SetBattleStartAnimation(); });
        On<CResCommunityFriendList>(OnRecvFriendList);
        On<CResCommunityRepresentRorazDetail>(OnRecvUserRorazDetail);
    }

    void OnRecvUserRorazDetail(CResCommunityRepresentRorazDetail cEvent)
    {
        long nSid = cEvent.request.account_sid;
        if (NetAdventure.HelperIsGone(nSid, cEvent.data) || !Succeeded(cEvent.data)) return;
        if (CommonUtil.GetRorazInfo(cEvent.data.roraz) is not { } roraz) return;
        Data.FindFriend(nSid)?.SetAgentInfo(roraz);
        Data.GetHelper(nSid)?.SetAgentInfo(roraz);
        Data.Changed(EData.Friends);
    }

    void OnRecvFriendList(CResCommunityFriendList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var (friends, account) = (cEvent.data, Data.GetAccount());
        (account.nRorazUsedCount, account.nAgentRorazSID) = (friends.used_count, friends.inven_sid);
        account.SetAltarPointWithGrandPoint(friends.grandmaster_point, friends.my_point);
        Data.InitFriendList(friends.grandmaster_point, friends.friendList);
    }
}
