/*
 * Tests TableManager without asset bundles. Add encodes rows into the assets dictionary under
 * their table's name, and TableManager.Load gets a function that looks names up there and returns
 * null for a missing table. The tables it fills are static, so each test loads what it needs and
 * Dispose empties them again.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Tests;

public sealed class TableManagerTests : IDisposable
{
    readonly Dictionary<string, byte[]> assets = [];

    /// <summary>
    /// Four zero bytes are a valid file with a row count of 0, which clears a table. Null would
    /// mean a missing file, which is skipped.
    /// </summary>
    public void Dispose() => TableManager.Load(_ => [0, 0, 0, 0]);

    [Fact]
    public void Tables_load_in_their_order_and_missing_ones_are_skipped()
    {
        var requestedTables = new List<string>();
        Add(new table_deploy_info.Data.Values { _key = 3 });
        TableManager.Load(name =>
        {
            requestedTables.Add(name);
            return assets.GetValueOrDefault(name);
        });

        // Every table but table_deploy_info gets null here, and loading still finishes.
        Assert.Equal(37, requestedTables.Distinct().Count());
        Assert.Equal(["table_account_level", "table_ai_set", "Table_Ban"], requestedTables[..3]);
        Assert.Equal(["table_deploy_info", "table_maha_hours"], requestedTables[^2..]);
        Assert.DoesNotContain("table_buff", requestedTables);
        Assert.NotNull(table_deploy_info.Data.GetItem(3));
        Assert.True(TableManager.IsDoneLoading);
    }

    [Fact]
    public void A_damaged_table_leaves_all_tables_unchanged()
    {
        Add(new table_account_level.Data.Values { _key = 1 });
        Add(new table_item.Data.Values { _key = 7 });
        TableManager.Load(assets.GetValueOrDefault);

        // table_account_level comes first in the loading order, so its new row 2 has been read
        // without trouble when the repeated key in table_item fails. The old rows 1 and 7 must
        // survive in both tables: a load replaces everything or nothing.
        Add(new table_account_level.Data.Values { _key = 2 });
        Add<table_item.Data.Values>(new() { _key = 1 }, new() { _key = 1 });
        Assert.ThrowsAny<Exception>(() => TableManager.Load(assets.GetValueOrDefault));
        Assert.Equal(1, Assert.Single(table_account_level.Data._list)._key);
        Assert.Equal(7, Assert.Single(table_item.Data._list)._key);
    }

    [Theory]
    [InlineData(5, true, "다섯")]
    [InlineData(5, false, "five")]
    [InlineData(6, true, "")]
    public void Texts_follow_the_language(int key, bool korean, string text)
    {
        Add(new table_string.Data.Values { _key = 5, _ko_KR = "다섯", _en_US = "five", _ja_JP = "五" });
        TableManager.Load(assets.GetValueOrDefault);
        // Set after loading, so the text must be chosen when it is requested.
        Device.Language = korean ? Language.Korean : Language.English;
        Assert.Equal(text, TableManager.GetString(key));
        // The language is static and Dispose doesn't reset it.
        Device.Language = Language.English;
    }

    [Theory]
    [InlineData(2001, 2101, 5)]
    [InlineData(2301, 2306, 1)]
    [InlineData(2007, 9999, 0)]
    [InlineData(2001, 2, 2)]
    public void Shop_blocks_end_at_the_first_gap(int start, int maxCount, int offers)
    {
        // The rows are out of order on purpose, as the result has to follow the keys. From 2001
        // the block ends at 2005 because 2006 is missing, although 2008 exists; from 2007 it is
        // empty. A maxCount of 2 ends it earlier, at 2002.
        Add([.. new[] { 2005, 2004, 2003, 2002, 2001, 2008, 2301 }.Select(key => new table_shop.Data.Values { _key = key })]);
        TableManager.Load(assets.GetValueOrDefault);
        Assert.Equal(Enumerable.Range(start, offers),
            TableManager.GetShopItemList(start, maxCount).Select(row => row._key));
    }

    [Fact]
    public void Inventory_steps_keep_their_order()
    {
        Add<table_inven_extend.Data.Values>(
            new() { _key = 9, _inven_group = 2 }, new() { _key = 4, _inven_group = 1 }, new() { _key = 3, _inven_group = 2 });
        TableManager.Load(assets.GetValueOrDefault);
        // Key 9 stays before 3: the rows of a group come in table order, not sorted by key.
        Assert.Equal([9, 3], TableManager.GetInvenSlotList(2).Select(row => row._key));
        Assert.Empty(TableManager.GetInvenSlotList(7));
    }

    /// <summary>
    /// Adding rows of the same type again replaces the earlier file.
    /// </summary>
    void Add<TRow>(params TRow[] rows) where TRow : TableRow
    {
        var fields = TableFormat.Fields(typeof(TRow));
        assets[TableFormat.TableName(typeof(TRow))] =
            TableFormat.Write(rows, (row, i) => fields[i].GetValue(row)!, fields.Count);
    }
}
