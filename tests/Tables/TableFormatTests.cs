/*
 * Pins down the binary .tbl format that TableFormat describes and the loaders read and write.
 * Hand-made bytes are loaded and compared with the row fields, rows are written and read back, and
 * the fields of the row types are compared with a list in formats.txt. Loaders fill static tables,
 * and the base class calls Statics.Restore before and after each test.
 */
using Content;
using Game;
using QZO.TBL;

namespace Tests;

public sealed class TableFormatTests : TempFolder
{
    [Fact]
    public void A_file_is_read_and_written_byte_for_byte()
    {
        byte[] file =
        [
            1, 0, 0, 0,                     // rows
            0xFE, 0xFF, 0xFF, 0xFF,         // key -2
            3, 0xEA, 0xB0, 0x80,            // "가": bytes are counted, not letters
            0x04, 0x03, 0x02, 0x01,         // make_item
            0xFF,                           // make_count 255
            0, 0, 0, 0, 0, 0, 0, 0, 0,      // make_time, cost_type, cost_value
            0, 0, 0, 0, 0xFF, 0xFF,         // first material: value -1
            .. new byte[5 * 6],
        ];
        // The three bytes after the last row are ignored, and they are missing from the file
        // written below.
        table_recipe.Loader.ReadTbl(new MemoryStream([.. file, 1, 2, 3]));

        var row = Assert.Single(table_recipe.Data._list);
        Assert.Same(row, table_recipe.Data.GetItem(-2));
        Assert.Equal("가", row._complete_effect);
        Assert.Equal(0x01020304, row._make_item);
        Assert.Equal(255, row._make_count);
        Assert.Equal(-1, row._material_value_1);

        table_recipe.Loader.WriteTbl(folder);
        Assert.Equal(file, File.ReadAllBytes(Path.Combine(folder, "table_recipe.tbl")));
    }

    /// <summary>
    /// Bundles may also come from elsewhere. With one field more or less, or with a wider one, every row after the
    /// first would be read incorrectly.
    /// </summary>
    [Fact]
    public void Loaded_tables_have_the_fields_and_widths_of_their_files()
    {
        var types = TableFormat.RowTypes.ToDictionary(TableFormat.TableName);
        var expectedFormats = File.ReadAllLines(Path.Combine(Build.Root, "tests/Tables/formats.txt"));
        // Compares by position: line n of formats.txt must describe the nth asset name. Names
        // beyond the last line are not compared.
        var names = TableManager.AssetNames.Take(expectedFormats.Length);
        Assert.Equal(expectedFormats, names.Select(name => $"{name}{FormatOf(types[name])}"));
    }

    /// <summary>
    /// Lists the fields in order and names a type only where it changes. Two ints _key and _a
    /// followed by a byte _b give " int32 _key _a uint8 _b"; the leading space separates this from
    /// the table name.
    /// </summary>
    static string FormatOf(Type row)
    {
        var form = "";
        var width = "";
        foreach (var field in TableFormat.Fields(row))
        {
            var next = field.FieldType.Name switch
            {
                "Int32" => "int32",
                "Int16" => "int16",
                "Byte" => "uint8",
                "Single" => "float32",
                var other => other.ToLowerInvariant(),
            };
            form += (next != width ? $" {next} " : " ") + field.Name;
            width = next;
        }
        return form;
    }

    [Fact]
    public void Long_texts_and_fractions_survive_a_round_trip()
    {
        table_roraz_skill_action.Data.Add(new() { _key = 7, _position_1 = new('x', 200), _start_time_3 = 0.35f });
        table_roraz_skill_action.Loader.WriteTbl(folder);
        var file = File.ReadAllBytes(Path.Combine(folder, "table_roraz_skill_action.tbl"));
        // Bytes 0 to 7 are the row count and the key, then comes the text length in groups of 7
        // bits, lowest first. 200 is 72 + 1 * 128, so the first byte is 72 with the high bit set,
        // 0xC8, and the second is 1.
        Assert.Equal([0xC8, 0x01], file[8..10]);

        // The table still holds the row added above, so Single also proves that reading replaces
        // the rows instead of appending to them.
        table_roraz_skill_action.Loader.ReadTbl(folder);
        var row = Assert.Single(table_roraz_skill_action.Data._list);
        Assert.Equal(200, row._position_1.Length);
        Assert.Equal(0.35f, row._start_time_3);
        Assert.Equal("", row._invoke_effect_3);
    }

    // cut off in the second row, the same key twice, text lengths of more than 32 bits and of -1, and -1 rows
    [Theory]
    [InlineData(new byte[] { 2, 0, 0, 0, 1, 0, 0, 0, 1, 65, 2, 0 }, typeof(EndOfStreamException), 1, 1)]
    [InlineData(new byte[] { 3, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, 0 }, typeof(ArgumentException), 2, 1)]
    [InlineData(new byte[] { 1, 0, 0, 0, 1, 0, 0, 0, 255, 255, 255, 255, 255, 1 }, typeof(FormatException), 0, 0)]
    [InlineData(new byte[] { 1, 0, 0, 0, 1, 0, 0, 0, 255, 255, 255, 255, 15 }, typeof(IOException), 0, 0)]
    [InlineData(new byte[] { 255, 255, 255, 255, 1 }, null, 0, 0)]
    public void Damaged_data_keeps_the_rows_before_it(byte[] file, Type? failure, int listed, int mapped)
    {
        // This row must be gone afterwards, even if reading fails at once.
        Table_Ban.Data.Add(new() { _key = 99 });
        Assert.Equal(failure, Record.Exception(() => Table_Ban.Loader.ReadTbl(new MemoryStream(file)))?.GetType());
        // The list and the map can differ: a row enters the list before its key enters the map. In
        // the second case the repeated key 1 is thus listed twice but mapped once, and row 2 is
        // never reached.
        Assert.Equal(listed, Table_Ban.Data._list.Count);
        Assert.Equal(mapped, Table_Ban.Data._map.Count);
        Assert.Null(Table_Ban.Data.GetItem(99));
    }

    [Fact]
    public void A_missing_file_is_named()
    {
        // The type of the exception is left open; only its message is fixed.
        var failure = Assert.ThrowsAny<Exception>(() => table_item.Loader.ReadTbl(folder));
        Assert.Equal("File not found, path : " + Path.Combine(folder, "table_item.tbl"), failure.Message);
    }
}
