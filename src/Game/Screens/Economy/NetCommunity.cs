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
        Answered(cEvent);
    }
}
