/*
 * Checks the authored content, and then that the checks notice deliberate mistakes. Mistakes in
 * files are made in a temporary copy of the folder, mistakes in tables in a freshly loaded design.
 * Neither may touch the authored files or the shared design.
 */
using System.Text.RegularExpressions;
using Content;

namespace Tests;

public sealed class ContentTests
{
    static readonly Design design = Design.Load(Path.Combine(Build.Root, "content"));

    [Fact]
    public void The_content_passes_all_checks() => Assert.Empty(CheckStep.Messages(design));

    /// <summary>
    /// (?s).+ matches a whole file at once and leaves two lines, with the wrong closing tag on the
    /// second, hence the :2:. In the replacements $0 is the matched text: writing it again keeps
    /// the row and adds a second one with the same id or the same key.
    /// </summary>
    [Theory]
    [InlineData("icon.svg", "(?s).+", "<svg>\n<g></svg>", "^icon.svg:2: ")]
    [InlineData("theme.xml", "(?s).+", "<svg>\n<g></svg>", "^theme.xml:2: ")]
    [InlineData("Prefabs/Missions/UIPopupMission.xml", "icon-mission", "icon-slip",
        @"^Kit/Empty.xml:\d+: there is no image ""icon-slip"", in Prefabs/Missions/UIPopupMission.xml$")]
    [InlineData("models/cast/emberfox.txt", "wear paws", "wear slip", @"models/cast/emberfox.txt:\d+: no model slip$")]
    [InlineData("design/monsters.csv", ",dewshell,5AB8E9,", ",slip,5AB8E9,", @"design/monsters.csv:\d+: no model slip$")]
    [InlineData("design/monsters.csv", "\n102121(,dewshell,.+)", "$0\n102131$1",
        @"design/monsters.csv:\d+: the id 'dewshell' is already at ")]
    [InlineData("design/monsters.csv", "\n102121,dewshell(,.+)", "\n102121,slip$1$0",
        @"design/monsters.csv:\d+: design/monsters.csv 102121 is already at ")]
    [InlineData("design/skills.csv", "skill_melee_dash_return", "slip",
        @"design/skills.csv:\d+: there is no ActiveSkill 'slip' in the code$")]
    [InlineData("design/summoners.csv", "\n1,(.+?,){4}", "$0slip ",
        @"design/summoners.csv:\d+: there is no 'slip' in monsters.csv$")]
    public void The_check_reports_a_mistake_once_with_its_file_and_line(
        string file, string pattern, string replacement, string message)
    {
        var folder = Directory.CreateTempSubdirectory("content").FullName;
        // all other files are links to the authored ones
        string from = design.Folder, to = folder;
        // Goes down one folder at a time. For design/monsters.csv it first links everything in the
        // content folder except design, then creates design and links everything in it except
        // monsters.csv. Afterwards from and to are the paths of the file itself.
        foreach (var name in file.Split('/'))
        {
            Directory.CreateDirectory(to);
            foreach (var entry in Directory.GetFileSystemEntries(from).Where(entry => Path.GetFileName(entry) != name))
                File.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(entry)), entry);
            from = Path.Combine(from, name);
            to = Path.Combine(to, name);
        }
        // The target must not be a link, or this would overwrite the authored file.
        File.WriteAllText(to, Regex.Replace(File.ReadAllText(from), pattern, replacement));
        // The exception holds one mistake per line. Exactly one must match, though others may
        // follow from the same change.
        var mistakes = Assert.Throws<ContentException>(() => new CheckStep().Run(new(folder, ""))).Message.Split('\n');
        Assert.Single(mistakes, mistake => Regex.IsMatch(mistake, message));
        // Deletes the links, not the files they lead to.
        Directory.Delete(folder, true);
    }

    [Fact]
    public void Unknown_self_triggering_and_colliding_buffs_are_reported()
    {
        // Loaded anew, because the rows are changed in place and the other tests read the shared
        // design.
        var changed = Design.Load(design.Folder);
        var row = changed["table_setdeck"].Rows[0].Set("use_key_2", "roraz_atk");
        // Renaming one row makes two mistakes, both expected below: an id without a class, and the
        // class roraz_atk_r without a row.
        var renamed = changed.Sheet("effects").Rows[0].Set("id", "roraz_might");
        var breeder = changed["table_option_card"].Rows[0].Set("start_type_1", 70).Set("option_type_1", "buff_poison");
        var gate = changed["table_roraz_skill"].Rows
            .First(skill => skill["buff_type_1"] == "roraz_skill_def_r")
            .Set("buff_type_1", "roraz_add_def_r");
        // Kept as a list, so that the checks run once for all the assertions.
        var messages = CheckStep.Messages(changed).ToList();
        Assert.Contains(row.Problem("has the unknown effect 'roraz_atk'"), messages);
        Assert.Contains(breeder.Problem("would trigger itself endlessly: each tick of buff_poison counts as a hit"), messages);
        Assert.Contains(messages, message =>
            message.StartsWith(gate.Source) && message.EndsWith("both use roraz_add_def_r, and would end each other's bonus"));
        Assert.Contains($"{renamed.Source}: there is no DeBuff 'roraz_might' in the code", messages);
        Assert.Contains("content/design/effects.csv:1: the class roraz_atk_r has no row", messages);
    }
}
