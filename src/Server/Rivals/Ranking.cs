using Game;

namespace Server;

/// <summary>
/// Ranks players and rivals by a figure, the highest first. Those with 0 are not ranked. The viewer comes first in a
/// tie.
/// </summary>
/// <remarks>There may be very many players, so they are enumerated without sorting or copying them.</remarks>
sealed class Ranking(Player viewer, Func<Rival, long> figureOfRival, Func<Figures, long> figureOfPlayer)
{
    const int MaxRows = 100;

    public readonly record struct Row(int Rank, IPerson Person, int Figure);

    readonly record struct Entry(long Sid, int Figure)
    {
        public Entry(long sid, long figure) : this(sid, (int)Math.Min(figure, int.MaxValue)) { }
    }

    /// <summary>The viewer's own figure is up to date; those of other players are from their last request.</summary>
    readonly Entry own = new(viewer.Sid, figureOfPlayer(Standing.ComputeFigures(viewer.World, viewer.Sid)));

    readonly Entry[] rivals = [.. viewer.Rivals.All.Select(rival => new Entry(rival.Sid, figureOfRival(rival)))];

    IEnumerable<Entry> Entries
    {
        get
        {
            yield return own;
            foreach (var entry in rivals) yield return entry;
            foreach (var (sid, player) in viewer.World.PlayerStats.Figures)
                if (sid != viewer.Sid) yield return new(sid, figureOfPlayer(player));
        }
    }

    /// <summary>Negative if the first one ranks higher.</summary>
    int Compare(Entry one, Entry other) => one.Figure != other.Figure ? other.Figure.CompareTo(one.Figure)
        : one.Sid == viewer.Sid ? -1 : other.Sid == viewer.Sid ? 1 : one.Sid.CompareTo(other.Sid);

    public IEnumerable<Row> Top => Entries.Where(static entry => entry.Figure > 0).TakeSorted(MaxRows, Compare)
        .Select((entry, index) => new Row(index + 1, viewer.Find(entry.Sid)!, entry.Figure));

    /// <summary>Returns the row of a player or rival, with rank 0 if not ranked.</summary>
    public Row RowOf(IPerson person)
    {
        var entry = person.Sid == viewer.Sid ? own
            : Array.Find(rivals, rival => rival.Sid == person.Sid) is { Sid: not 0 } rival ? rival
            : new(person.Sid, figureOfPlayer(viewer.World.PlayerStats.Figures.GetValueOrDefault(person.Sid)));
        return entry.Figure > 0
            ? new(1 + Entries.Count(other => other.Sid != entry.Sid && Compare(other, entry) < 0), person, entry.Figure)
            : new(0, person, 0);
    }

    public Row Mine => RowOf(viewer);

    /// <summary>The first in the ranking, the same for every viewer: in a tie, the one who joined first.</summary>
    public IPerson Winner => viewer.Find(Entries.MaxBy(static entry => (entry.Figure, -entry.Sid)).Sid)!;

    /// <summary>Mails the prize for a rank, if the list has one for it.</summary>
    public static void MailPrize(Player player, int mailType, SystemValue[] prizes, int rank)
    {
        if (prizes
            .Select(prize => prize.Row)
            .FirstOrDefault(row => row?._value_2 <= rank && rank <= row._value_3) is not { } earned)
        {
            return;
        }
        player.SendReward(mailType, earned._value_4);
        if (earned._value_5 > 0)
            player.SendMail(mailType, AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, 0, earned._value_5);
    }
}

static class EnumerableExtensions
{
    /// <summary>Returns the first items in sorted order, without sorting or storing all of them.</summary>
    public static List<T> TakeSorted<T>(this IEnumerable<T> all, int count, Comparison<T> order)
    {
        // in reversed order, so that the last of them is dequeued first
        var first = new PriorityQueue<T, T>(Comparer<T>.Create((one, other) => order(other, one)));
        foreach (var one in all)
            if (first.Count < count) first.Enqueue(one, one);
            else first.EnqueueDequeue(one, one);
        List<T> found = [];
        while (first.TryDequeue(out var last, out _)) found.Add(last);
        found.Reverse();
        return found;
    }
}
