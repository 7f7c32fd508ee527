/*
 * Receives the server's replies about friends, the envoy and helpers, and stores them for the
 * pages. RegisterHandlers ties each reply type to a handler, which checks the result and then
 * updates DataManager or the player's account. Some replies carry no data of their own, so their
 * handlers take the sid from the request that was sent. Friend lists get extra care: an outdated
 * one is requested again, and new friends are announced before the list is stored.
 */
using Engine;

namespace Game;

/// <summary>Handles the replies about friends and helpers.</summary>
public class NetCommunity() : NetBase(ENetAPI_ID.COMMUNITY)
{
    [Text] const int ListFull = 180, NowFriends = 181, RequestSent = 261, OwnListFull = 890;

    /// <summary>
    /// The key belongs to the account, so players who share a device keep separate dates.
    /// </summary>
    static string NewestFriendKey => Data.GetAccount().PrefsKeyFor("NEWEST_FRIEND");

    protected override void RegisterHandlers()
    {
        On<CResCommunityFriendBattle>(static reply => { if (Succeeded(reply.data)) UIAltarReady.SetBattleStartAnimation(); });
        On<CResCommunityFriendList>(OnRecvFriendList);
        // The reply does not say who was deleted, so the sid comes from the request.
        On<CResCommunityDeleteFriend>(static reply => { if (Succeeded(reply.data)) Data.DeleteFriend(reply.request.friend_account_sid); });
        On<CResCommunityRequestFriend>(OnRecvRequestFriend);
        On<CResCommunityChangeRoraz>(OnRecvChangeAgent);
        On<CResCommunityRepresentRorazDetail>(OnRecvUserRorazDetail);
    }

    /// <summary>Shows the result of a friend request. A failure after a battle is not worth an interruption.</summary>
    void OnRecvRequestFriend(CResCommunityRequestFriend reply)
    {
        // The order of the tests matters: success is shown in any scene, then the GAME scene ends
        // the method before a failure is shown. Failures without a text of their own go to
        // Succeeded, whose return value is not needed here.
        if (reply.data.result == eResult.Success) Screens.ShowActionMessage(TableManager.GetString(RequestSent));
        else if (Screens.m_eCurScene == eSCENE_TYPE.GAME) return;
        else if (reply.data.result == eResult.CommunityFriendMaxOverRequest)
            Screens.Notice(TableManager.GetString(OwnListFull));
        else if (reply.data.result == eResult.CommunityFriendMaxOverResponse)
            Screens.Notice(TableManager.GetString(ListFull));
        else Succeeded(reply.data);
    }

    void OnRecvChangeAgent(CResCommunityChangeRoraz reply)
    {
        if (!Succeeded(reply.data)) return;
        Data.GetAccount().nAgentRorazSID = reply.request.inven_sid;
        // The sid was written straight to the account, so the change has to be signalled here;
        // methods such as Data.DeleteFriend do that themselves.
        Data.Changed(EData.Friends);
    }

    void OnRecvUserRorazDetail(CResCommunityRepresentRorazDetail reply)
    {
        long sid = reply.request.account_sid;
        // ReportMissingHelper comes first, and if it returns true, Succeeded is not called for the
        // same reply.
        if (NetAdventure.ReportMissingHelper(sid, reply.data) || !Succeeded(reply.data)) return;
        if (CommonUtil.GetRorazInfo(reply.data.roraz) is not { } roraz) return;
        // One player can be a friend and a helper with a separate account object in each list, so
        // both are updated. A player in neither list is skipped.
        Data.FindFriend(sid)?.SetAgentInfo(roraz);
        Data.GetHelper(sid)?.SetAgentInfo(roraz);
        Data.Changed(EData.Friends);
    }

    void OnRecvFriendList(CResCommunityFriendList reply)
    {
        if (!Arrived(reply)) return;
        // An outdated list is dropped before any of it is stored, and a new one is requested in
        // the background.
        if (IsOutdated(reply, EData.Friends))
        {
            Net.RequestFriendList(blocksInput: false);
            return;
        }
        var friends = reply.data;
        var account = Data.GetAccount();
        account.nRorazUsedCount = friends.used_count;
        account.nAgentRorazSID = friends.inven_sid;
        account.SetAltarPointWithGrandPoint(friends.grandmaster_point, friends.my_point);
        // Must come before InitFriendList, because it looks for each friend in the old list.
        // Afterwards they would all be known and nobody would be announced.
        AnnounceNewFriends(friends.friendList);
        Data.InitFriendList(friends.grandmaster_point, friends.friendList);
    }

    /// <summary>Announces friends who are new since the last list, which may be from an earlier session.</summary>
    static void AnnounceNewFriends(List<AccountFriendVO> friends)
    {
        // For an empty list of strings Max returns null instead of throwing.
        string newestDate = friends.Max(static friend => friend.reg_date) ?? "";
        // Without a stored date the newest one is its own default. No friend is later than that,
        // so a first run announces nobody.
        string lastKnownDate = Prefs.GetText(NewestFriendKey, newestDate);
        // The dates are compared as text, which needs a format that sorts in order of time. The
        // second condition skips friends who are already in memory.
        foreach (var friend in friends.Where(friend =>
            string.CompareOrdinal(friend.reg_date, lastKnownDate) > 0
                && Data.FindFriend(friend.friend_account_sid) is null))
        {
            Screens.ShowActionMessage(CommonUtil.Format(NowFriends, friend.account_name));
        }
        Prefs.Set(NewestFriendKey, newestDate);
    }
}
