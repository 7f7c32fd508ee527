namespace Content;

/// <summary>Prints how decks from a new account's to a collector's fare in every stage.</summary>
sealed class BalanceStep : IStep
{
    // The best: Dewshell, Flarewing, Starowl and Lullaglow.
    static readonly int[] best = [1021216, 1431126, 1411135, 1301145];

    public void Run(Build build)
    {
        var starters = Starters(build.Design);
        (string Name, IEnumerable<int> Deck, float Strength)[] decks =
        [
            ("starters", starters, 1),
            ("grade 3", Raised(3), 1.05f),
            ("grade 4", Raised(4), 1.15f),
            ("grade 5", Raised(5), 1.3f),
            ("best", best, 1.6f),
        ];
        var fight = new Fight(build.Design);
        Console.WriteLine("Seconds and health left" + string.Concat(decks.Select(deck => $"{deck.Name,15}")));
        foreach (var stage in build.Design["table_world"].Rows.Where(stage => stage.Int("type_1") <= 3))
        {
            var results = decks.Select(deck => fight.Run(deck.Deck, deck.Strength, stage.Int("key")));
            Console.WriteLine($"world {stage["type_1"]}, {stage["type_2"]}-{stage["type_3"],-11}" + string.Concat(results.Select(result => $"{result.Seconds,9:0} {result.Health,5:0%}")));
        }

        IEnumerable<int> Raised(int grade) => starters.Select(key => key / 10 * 10 + grade);
    }

    public static List<int> Starters(Design design) =>
        [.. design["table_ai_set"].Rows.Where(row => row.Int("contens_type") == 0).Select(row => row.Int("roraz_key"))];
}
