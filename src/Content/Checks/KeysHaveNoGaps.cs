namespace Content;

/// <summary>Checks tables whose rows build on one another, such as account levels, for gaps and wrong order.</summary>
sealed class KeysHaveNoGaps : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        foreach (var (table, step) in new[] { ("table_account_level", "level"), ("table_character", "summoner") })
            foreach (var (i, row) in design[table].Rows.Index())
                if (row.Int("key") != i + 1)
                    yield return row.Problem($"is where {step} {i + 1} should be");

        // Offers after a missing key are never shown, and the pages of goods have room for five.
        foreach (var (first, count) in new[] { (2001, 100), (2101, 5), (2201, 5), (2301, 5) })
            foreach (var offer in design["table_shop"].Rows
                .Where(row => row.Int("key") > first && row.Int("key") < first + 100))
                if (offer.Int("key") >= first + count || design["table_shop"].Find(offer.Int("key") - 1) == null)
                    yield return offer.Problem("is never shown: a key before it is missing, or its page is full");

        // smaller keys are the top ranks, which have no points to reach
        var grades = design["table_pvp_altar"].Rows
            .Where(row => row.Int("key") >= 10000)
            .OrderBy(row => row.Int("key"))
            .ToList();
        foreach (var (better, worse) in grades.Zip(grades.Skip(1)))
            if (worse.Int("min_point") >= better.Int("min_point"))
                yield return worse.Problem("must need fewer points than the better grade before it");
    }
}
