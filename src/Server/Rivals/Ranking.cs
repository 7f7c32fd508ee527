using Game;

namespace Server;

/// <summary>People by a figure, the best first. Who has nothing is not ranked; of two equals the one who looks at the list leads.</summary>
/// <remarks>There may be very many: they are passed one by one, and never listed.</remarks>
sealed class Ranking(Player viewer, Func<Rival, long> ofRival, Func<Figures, long> ofPlayer)
{
    const int Longest = 100;

    public readonly record struct Row(int Place, IPerson Person, int Figure);

    readonly record struct Entry(long Sid, int Figure)
    {
        public Entry(long sid, long figure) : this(sid, (int)Math.Min(figure, int.MaxValue)) { }
    }

    /// <summary>The viewer's own figure is of this moment, the others' are of their last request.</summary>
    readonly Entry own = new(viewer.Sid, ofPlayer(Standing.Of(viewer.World, viewer.Sid)));

    readonly Entry[] rivals = [.. viewer.Rivals.All.Select(rival => new Entry(rival.Sid, ofRival(rival)))];

    IEnumerable<Entry> Entries
    {
        get
        {
            yield return own;
            foreach (var entry in rivals) yield return entry;
            foreach (var (sid, player) in viewer.World.Everybody.Figures)
                if (sid != viewer.Sid) yield return new(sid, ofPlayer(player));
        }
    }

    /// <summary>Below 0 when the first one leads.</summary>
    int Compare(Entry one, Entry other) => one.Figure != other.Figure ? other.Figure.CompareTo(one.Figure)
        : one.Sid == viewer.Sid ? -1 : other.Sid == viewer.Sid ? 1 : one.Sid.CompareTo(other.Sid);

    public IEnumerable<Row> Top => Entries.Where(static entry => entry.Figure > 0).First(Longest, Compare)
        .Select((entry, above) => new Row(above + 1, viewer.Find(entry.Sid)!, entry.Figure));

    /// <summary>With place 0 for who is not ranked.</summary>
    public Row Of(IPerson person)
    {
        var entry = person.Sid == viewer.Sid ? own : Array.Find(rivals, rival => rival.Sid == person.Sid) is { Sid: not 0 } rival ? rival
            : new(person.Sid, ofPlayer(viewer.World.Everybody.Figures.GetValueOrDefault(person.Sid)));
        return entry.Figure > 0
            ? new(1 + Entries.Count(other => other.Sid != entry.Sid && Compare(other, entry) < 0), person, entry.Figure)
            : new(0, person, 0);
    }

    public Row Mine => Of(viewer);

    /// <summary>Who leads, whoever looks at the list: of equals the one who joined the world first.</summary>
    public IPerson Winner => viewer.Find(Entries.MaxBy(static entry => (entry.Figure, -entry.Sid)).Sid)!;

    /// <summary>Mails what a place earns by a list of prizes, if anything.</summary>
    public static void Pay(Player player, int mail, SystemValue[] prizes, int place)
    {
        if (prizes
            .Select(prize => prize.Row)
            .FirstOrDefault(row => row?._value_2 <= place && place <= row._value_3) is not { } earned)
        {
            return;
        }
        player.SendReward(mail, earned._value_4);
        if (earned._value_5 > 0) player.SendMail(mail, AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, 0, earned._value_5);
    }
}

static class Crowds
{
    /// <summary>The first few of many in their order, without sorting or even listing the others.</summary>
    public static List<T> First<T>(this IEnumerable<T> all, int count, Comparison<T> order)
    {
        var first = new PriorityQueue<T, T>(Comparer<T>.Create((one, other) => order(other, one))); // the last of them on top
        foreach (var one in all)
            if (first.Count < count) first.Enqueue(one, one);
            else first.EnqueueDequeue(one, one);
        List<T> found = [];
        while (first.TryDequeue(out var last, out _)) found.Add(last);
        found.Reverse();
        return found;
    }
}
