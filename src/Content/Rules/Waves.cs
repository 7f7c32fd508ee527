namespace Content;

/// <summary>Fills the waves of a stage with the creatures that live there.</summary>
/// <param name="first">The index of the creature that comes first; the others follow in order.</param>
sealed class Waves(Design design, IReadOnlyList<Monster> creatures, Row stage, int first)
{
    /// <param name="higherFraction">The fraction, 0 to 1, of enemies with the higher grade. They come last.</param>
    /// <param name="rotation">Rotates the order of the same creatures, so that the stage stays about as hard.</param>
    public void Fill(Row row, int grade, int higherGrade, float higherFraction, int rotation, Row? boss)
    {
        var counts = Enumerable.Range(1, 3).Select(wave => stage.Int($"wave{wave}")).ToList();
        var total = counts.Sum();
        var placed = 0;
        for (var wave = 1; wave <= counts.Count; wave++)
            for (var slot = 1; slot <= counts[wave - 1]; slot++, placed++)
            {
                var creature = creatures[(first + (rotation + placed) % total) % creatures.Count];
                var hasHigherGrade = placed >= total * (1 - higherFraction);
                row.Set($"monster_key{wave}_{slot}", creature.AtGrade(hasHigherGrade ? higherGrade : grade));
            }
        if (boss != null)
            row.Set("boss_key", Monster.Named(design, boss["id"], boss).AtGrade(higherGrade))
                .Set("boss_set_key", boss["key"]);
    }
}
