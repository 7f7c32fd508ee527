namespace Content;

/// <summary>Fills the waves of a stage with the creatures that live there.</summary>
/// <param name="first">The place among them of its first enemy; the others follow.</param>
sealed class Waves(Design design, IReadOnlyList<Monster> creatures, Row stage, int first)
{
    /// <param name="climb">The share of enemies, 0 to 1, that already have the higher grade. They come last.</param>
    /// <param name="turn">Another number brings the same creatures in another order, so that the stage stays as hard as it was.</param>
    public void Fill(Row row, int grade, int higherGrade, float climb, int turn, Row? boss)
    {
        var counts = Enumerable.Range(1, 3).Select(wave => stage.Int($"wave{wave}")).ToList();
        var total = counts.Sum();
        var placed = 0;
        for (var wave = 1; wave <= counts.Count; wave++)
            for (var slot = 1; slot <= counts[wave - 1]; slot++, placed++)
                row.Set($"monster_key{wave}_{slot}",
                    Pick(first + (turn + placed) % total).AtGrade(placed >= total * (1 - climb) ? higherGrade : grade));
        if (boss != null)
            row.Set("boss_key", Monster.Named(design, boss["id"], boss).AtGrade(higherGrade)).Set("boss_set_key", boss["key"]);
    }

    Monster Pick(int number) => creatures[number % creatures.Count];
}
