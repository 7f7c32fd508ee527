using Game;
using QZO.TBL;

namespace Content;

/// <summary>The decks of the computer's players in the ranking's best of three, with the team of the chapter that their grade is meant for.</summary>
sealed class RivalSurvey : ISurvey
{
    /// <summary>As the server deals them: four in a row of a grade's creatures, from every third on.</summary>
    const int DeckSize = 4, Stride = 3;

    readonly List<(string Grade, Party Mine, Party Theirs, Trial Trial)> matches = [];

    public IEnumerable<Trial> Trials => matches.Select(match => match.Trial);

    public RivalSurvey(Design design, Career career)
    {
        foreach (var grade in design.Sheet("rivals").Rows.Reverse())
        {
            var mine = career.AtEndOf(grade.Int("chapter"));
            var members = table_ai_set.Data._list.Where(row => row._contens_type == RivalRule.Altar && row._min_range == grade.Int("key"))
                .Select(row => new Member(row._roraz_key, row._roraz_arousal, row._skill_level, row._reader_skill_level)).ToList();
            for (var first = 0; first < members.Count; first += Stride)
            {
                var theirs = new Party([.. members.Concat(members).Skip(first).Take(DeckSize)]);
                Trial trial = new(() =>
                    BattleOrder.Versus(mine.Team(ERorazDeckType.Altar), theirs.Team(ERorazDeckType.Altar), EBattleType.RankBattle));
                matches.Add((grade["id"], mine, theirs, trial));
            }
        }
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"rival",-22}{Party.Heading} {Trial.Heading}  against");
        foreach (var (grade, mine, theirs, trial) in matches)
            Console.WriteLine($"{grade,-22}{mine} {trial} {theirs}");
        // one deck may lie badly for this team, but not a whole grade
        return matches.GroupBy(match => $"{match.Grade} rivals", match => match.Trial).SelectMany(grade =>
            Aim.RivalWins.Check(grade.Key, grade.Average(trial => trial.Wins))
                .Concat(Aim.BestOfThree.Check(grade.Key, grade.Average(trial => trial.Seconds))));
    }
}
