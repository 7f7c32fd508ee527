using Engine;

namespace Game;

public partial class DataManager
{
    const string Seen = "MailsSeen";

    readonly List<CMailData> m_listMail = [];

    public List<CMailData> GetMailList() => m_listMail;
    public CMailData? FindMailbox(long sid) => m_listMail.Find(mail => mail.m_nSID == sid);
    public List<CMailData> FindMailList(EMailCategoty category) => m_listMail.FindAll(mail => mail.m_eCategory == category);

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

    /// <summary>
    /// Whether a mark calls the player to a mail: as long as something hangs on it to be collected; to news and requests only until
    /// their tab was opened.
    /// </summary>
    public bool IsNew(CMailData mail) =>
        !CommonUtil.IsEndTime(mail.m_strExpireDate) && (mail.Gives || !SeenMails.Contains($"{mail.m_nSID}"));
    public bool IsNewMail() => m_listMail.Exists(IsNew);

    static string[] SeenMails => Prefs.GetText(Seen).Split(',');

    public void SeeMails(EMailCategoty category)
    {
        if (!FindMailList(category).Exists(mail => !mail.Gives && IsNew(mail))) return;
        var seen = m_listMail
            .Where(mail => mail.m_eCategory == category || !IsNew(mail))
            .Select(static mail => mail.m_nSID);
        Prefs.Set(Seen, string.Join(',', seen));
        Changed(EData.Mail);
    }

    public void CheckMailBoxExpire() => m_listMail.RemoveAll(static mail => CommonUtil.IsEndTime(mail.m_strExpireDate));
}
