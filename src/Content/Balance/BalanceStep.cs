using System.Text.Json;
using Engine;
using Game;

namespace Content;

/// <summary>
/// Simulates real battles with the current sheets, prints the results, and fails if any are outside their target
/// ranges.
/// </summary>
/// <param name="only">The name of the only survey to run, or "" for all.</param>
sealed class BalanceStep(string only) : IStep
{
    public void Run(Build build)
    {
        var design = build.Design;
        TableManager.Load(TablesStep.Compile(design).ToDictionary().GetValueOrDefault);
        var career = new Career(design);
        (string Name, Func<ISurvey> Make)[] all =
        [
            ("stages", () => new StageSurvey(career)),
            ("dungeons", () => new DungeonSurvey(design, career)),
            ("castle", () => new CastleSurvey(career)),
            ("rivals", () => new RivalSurvey(career)),
            ("catches", () => new CatchSurvey(career)),
            ("creatures", () => new CreatureSurvey(design)),
            ("leaders", () => new LeaderSurvey(design)),
            ("sets", () => new SetSurvey(design)),
            ("timing", () => new TimingSurvey(design)),
        ];
        var surveys = all.Where(survey => only == "" || only == survey.Name).Select(survey => survey.Make()).ToList();
        if (surveys.Count == 0)
        {
            string names = string.Join(", ", all.Select(survey => survey.Name));
            throw new ContentException($"There is no survey \"{only}\", only {names}.", exitCode: 2);
        }

        var trials = surveys.SelectMany(survey => survey.Trials).ToList();
        if (WorkerProcesses.Index != null)
        {
            // this process fights a part of the battles, and prints their outcomes for the one that started it
            foreach (var (number, trial) in WorkerProcesses.Share(trials.Index()))
                Console.WriteLine($"{number} {JsonSerializer.Serialize(trial.Fight().Outcomes)}");
            return;
        }
        foreach (var words in WorkerProcesses.Run("balance", only).Select(line => line.Split(' ', 2)))
            trials[int.Parse(words[0])].Outcomes.AddRange(JsonSerializer.Deserialize<List<Outcome>>(words[1])!);

        var outOfRange = surveys.SelectMany(survey => survey.Report()).ToList();
        Console.WriteLine($"\n{trials.Sum(trial => trial.Outcomes.Count)} battles.");
        if (outOfRange.Count > 0)
            throw new ContentException($"Outside their target ranges:\n{string.Join('\n', outOfRange)}");
        Console.WriteLine("All results are within their target ranges.");
    }
}
