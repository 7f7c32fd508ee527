using Content;

namespace Tests;

public sealed class ContentTests
{
    static readonly Design design = Design.Load(Path.Combine(Build.Root, "content"));

    [Fact]
    public void Authored_content_keeps_every_rule() => Assert.Empty(CheckStep.Messages(design));

    [Theory]
    [InlineData("icon.svg")]
    [InlineData("theme.xml")]
    public void The_check_names_a_slip_in_a_file_that_stands_alone(string file)
    {
        var folder = Directory.CreateTempSubdirectory("content").FullName;
        foreach (var entry in Directory.GetFileSystemEntries(design.Folder))
            File.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(entry)), entry);
        File.Delete(Path.Combine(folder, file));
        File.WriteAllText(Path.Combine(folder, file), "<svg>\n<g></svg>");
        var slip = Assert.Throws<ContentException>(() => new CheckStep().Run(new(folder, "")));
        Assert.StartsWith($"{file}:2: ", slip.Message);
        Directory.Delete(folder, true);
    }

    [Fact]
    public void Unknown_breeding_and_colliding_effects_are_found()
    {
        var changed = Design.Load(design.Folder);
        var row = changed["table_setdeck"].Rows[0].Set("use_key_2", "roraz_atk");
        var renamed = changed.Sheet("effects").Rows[0].Set("id", "roraz_might");
        var breeder = changed["table_option_card"].Rows[0].Set("start_type_1", 70).Set("option_type_1", "buff_poison");
        var gate = changed["table_roraz_skill"].Rows
            .First(skill => skill["buff_type_1"] == "roraz_skill_def_r")
            .Set("buff_type_1", "roraz_add_def_r");
        var messages = CheckStep.Messages(changed).ToList();
        Assert.Contains(row.Problem("has the unknown effect 'roraz_atk'"), messages);
        Assert.Contains(breeder.Problem("answers each tick of buff_poison with another"), messages);
        Assert.Contains(messages, message =>
            message.StartsWith(gate.Source) && message.EndsWith("would end each other's roraz_add_def_r"));
        Assert.Contains($"{renamed.Source}: there is no DeBuff 'roraz_might' in the code", messages);
        Assert.Contains("content/design/effects.csv:1: the class roraz_atk_r has no row", messages);
    }
}
