namespace Game;

/// <summary>Handles the replies of the mailbox.</summary>
public partial class NetMail
{
    protected override void Handlers()
    {
        On<CResMailboxGetMailboxList>(OnRecvMailList);
        On<CResMailboxReceiveMailbox>(Answered);
        On<CResMailboxAllReceiveMailbox>(Answered);
        On<CResMailboxRevenge>(Answered);
        On<CResMailboxFriendAgree>(Answered);
    }

    void OnRecvMailList(CResMailboxGetMailboxList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var mails = DataManager.Instance.GetMailList();
        mails.Clear();
        mails.AddRange(cEvent.data.mailboxList.Select(static vo => new CMailData(vo)));
        NetManager.Instance.InitMailList = false;
        NetManager.Instance.ResetDayRefreshType(EDayRefreshType.MAIL);
    }
}
