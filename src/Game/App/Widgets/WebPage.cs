using System.Net;
using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>The text of a web page: its first h1 headline, and its subheadings, paragraphs and list items.</summary>
public sealed partial record WebPage(string Headline, string Text)
{
    const RegexOptions Options = RegexOptions.Singleline | RegexOptions.IgnoreCase;
    const int MaxLength = 32_000;
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);

    /// <summary>Loads a page; null if that fails.</summary>
    public static async Task<WebPage?> Load(string url, Language language)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https")) return null;
        try
        {
            using var timeout = new CancellationTokenSource(Timeout);
            return Read(await Http.Client.GetStringAsync(uri, timeout.Token).ConfigureAwait(false), language);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or InvalidOperationException
            or RegexMatchTimeoutException)
        {
            return null;
        }
    }

    /// <summary>
    /// Extracts the text of a page. If it has sections in several languages, English players get the one marked as
    /// English, all others the first.
    /// </summary>
    public static WebPage Read(string html, Language language)
    {
        html = html[..Math.Min(html.Length, MaxLength)];
        var sections = Section().Matches(html);
        var english = language == Language.English
            ? sections.FirstOrDefault(static one => one.Groups[1].Value.Contains("lang=\"en"))
            : null;
        var blocks = Block()
            .Matches((english ?? sections.FirstOrDefault())?.Groups[2].Value ?? html)
            .ToLookup(static block => TagOf(block) == "h1");
        var headline = blocks[true].Select(TextOf).FirstOrDefault("");
        var paragraphs = blocks[false].Select(static block => (TagOf(block) == "li" ? "· " : "") + TextOf(block));
        return new(headline, string.Join("\n\n", paragraphs));

        static string TagOf(Match block) => block.Groups[1].Value.ToLowerInvariant();
        static string TextOf(Match block) =>
            Whitespace().Replace(WebUtility.HtmlDecode(Tags().Replace(block.Groups[2].Value, "")), " ").Trim();
    }

    [GeneratedRegex("<section([^>]*)>(.*?)</section>", Options, 500)]
    private static partial Regex Section();
    [GeneratedRegex(@"<(h[1-3]|p|li)\b[^>]*>(.*?)</\1>", Options, 500)]
    private static partial Regex Block();
    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Tags();
    [GeneratedRegex(@"\s+")]
    private static partial Regex Whitespace();
}
