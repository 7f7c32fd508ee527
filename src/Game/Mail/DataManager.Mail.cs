namespace Game;

public partial class DataManager
{
    readonly List<CMailData> m_listMail = [];

    public List<CMailData> GetMailList() => m_listMail;
    public CMailData? FindMailbox(long nSid) => m_listMail.Find(mail => mail.m_nSID == nSid);
    public List<CMailData> FindMailList(EMailCategoty eCategory) => m_listMail.FindAll(mail => mail.m_eCategory == eCategory);

    public void AddMailbox(CMailData cMail)
    {
        Changed(EData.Mail);
        m_listMail.Add(cMail);
    }

    public void RemoveMailbox(CMailData cMail)
    {
        Changed(EData.Mail);
        m_listMail.Remove(cMail);
    }

    public void CheckMailBoxExpire() => m_listMail.RemoveAll(static mail => CommonUtil.IsEndTime(mail.m_strExpireDate));
}
