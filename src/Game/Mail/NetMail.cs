using Engine;

namespace Game;

/// <summary>Handles the replies about mail.</summary>
public class NetMail() : NetBase(ENetAPI_ID.MAIL)
{
    [Text] const int Received = 176, TicketsFull = 204, AllRead = 81206, ListFull = 180, NowFriends = 181;

    protected override void RegisterHandlers()
    {
        On<CResMailboxGetMailboxList>(OnRecvMailList);
        On<CResMailboxReceiveMailbox>(OnRecvMailReceive);
        On<CResMailboxAllReceiveMailbox>(OnRecvMailAll);
        On<CResMailboxRevenge>(OnRecvMailRevenge);
        On<CResMailboxFriendAgree>(OnRecvMailFriendAgree);
    }

    void OnRecvMailList(CResMailboxGetMailboxList reply)
    {
        if (!Arrived(reply)) return;
        if (IsOutdated(reply, EData.Mail))
        {
            Net.RequestMailList(0, 0, blocksInput: false);
            return;
        }
        var mails = Data.GetMailList();
        if (reply.data.mailboxList.Exists(IsNewLandReport)) RequestLands();
        mails.Clear();
        mails.AddRange(reply.data.mailboxList.Select(static vo => new CMailData(vo)));
        Data.Changed(EData.Mail);
        Net.ResetDayRefreshType(EDayRefreshType.MAIL);
    }

    /// <summary>Requests the player's lands, guard decks and record, so that open pages are up to date.</summary>
    static void RequestLands()
    {
        if (!Net.bInitialized || Stage.Find<SceneBase>() is not { } scene) return;
        scene.StartRoutine(scene.LoadList(Net.RequestKingDeckList));
        Net.RequestKingAreaList(blocksInput: false); // must not interrupt the player
        Net.RequestMyRecord(blocksInput: false);
    }

    /// <summary>
    /// True for a new mail about a fight of the player's guards, or about land or a family tree that was lost.
    /// </summary>
    static bool IsNewLandReport(AccountMailboxVO mail) =>
        mail.mailbox_type is AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS
            or AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL
            or AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD
            or AccountMailboxVO.MAILBOX_TYPE_KING_FAMILY_OUT_OWNER
            or AccountMailboxVO.MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY
        && Data.FindMailbox(mail.sid) is null;

    /// <summary>Returns true if the request succeeded. Removes a mail that the server no longer has.</summary>
    static bool CheckSucceeded(ResBase data, long mailSid, string opponent = "")
    {
        if (data.result == eResult.NotExist) Delete(mailSid); // it has expired or was received in another window
        if (data.result != eResult.MailbboxMaximumAltarTicket) return Succeeded(data, opponent);
        Screens.ShowActionMessage(TableManager.GetString(TicketsFull));
        return false;
    }

    static void Delete(long sid) { if (Data.FindMailbox(sid) is { } mail) Data.RemoveMailbox(mail); }

    /// <summary>Stores the received monsters and items. Returns icons for them and then for the goods.</summary>
    static List<CItemIcon> StoreReceived(ResMailboxReceived data)
    {
        data.update_item_list.Store();
        foreach (var vo in data.update_roraz_list) Data.AddInvenRoraz(vo);
        (EGoodsType eType, long nAmount)[] goods =
        [
            (EGoodsType.Coin, data.receive_coin), (EGoodsType.Kolva, data.receive_kolva), (EGoodsType.ManaPiece, data.receive_manabit),
            (EGoodsType.Heart, data.receive_heart), (EGoodsType.Banana, data.receive_banana),
            (EGoodsType.AltarTicket, data.receive_altar_ticket), (EGoodsType.CroudCoin, data.receive_crowd_coin),
        ];
        return
        [
            .. from items in data.receive_mail.GroupBy(static one =>
                (one.mailbox_item_type, one.mailbox_item_key, IsMonster(one) ? one : null))
               let icon = CItemIcon.Of(new QZO.TBL.RewardEntry(items.Key.mailbox_item_type, items.Key.mailbox_item_key,
                   ToInt(items.Sum(static one => one.mailbox_item_value)), Chance: 0))
               where icon.eIconType != EItemIconType.Goods
               select icon,
            .. from one in goods
               where one.nAmount != 0
               select new CItemIcon(EItemIconType.Goods, one.eType.ToString(), ToInt(one.nAmount), 0),
        ];
    }

    /// <summary>True for a monster. Each monster gets its own tile, while equal items share one.</summary>
    static bool IsMonster(ResMailboxItem one) => one.mailbox_item_type == AccountMailboxVO.MAILBOX_ITEM_TYPE_RORAZ;

    static int ToInt(long amount) => (int)Math.Min(amount, int.MaxValue);

    void OnRecvMailReceive(CResMailboxReceiveMailbox reply)
    {
        if (!CheckSucceeded(reply.data, reply.request.mailbox_key)) return;
        Delete(reply.data.receive_mailbox_sid);
        foreach (var icon in StoreReceived(reply.data))
            Screens.ShowActionMessage(CommonUtil.Format(Received, icon.Name, icon.nValue));
    }

    void OnRecvMailAll(CResMailboxAllReceiveMailbox reply)
    {
        // if the altar tickets are full, everything else has still been received
        if (!CheckSucceeded(reply.data, 0) && reply.data.result != eResult.MailbboxMaximumAltarTicket) return;
        if (reply.request.mailbox_group == ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_BRAKKA)
            Screens.ShowActionMessage(TableManager.GetString(AllRead));
        // land may have been lost since the list was loaded
        if (reply.data.receive_mailbox_sid.Exists(static sid => Data.FindMailbox(sid) is null)) RequestLands();
        reply.data.receive_mailbox_sid.ForEach(Delete);
        var icons = StoreReceived(reply.data);
        if (icons.Count == 0 || !Screens.IsOpen(EUIPage.UIMailBox)) return;
        var coins = icons.Count > 1
            ? icons.Find(static icon =>
                icon is { eIconType: EItemIconType.Goods, strIconName: nameof(EGoodsType.Coin) })
            : null;
        UIPopupItemRecv.Open(icons.Where(icon => icon != coins), coins?.nValue ?? 0);
    }

    void OnRecvMailRevenge(CResMailboxRevenge reply)
    {
        long mail = reply.request.mailbox_key;
        if (!CheckSucceeded(reply.data, mail, Data.FindMailbox(mail)?.m_strAttackerName ?? "")) return;
        var user = new CUserAccount();
        user.SetOpponent(reply.data);
        Screens.HideUI(EUIPage.UIMailBox);
        UIAltarReady.Open(EBattleType.Altar, user);
    }

    void OnRecvMailFriendAgree(CResMailboxFriendAgree reply)
    {
        if (reply.data.result == eResult.NotExist && Data.FindMailbox(reply.request.mailbox_key) is { } request)
        {
            CheckFriendship(request, reply.data);
            return;
        }
        if (!CheckSucceeded(reply.data, reply.request.mailbox_key)) return;
        if (reply.data.request_max_over || reply.data.response_max_over)
        {
            Screens.Notice(TableManager.GetString(ListFull));
            return;
        }
        var friend = new CUserAccount(reply.data.friend);
        Delete(reply.request.mailbox_key);
        Data.DeleteFriend(friend.nSid); // a new list of friends may have arrived before this reply
        Data.AddFriend(friend);
        Screens.ShowActionMessage(CommonUtil.Format(NowFriends, friend.strNickname));
    }

    /// <summary>
    /// Handles a friend request that no longer exists. If both players had sent one and the other has accepted first,
    /// they are friends already. If the list of friends does not show it yet, it is requested, and its
    /// handler announces the new friend.
    /// </summary>
    static void CheckFriendship(CMailData request, ResBase failure)
    {
        bool IsFriend() => Data.GetFriendList().Exists(friend => friend.strNickname == request.m_strAttackerName);
        if (IsFriend())
        {
            Delete(request.m_nSID);
            Screens.ShowActionMessage(CommonUtil.Format(NowFriends, request.m_strAttackerName));
            return;
        }
        Net.RequestFriendList().Then(Screens, _ =>
        {
            if (IsFriend()) Delete(request.m_nSID);
            else CheckSucceeded(failure, request.m_nSID);
        });
    }
}
