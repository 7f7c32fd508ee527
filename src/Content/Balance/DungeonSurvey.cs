/*
 * Pairs each clan with each row of dungeon_levels, and builds a team that the dungeon admits from
 * the career's team at the end of the row's chapter. The constructor only prepares the trials;
 * their outcomes must be in place before Report prints them and passes them to the check shared
 * with the stage survey.
 */
using Game;
using QZO.TBL;

namespace Content;

/// <summary>All clan dungeons in each difficulty, with the team of the chapter that they are meant for.</summary>
sealed class DungeonSurvey : ISurvey
{
    readonly List<(string Name, CStageData Stage, Party Party, Trial Trial)> dungeons = [];

    public IEnumerable<Trial> Trials => dungeons.Select(dungeon => dungeon.Trial);

    public DungeonSurvey(Design design, Career career)
    {
        foreach (var clan in table_mahatribe.Data._list)
            foreach (var level in design.Sheet("dungeon_levels").Rows)
            {
                var stage = new CStageData();
                // Level keys count from 1 and the enum values from 0, so key 1 becomes difficulty
                // 0. A combination that cannot be initialized gets no trial.
                if (!stage.InitMahaClan(clan._key, (EDifficulty)(level.Int("key") - 1), ""))
                    continue;
                var party = new Party([.. career
                    .PartyAtEndOf(level.Int("chapter")).Members
                    .Select(member => FindAdmitted(member, EntryLimit.Of(clan)))]);
                Trial trial = new(() => new(EBattleType.MahaClan, stage, party.ToTeam(ERorazDeckType.MahaClan)));
                dungeons.Add(($"dungeon {clan._key}, level {level["key"]}", stage, party, trial));
            }
    }

    /// <summary>Finds the creature that is most similar to a member of the team and may enter the dungeon.</summary>
    static Member FindAdmitted(Member member, EntryLimit limit)
    {
        var own = member.Kind;
        // Tuples compare from left to right, and false sorts before true. For a member of grade 4,
        // another base at grade 4 (0, true) therefore beats its own base at grade 3 (1, false).
        // The limit must admit at least one creature.
        var kind = table_roraz.Data._list.Where(other => limit.Admits(new CBaseRoraz(other._key))).MinBy(other => (
            Math.Abs(other._grade - own._grade), other._base_roraz != own._base_roraz,
            Math.Abs(other._roraz_class - own._roraz_class), other._roraz_rarity))!;
        return (member with { Key = kind._key }).WithGrade(kind._grade);
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"dungeon",-22}{Party.Heading} {Trial.Heading} clock");
        foreach (var (name, _, party, trial) in dungeons)
            Console.WriteLine($"{name,-22}{party} {trial} {trial.ClockUsed,5:0%}");
        return dungeons.SelectMany(dungeon => StageSurvey.Check(dungeon.Name, dungeon.Stage, dungeon.Trial));
    }
}
