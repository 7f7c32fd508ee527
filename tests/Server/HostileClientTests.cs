using Engine;
using Game;
using Server;

namespace Tests.Server;

public sealed class HostileClientTests : ServerTest
{
    const int Requests = 600;

    /// <summary>
    /// Every operation, in any order, with numbers that mean something and numbers that do not: refused or done, but
    /// never a fault.
    /// </summary>
    [Fact]
    public void No_request_makes_the_server_stumble()
    {
        Join("Mara");
        var deck = Deck(1);
        var luck = new Random(1);
        long[] numbers =
        [
            0, 0, 1, 2, 3, -1, 31, 101, 103, 10010101, deck.sid, deck.roraz1_inven_sid, me, int.MaxValue, int.MinValue,
            long.MaxValue,
        ];
        var kinds = Operation.All.Values.Select(operation => operation.GetType().GenericTypeArguments[0])
            .Except([typeof(ReqAccountLogin), typeof(ReqAccountLogout), typeof(ReqInvenResetAllDeck)]).OrderBy(kind => kind.Name).ToArray();
        var journal = Journal.Write;
        var log = new List<string>();
        Journal.Write = log.Add;
        try
        {
            for (int i = 0; i < Requests; i++)
            {
                var request = (ReqBase)Activator.CreateInstance(kinds[luck.Next(kinds.Length)])!;
                foreach (var field in request.GetType().GetFields().Where(field => !field.IsStatic))
                {
                    long number = numbers[luck.Next(numbers.Length)];
                    if (field.FieldType == typeof(long)) field.SetValue(request, number);
                    if (field.FieldType == typeof(int)) field.SetValue(request, (int)number);
                    if (field.FieldType == typeof(bool)) field.SetValue(request, number % 2 == 0);
                }
                Assert.StartsWith("""{"error":0""", Post(request, i % 100 == 0 ? "[broken" : Json.Write(request)));
                Fight(luck.Next(120));
            }
        }
        finally { Journal.Write = journal; }
        Assert.Equal("", string.Join("\n", log.Distinct()));
    }
}
