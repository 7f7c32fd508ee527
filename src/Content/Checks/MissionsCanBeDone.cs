using System.Text.RegularExpressions;
using Game;

namespace Content;

/// <summary>
/// Checks that the server counts the goal of every daily mission: with one that cannot be completed, no player would
/// get the prize for all of them. Prizes are requested by goal, so no goal may occur twice.
/// </summary>
sealed class MissionsCanBeDone : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var code = Path.GetFullPath(Path.Combine(design.Folder, "../src/Server"));
        if (!Directory.Exists(code)) yield break;
        var files = Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories);
        var server = string.Concat(files.Select(File.ReadAllText));
        var goals = new HashSet<MissionGoal>();
        foreach (var mission in design["table_daily_mission"].Rows)
        {
            var goal = (MissionGoal)mission.Int("mission_type");
            if (goal != MissionGoal.AllMissions
                && !Regex.IsMatch(server, $@"\bAdvanceMissions\(MissionGoal\.{goal}\b"))
                yield return mission.Problem($"cannot be completed: no operation in src/Server counts {goal}");
            if (!goals.Add(goal)) yield return mission.Problem($"counts {goal}, which another mission counts already");
        }
    }
}
