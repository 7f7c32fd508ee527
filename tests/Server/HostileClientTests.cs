/*
 * Sends odd, extreme and broken requests and checks that the server answers each without logging
 * anything. RequestTypes finds the kinds of request by reflection, so a new operation is covered
 * without a change here. One test picks kinds and numbers at random, another tries combinations of
 * extreme numbers, and both pass their requests to AssertHandled. A further test measures memory,
 * so that naming a list repeatedly in one request does not multiply the work.
 */
using Engine;
using Game;
using Server;

namespace Tests.Server;

public sealed class HostileClientTests : ServerTest
{
    const int Requests = 600;

    readonly List<string> log = [];

    /// <summary>
    /// Collects what the server logs. The logger is shared, so each new test object points it to
    /// its own list.
    /// </summary>
    public HostileClientTests() => Logger.Write = log.Add;

    /// <summary>
    /// Reads the request type from each operation's first generic argument. Sorting by name gives
    /// the seeded random test the same sequence in each run.
    /// </summary>
    static IEnumerable<Type> RequestTypes => Operation.All.Values
        .Select(static operation => operation.GetType().GenericTypeArguments[0])
        .Except([typeof(ReqAccountLogin), typeof(ReqAccountLogout), typeof(ReqInvenResetAllDeck)])
        .OrderBy(static kind => kind.Name);

    /// <summary>Sends a request that the server may refuse, but not with an exception.</summary>
    void AssertHandled(ReqBase request, string body)
    {
        // Even a refused request has error 0 in its envelope, so another start means that handling
        // broke off.
        Assert.StartsWith("""{"error":0""", Post(request, body));
        // The list is not emptied between requests, so a single logged line is enough to fail.
        Assert.True(log.Count == 0, $"{request.Path} {body}: {string.Join('\n', log)}");
    }

    [Fact]
    public void A_list_that_a_request_names_many_times_is_created_once()
    {
        Join("Mara");
        long AllocatedBytes(int times)
        {
            var fieldCodes = string.Join('|', Enumerable.Repeat("i", times));
            long before = 0, after = 0;
            Arrange(player =>
            {
                // Both readings are taken inside the callback, on the thread that does the work,
                // so only Fill is measured.
                before = GC.GetAllocatedBytesForCurrentThread();
                Envelope.Fill(new ResData<ResSessionCheck>(), fieldCodes, player);
                after = GC.GetAllocatedBytesForCurrentThread();
            });
            return after - before;
        }
        AllocatedBytes(1); // the first call allocates more
        // Creating the list 100 times would take roughly 100 times the memory; a factor of 10
        // leaves room for the longer string.
        Assert.InRange(AllocatedBytes(100), 1, 10 * AllocatedBytes(1));
    }

    /// <summary>Sends requests of every kind in random order, with valid and invalid numbers.</summary>
    [Fact]
    public void No_random_request_makes_the_server_fail()
    {
        Join("Mara");
        var deck = Deck(1);
        // A fixed seed, so a failure can be repeated.
        var random = new Random(1);
        // Real sids and keys get past the first checks, and the limits provoke overflows. 0 is
        // listed twice and so is drawn more often.
        long[] numbers =
        [
            0, 0, 1, 2, 3, -1, 31, 101, 103, 10010101, deck.sid, deck.roraz1_inven_sid, accountSid,
            int.MaxValue, int.MinValue, long.MaxValue,
        ];
        var kinds = RequestTypes.ToArray();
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
            // Every hundredth body is not valid JSON, which makes 6 of the 600.
            AssertHandled(request, i % 100 == 0 ? "[broken" : Json.Write(request));
            PassTime(random.Next(120));
        }
    }

    /// <summary>A range may only overflow if several of its numbers are extreme at the same time.</summary>
    [Fact]
    public void No_combination_of_extreme_numbers_makes_the_server_fail()
    {
        const int MaxNumbers = 4;
        int[] extremes = [0, int.MaxValue, int.MinValue];
        Join("Mara");
        foreach (var kind in RequestTypes)
        {
            var request = (ReqBase)Activator.CreateInstance(kind)!;
            var numbers = kind.GetFields()
                .Where(static field => !field.IsStatic && (field.FieldType == typeof(int) || field.FieldType == typeof(long)))
                .ToArray();
            // With no numbers this is 3^0 = 1 request, and with four or more it is 3^4 = 81.
            double count = Math.Pow(extremes.Length, Math.Min(numbers.Length, MaxNumbers));
            for (int combination = 0; combination < count; combination++)
            {
                // The combination is read as a number in base 3, one digit per field. 5 has the
                // digits 2 and 1 from the lowest up, so the first field gets int.MinValue, the
                // second int.MaxValue and the rest 0. Fields after the fourth stay at 0.
                int rest = combination;
                foreach (var number in numbers)
                {
                    number.SetValue(request, Convert.ChangeType(extremes[rest % extremes.Length], number.FieldType));
                    rest /= extremes.Length;
                }
                AssertHandled(request, Json.Write(request));
            }
        }
    }
}
