using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Game;

namespace Server;

/// <summary>A document as it lies in the file.</summary>
/// <param name="IsSound">Every byte is as it was written.</param>
readonly record struct Saved(byte[] Body, bool IsSound);

/// <summary>One document in memory, beside the form in which it was last saved.</summary>
sealed class Document
{
    static readonly JsonSerializerOptions form = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        RespectNullableAnnotations = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutZeros } },
    };

    /// <summary>Most of a monster's numbers are 0: that halves what a change writes.</summary>
    static void LeaveOutZeros(JsonTypeInfo type)
    {
        if (!type.Type.IsAssignableTo(typeof(VOBase))) return;
        // a condition for what can only be read would have it written, too, such as rows of the game's tables
        foreach (var field in type.Properties.Where(static field => field.Set != null))
            field.ShouldSerialize = (_, value) => value is not (null or 0 or 0L or 0f or 0d or false or "");
    }

    public object Value;

    /// <summary>Null as long as it was never saved.</summary>
    public Saved? Saved;

    /// <summary>What was saved cannot be read: the value is blank, and must not be saved over it.</summary>
    public readonly bool IsBroken;

    /// <summary>Somebody has asked for it since the memory was last swept.</summary>
    public bool IsUsed;

    public Document(Type kind, Saved? saved)
    {
        object? value = null;
        try { value = saved is { IsSound: true } sound ? JsonSerializer.Deserialize(sound.Body, kind, form) : null; }
        catch (JsonException) { }
        Value = value ?? Activator.CreateInstance(kind)!;
        Saved = saved;
        IsBroken = saved != null && value == null && !StoredAttribute.BeginsAnew(kind);
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(Value, Value.GetType(), form);
}
