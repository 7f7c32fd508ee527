using static Game.AccountMailboxVO;

namespace Server;

/// <summary>Rivals as friends and helpers.</summary>
static class Company
{
    const int OtherHelpers = 6, HelperHours = 6, HelpersBelow = 200, HelpersAbove = 600;
    const int AskersWithin = 300, LongestAnswer = 20, Strangers = 2, MostGifts = 6;
    const double FriendBorrows = 0.25, StrangerBorrows = 0.5;

    static readonly int[] firstFriends = [8, 12, 16];

    [Stored("gifts-day")]
    class Gifts : Daily
    {
        public int Count;
    }

    /// <summary>Those of a day before today, of which the owner only hears now.</summary>
    [Stored("late-gifts-day")]
    sealed class LateGifts : Gifts;

    /// <summary>Some companions become friends. Whoever is no longer in the world leaves the list.</summary>
    public static void Begin(Player player)
    {
        var friends = player.Own<Friends>().Since;
        foreach (long gone in friends.Keys.Where(sid => player.Find(sid) == null).ToList()) friends.Remove(gone);
        foreach (int number in firstFriends) player.Befriend(player.Rivals.Companion(number));
    }

    /// <summary>The rivals who are no friends, by chance; those whose points lie in a range come first.</summary>
    static IEnumerable<Rival> Around(Player player, int below, int above, Purpose purpose, long when)
    {
        var points = player.BestPower;
        var friends = player.Read<Friends>().Since;
        return player.Rivals.All.Where(rival => !friends.ContainsKey(rival.Sid))
            .OrderBy(rival => Math.Abs(rival.Power - Math.Clamp(rival.Power, points - below, points + above)))
            .ThenBy(rival => player.Rivals.Chance(purpose, rival.Number, when));
    }

    /// <summary>Those who offer their help beside the friends: others at 1, 7, 13 and 19 o'clock.</summary>
    public static IEnumerable<Rival> Helpers(Player player) =>
        Around(player, HelpersBelow, HelpersAbove, Purpose.Helper,
            (player.Now.Ticks / TimeSpan.TicksPerHour - 1) / HelperHours).Take(OtherHelpers);

    /// <summary>On the second, the fourth and each seventh day of play somebody asks to be a friend, until the list is half full.</summary>
    public static void Greet(Player player, int daysPlayed)
    {
        if (daysPlayed is not (2 or 4) && daysPlayed % 7 != 0 || player.Read<Friends>().Since.Count * 2 >= player.MostFriends) return;
        var others = Around(player, AskersWithin, AskersWithin, Purpose.Request, daysPlayed);
        if (others.FirstOrDefault(rival => !player.IsAskedBy(rival)) is { } asker)
            player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST).From(asker);
    }

    /// <summary>A rival says yes within some minutes.</summary>
    public static void Ask(Player player, Rival rival) => player.Own<Friends>().Answers[rival.Sid] =
        player.Now.AddMinutes(1 + (int)(player.Rivals.Chance(Purpose.Answer, rival.Number, Rivals.DayOf(player.Today)) * LongestAnswer));

    /// <summary>
    /// Has rivals answer soon who were asked while the clock was ahead: their time would be long in coming.
    /// </summary>
    public static void AnswerNow(Player player)
    {
        var answers = player.Own<Friends>().Answers;
        foreach (long sid in answers.Keys.ToList()) answers[sid] = Player.Earlier(answers[sid], player.Now.AddMinutes(LongestAnswer));
    }

    public static IEnumerable<Happening> Of(Player player, DateTime day)
    {
        var rivals = player.Rivals;
        var friends = player.Read<Friends>();
        var date = Rivals.DayOf(day);
        foreach (var (sid, moment) in friends.Answers) yield return new(Timeline.AtLast(player, moment), then => Accept(then, sid));
        if (!player.IsAround) yield break;

        var borrowers = friends.Since.Keys.Where(sid => rivals.Chance(Purpose.Gift, sid, date) < FriendBorrows).Concat(
            from stranger in Enumerable.Range(1, Strangers)
            where rivals.Chance(Purpose.Gift, player.Sid, date, stranger) < StrangerBorrows
            select Rivals.Pick(rivals.All, rivals.Chance(Purpose.Gift, player.Sid, date, Strangers + stranger)).Sid);
        foreach (long sid in borrowers.Distinct()) yield return new(rivals.Hour(day, Purpose.Gift, sid), then => Borrow(then, sid));
    }

    static void Accept(Player player, long sid)
    {
        player.Own<Friends>().Answers.Remove(sid);
        var rival = player.Known(sid);
        if (player.HasRoomForFriend) player.Befriend(rival);
        else if (!player.IsAskedBy(rival)) player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST).From(rival);
    }

    static void Borrow(Player player, long sid)
    {
        if (player.Rivals.Find(sid) is { } rival && player.IsAround && player.Agent != null) Thank(player, rival);
    }

    /// <summary>Hearts for whose agent was taken along, so often a day. Such a mail has their number for a key, too.</summary>
    public static void Thank(Player owner, IPerson borrower)
    {
        owner.Own<Friends>().Used++;
        bool isLate = owner.Read<Gifts>().Date > owner.Today;
        var gifts = isLate ? owner.Daily<LateGifts>() : owner.Daily<Gifts>();
        if (gifts.Count++ >= MostGifts) return;
        int hearts = owner.HeartsWith(borrower);
        owner.SendMail(MAILBOX_TYPE_FRIEND_USED, MAILBOX_ITEM_TYPE_HART, hearts, hearts).From(borrower);
    }
}
