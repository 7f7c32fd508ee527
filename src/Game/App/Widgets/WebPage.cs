using System.Net;
using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>What a web page says: its first headline, its paragraphs and the points of its lists.</summary>
public sealed partial record WebPage(string Headline, string Text)
{
    const RegexOptions Outside = RegexOptions.Singleline | RegexOptions.IgnoreCase;
    const int Longest = 32_000;
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>Nothing when the page does not come. Never fails.</summary>
    public static async Task<WebPage?> Load(string url, Language language)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https")) return null;
        try
        {
            using var patience = new CancellationTokenSource(Patience);
            return Read(await Http.Client.GetStringAsync(uri, patience.Token).ConfigureAwait(false), language);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or InvalidOperationException
            or RegexMatchTimeoutException)
        {
            return null;
        }
    }

    /// <summary>
    /// Reads a page. Of sections in several languages it takes the one marked as English, or else the first.
    /// </summary>
    public static WebPage Read(string html, Language language)
    {
        html = html[..Math.Min(html.Length, Longest)];
        var sections = Section().Matches(html);
        var english = language == Language.English
            ? sections.FirstOrDefault(static one => one.Groups[1].Value.Contains("lang=\"en"))
            : null;
        var blocks = Block()
            .Matches((english ?? sections.FirstOrDefault())?.Groups[2].Value ?? html)
            .ToLookup(static block => Tag(block) == "h1");
        return new(blocks[true].Select(Words).FirstOrDefault(""),
            string.Join("\n\n", blocks[false].Select(static block => Tag(block) == "li" ? "· " + Words(block) : Words(block))));

        static string Tag(Match block) => block.Groups[1].Value.ToLowerInvariant();
        static string Words(Match block) => Spaces().Replace(WebUtility.HtmlDecode(Marks().Replace(block.Groups[2].Value, "")), " ").Trim();
    }

    [GeneratedRegex("<section([^>]*)>(.*?)</section>", Outside, 500)]
    private static partial Regex Section();
    [GeneratedRegex(@"<(h[1-3]|p|li)\b[^>]*>(.*?)</\1>", Outside, 500)]
    private static partial Regex Block();
    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Marks();
    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
