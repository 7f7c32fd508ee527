namespace Game;

/// <summary>Handles the replies of the mailbox.</summary>
public class NetMail() : NetBase(ENetAPI_ID.MAIL)
{
    protected override void Handlers() => On<CResMailboxGetMailboxList>(OnRecvMailList);

    void OnRecvMailList(CResMailboxGetMailboxList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var mails = Data.GetMailList();
        mails.Clear();
        mails.AddRange(cEvent.data.mailboxList.Select(static vo => new CMailData(vo)));
        Data.Changed(EData.Mail);
        Net.ResetDayRefreshType(EDayRefreshType.MAIL);
    }
}
