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
    /// In a box with so many the oldest expired one makes room, or else the oldest that only tells something. What brings something
    /// always waits. Until then expired ones are kept out of sight: the clock may have been ahead.
    /// </summary>
    public const int MostMails = 300;

    /// <summary>
    /// Requests of friends have places of their own: few enough to decline by hand, and the oldest gives way.
    /// </summary>
    public const int MostRequests = 20;

    /// <summary>Those that have not expired.</summary>
    public List<AccountMailboxVO> Mails => Read<Mailbox>().List.FindAll(IsAlive);

    bool IsAlive(AccountMailboxVO mail) => string.CompareOrdinal(mail.expire_date, Text(now)) > 0;

    /// <summary>A present that has run out while its player was away waits as long again.</summary>
    public void RenewPresents(DateTime lastSeen)
    {
        foreach (var mail in Own<Mailbox>().List.Where(mail => mail.mailbox_item_type != 0 && !IsAlive(mail)))
            if (string.CompareOrdinal(mail.expire_date, Text(lastSeen)) > 0) mail.expire_date = Text(now + mailLife);
    }

    /// <summary>True if the mail was there.</summary>
    public bool ThrowAway(long mail) => Own<Mailbox>().List.RemoveAll(one => one.sid == mail) > 0;

    /// <summary>A mail that must be there, and of this type if one is named.</summary>
    public AccountMailboxVO Mail(long sid, int? type = null) =>
        Mails.Find(mail => mail.sid == sid && mail.mailbox_type == (type ?? mail.mailbox_type)) ?? throw new Refusal(eResult.NotExist);

    /// <summary>A mail to this player. The client learns of it with the next reply.</summary>
    public AccountMailboxVO SendMail(int type, int itemType = 0, int itemKey = 0, long amount = 0)
    {
        var mail = new AccountMailboxVO
        {
            sid = world.NewSid(),
            account_sid = Sid,
            mailbox_type = type,
            mailbox_item_type = itemType,
            mailbox_item_key = itemKey,
            mailbox_item_value = amount,
            reg_date = Text(now),
            expire_date = Text(now + mailLife),
        };
        var mails = Own<Mailbox>().List;
        bool IsAlike(AccountMailboxVO old) => IsRequest(old) == IsRequest(mail);
        int surplus = mails.Count(IsAlike) + 1 - (IsRequest(mail) ? MostRequests : MostMails);
        if (surplus > 0) mails.RemoveAll(old => IsAlike(old) && !IsAlive(old) && surplus-- > 0);
        if (surplus > 0) mails.RemoveAll(old => IsAlike(old) && old.mailbox_item_type == 0 && surplus-- > 0);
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
