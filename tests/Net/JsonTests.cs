/*
 * Pins down how Json writes the fields of a record and how tolerantly it reads them back. The
 * nested classes exist only as samples: Order covers the kinds of members that are written or
 * skipped, Reply the types that are read. Reading forgives a single value that does not fit, but
 * throws when the text as a whole is not a complete object.
 */
using System.Text.Json;
using Game;

namespace Tests;

public class JsonTests
{
    public enum Kind { Box = 101 }

    public class Line : ReqBase
    {
        /// <summary>
        /// The largest long must appear with all 19 digits, so it cannot pass through a double.
        /// </summary>
        public long key = long.MaxValue;
    }

    public class Base : ReqBase
    {
        public int first = 1;
    }

    public class Order : Base
    {
        /// <summary>
        /// Constants, dates, dictionaries and properties must be absent from the text, unlike the
        /// other public fields.
        /// </summary>
        public const int IGNORED = 5;
        public string? name;
        public Kind kind = Kind.Box;
        public bool flag = true;
        /// <summary>
        /// A null list is written as [] and a null string as "", not as null.
        /// </summary>
        public List<Line>? none;
        public List<Line> lines = [new()];
        public DateTime ignoredDate;
        public Dictionary<int, int> ignoredMap = [];
        public double latitude = 37.5;
        public string Property => "ignored";
    }

    [Fact]
    public void Writes_declared_fields_in_order_with_those_of_the_base_first() => Assert.Equal(
        """{"first":1,"name":"","kind":101,"flag":true,"none":[],"lines":[{"key":9223372036854775807}],"latitude":37.5}""",
        Json.Write(new Order()));

    public class Reply : ResBase
    {
        /// <summary>
        /// The initial values differ from the type's default, so a kept value can be told from a
        /// zeroed one.
        /// </summary>
        public int number = 7;
        public long id = 7;
        public float rate = 7;
        public bool flag;
        public string text = "none";
        public List<int> list = [7];
        public AccountDeckVO? deck;
        public long[] sids = [7];
    }

    [Theory]
    [InlineData("""{"number":null,"id":null,"text":null,"list":null,"deck":null,"sids":null}""", 7, 7L, "none", 1)]
    [InlineData("""{"number":3.0,"id":9007199254740993,"text":12,"list":[1,2,null,{}]}""", 3, 9007199254740993L, "12", 2)]
    [InlineData("""{"number":"3","id":"4","text":{},"list":{},"deck":[],"unknown":{"a":[]}}""", 3, 4L, "none", 1)]
    [InlineData("""{"number":3,"id":4,"text":"cut \ud83d","list":["\ud83d",1]}""", 3, 4L, "none", 1)]
    [InlineData("""{"number":99999999999,"id":1e300,"text":"","list":[]}""", 7, 7L, "", 0)]
    public void A_field_keeps_its_initial_value_if_the_sent_one_does_not_fit(
        string text, int number, long id, string word, int count)
    {
        // Numbers may come as 3.0 or "3", and the number 12 becomes the text "12". In
        // [1,2,null,{}] the last two elements are dropped, which leaves a count of 2. 99999999999
        // exceeds an int, so 7 stays, while an empty list does replace the initial one.
        var reply = Json.Read<Reply>(text);
        Assert.Equal((number, id, word, count), (reply.number, reply.id, reply.text, reply.list.Count));
        // No case sends a result, so this is the value that a reply has without one.
        Assert.Equal(eResult.Failed, reply.result);
        Assert.Equal([7L], reply.sids);
        Assert.Null(reply.deck);
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html></html>")]
    [InlineData("[]")]
    [InlineData("""{"number":1""")]
    public void A_text_that_is_not_an_object_is_rejected(string text) =>
        Assert.ThrowsAny<JsonException>(() => Json.Read<Reply>(text));

    [Fact]
    public void A_written_record_can_be_read_back()
    {
        var deck = new AccountDeckVO { sid = 12, roraz1_inven_sid = 5, roraz3_inven_sid = 7, repeat = true };
        deck.finishDeserialize();
        var reply = Json.Read<Reply>(Json.Write(new Reply
        {
            result = eResult.Success, deck = deck, flag = true, rate = 0.1f, text = "한글 \"x\"",
        }));
        Assert.Equal((eResult.Success, true, 0.1f, "한글 \"x\""), (reply.result, reply.flag, reply.rate, reply.text));
        // Slots 1 and 3 were set to 5 and 7; unset slots hold 0.
        Assert.Equal([5L, 0, 7, 0], reply.deck!.roraz_inven_sid_list);
    }
}
