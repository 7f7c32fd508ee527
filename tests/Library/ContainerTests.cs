/*
 * Pins down the edge cases of the lookup containers, of value conversion, of singletons and of
 * joining two ints: missing keys, nulls, last values and negative halves. Each test builds its own
 * objects and compares what they return. Only the singleton test puts components on nodes.
 */
using Engine;
using Game;
using Library;
using QizoUtilities;
using Tests.Engine;

namespace Tests.Library;

public class ContainerTests : StageTest
{
    [Fact]
    public void All_keys_share_one_cursor()
    {
        using var map = new MultiMap<int, string>();
        foreach (var (key, value) in new[] { (1, "a"), (1, "b"), (2, "c") }) map.Add(key, value);
        // The third call has run past "b" and gives null. Asking for key 2 then moves the one
        // cursor away, so key 1 starts again at "a".
        Assert.Equal(("a", "b", null), (map.GetFirstItem(1), map.GetNextItem(1), map.GetNextItem(1)));
        Assert.Equal(("c", "a"), (map.GetNextItem(2), map.GetNextItem(1)));
    }

    [Fact]
    public void Delete_returns_true_only_for_the_last_value_of_a_key()
    {
        using var map = new MultiMap<string, string>();
        map.Add("key", "a");
        map.Add("key", "b");
        // The copy has its own lists: "a" is still in it after both deletions from the map.
        using var copy = new MultiMap<string, string>(map);
        Assert.False(map.Delete("key", "a"));
        Assert.Equal("b", map.GetFirstItem("key"));
        Assert.True(map.Delete("key", "b"));
        // The last deletion removed the key itself, so nothing is left to delete.
        Assert.False(map.DeleteAll("key"));
        Assert.Equal("a", copy.GetFirstItem("key"));
        Assert.IsType<ArgumentNullException>(Assert.Throws<MultiDictionaryException>(() => map.Add(null!, "c")).InnerException);
    }

    [Fact]
    public void The_list_of_a_missing_key_is_not_stored()
    {
        var map = new MultiDictionary<int, string>();
        foreach (int key in new[] { 3, 1, 2 }) map.Add(key, "a");
        // Key 4 is missing, so "b" goes into a list that the map doesn't keep; for key 1 it goes
        // into the stored one.
        map[4].Add("b");
        map[1].Add("b");
        Assert.Equal([1, 2, 3], map.Keys);
        Assert.Equal(["a", "b"], map[1]);
    }

    [Fact]
    public void Values_are_converted_to_the_requested_type()
    {
        var values = new Dictionary<string, object?> { ["number"] = 2.6, ["text"] = "1.5", ["day"] = "2026-01-02", ["null"] = null };
        // 2.6 is rounded, not cut off; a null value and a missing key both give 0.
        Assert.Equal((3, 0, 0),
            (DictionaryUtils.intValue(values, "number"), DictionaryUtils.intValue(values, "null"),
                DictionaryUtils.intValue(values, "none")));
        Assert.Equal((1.5f, "1.5", ""),
            (DictionaryUtils.floatValue(values, "text"), DictionaryUtils.stringValue(values, "text"),
                DictionaryUtils.stringValue(values, "none")));
        Assert.Equal((new DateTime(2026, 1, 2), null),
            (DictionaryUtils.dateTimeValue(values, "day"), DictionaryUtils.dateTimeValue(values, "none")));
    }

    class Director : Singleton<Director>;

    [Fact]
    public void The_newest_singleton_is_the_instance_until_any_of_its_type_is_destroyed()
    {
        Assert.Null(Director.Instance);
        var first = new Node("first").Add<Director>();
        var second = new Node("second").Add<Director>();
        Assert.Same(second, Director.Instance);
        // Destroying the older one clears the instance although the second still exists.
        first.Node.DestroyNow();
        Assert.Null(Director.Instance);
    }

    /// <summary>
    /// The low half keeps its sign: -1 with a high half of 0 gives -1, not 4294967295.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, -1)]
    [InlineData(5, 1, (1L << 32) + 5)]
    [InlineData(5, -1, -(1L << 32) + 5)]
    public void Two_halves_are_combined_to_a_long(int low, int high, long value) =>
        Assert.Equal(value, CSystem.MakeLong(low, high));
}
