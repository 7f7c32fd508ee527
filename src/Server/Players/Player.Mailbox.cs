using Game;

namespace Server;

[Stored("mailbox")]
sealed class Mailbox
{
    public List<AccountMailboxVO> List = [];
}

sealed partial class Player
{
    static readonly TimeSpan mailLife = TimeSpan.FromDays(30);

    /// <summary>
    /// In a box with so many the oldest expired one makes room, or else one that only tells something: the oldest of the
    /// type of which there are most, so that nobody can push out the others. What brings something always waits. Until
    /// then expired ones are kept out of sight: the clock may have been ahead.
    /// </summary>
    public const int MostMails = 300;

    /// <summary>
    /// Requests of friends have places of their own: few enough to decline by hand, and the oldest gives way.
    /// </summary>
    public const int MostRequests = 20;

    /// <summary>Those that have not expired.</summary>
    public List<AccountMailboxVO> Mails => Read<Mailbox>().List.FindAll(IsAlive);

    bool IsAlive(AccountMailboxVO mail) => string.CompareOrdinal(mail.expire_date, Text(now)) > 0;

    /// <summary>Expired for good. A present that runs out while its player is away does not.</summary>
    bool IsOver(AccountMailboxVO mail, DateTime lastSeen) =>
        !IsAlive(mail) && (mail.mailbox_item_type == 0 || string.CompareOrdinal(mail.expire_date, Text(lastSeen)) <= 0);

    /// <summary>A present that has run out while its player was away waits as long again.</summary>
    public void RenewPresents(DateTime lastSeen)
    {
        foreach (var mail in Own<Mailbox>().List.Where(mail => !IsAlive(mail) && !IsOver(mail, lastSeen)))
            mail.expire_date = Text(now + mailLife);
    }

    /// <summary>True if the mail was there.</summary>
    public bool ThrowAway(long mail) => Own<Mailbox>().List.RemoveAll(one => one.sid == mail) > 0;

    /// <summary>A mail that must be there, and of this type if one is named.</summary>
    public AccountMailboxVO Mail(long sid, int? type = null) =>
        Mails.Find(mail => mail.sid == sid && mail.mailbox_type == (type ?? mail.mailbox_type)) ?? throw new Refusal(eResult.NotExist);

    /// <summary>
    /// A mail to this player. The client learns of it with the next reply. What another's return brings to light may have
    /// happened long ago, but its reader has not seen it yet.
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
            reg_date = Text(date),
            expire_date = Text(date + mailLife),
        };
        var mails = Own<Mailbox>().List;
        var alike = mails.FindAll(old => IsRequest(old) == IsRequest(mail));
        if (alike.Count >= (IsRequest(mail) ? MostRequests : MostMails))
        {
            var news = alike.Where(static old => old.mailbox_item_type == 0).GroupBy(static old => old.mailbox_type);
            var oldest = alike.Find(old => IsOver(old, lastSeen)) ?? news.MaxBy(static type => type.Count())?.First();
            if (oldest != null) mails.Remove(oldest);
        }
        mails.Add(mail);
        Announce(ERefreshType.MAIL);
        return mail;
    }

    /// <summary>Mails what a row of the reward table holds, one mail a prize.</summary>
    public void SendReward(int type, int rewardKey)
    {
        foreach (var prize in TableManager.GetReward(rewardKey)?.Prizes() ?? throw new Refusal(eResult.TableError))
            SendMail(type, prize.Type, prize.Key, prize.Amount);
    }
}
