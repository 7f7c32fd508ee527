using Engine;

namespace Game;

/// <summary>Handles the replies of the mailbox.</summary>
public class NetMail() : NetBase(ENetAPI_ID.MAIL)
{
    [Text] const int Received = 176, TicketsFull = 204, NewsRead = 81206, ListFull = 180, NowFriends = 181;

    protected override void Handlers()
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
        var mails = Data.GetMailList();
        if (reply.data.mailboxList.Exists(IsNewsOfGuards)) AskForLands();
        mails.Clear();
        mails.AddRange(reply.data.mailboxList.Select(static vo => new CMailData(vo)));
        Data.Changed(EData.Mail);
        Net.ResetDayRefreshType(EDayRefreshType.MAIL);
    }

    /// <summary>The lands, their guards, and how many are in danger: what is open shows them as they are now.</summary>
    static void AskForLands()
    {
        if (!Net.bInitialized || Stage.Find<SceneBase>() is not { } scene) return;
        scene.StartRoutine(scene.LoadList(Net.RequestKingDeckList));
        Net.RequestKingAreaList(covered: false); // the player may be in the middle of anything
        Net.RequestMyRecord(covered: false);
    }

    /// <summary>They have fought, and a danger has begun or ended.</summary>
    static bool IsNewsOfGuards(AccountMailboxVO mail) =>
        mail.mailbox_type is AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS
            or AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL
            or AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD
        && Data.FindMailbox(mail.sid) is null;

    /// <summary>A mail that another window has taken, or that has expired, is gone here too.</summary>
    static bool Accepted(ResBase data, long mailSid, string arg = "")
    {
        if (data.result == eResult.NotExist) Delete(mailSid);
        if (data.result != eResult.MailbboxMaximumAltarTicket) return Succeeded(data, arg);
        Screens.ShowActionMessage(TableManager.GetString(TicketsFull));
        return false;
    }

    static void Delete(long sid) { if (Data.FindMailbox(sid) is { } mail) Data.RemoveMailbox(mail); }

    /// <summary>Puts what has come into the bag, and lists it: monsters and items, then goods.</summary>
    static List<CItemIcon> Book(ResMailboxReceived data)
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
            .. from alike in data.receive_mail.GroupBy(static one =>
                (one.mailbox_item_type, one.mailbox_item_key, IsMonster(one) ? one : null))
               let icon = CItemIcon.Of(new QZO.TBL.Prize(alike.Key.mailbox_item_type, alike.Key.mailbox_item_key,
                   Narrow(alike.Sum(static one => one.mailbox_item_value)), Chance: 0))
               where icon.eIconType != EItemIconType.Goods
               select icon,
            .. from one in goods
               where one.nAmount != 0
               select new CItemIcon(EItemIconType.Goods, one.eType.ToString(), Narrow(one.nAmount), 0),
        ];
    }

    /// <summary>Each of them has a tile of its own, while things of a kind share one.</summary>
    static bool IsMonster(ResMailboxItem one) => one.mailbox_item_type == AccountMailboxVO.MAILBOX_ITEM_TYPE_RORAZ;

    static int Narrow(long amount) => (int)Math.Min(amount, int.MaxValue);

    void OnRecvMailReceive(CResMailboxReceiveMailbox reply)
    {
        if (!Accepted(reply.data, reply.request.mailbox_key)) return;
        Delete(reply.data.receive_mailbox_sid);
        foreach (var icon in Book(reply.data)) Screens.ShowActionMessage(CommonUtil.Format(Received, icon.Name, icon.nValue));
    }

    void OnRecvMailAll(CResMailboxAllReceiveMailbox reply)
    {
        // all but the tickets has been received
        if (!Accepted(reply.data, 0) && reply.data.result != eResult.MailbboxMaximumAltarTicket) return;
        if (reply.request.mailbox_group == ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_BRAKKA)
            Screens.ShowActionMessage(TableManager.GetString(NewsRead));
        // land may have been lost since the list came
        if (reply.data.receive_mailbox_sid.Exists(static sid => Data.FindMailbox(sid) is null)) AskForLands();
        reply.data.receive_mailbox_sid.ForEach(Delete);
        var icons = Book(reply.data);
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
        if (!Accepted(reply.data, mail, Data.FindMailbox(mail)?.m_strAttackerName ?? "")) return;
        var user = new CUserAccount();
        user.SetOpponent(reply.data);
        Screens.HideUI(EUIPage.UIMailBox);
        UIAltarReady.Open(EBattleType.Altar, user);
    }

    void OnRecvMailFriendAgree(CResMailboxFriendAgree reply)
    {
        if (reply.data.result == eResult.NotExist && Data.FindMailbox(reply.request.mailbox_key) is { } asked)
        {
            SeeWhetherFriends(asked, reply.data);
            return;
        }
        if (!Accepted(reply.data, reply.request.mailbox_key)) return;
        if (reply.data.request_max_over || reply.data.response_max_over)
        {
            Screens.Notice(TableManager.GetString(ListFull));
            return;
        }
        var friend = new CUserAccount(reply.data.friend);
        Delete(reply.request.mailbox_key);
        Data.DeleteFriend(friend.nSid); // a new list may have come first
        Data.AddFriend(friend);
        Screens.ShowActionMessage(CommonUtil.Format(NowFriends, friend.strNickname));
    }

    /// <summary>A request is also gone when the other has accepted first. The list of friends then greets who is new in it.</summary>
    static void SeeWhetherFriends(CMailData asked, ResBase refusal)
    {
        bool IsFriend() => Data.GetFriendList().Exists(friend => friend.strNickname == asked.m_strAttackerName);
        if (IsFriend())
        {
            Delete(asked.m_nSID);
            Screens.ShowActionMessage(CommonUtil.Format(NowFriends, asked.m_strAttackerName));
            return;
        }
        Net.RequestFriendList().Then(Screens, _ =>
        {
            if (IsFriend()) Delete(asked.m_nSID);
            else Accepted(refusal, asked.m_nSID);
        });
    }
}
