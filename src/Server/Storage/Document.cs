using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Game;

namespace Server;

/// <summary>A document as JSON, as it is stored in the database.</summary>
/// <param name="IsIntact">True if its checksum is right.</param>
readonly record struct SavedJson(byte[] Body, bool IsIntact);

/// <summary>A cached document, with the JSON that was last saved, to find out whether it has changed.</summary>
sealed class Document
{
    static readonly JsonSerializerOptions jsonOptions = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        RespectNullableAnnotations = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { OmitDefaults } },
    };

    /// <summary>Omits default values. Most numbers of a monster are 0, so this halves its JSON.</summary>
    static void OmitDefaults(JsonTypeInfo type)
    {
        if (!type.Type.IsAssignableTo(typeof(VOBase))) return;
        // not for read-only properties: a condition would override IgnoreReadOnlyProperties and write them too
        foreach (var field in type.Properties.Where(static field => field.Set != null))
            field.ShouldSerialize = (_, value) => value is not (null or 0 or 0L or 0f or 0d or false or "");
    }

    public object Value;

    /// <summary>Null if it was never saved.</summary>
    public SavedJson? Saved;

    /// <summary>True if the saved JSON is damaged and not expendable: the empty Value must not replace it.</summary>
    public readonly bool IsDamaged;

    /// <summary>True if it was used since the last <see cref="World.Sweep"/>.</summary>
    public bool IsUsed;

    public Document(Type kind, SavedJson? saved)
    {
        object? value = null;
        try
        {
            if (saved is { IsIntact: true } intact) value = JsonSerializer.Deserialize(intact.Body, kind, jsonOptions);
        }
        catch (JsonException) { }
        Value = value ?? Activator.CreateInstance(kind)!;
        Saved = saved;
        IsDamaged = saved != null && value == null && !StoredAttribute.CanDiscard(kind);
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(Value, Value.GetType(), jsonOptions);
}
