namespace Content;

/// <summary>Whom computer players of each altar grade bring along. The classes take turns, so that any four in a row make a whole team.</summary>
sealed class RivalRule : IRule
{
    public const int Altar = 11;
    const int Chosen = 12, Classes = 4;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var rivals in design.Sheet("rivals").Rows)
            for (var i = 0; i < Chosen; i++)
            {
                var (rank, kind) = (rivals.Int("key"), i % Classes + 1);
                var grade = rivals.Nth("grades", kind);
                var able = Monster.All(design).Where(monster => monster.Class == kind && monster.MaxGrade >= grade).ToList();
                if (able.Count == 0)
                    throw new ContentException($"{rivals.Source}: no creature of class {kind} reaches grade {grade}");
                // Neighbours in the sheet are of one line, so it takes long steps.
                design["table_ai_set"].Add(rank * 100 + i + 1, rivals.Source)
                    .Set("contens_type", Altar)
                    .Set("min_range", rank)
                    .Set("max_range", rank)
                    .Set("value", 1)
                    .Set("roraz_key", able[(rank + i / Classes * 7) % able.Count].AtGrade(grade))
                    .Set("roraz_arousal", Math.Min(grade, rivals.Int("awakening")))
                    .Set("skill_level", rivals["skill"])
                    .Set("reader_skill_level", rivals["skill"]);
            }
    }
}
