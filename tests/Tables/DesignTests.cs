/*
 * Follows authored CSV files through Design and TablesStep.Write into .tbl files, and from there
 * through the game's own loaders. The first test compares the loaded rows with the authored ones;
 * the others check how mistakes surface, either thrown as a ContentException or collected in
 * Design.Errors.
 */
using Content;
using QZO.TBL;

namespace Tests;

public sealed class DesignTests : TempFolder
{
    [Fact]
    public void The_game_loads_the_authored_rows()
    {
        // Covers a comment, a blank line, doubled quotes and a comma inside a quoted cell, and a
        // row that ends before its last columns.
        Write("tables/table_item.csv", "# comment\n\nkey,icon,sell_value\n5,\"a \"\"b\"\", c\",70000\n4\n");
        // The languages are found by their column names, here in the order en, ko. A line break
        // can be written as backslash and n or as a real one inside quotes.
        Write("texts/b.csv", "key,en,ko\n12,Line\\nbreak,\"두\n줄\"\n13,x,y\n");
        TablesStep.Write(new Design(folder), folder);

        table_item.Loader.ReadTbl(folder);
        table_string.Loader.ReadTbl(folder);

        Assert.Equal([5, 4], table_item.Data._list.Select(row => row._key));
        Assert.Equal("a \"b\", c", table_item.Data.GetItem(5)!._icon);
        Assert.Equal(70000, table_item.Data.GetItem(5)!._sell_value);
        Assert.Equal("Line\nbreak", table_string.Data.GetItem(12)!._en_US);
        Assert.Equal("두\n줄", table_string.Data.GetItem(12)!._ko_KR);
        Assert.Equal("y", table_string.Data.GetItem(13)!._ko_KR);
    }

    [Theory]
    [InlineData("tables/table_item.csv", "key\n1\n\n1\n", "table_item.csv:4: table_item 1 is already at", "table_item.csv:2")]
    [InlineData("texts/a.csv", "key,ko,en\n7,,\n7,,\n", "a.csv:3: table_string 7 is already at", "a.csv:2")]
    [InlineData("tables/table_item.csv", "key,item_type\n1,256\n", "table_item.csv:2: table_item 1 has item_type '256'", "Byte")]
    [InlineData("tables/table_item.csv", "key,colour\n1,red\n", "table_item.csv:2: table_item has no field 'colour'", "")]
    [InlineData("tables/table_item.csv", "key,icon\n1,a,b\n", "table_item.csv:2: 3 cells under 2 columns", "")]
    public void Mistakes_are_reported_with_file_and_line(string file, string text, string message, string detail)
    {
        Write(file, text);
        // Building the Design is part of the call, so either step may throw.
        var mistake = Assert.Throws<ContentException>(() => TablesStep.Write(new Design(folder), folder));
        Assert.Contains(message, mistake.Message);
        Assert.Contains(detail, mistake.Message);
    }

    [Theory]
    [InlineData("skills", 1)]
    [InlineData("cards", 0)]
    [InlineData("decorations", 0)]
    [InlineData("packages", 0)]
    public void Rows_can_share_an_image_but_not_a_name(string sheet, int mistakes)
    {
        Write($"design/{sheet}.csv", "key,id\n1,same\n2,same\n");
        var design = new Design(folder);
        design.Sheet(sheet);
        Assert.Equal(mistakes, design.Errors.Count);
    }
}
