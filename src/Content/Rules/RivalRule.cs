namespace Content;

/// <summary>Whom computer players of each altar grade bring along.</summary>
sealed class RivalRule : IRule
{
    const int Altar = 11, Chosen = 12;

    public int Order => 0;

    public void Apply(Design design)
    {
        var monsters = Monster.All(design).ToList();
        for (var rank = 1; rank <= 7; rank++)
            for (var i = 0; i < Chosen; i++)
            {
                // A step that shares no divisor with the number of creatures, so that the grades differ.
                var monster = monsters[(rank * 7 + i * 11) % monsters.Count];
                design["table_ai_set"].Add(rank * 100 + i + 1, monster.Row.Source)
                    .Set("contens_type", Altar)
                    .Set("min_range", rank)
                    .Set("max_range", rank)
                    .Set("value", 1)
                    .Set("roraz_key", monster.AtGrade(Math.Max(1, 7 - rank)))
                    .Set("roraz_arousal", Math.Max(0, 5 - rank))
                    .Set("skill_level", 8 - rank)
                    .Set("reader_skill_level", 8 - rank);
            }
    }
}
