/*
 * Answers the requests to list and receive mails. Receive and ReceiveAll share Take, which deletes
 * a mail and works out from its type what its item fields mean. Take then calls Give once for each
 * kind of reward, and Give credits the player and adds the amounts to the reply.
 */
using Game;
using static Game.AccountMailboxVO;

namespace Server.Operations;

static class MailboxOperations
{
    public static ResMailboxGetMailboxList List(Player player, ReqMailboxGetMailboxList request)
    {
        var mails = player.Mails;
        RefusedException.ThrowIf(request.page < 0 || request.count < 0);
        // Pages are numbered from 0. The offset is capped at the number of mails before the cast
        // to int, so a very high page gives an empty list and no overflow.
        var page = request.count == 0
            ? mails
            : [.. mails.Skip((int)Math.Min((long)request.page * request.count, mails.Count)).Take(request.count)];
        // The division is done in double and rounded up, so that a partly filled last page counts:
        // 21 mails at 10 a page make 3 pages. An empty mailbox has 0 pages, but 1 if the count is
        // 0.
        return new()
        {
            mailboxList = page.ConvertAll(mail => Land.Localise(player, mail)), totalCount = mails.Count,
            pageCount = request.count == 0 ? 1 : (int)Math.Ceiling(mails.Count / (double)request.count),
        };
    }

    public static ResMailboxReceiveMailbox Receive(Player player, ReqMailboxReceiveMailbox request)
    {
        var mail = player.Mail(request.mailbox_key);
        var reply = new ResMailboxReceiveMailbox { receive_mailbox_sid = mail.sid };
        Take(player, mail, reply);
        return reply;
    }

    public static ResMailboxAllReceiveMailbox ReceiveAll(Player player, ReqMailboxAllReceiveMailbox request)
    {
        var reply = new ResMailboxAllReceiveMailbox();
        // FindAll copies the matches first, because Take deletes mails while the loop runs. Friend
        // requests stay in the mailbox.
        foreach (var mail in player.Mails.FindAll(mail =>
            GroupOf(mail) == request.mailbox_group && mail.mailbox_type != MAILBOX_TYPE_FRIEND_REQUEST))
        {
            Take(player, mail, reply);
            reply.receive_mailbox_sid.Add(mail.sid);
        }
        return reply;
    }

    /// <summary>Returns the tab of the mailbox that shows a mail, by the ranges of its MAILBOX_TYPE.</summary>
    static int GroupOf(AccountMailboxVO mail) => mail.mailbox_type switch
    {
        >= 201 and <= 202 => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_FRIEND,
        >= 301 and <= 307 => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_DEFENSE,
        >= 401 and <= 404 => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_BRAKKA,
        _ => ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_NORMAL,
    };

    /// <summary>
    /// The two special cases have to come before the general one, because their fields do not hold
    /// the usual type, key and value. A mail of the defence group that fits neither case is deleted
    /// without a reward.
    /// </summary>
    static void Take(Player player, AccountMailboxVO mail, ResMailboxReceived reply)
    {
        player.DeleteMail(mail.sid);
        // mails about a defence have the coins and mana, won or lost, in place of a type and a key
        if (mail is { mailbox_type: MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS, mailbox_item_type: > 0 })
        {
            // Here the type field is the number of coins and the key field the amount of mana: a
            // type of 500 and a key of 20 give 500 coins and 20 mana.
            Give(player, reply, MAILBOX_ITEM_TYPE_COIN, 0, mail.mailbox_item_type);
            Give(player, reply, MAILBOX_ITEM_TYPE_MANA, 0, mail.mailbox_item_key);
        }
        else if (mail.mailbox_type == MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD
            && mail.mailbox_item_type == MAILBOX_ITEM_TYPE_COIN)
        {
            Give(player, reply, MAILBOX_ITEM_TYPE_COIN, 0, (int)mail.mailbox_item_value);
            // mails of earlier versions also have the number of harvested Kolva, as their key
            if (mail.mailbox_item_key > 0) Give(player, reply, MAILBOX_ITEM_TYPE_KOLVA, 0, mail.mailbox_item_key);
        }
        else if (mail.mailbox_item_type != 0 && GroupOf(mail) != ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_DEFENSE)
            Give(player, reply, mail.mailbox_item_type, mail.mailbox_item_key, (int)mail.mailbox_item_value);
    }

    /// <summary>
    /// Adds to the reply, so it can run several times for one request. The receive_mail entry holds
    /// the arguments, not the mail's own fields, so a mail with coins and mana is reported as two
    /// ordinary entries.
    /// </summary>
    static void Give(Player player, ResMailboxReceived reply, int type, int key, int amount)
    {
        var reward = new ResReward();
        player.AddToReward(reward, type, key, amount);
        reply.receive_coin += reward.coin;
        reply.receive_kolva += reward.kolva;
        reply.receive_manabit += reward.manabit;
        reply.receive_heart += reward.heart;
        reply.receive_banana += reward.banana;
        reply.receive_altar_ticket += reward.altar_ticket;
        reply.receive_crowd_coin += reward.crowd_coin;
        reply.update_roraz_list.AddRange(reward.roraz_list);
        reply.update_item_list.AddRange(reward.item_list.SelectMany(item => item.update_list_item));
        reply.receive_mail.Add(new() { mailbox_item_type = type, mailbox_item_key = key, mailbox_item_value = amount });
    }
}
