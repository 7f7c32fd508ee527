using Game;

namespace Server;

[Stored("mailbox")]
sealed class Mailbox
{
    public List<AccountMailboxVO> List = [];
}

sealed partial class Player
{
    static readonly TimeSpan mailLifetime = TimeSpan.FromDays(30);

    /// <summary>
    /// When the mailbox has this many mails, a new one replaces the oldest that has expired, otherwise the oldest
    /// without an attachment, of the most frequent type: so no type can push out the others. Attachments are never
    /// lost before they expire, even if the mailbox gets larger. Expired mails are only hidden until then, because the
    /// clock may have been ahead.
    /// </summary>
    public const int MaxMails = 300;

    /// <summary>The limit for friend requests: few enough to decline by hand. A new one replaces the oldest.</summary>
    public const int MaxRequests = 20;

    /// <summary>The mails that have not expired.</summary>
    public List<AccountMailboxVO> Mails => Read<Mailbox>().List.FindAll(IsVisible);

    bool IsVisible(AccountMailboxVO mail) => string.CompareOrdinal(mail.expire_date, FormatTime(now)) > 0;

    /// <summary>True if a mail has expired for good. Attachments do not expire while the player is away.</summary>
    bool CanDelete(AccountMailboxVO mail, DateTime lastSeen) =>
        !IsVisible(mail)
            && (mail.mailbox_item_type == 0 || string.CompareOrdinal(mail.expire_date, FormatTime(lastSeen)) <= 0);

    /// <summary>Extends mails whose attachments have expired while the player was away.</summary>
    public void ExtendAttachments(DateTime lastSeen)
    {
        foreach (var mail in Edit<Mailbox>().List.Where(mail => !IsVisible(mail) && !CanDelete(mail, lastSeen)))
            mail.expire_date = FormatTime(now + mailLifetime);
    }

    /// <summary>Deletes a mail. Returns false if there is none with this sid.</summary>
    public bool DeleteMail(long mail) => Edit<Mailbox>().List.RemoveAll(one => one.sid == mail) > 0;

    /// <summary>Returns a mail, or refuses if there is none with this sid, and type if given.</summary>
    public AccountMailboxVO Mail(long sid, int? type = null) =>
        Mails.Find(mail => mail.sid == sid && mail.mailbox_type == (type ?? mail.mailbox_type))
            ?? throw new RefusedException(eResult.NotExist);

    /// <summary>
    /// Sends a mail to this player, whose client is told with the next reply. An event may be processed late, so the
    /// mail is dated no earlier than the player's last visit: they have not seen it yet.
    /// </summary>
    public AccountMailboxVO SendMail(int type, int itemType = 0, int itemKey = 0, long amount = 0)
    {
        var lastSeen = LastSeen;
        var date = now < lastSeen ? lastSeen : now;
        var mail = new AccountMailboxVO
        {
            sid = world.NewSid(),
            account_sid = Sid,
            mailbox_type = type,
            mailbox_item_type = itemType,
            mailbox_item_key = itemKey,
            mailbox_item_value = amount,
            reg_date = FormatTime(date),
            expire_date = FormatTime(date + mailLifetime),
        };
        var mails = Edit<Mailbox>().List;
        var competing = mails.FindAll(old => IsRequest(old) == IsRequest(mail));
        if (competing.Count >= (IsRequest(mail) ? MaxRequests : MaxMails))
        {
            var withoutAttachment = competing
                .Where(static old => old.mailbox_item_type == 0)
                .GroupBy(static old => old.mailbox_type);
            var oldest = competing.Find(old => CanDelete(old, lastSeen))
                ?? withoutAttachment.MaxBy(static type => type.Count())?.First();
            if (oldest != null) mails.Remove(oldest);
        }
        mails.Add(mail);
        MarkChanged(ERefreshType.MAIL);
        return mail;
    }

    /// <summary>Mails the entries of a row of the reward table, each in a mail of its own.</summary>
    public void SendReward(int type, int rewardKey)
    {
        foreach (var entry in TableManager.GetReward(rewardKey)?.Entries()
            ?? throw new RefusedException(eResult.TableError))
            SendMail(type, entry.Type, entry.Key, entry.Amount);
    }
}
