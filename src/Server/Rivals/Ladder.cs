using Game;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>The absolute ranking, in which a won challenge takes the loser's place. All players share it.</summary>
[Stored("ladder")]
sealed class Ladder
{
    public const int Places = AltarRules.Places;

    /// <summary>So often a rival challenges somebody.</summary>
    static readonly TimeSpan pace = TimeSpan.FromMinutes(36);

    /// <summary>The best first.</summary>
    public List<long> List = [];

    public DateTime LastMove;

    /// <summary>What has happened to players who have not been here since.</summary>
    public List<Note> Notes = [];

    /// <summary>The day on which each player last lost a defence.</summary>
    public Dictionary<long, DateTime> Beaten = [];

    /// <param name="Place">The one that the player had until then.</param>
    public sealed record Note(long Player, DateTime At, int Mail, int Place, long Challenger = 0);

    public static Ladder Of(Player viewer) => viewer.World.Glance<Ladder>(0);

    /// <summary>0 for who is not ranked.</summary>
    public int PlaceOf(IPerson person) => List.IndexOf(person.Sid) + 1;

    /// <summary>The places that may be challenged from one; from 0 by who is not ranked.</summary>
    public static int[] Window(int place) =>
        [.. Enumerable.Range((place == 0 ? Places + 1 : place) - AltarRules.Reach(place), AltarRules.Reach(place))];

    /// <summary>Takes a place if it is a better one. Those between move down, and the last may drop out.</summary>
    public void Rise(IPerson winner, int place)
    {
        if (PlaceOf(winner) is > 0 and var own && own <= place) return;
        List.Remove(winner.Sid);
        List.Insert(place - 1, winner.Sid);
        if (List.Count > Places) List.RemoveAt(Places);
    }

    /// <summary>
    /// The place that a won challenge is worth: the loser's. Whoever would win ten of eleven battles against those above,
    /// too, has half of the way to the first equal spared.
    /// </summary>
    public int WorthOf(Player winner, int place)
    {
        int equal = place;
        while (equal > 1 && winner.Find(List[equal - 2]) is { } above && winner.BestPower >= above.Power + Strength.TenToOne) equal--;
        return place - (place - equal) / 2;
    }

    /// <summary>Lets the rivals make all moves up to now. It begins with them in the order of their points.</summary>
    public static void Settle(Player viewer)
    {
        if (Of(viewer) is { List.Count: > 0 } known && viewer.Now < known.LastMove + pace && !viewer.IsFarAhead(known.LastMove)) return;
        var ladder = viewer.World.Edit<Ladder>(0);
        if (ladder.List.Count == 0)
            ladder.List = [.. viewer.Rivals.All.OrderByDescending(rival => rival.AltarPoint).Take(Places).Select(rival => rival.Sid)];
        if (ladder.LastMove == default || viewer.IsFarAhead(ladder.LastMove))
        {
            // one move falls on the beginning of each day, so that a week ends with one
            ladder.LastMove = viewer.Now.AddTicks(-((viewer.Now - Player.Dawn(viewer.Today)).Ticks % pace.Ticks));
            ladder.Notes = ladder.Notes.ConvertAll(note => note with { At = Player.Earlier(note.At, viewer.Now) });
        }
        while (ladder.LastMove + pace <= viewer.Now)
        {
            var then = viewer.At(ladder.LastMove += pace);
            if (then.Now == Player.Dawn(then.Today) && ESeason.Week.BeginsOn(then.Today)) ladder.EndWeek(then);
            ladder.Move(then);
        }
    }

    /// <summary>A place earns its prize if its holder has played in that week.</summary>
    void EndWeek(Player then)
    {
        foreach (var player in List.Select(then.Find).OfType<Player>().Where(player => player.HasPlayedThisWeek))
            Notes.Add(new(player.Sid, then.Now, MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK, PlaceOf(player)));
    }

    void Move(Player then)
    {
        var rivals = then.Rivals;
        double Chance(int draw) => rivals.Chance(Purpose.Ladder, then.Now.Ticks / pace.Ticks, draw: draw);

        int from = 2 + (int)(Chance(0) * Places);
        int place = Rivals.Pick(Window(from), Chance(1));
        var challenger = from <= Places
            ? rivals.Find(List[from - 1])
            : Rivals.Pick([.. rivals.All.Where(rival => PlaceOf(rival) == 0)], Chance(2));
        if (challenger == null || then.Find(List[place - 1]) is not { } defender) return;
        bool wins = Chance(3) < Altar.Expected(challenger.Power, defender.Power);
        if (defender is Player player)
        {
            if (!player.IsAround || Beaten.GetValueOrDefault(player.Sid) == then.Today) return;
            NoteDefence(player, challenger, holds: !wins);
        }
        if (wins) Rise(challenger, place);
    }

    /// <summary>
    /// Has a player told of a defence, who may then go back to a place that it has cost. It comes before the
    /// challenger rises: who stands above already takes none, however often they win.
    /// </summary>
    public void NoteDefence(Player player, IPerson challenger, bool holds)
    {
        if (PlaceOf(challenger) is > 0 and var place && place < PlaceOf(player)) return;
        if (!holds) Beaten[player.Sid] = player.Today;
        int mail = holds ? MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS : MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL;
        if (holds && challenger is Player) // they may try again and again: that is told once
            Notes.RemoveAll(note => note.Player == player.Sid && note.Challenger == challenger.Sid && note.Mail == mail);
        Notes.Add(new(player.Sid, player.Now, mail, PlaceOf(player), challenger.Sid));
    }

    public static IEnumerable<Happening> News(Player player, DateTime day) =>
        Of(player).Notes
            .Where(note => note.Player == player.Sid)
            .Select(note => new Happening(Timeline.AtLast(player, note.At), then => Tell(then, note)));

    static void Tell(Player player, Note note)
    {
        player.World.Edit<Ladder>(0).Notes.Remove(note);
        if (player.Find(note.Challenger) is { } challenger) player.SendMail(note.Mail).From(challenger);
        else Ranking.Pay(player, note.Mail, SystemValues.AbsoluteRankRewards, note.Place);
        if (note.Mail == MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL) player.Own<Climber>().LostPlace = note.Place;
    }
}

/// <summary>A player on the <see cref="Ladder"/>.</summary>
[Stored("climber")]
sealed class Climber
{
    /// <summary>Whom the list that was sent last showed within reach, with their places.</summary>
    public Dictionary<long, int> Reach = [];

    /// <summary>The place that the present challenge is for, and the one before the last lost defence; 0 for none.</summary>
    public int Goal, LostPlace;

    public DateTime ReturnDay;
}
