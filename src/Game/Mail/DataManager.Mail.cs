namespace Game;

public partial class DataManager
{
    readonly List<CMailData> m_listMail = [];

    public List<CMailData> GetMailList() => m_listMail;
    public CMailData? FindMailbox(long sid) => m_listMail.Find(mail => mail.m_nSID == sid);
    public List<CMailData> FindMailList(EMailCategoty category) =>
        m_listMail.FindAll(mail => mail.m_eCategory == category);

    public void AddMailbox(CMailData mail)
    {
        Changed(EData.Mail);
        m_listMail.Add(mail);
    }

    public void RemoveMailbox(CMailData mail)
    {
        Changed(EData.Mail);
        m_listMail.Remove(mail);
    }

    /// <summary>True if there is a mail that has not expired. Buttons to the mailbox then have a mark.</summary>
    public bool HasMail() => m_listMail.Exists(static mail => !CommonUtil.IsEndTime(mail.m_strExpireDate));

    public void CheckMailBoxExpire() =>
        m_listMail.RemoveAll(static mail => CommonUtil.IsEndTime(mail.m_strExpireDate));
}
