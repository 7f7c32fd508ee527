/*
 * Lists a player's mails by page and hands out what they contain, one mail at a time or a whole
 * group at once. Both ways of receiving end in Take, which removes the mail and adds its reward to
 * the reply. The mails are read through Mails, which first drops the expired ones from the
 * player's stored list.
 */
using Game;
using static Game.AccountMailboxVO;

namespace Server.Operations;

static class MailboxOperations
{
    public static ResMailboxGetMailboxList List(Player player, ReqMailboxGetMailboxList request)
    {
        var mails = Mails(player);
        Refusal.If(request.page < 0 || request.count < 0);
        // A count of 0 returns all mails. The product is computed as a long, since page times
        // count can exceed an int, and is capped at the number of mails, so a page past the end is
        // empty. With 45 mails, page 2 of 20 skips 40 and returns 5.
        var page = request.count == 0 ? mails : [.. mails.Skip((int)Math.Min((long)request.page * request.count, mails.Count)).Take(request.count)];
        return new() { mailboxList = page, totalCount = mails.Count, pageCount = request.count == 0 ? 1 : (mails.Count + request.count - 1) / request.count };
    }

    static List<AccountMailboxVO> Mails(Player player)
    {
        var mails = player.Own<Mailbox>().List;
        var now = Player.Text(player.Now);
        // The dates are compared as text, so their format has to sort in order of time. A mail
        // that expires exactly now is removed too.
        mails.RemoveAll(mail => string.CompareOrdinal(mail.expire_date, now) <= 0);
        return mails;
    }

    public static ResMailboxReceiveMailbox Receive(Player player, ReqMailboxReceiveMailbox request)
    {
        var mail = Mails(player).Find(mail => mail.sid == request.mailbox_key) ?? throw new Refusal(eResult.NotExist);
        var reply = new ResMailboxReceiveMailbox { receive_mailbox_sid = mail.sid };
        Take(player, mail, reply);
        return reply;
    }

    public static ResMailboxAllReceiveMailbox ReceiveAll(Player player, ReqMailboxAllReceiveMailbox request)
    {
        var reply = new ResMailboxAllReceiveMailbox();
        // FindAll makes a new list, so Take can remove mails from the stored one during the loop.
        foreach (var mail in Mails(player).FindAll(mail => GroupOf(mail) == request.mailbox_group && mail.mailbox_type != MAILBOX_TYPE_FRIEND_REQUEST))
        {
            Take(player, mail, reply);
            reply.receive_mailbox_sid.Add(mail.sid);
        }
        return reply;
    }

    static int GroupOf(AccountMailboxVO mail) => mail.mailbox_type switch
    {
        >= 201 and <= 202 => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_FRIEND,
        >= 301 and <= 307 => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_DEFENSE,
        >= 401 and <= 404 => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_BRAKKA,
        _ => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_NORMAL,
    };

    static void Take(Player player, AccountMailboxVO mail, ResMailboxReceived reply)
    {
        Mails(player).Remove(mail);
        // A mail without an item is removed all the same, but adds nothing to the reply.
        if (mail.mailbox_item_type == 0) return;
        var reward = new ResReward();
        player.Give(reward, mail.mailbox_item_type, mail.mailbox_item_key, (int)mail.mailbox_item_value);
        reply.receive_coin += reward.coin;
        reply.receive_kolva += reward.kolva;
        reply.receive_manabit += reward.manabit;
        reply.receive_heart += reward.heart;
        reply.receive_banana += reward.banana;
        reply.receive_altar_ticket += reward.altar_ticket;
        reply.receive_crowd_coin += reward.crowd_coin;
        reply.update_roraz_list.AddRange(reward.roraz_list);
        reply.update_item_list.AddRange(reward.item_list.SelectMany(item => item.update_list_item));
        reply.receive_mail.Add(new() { mailbox_item_type = mail.mailbox_item_type, mailbox_item_key = mail.mailbox_item_key, mailbox_item_value = mail.mailbox_item_value });
    }
}
