/*
 * Opens the store directly and reads the documents of the lowest-numbered profile owner. For each
 * new account it writes those documents, a standing and two signposts, which lead from a text's
 * key to the account number.
 */
using System.Text;
using Server;

namespace Workbench.Benches;

/// <summary>Adds accounts to the data file of a stopped server, each a copy of the first one.</summary>
static class Crowd
{
    /// <summary>
    /// Number 1 becomes account 10,000,050 and number 2 becomes 10,000,100, which leaves 49 ids
    /// between them.
    /// </summary>
    const long FirstAccount = 10_000_000, AccountSpacing = 50; // a new account also takes sids for what it owns

    public static void AddAccounts(string data, int count)
    {
        using var store = new Store(Path.Combine(data, GameServer.DataFile));
        long original = store.Owners("profile").Min();
        // Kinds the first account has no document for are dropped. The standing is added with an
        // empty body, because its content is computed per account below.
        var documents = StoredAttribute.Classes.Keys
            .Select(kind => (Kind: kind, Body: store.Read(kind, original)?.Body))
            .Where(static document => document.Body != null)
            .Append(("standing", [])).ToList();
        var profile = Encoding.UTF8.GetString(documents.Find(static document => document.Kind == "profile").Body!);
        var login = Between(profile, "\"Login\":\"");
        var name = Between(profile, "\"Name\":\"");
        store.Write(Enumerable.Range(1, count).SelectMany(number =>
        {
            long account = FirstAccount + number * AccountSpacing;
            // Points spread over 700 to 5099: number 1 gets 700 + 7919 % 4400 = 4219.
            return documents.Select(document => (document.Kind, account, document.Kind switch
            {
                "profile" => Encoding.UTF8.GetBytes(profile.Replace(login, $"{number}").Replace(name, $"Crowd{number}")),
                "standing" => Encoding.UTF8.GetBytes(
                    $$$"""{"Figures":{"AltarPoint":{{{700 + number * 7919L % 4400}}},"Lands":{{{number % 4}}}}}"""),
                _ => document.Body!,
            }))
            .Append(IndexFrom($"{number}"))
            .Append(IndexFrom($"Crowd{number}"));

            (string, long, byte[]) IndexFrom(string text) =>
                ("signpost", AccountIndex.KeyOf(text), Encoding.UTF8.GetBytes($$"""{"Account":{{account}}}"""));
        }));
    }

    /// <summary>
    /// The start must occur in the text; the result ends before the next quote.
    /// </summary>
    static string Between(string text, string start) => text[(text.IndexOf(start) + start.Length)..].Split('"')[0];
}
