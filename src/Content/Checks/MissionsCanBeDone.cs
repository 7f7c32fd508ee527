using System.Text.RegularExpressions;
using Game;

namespace Content;

/// <summary>
/// The server counts what each mission of the day asks for: one that stands still would lock the prize for all of them.
/// A prize is asked for by the kind of its mission, so no kind comes twice.
/// </summary>
sealed class MissionsCanBeDone : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var code = Path.GetFullPath(Path.Combine(design.Folder, "../src/Server"));
        if (!Directory.Exists(code)) yield break;
        var server = string.Concat(Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText));
        var known = new HashSet<Deed>();
        foreach (var mission in design["table_daily_mission"].Rows)
        {
            var deed = (Deed)mission.Int("mission_type");
            if (deed != Deed.AllMissions && !Regex.IsMatch(server, $@"\bDid\(Deed\.{deed}\b"))
                yield return mission.Problem($"can never be done: nothing in src/Server counts {deed}");
            if (!known.Add(deed)) yield return mission.Problem($"is the second that counts {deed}");
        }
    }
}
