using Game;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>The absolute ranking, shared by all players: a challenger who wins takes the loser's rank.</summary>
[Stored("ladder")]
sealed class Ladder
{
    public const int Size = AltarRules.AbsoluteRankingSize;

    /// <summary>The time between two challenges by rivals.</summary>
    static readonly TimeSpan challengeInterval = TimeSpan.FromMinutes(36);

    /// <summary>The sids of ranked players and rivals, the best first.</summary>
    public List<long> List = [];

    public DateTime LastMove;

    /// <summary>News that players get as mails with their next request.</summary>
    public List<Note> Notes = [];

    /// <summary>The day on which each player last lost a defence.</summary>
    public Dictionary<long, DateTime> Beaten = [];

    /// <param name="Place">The player's rank before the event.</param>
    public sealed record Note(long Player, DateTime At, int Mail, int Place, long Challenger = 0);

    public static Ladder Of(Player viewer) => viewer.World.ReadOrBlank<Ladder>(0);

    /// <summary>The rank of a player or rival, from 1; 0 if not ranked.</summary>
    public int RankOf(IPerson person) => List.IndexOf(person.Sid) + 1;

    /// <summary>The ranks that can be challenged from this one (0 for a player who is not ranked).</summary>
    public static int[] ChallengeableRanks(int rank)
    {
        int range = AltarRules.ChallengeRange(rank);
        return [.. Enumerable.Range((rank == 0 ? Size + 1 : rank) - range, range)];
    }

    /// <summary>Moves a winner up to a rank, unless they are above it already. Those in between move down.</summary>
    public void MoveUp(IPerson winner, int rank)
    {
        if (RankOf(winner) is > 0 and var currentRank && currentRank <= rank) return;
        List.Remove(winner.Sid);
        List.Insert(rank - 1, winner.Sid);
        if (List.Count > Size) List.RemoveAt(Size);
    }

    /// <summary>
    /// The rank that a won challenge earns: the loser's, or a higher one. If those above the loser are much weaker
    /// than the winner too (odds of 10 to 1), the winner skips half of them.
    /// </summary>
    public int RankWon(Player winner, int loserRank)
    {
        int highest = loserRank;
        while (highest > 1
            && winner.Find(List[highest - 2]) is { } above
            && winner.BestPower >= above.Power + Strength.TenToOne)
        {
            highest--;
        }
        return loserRank - (loserRank - highest) / 2;
    }

    /// <summary>Plays the rivals' challenges up to now. A new ranking starts with only rivals.</summary>
    public static void RunChallenges(Player viewer)
    {
        if (Of(viewer) is { List.Count: > 0 } known && viewer.Now < known.LastMove + challengeInterval
            && !viewer.IsFarAhead(known.LastMove))
        {
            return;
        }
        var ladder = viewer.World.Edit<Ladder>(0);
        if (ladder.List.Count == 0)
            ladder.List = [.. viewer.Rivals.All
                .OrderByDescending(rival => rival.AltarPoint)
                .Take(Size)
                .Select(rival => rival.Sid)];
        if (ladder.LastMove == default || viewer.IsFarAhead(ladder.LastMove))
        {
            // aligned so that one challenge falls exactly on the start of each day, as the week ends together with one
            var sinceDayStart = viewer.Now - Player.DayStart(viewer.Today);
            ladder.LastMove = viewer.Now.AddTicks(-(sinceDayStart.Ticks % challengeInterval.Ticks));
            ladder.Notes = ladder.Notes.ConvertAll(note => note with { At = Player.Earlier(note.At, viewer.Now) });
        }
        while (ladder.LastMove + challengeInterval <= viewer.Now)
        {
            ladder.LastMove += challengeInterval;
            var viewerThen = viewer.At(ladder.LastMove);
            bool isDayStart = viewerThen.Now == Player.DayStart(viewerThen.Today);
            if (isDayStart && ESeason.Week.BeginsOn(viewerThen.Today)) ladder.EndWeek(viewerThen);
            ladder.RunChallenge(viewerThen);
        }
    }

    /// <summary>Notes the prizes for all ranked players who have played during the past week.</summary>
    void EndWeek(Player viewer)
    {
        foreach (var player in List.Select(viewer.Find).OfType<Player>().Where(player => player.HasPlayedThisWeek))
            Notes.Add(new(player.Sid, viewer.Now, MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK, RankOf(player)));
    }

    /// <summary>Plays a rival's challenge. The viewer only gives the time and access to all players.</summary>
    void RunChallenge(Player viewer)
    {
        var rivals = viewer.Rivals;
        double Chance(int roll) =>
            rivals.Chance(Purpose.Ladder, viewer.Now.Ticks / challengeInterval.Ticks, roll: roll);

        // the one after the last stands for a rival who is not ranked
        int challengerRank = 2 + (int)(Chance(0) * Size);
        int defenderRank = Rivals.Pick(ChallengeableRanks(challengerRank), Chance(1));
        var challenger = challengerRank <= Size
            ? rivals.Find(List[challengerRank - 1])
            : Rivals.Pick([.. rivals.All.Where(rival => RankOf(rival) == 0)], Chance(2));
        if (challenger == null || viewer.Find(List[defenderRank - 1]) is not { } defender) return;
        double roundChance = Strength.Chance(challenger.Power, defender.Power);
        bool wins = Enumerable.Range(3, 3).Count(roll => Chance(roll) < roundChance) >= 2; // best of three
        if (defender is Player player)
        {
            if (!player.IsActive || Beaten.GetValueOrDefault(player.Sid) == viewer.Today) return;
            NoteDefence(player, challenger, holds: !wins);
        }
        if (wins) MoveUp(challenger, defenderRank);
    }

    /// <summary>
    /// Notes the result of a defence for the player, who may later return to a rank that was lost. Call this before
    /// the challenger rises: one who is already ranked higher does not take the rank, so their battles are not noted.
    /// </summary>
    public void NoteDefence(Player player, IPerson challenger, bool holds)
    {
        if (RankOf(challenger) is > 0 and var challengerRank && challengerRank < RankOf(player)) return;
        if (!holds) Beaten[player.Sid] = player.Today;
        int mailType = holds ? MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS : MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL;
        if (holds && challenger is Player) // a player may try again and again, but one mail is enough
            Notes.RemoveAll(note =>
                note.Player == player.Sid && note.Challenger == challenger.Sid && note.Mail == mailType);
        Notes.Add(new(player.Sid, player.Now, mailType, RankOf(player), challenger.Sid));
    }

    public static IEnumerable<TimelineEvent> EventsOf(Player player, DateTime day) =>
        Of(player).Notes
            .Where(note => note.Player == player.Sid)
            .Select(note => new TimelineEvent(
                Timeline.NowOrLater(player, note.At), playerThen => MailNote(playerThen, note)));

    static void MailNote(Player player, Note note)
    {
        player.World.Edit<Ladder>(0).Notes.Remove(note);
        if (player.Find(note.Challenger) is { } challenger) player.SendMail(note.Mail).From(challenger);
        else Ranking.MailPrize(player, note.Mail, SystemValues.AbsoluteRankRewards, note.Place);
        if (note.Mail == MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL) player.Edit<Climber>().LostPlace = note.Place;
    }
}

/// <summary>A player's own data for the <see cref="Ladder"/>.</summary>
[Stored("climber")]
sealed class Climber
{
    /// <summary>The sids that could be challenged in the list that the client saw last, with their ranks.</summary>
    public Dictionary<long, int> Reach = [];

    /// <summary>The rank at stake in the current challenge, and the one lost in defence; 0 for none.</summary>
    public int Goal, LostPlace;

    /// <summary>The day on which the player last returned to a lost rank.</summary>
    public DateTime ReturnDay;
}
