using Engine;
using Game;
using Server;

namespace Tests.Server;

public sealed class HostileClientTests : ServerTest
{
    const int Requests = 600;

    readonly List<string> log = [];

    public HostileClientTests() => Logger.Write = log.Add;

    static IEnumerable<Type> Kinds => Operation.All.Values
        .Select(static operation => operation.GetType().GenericTypeArguments[0])
        .Except([typeof(ReqAccountLogin), typeof(ReqAccountLogout), typeof(ReqInvenResetAllDeck)])
        .OrderBy(static kind => kind.Name);

    /// <summary>Refused or done, but never a fault.</summary>
    void Bear(ReqBase request, string body)
    {
        Assert.StartsWith("""{"error":0""", Post(request, body));
        Assert.True(log.Count == 0, $"{request.Path} {body}: {string.Join('\n', log)}");
    }

    [Fact]
    public void A_list_that_is_named_many_times_is_made_once()
    {
        Join("Mara");
        long Work(int times)
        {
            var asked = string.Join('|', Enumerable.Repeat("i", times));
            long before = 0, after = 0;
            Arrange(player =>
            {
                before = GC.GetAllocatedBytesForCurrentThread();
                Envelope.Fill(new ResData<ResSessionCheck>(), asked, player);
                after = GC.GetAllocatedBytesForCurrentThread();
            });
            return after - before;
        }
        Work(1);
        Assert.InRange(Work(100), 1, 10 * Work(1));
    }

    /// <summary>Every operation, in any order, with numbers that mean something and numbers that do not.</summary>
    [Fact]
    public void No_request_makes_the_server_stumble()
    {
        Join("Mara");
        var deck = Deck(1);
        var random = new Random(1);
        long[] numbers =
        [
            0, 0, 1, 2, 3, -1, 31, 101, 103, 10010101, deck.sid, deck.roraz1_inven_sid, me, int.MaxValue, int.MinValue,
            long.MaxValue,
        ];
        var kinds = Kinds.ToArray();
        for (int i = 0; i < Requests; i++)
        {
            var request = (ReqBase)Activator.CreateInstance(kinds[random.Next(kinds.Length)])!;
            foreach (var field in request.GetType().GetFields().Where(field => !field.IsStatic))
            {
                long number = numbers[random.Next(numbers.Length)];
                if (field.FieldType == typeof(long)) field.SetValue(request, number);
                if (field.FieldType == typeof(int)) field.SetValue(request, (int)number);
                if (field.FieldType == typeof(bool)) field.SetValue(request, number % 2 == 0);
            }
            Bear(request, i % 100 == 0 ? "[broken" : Json.Write(request));
            Fight(random.Next(120));
        }
    }

    /// <summary>A range that runs over does so only when several of its numbers lie at a border at once.</summary>
    [Fact]
    public void No_borders_drawn_together_make_the_server_stumble()
    {
        const int Together = 4;
        int[] borders = [0, int.MaxValue, int.MinValue];
        Join("Mara");
        foreach (var kind in Kinds)
        {
            var request = (ReqBase)Activator.CreateInstance(kind)!;
            var numbers = kind.GetFields()
                .Where(static field => !field.IsStatic && (field.FieldType == typeof(int) || field.FieldType == typeof(long)))
                .ToArray();
            for (int draw = 0; draw < Math.Pow(borders.Length, Math.Min(numbers.Length, Together)); draw++)
            {
                int rest = draw;
                foreach (var number in numbers)
                {
                    number.SetValue(request, Convert.ChangeType(borders[rest % borders.Length], number.FieldType));
                    rest /= borders.Length;
                }
                Bear(request, Json.Write(request));
            }
        }
    }
}
