using System.Text.Json.Nodes;
using Content;
using Server;

namespace Tests.Server;

public sealed class DocumentTests
{
    /// <summary>
    /// What is renamed or changes its type would be lost with the accounts that hold it. For a new kind add a line, for
    /// a new field its place. A form that has to change needs a step in <see cref="Versions"/>, and a new sample.
    /// </summary>
    [Fact]
    public void Every_kind_of_document_is_read_as_it_was_written()
    {
        var samples = JsonNode.Parse(File.ReadAllText(Path.Combine(Build.Root, "tests/Server/documents.json")))!.AsObject();
        var lacking = StoredAttribute.Classes.Keys.Except(samples.Select(static sample => sample.Key));
        Assert.True(!lacking.Any(), $"tests/Server/documents.json lacks a sample of: {string.Join(", ", lacking)}");
        Assert.Equal([], from sample in samples
                         let bytes = System.Text.Encoding.UTF8.GetBytes(sample.Value!.ToJsonString())
                         let read = new Document(StoredAttribute.Classes[sample.Key], new(bytes, IsIntact: true))
                         from lost in Lost(sample.Key, sample.Value, read.IsDamaged ? null : JsonNode.Parse(read.Write()))
                         select lost);
    }

    /// <summary>Accounts have held the table's whole row of the guest in a field.</summary>
    [Fact]
    public void What_follows_from_the_rest_is_passed_over_and_written_no_more()
    {
        const string Kept = "\"uuid\":\"7\",\"deploy_type\":1,\"deploy_key\":1211131";
        const string Old = $$$"""{"Guest":{"type":1,"table_values":{"_icon":"gloomwisp_1"},{{{Kept}}}}}""";
        var bytes = System.Text.Encoding.UTF8.GetBytes(Old);
        var read = new Document(StoredAttribute.Classes["walk"], new(bytes, IsIntact: true));
        Assert.Equal($"{{{Kept}}}", JsonNode.Parse(read.Write())!["Guest"]!.ToJsonString());
    }

    static IEnumerable<string> Lost(string path, JsonNode? written, JsonNode? read) => (written, read) switch
    {
        (JsonObject fields, JsonObject others) => fields.SelectMany(field => Lost($"{path}.{field.Key}", field.Value, others[field.Key])),
        (JsonArray items, JsonArray others) when items.Count == others.Count =>
            items.SelectMany((item, i) => Lost($"{path}[{i}]", item, others[i])),
        _ => JsonNode.DeepEquals(written, read) ? [] : [path],
    };
}
