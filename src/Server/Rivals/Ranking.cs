using Game;

namespace Server;

/// <summary>People by a figure, the best first. Who has nothing is not ranked; of two equals the one who looks at the list leads.</summary>
sealed class Ranking(Player viewer, Func<IPerson, long> figure)
{
    public const int Longest = 100;

    public readonly record struct Row(int Place, IPerson Person, int Figure);

    public List<Row> Rows { get; } =
    [
        .. viewer.Everybody.Select(person => (Person: person, Figure: (int)Math.Min(figure(person), int.MaxValue))).Where(one => one.Figure > 0)
            .OrderByDescending(one => one.Figure).ThenBy(one => one.Person.Sid != viewer.Sid).ThenBy(one => one.Person.Sid)
            .Select((one, above) => new Row(above + 1, one.Person, one.Figure)),
    ];

    public IEnumerable<Row> Top => Rows.Take(Longest);

    /// <summary>With place 0 for who is not ranked.</summary>
    public Row Of(IPerson person) => Rows.Find(row => row.Person.Sid == person.Sid) with { Person = person };

    public Row Mine => Of(viewer);

    /// <summary>Mails what a place earns by a list of prizes, if anything.</summary>
    public static void Pay(Player player, int mail, SystemValue[] prizes, int place)
    {
        if (prizes.Select(prize => prize.Row).FirstOrDefault(row => row?._value_2 <= place && place <= row._value_3) is not { } earned) return;
        player.SendReward(mail, earned._value_4);
        if (earned._value_5 > 0) player.SendMail(mail, AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, 0, earned._value_5);
    }
}
