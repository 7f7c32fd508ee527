namespace Game;

/// <summary>Handles the replies of friends and helpers.</summary>
public class NetCommunity() : NetBase(ENetAPI_ID.COMMUNITY)
{
    [Text] const int ListFull = 180, RequestSent = 261;

    protected override void Handlers()
    {
        On<CResCommunityFriendBattle>(static cEvent => { if (Succeeded(cEvent.data)) UIAltarReady.SetBattleStartAnimation(); });
        On<CResCommunityFriendList>(OnRecvFriendList);
        On<CResCommunityDeleteFriend>(static cEvent => { if (Succeeded(cEvent.data)) Data.DeleteFriend(cEvent.request.friend_account_sid); });
        On<CResCommunityRequestFriend>(OnRecvRequestFriend);
        On<CResCommunityChangeRoraz>(OnRecvChangeAgent);
        On<CResCommunityRepresentRorazDetail>(OnRecvUserRorazDetail);
    }

    /// <summary>After a battle a failure is not worth holding the player up.</summary>
    void OnRecvRequestFriend(CResCommunityRequestFriend cEvent)
    {
        if (cEvent.data.result == eResult.Success) Screens.ShowActionMessage(TableManager.GetString(RequestSent));
        else if (Screens.m_eCurScene == eSCENE_TYPE.GAME) return;
        else if (cEvent.data.result is eResult.CommunityFriendMaxOverRequest or eResult.CommunityFriendMaxOverResponse)
            Screens.Notice(TableManager.GetString(ListFull));
        else Succeeded(cEvent.data);
    }

    void OnRecvChangeAgent(CResCommunityChangeRoraz cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.GetAccount().nAgentRorazSID = cEvent.request.inven_sid;
        Data.Changed(EData.Friends);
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
        if (!Arrived(cEvent)) return;
        var (friends, account) = (cEvent.data, Data.GetAccount());
        (account.nRorazUsedCount, account.nAgentRorazSID) = (friends.used_count, friends.inven_sid);
        account.SetAltarPointWithGrandPoint(friends.grandmaster_point, friends.my_point);
        Data.InitFriendList(friends.grandmaster_point, friends.friendList);
    }
}
