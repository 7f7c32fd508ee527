using System.Text.Json.Nodes;
using Content;
using Server;

namespace Tests.Server;

public sealed class DocumentTests
{
    /// <summary>
    /// A member that was renamed or has another type would be lost in existing accounts. For a new kind of document
    /// add a line to the samples, for a new member a value. Other changes need a migration in <see cref="Versions"/>
    /// and a new sample.
    /// </summary>
    [Fact]
    public void Every_kind_of_document_can_still_be_read()
    {
        var samples =
            JsonNode.Parse(File.ReadAllText(Path.Combine(Build.Root, "tests/Server/documents.json")))!.AsObject();
        var missing = StoredAttribute.Classes.Keys.Except(samples.Select(static sample => sample.Key));
        Assert.True(!missing.Any(), $"tests/Server/documents.json lacks a sample of: {string.Join(", ", missing)}");
        Assert.Equal([], from sample in samples
                         let bytes = System.Text.Encoding.UTF8.GetBytes(sample.Value!.ToJsonString())
                         let read = new Document(StoredAttribute.Classes[sample.Key], new(bytes, IsIntact: true))
                         from lost in Differences(
                             sample.Key, sample.Value, read.IsDamaged ? null : JsonNode.Parse(read.Write()))
                         select lost);
    }

    /// <summary>Earlier versions also saved the table row of the zone's rare monster.</summary>
    [Fact]
    public void Computed_properties_in_old_documents_are_ignored_and_no_longer_saved()
    {
        const string Kept = "\"uuid\":\"7\",\"deploy_type\":1,\"deploy_key\":1211131";
        const string Old = $$$"""{"Guest":{"type":1,"table_values":{"_icon":"gloomwisp_1"},{{{Kept}}}}}""";
        var bytes = System.Text.Encoding.UTF8.GetBytes(Old);
        var read = new Document(StoredAttribute.Classes["walk"], new(bytes, IsIntact: true));
        Assert.Equal($"{{{Kept}}}", JsonNode.Parse(read.Write())!["Guest"]!.ToJsonString());
    }

    static IEnumerable<string> Differences(string path, JsonNode? written, JsonNode? read) => (written, read) switch
    {
        (JsonObject fields, JsonObject others) =>
            fields.SelectMany(field => Differences($"{path}.{field.Key}", field.Value, others[field.Key])),
        (JsonArray items, JsonArray others) when items.Count == others.Count =>
            items.SelectMany((item, i) => Differences($"{path}[{i}]", item, others[i])),
        _ => JsonNode.DeepEquals(written, read) ? [] : [path],
    };
}
