using Game;

namespace Server;

/// <summary>Somebody whom one meets in lists and battles: a <see cref="Player"/> or a <see cref="Rival"/>.</summary>
interface IPerson
{
    long Sid { get; }
    string Name { get; }
    int Level { get; }
    int Avatar { get; }
    DateTime LastSeen { get; }

    /// <summary>The points that the altar shows; 0 for who has never fought there.</summary>
    int AltarPoint { get; }

    /// <summary>The points that the team is really worth.</summary>
    int Power { get; }

    /// <summary>The monster that others may take along.</summary>
    AccountInventoryRorazVO? Agent { get; }

    /// <summary>Whom one is met with: the leader first, each with its turn among the skills.</summary>
    List<AccountInventoryRorazVO> Team();
}

/// <summary>People as replies show them.</summary>
static class Introductions
{
    /// <summary>What a beginner would get, grown with the level: it is to stay worth the way.</summary>
    public static int Worth(this IPerson person, int plain) => plain + plain * SystemValues.GrowthPerLevel * (person.Level - 1) / 100;

    public static AccountDeckRorazVO Deck(this IPerson person)
    {
        var team = person.Team();
        AccountInventoryRorazVO At(int place) => team.ElementAtOrDefault(place) ?? new();
        return new()
        {
            sid = person.Sid, account_sid = person.Sid, deck_type = AccountDeckVO.DECK_TYPE_ARENA_1, repeat = At(0).repeat,
            voRoraz1 = At(0), voRoraz2 = At(1), voRoraz3 = At(2), voRoraz4 = At(3),
            skill_order1 = At(0).skill_order, skill_order2 = At(1).skill_order, skill_order3 = At(2).skill_order,
            skill_order4 = At(3).skill_order,
        };
    }

    /// <summary>As friends, helpers and searches show them.</summary>
    public static AccountFriendVO AsFriendOf(this IPerson person, Player viewer)
    {
        var friend = new AccountFriendVO
        {
            sid = person.Sid,
            account_sid = viewer.Sid,
            friend_account_sid = person.Sid,
            reg_date = Player.Text(viewer.Glance<Friends>().Since.GetValueOrDefault(person.Sid)),
            account_name = person.Name,
            account_level = person.Level,
            avatar_key = person.Avatar,
            account_last_login_date = Player.Text(person.LastSeen),
            altar_point = person.AltarPoint,
        };
        if (person.Agent is { } monster)
        {
            friend.roraz_key = monster.roraz_key;
            friend.roraz_inven_sid = monster.sid;
            friend.awakening = monster.awakening;
            friend.grade = TableManager.GetRoraz(monster.roraz_key)?._grade ?? 0;
        }
        return friend;
    }

    /// <summary>Writes the sender on a mail.</summary>
    public static AccountMailboxVO From(this AccountMailboxVO mail, IPerson sender)
    {
        var card = sender.Agent ?? new();
        mail.Sender = sender.Sid;
        mail.account_name = sender.Name;
        mail.account_level = sender.Level;
        mail.avatar_key = sender.Avatar;
        mail.roraz_key = card.roraz_key;
        mail.roraz_inven_sid = card.sid;
        mail.awakening = card.awakening;
        mail.grade = TableManager.GetRoraz(card.roraz_key)?._grade ?? 0;
        return mail;
    }
}
