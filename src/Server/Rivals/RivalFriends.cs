using static Game.AccountMailboxVO;

namespace Server;

/// <summary>What rivals do as friends: send and accept requests, offer help, and borrow monsters.</summary>
static class RivalFriends
{
    /// <summary>How many rivals offer help besides the friends, and after how many hours they change.</summary>
    const int HelperCount = 6, HelperHours = 6;

    /// <summary>How much weaker or stronger than the player helpers should be, and senders of requests.</summary>
    const int HelpersBelow = 200, HelpersAbove = 600, SendersWithin = 300;

    const int MaxAnswerMinutes = 20, MaxGiftsPerDay = 6;

    /// <summary>The daily chance that each friend, and each of two strangers, borrows the player's monster.</summary>
    const double FriendBorrowChance = 0.25, StrangerBorrowChance = 0.5;
    const int Strangers = 2;

    /// <summary>The numbers of the companions who are a new player's first friends.</summary>
    static readonly int[] firstFriends = [8, 12, 16];

    [Stored("gifts-day")]
    class Gifts : Daily
    {
        public int Count;
    }

    /// <summary>Counts the gifts of an earlier day that are only booked now, when Gifts counts a later one.</summary>
    [Stored("late-gifts-day")]
    sealed class LateGifts : Gifts;

    /// <summary>Gives a new player some companions as friends, and removes friends who no longer exist.</summary>
    public static void AddFirstFriends(Player player)
    {
        var friends = player.Edit<Friends>().Since;
        // in earlier versions, rivals had accounts
        foreach (long unknown in friends.Keys.Where(sid => player.Find(sid) == null).ToList()) friends.Remove(unknown);
        foreach (int number in firstFriends) player.Befriend(player.Rivals.Companion(number));
    }

    /// <summary>
    /// All rivals who are not friends: first those within a range of the player's strength, in random order, then the
    /// others, the closest first.
    /// </summary>
    static IEnumerable<Rival> FriendCandidates(Player player, int below, int above, Purpose purpose, long period)
    {
        var points = player.BestPower;
        var friends = player.Read<Friends>().Since;
        return player.Rivals.All.Where(rival => !friends.ContainsKey(rival.Sid))
            .OrderBy(rival => Math.Abs(rival.Power - Math.Clamp(rival.Power, points - below, points + above)))
            .ThenBy(rival => player.Rivals.Chance(purpose, rival.Number, period));
    }

    /// <summary>Rivals who offer help besides the friends. They change at 1, 7, 13 and 19 o'clock.</summary>
    public static IEnumerable<Rival> Helpers(Player player) =>
        FriendCandidates(player, HelpersBelow, HelpersAbove, Purpose.Helper,
            (player.Now.Ticks / TimeSpan.TicksPerHour - 1) / HelperHours).Take(HelperCount);

    /// <summary>
    /// Sends a rival's friend request on days of play 2, 4 and every 7th, until half of the friend list is full.
    /// </summary>
    public static void SendRequestFromRival(Player player, int daysPlayed)
    {
        bool isDayForRequest = daysPlayed is 2 or 4 || daysPlayed % 7 == 0;
        if (!isDayForRequest || player.Read<Friends>().Since.Count * 2 >= player.MaxFriends) return;
        var others = FriendCandidates(player, SendersWithin, SendersWithin, Purpose.Request, daysPlayed);
        if (others.FirstOrDefault(rival => !player.HasRequestFrom(rival)) is { } sender)
            player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST).From(sender);
    }

    /// <summary>Sends a friend request to a rival, who accepts it some minutes later.</summary>
    public static void SendRequestToRival(Player player, Rival rival) => player.Edit<Friends>().Answers[rival.Sid] =
        player.Now.AddMinutes(1 + (int)(player.Rivals.Chance(Purpose.Answer, rival.Number,
            Rivals.DayNumber(player.Today)) * MaxAnswerMinutes));

    /// <summary>Shortens the wait for answers of rivals who were asked while the clock was ahead.</summary>
    public static void CorrectAnswerTimes(Player player)
    {
        var answers = player.Edit<Friends>().Answers;
        var latest = player.Now.AddMinutes(MaxAnswerMinutes);
        foreach (long sid in answers.Keys.ToList()) answers[sid] = Player.Earlier(answers[sid], latest);
    }

    public static IEnumerable<TimelineEvent> EventsOf(Player player, DateTime day)
    {
        var rivals = player.Rivals;
        var friends = player.Read<Friends>();
        var date = Rivals.DayNumber(day);
        foreach (var (sid, time) in friends.Answers)
            yield return new(Timeline.NowOrLater(player, time), playerThen => Accept(playerThen, sid));
        if (!player.IsActive) yield break;

        var friendsToday = friends.Since.Keys
            .Where(sid => rivals.Chance(Purpose.Gift, sid, date) < FriendBorrowChance);
        var borrowers = friendsToday.Concat(
            from stranger in Enumerable.Range(1, Strangers)
            where rivals.Chance(Purpose.Gift, player.Sid, date, stranger) < StrangerBorrowChance
            select Rivals.Pick(rivals.All, rivals.Chance(Purpose.Gift, player.Sid, date, Strangers + stranger)).Sid);
        foreach (long sid in borrowers.Distinct())
            yield return new(rivals.RandomTime(day, Purpose.Gift, sid), playerThen => Borrow(playerThen, sid));
    }

    static void Accept(Player player, long sid)
    {
        player.Edit<Friends>().Answers.Remove(sid);
        var rival = player.FindRequired(sid);
        if (player.HasRoomForFriend) player.Befriend(rival);
        else if (!player.HasRequestFrom(rival)) player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST).From(rival);
    }

    static void Borrow(Player player, long sid)
    {
        if (player.Rivals.Find(sid) is { } rival && player.IsActive && player.Representative != null)
            SendHearts(player, rival);
    }

    /// <summary>
    /// Mails hearts to a player whose representative monster was borrowed, a limited number of times a day. The mail
    /// has the number of hearts as its amount and also as its item key.
    /// </summary>
    public static void SendHearts(Player owner, IPerson borrower)
    {
        owner.Edit<Friends>().Used++;
        bool isLate = owner.Read<Gifts>().Date > owner.Today;
        var gifts = isLate ? owner.EditDaily<LateGifts>() : owner.EditDaily<Gifts>();
        gifts.Count++;
        if (gifts.Count > MaxGiftsPerDay) return;
        int hearts = owner.HeartsWith(borrower);
        owner.SendMail(MAILBOX_TYPE_FRIEND_USED, MAILBOX_ITEM_TYPE_HART, hearts, hearts).From(borrower);
    }
}
