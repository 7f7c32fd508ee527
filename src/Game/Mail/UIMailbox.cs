using Engine;

namespace Game;

/// <summary>The mailbox, with a tab each for rewards, friends, battles and land.</summary>
public class UIMailbox : UIBase
{
    [Text] const int CollectAll = 175, ReadAll = 81200;

    [Linked] Choice m_Tabs = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] UICustomButton m_BtnReceiveAll = null!;

    EMailCategoty Category => (EMailCategoty)m_Tabs.Chosen;

    /// <summary>Requests the mails on opening: others may have sent some since the server's last reply.</summary>
    public override void Show(bool show)
    {
        m_Tabs.Chosen = (int)EMailCategoty.Normal;
        base.Show(show);
        if (!show) return;
        m_ScrollView.ResetPosition();
        m_NetManager.RequestMailList(0, 0, blocksInput: m_NetManager.IsDayRefresh(EDayRefreshType.MAIL));
        m_NetManager.RequestAbsRankingList(blocksInput: false); // after a lost defence, another rank can be taken back
    }

    protected override EData Shows => EData.Mail | EData.Rankings;

    protected override void Refresh()
    {
        m_DataManager.CheckMailBoxExpire();
        for (var tab = EMailCategoty.Normal; tab < EMailCategoty.MAX; tab++)
            m_Tabs.Mark((int)tab, m_DataManager.FindMailList(tab).Count > 0);
        var mails = m_DataManager.FindMailList(Category);
        m_ScrollView.Fill(mails, static (MailSlot row, CMailData mail) => row.SetData(mail));
        m_BtnReceiveAll.Node.SetActive(Category != EMailCategoty.Battle);
        m_BtnReceiveAll.SetBtnText(TableManager.GetString(Category == EMailCategoty.Brakka ? ReadAll : CollectAll));
        // friend requests must be answered one by one
        bool canReceiveAny = mails.Exists(
            static mail => mail.m_nMailType != AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST);
        m_BtnReceiveAll.SetEnable(canReceiveAny);
    }

    void OnClickTab(int _)
    {
        Refresh();
        m_ScrollView.ResetPosition();
    }

    void OnClickReceiveAll() => m_NetManager.RequestMailRecvAll((int)Category);
}
