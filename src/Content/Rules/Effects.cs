using System.Globalization;

namespace Content;

/// <summary>Describes effects in sentences, put together from effects.csv and words.csv.</summary>
sealed class Effects(Design design)
{
    /// <param name="Amount">As it is written into the text: a number, or the place of one.</param>
    /// <param name="Time">The words around an effect that tells how long it lasts.</param>
    readonly record struct Part(Row? When, Row Who, Row Effect, string Amount, Row? Time = null)
    {
        public string Words(string language)
        {
            var effect = Effect[language].Replace("{0}", Amount);
            return Time is null ? effect : Time[language].Replace("{1}", effect);
        }
    }

    /// <summary>
    /// What a leader gives. The amounts that grow are left to the game, which fills them in at the level reached; where
    /// none does, the time.
    /// </summary>
    /// <param name="row">A row with the columns when, who, what and amount, each 1 and 2.</param>
    /// <param name="isTold">Leaves out its first or second effect. The numbers of the other keep their places.</param>
    public (string Ko, string En) OfLeader(Row row, Func<int, bool> isTold)
    {
        var places = 0;
        var tellsTime = !Used(row).Any(i => Grows(row.Int($"amount{i}")));
        // beside "the whole team" or "the enemy", "it" would be they
        var leader = Used(row).Any(i => row[$"who{i}"] is "team" or "enemy") ? Word(row, "gets", "leader") : null;
        var parts = Used(row).ToDictionary(i => i, i => new Part(Word(row, "when", row[$"when{i}"]),
            row[$"who{i}"] == "self" && leader != null ? leader : Word(row, "who", row[$"who{i}"])!,
            Effect(row, i), Grows(row.Int($"amount{i}")) ? $"{{{places++}}}" : Shown(row, i),
            tellsTime && LastsLonger(row, i) ? Word(row, "lasts", "longer") : null));
        return Describe([.. from part in parts where isTold(part.Key) select part.Value]);
    }

    /// <summary>What lasts for the whole battle.</summary>
    /// <param name="row">A row with the columns what and amount, each 1 and 2.</param>
    public (string Ko, string En) OfSet(Row row, Row who) =>
        Describe([.. Used(row).Select(i => new Part(null, who, Effect(row, i), Shown(row, i)))]);

    /// <summary>What a decoration gives; the game fills in the amount.</summary>
    public (string Ko, string En) OfDecoration(Row row) =>
        Describe([new(null, Word(row, "gets", "builder")!, design.Named("effects", row["what"], row), "{0}")]);

    /// <summary>A row of words.csv; null for an empty cell.</summary>
    public Row? Word(Row user, string kind, string id) => id == "" ? null
        : design.Sheet("words").Rows.FirstOrDefault(word => word["kind"] == kind && word["id"] == id)
            ?? throw new ContentException($"{user.Source}: {kind} cannot be '{id}'");

    /// <summary>The game's number for the word in a column such as when1 or who2; 0 for an empty cell.</summary>
    public int Number(Row row, string kind, int i) => Word(row, kind, row[$"{kind}{i}"])?.Int("number") ?? 0;

    /// <summary>Small amounts would not show their growth and stay as they are.</summary>
    public static bool Grows(int amount) => Math.Abs(amount) >= 10;

    /// <summary>What opens a round ends at its own time on every level.</summary>
    public static bool LastsLonger(Row row, int i) =>
        row[$"what{i}"].StartsWith("buff_") && !row[$"when{i}"].StartsWith("first_");

    /// <summary>What an amount is divided by when it is shown.</summary>
    public int Per(Row row, int i) => row[$"what{i}"] == "" ? 1 : Math.Max(1, Effect(row, i).Int("per"));

    static IEnumerable<int> Used(Row row) => Enumerable.Range(1, 2).Where(i => row[$"what{i}"] != "");

    Row Effect(Row row, int i) => design.Named("effects", row[$"what{i}"], row);

    string Shown(Row row, int i) => (Math.Abs(row.Float($"amount{i}")) / Per(row, i)).ToString(CultureInfo.InvariantCulture);

    static (string Ko, string En) Describe(Part[] parts) => (Sentences(parts, "ko", JoinKorean), Sentences(parts, "en", JoinEnglish));

    // Effects of one moment and one subject share a sentence.
    static string Sentences(Part[] parts, string language, Func<string, string, string> both) => string.Join(' ',
        from part in parts
        group part.Words(language) by (part.When, part.Who) into same
        let words = new[] { same.Key.When?[language], same.Key.Who[language], same.Aggregate(both) }
        let sentence = string.Join(' ', words.Where(word => !string.IsNullOrEmpty(word))) + "."
        select char.ToUpperInvariant(sentence[0]) + sentence[1..]);

    // Words that both begin with are said once: "is safe from stuns and charms".
    static string JoinEnglish(string first, string second)
    {
        var words = second.Split(' ');
        var shared = first.Split(' ').Zip(words).TakeWhile(pair => pair.First == pair.Second).Count();
        return $"{first} and {string.Join(' ', words[shared..])}";
    }

    // 받는다 becomes 받고, 오른다 becomes 오르고.
    static string JoinKorean(string first, string second) =>
        $"{(first.EndsWith("는다", StringComparison.Ordinal) ? first[..^2] : first[..^2] + Game.Hangul.WithoutFinal(first[^2]))}고 {second}";
}
