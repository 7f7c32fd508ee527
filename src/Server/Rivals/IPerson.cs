using Game;

namespace Server;

/// <summary>Anybody in lists and battles: a real <see cref="Player"/>, or a <see cref="Rival"/> (bot).</summary>
interface IPerson
{
    long Sid { get; }
    string Name { get; }
    int Level { get; }
    int Avatar { get; }
    DateTime LastSeen { get; }

    /// <summary>The altar rating that everybody sees; 0 for a player who has never fought there.</summary>
    int AltarPoint { get; }

    /// <summary>The real strength of the altar team, on the same scale; see <see cref="Strength"/>.</summary>
    int Power { get; }

    /// <summary>The representative monster, which others can borrow as a helper.</summary>
    AccountInventoryRorazVO? Representative { get; }

    /// <summary>The team that defends at the altar, leader first, with its order of skills.</summary>
    List<AccountInventoryRorazVO> Team();
}

/// <summary>Converts players and rivals to the records of the client's messages.</summary>
static class PersonExtensions
{
    /// <summary>Scales a beginner's reward with the level, so that it stays worth the effort.</summary>
    public static int ScaleByLevel(this IPerson person, int baseAmount) =>
        baseAmount + baseAmount * SystemValues.GrowthPerLevel * (person.Level - 1) / 100;

    public static AccountDeckRorazVO Deck(this IPerson person)
    {
        var team = person.Team();
        AccountInventoryRorazVO At(int slot) => team.ElementAtOrDefault(slot) ?? new();
        return new()
        {
            sid = person.Sid, account_sid = person.Sid, deck_type = AccountDeckVO.DECK_TYPE_ARENA_1, repeat = At(0).repeat,
            voRoraz1 = At(0), voRoraz2 = At(1), voRoraz3 = At(2), voRoraz4 = At(3),
            skill_order1 = At(0).skill_order, skill_order2 = At(1).skill_order, skill_order3 = At(2).skill_order,
            skill_order4 = At(3).skill_order,
        };
    }

    /// <summary>The record for friends, helpers and search results.</summary>
    public static AccountFriendVO AsFriendOf(this IPerson person, Player viewer)
    {
        var friend = new AccountFriendVO
        {
            sid = person.Sid,
            account_sid = viewer.Sid,
            friend_account_sid = person.Sid,
            reg_date = Player.FormatTime(viewer.ReadOrBlank<Friends>().Since.GetValueOrDefault(person.Sid)),
            account_name = person.Name,
            account_level = person.Level,
            avatar_key = person.Avatar,
            account_last_login_date = Player.FormatTime(person.LastSeen),
            altar_point = person.AltarPoint,
        };
        if (person.Representative is { } monster)
        {
            friend.roraz_key = monster.roraz_key;
            friend.roraz_inven_sid = monster.sid;
            friend.awakening = monster.awakening;
            friend.grade = TableManager.GetRoraz(monster.roraz_key)?._grade ?? 0;
        }
        return friend;
    }

    /// <summary>Enters the sender of a mail, and returns the mail.</summary>
    public static AccountMailboxVO From(this AccountMailboxVO mail, IPerson sender)
    {
        var monster = sender.Representative ?? new();
        mail.Sender = sender.Sid;
        mail.account_name = sender.Name;
        mail.account_level = sender.Level;
        mail.avatar_key = sender.Avatar;
        mail.roraz_key = monster.roraz_key;
        mail.roraz_inven_sid = monster.sid;
        mail.awakening = monster.awakening;
        mail.grade = TableManager.GetRoraz(monster.roraz_key)?._grade ?? 0;
        return mail;
    }
}
