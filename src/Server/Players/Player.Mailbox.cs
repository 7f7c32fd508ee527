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
        Own<Mailbox>().List.Add(mail);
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
