namespace Content;

/// <summary>
/// Guides, prologues and messages show one text key after the other until one is missing. Checks that their pages
/// exist and that the key after the last one is free.
/// </summary>
sealed class GuidesAreComplete : ICheck
{
    // The text keys of the first and last page.
    static readonly (int First, int Last)[] Guides =
    [
        (2001, 2004), (2841, 2846),
        (9010, 9010), (9020, 9020), (9030, 9030), (9040, 9040), (9050, 9050), (9060, 9060), (9070, 9070), (9080, 9080),
        (9100, 9100), (9140, 9141), (9150, 9151), (9160, 9161), (9170, 9171),
    ];

    public static IEnumerable<int> Pages =>
        Guides.SelectMany(guide => Enumerable.Range(guide.First, guide.Last - guide.First + 1));

    public IEnumerable<string> Run(Design design)
    {
        var texts = design["table_string"];
        if (texts.Find(0) is { } nothing)
            yield return $"{nothing.Source}: a text cannot have the key 0, which stands for none";
        foreach (var (first, last) in Guides)
        {
            for (var page = first; page <= last; page++)
                if (texts.Find(page) == null)
                    yield return $"content/texts: page {page} of guide {first} is missing";
            if (texts.Find(last + 1) is { } next)
                yield return $"{next.Source}: {last + 1} would be read as a page of guide {first}";
        }
    }
}
