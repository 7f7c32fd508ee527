/*
 * Converts message records to JSON text and back by reflection. Write and Read both go through
 * FieldsOf, so the same cached field list decides which keys are written and which are looked up.
 * WriteRecord and WriteValue call each other down the tree of objects, as do ReadValue, ReadRecord
 * and ReadList on the way back. While reading, null means "does not fit", and the caller decides
 * what follows: ReadRecord skips the field, ReadList drops the item, and Read throws.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine;

namespace Game;

/// <summary>
/// The JSON format of messages. Each record is an object whose keys are its public fields in the order of declaration,
/// those of the base class first. Reading is lenient, because an unreadable reply ends the session: a value of the
/// wrong type leaves its field as constructed.
/// </summary>
public static class Json
{
    /// <summary>
    /// Filled on first use of a type. Threads that race for the same type may both build its list,
    /// which is harmless because the results are equal.
    /// </summary>
    static readonly ConcurrentDictionary<Type, FieldInfo[]> fields = new();
    static readonly JsonWriterOptions writerOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string Write(object record)
    {
        using var stream = new MemoryStream();
        // The inner using ends before the stream is read, because disposing the writer flushes its
        // last bytes.
        using (var writer = new Utf8JsonWriter(stream, writerOptions)) WriteRecord(writer, record);
        // The buffer is usually longer than its content, so the length must come from the stream.
        return Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }

    /// <param name="forLabels">Escapes text markup in names and messages that players may have written.</param>
    /// <exception cref="JsonException">The text is not a JSON object.</exception>
    public static T Read<T>(string text, bool forLabels = false) where T : class, new()
    {
        // The document is disposed on return, so ReadValue must hand out only strings and new
        // objects, never a JsonElement.
        using var json = JsonDocument.Parse(text);
        return (T?)ReadValue(json.RootElement, typeof(T), forLabels)
            ?? throw new JsonException("An object is expected.");
    }

    static FieldInfo[] FieldsOf(Type record) => fields.GetOrAdd(record, static type =>
    {
        // DeclaredOnly leaves inherited fields to the recursive call below; without it they would
        // be listed twice. GetFields promises no order, hence the sorting by token.
        var own = type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(f => HasJsonForm(f.FieldType)).OrderBy(f => f.MetadataToken);
        return type.BaseType is { } parent ? [.. FieldsOf(parent), .. own] : [.. own];
    });

    /// <summary>
    /// True if a message can contain a type. Dates, dictionaries, rows and scene objects cannot be sent.
    /// </summary>
    static bool HasJsonForm(Type type) =>
        type == typeof(string)
            || type == typeof(bool)
            || IsNumber(type)
            || IsRecord(type)
            || ElementOf(type) is { } element && HasJsonForm(element);

    static bool IsNumber(Type type) =>
        type.IsEnum || type == typeof(int) || type == typeof(long) || type == typeof(float) || type == typeof(double);

    static bool IsRecord(Type type) =>
        type.IsAssignableTo(typeof(VOBase))
            || type.IsAssignableTo(typeof(ResBase))
            || type.IsAssignableTo(typeof(ReqBase))
            || type.IsAssignableTo(typeof(ResData));

    static Type? ElementOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;

    static void WriteRecord(Utf8JsonWriter writer, object record)
    {
        writer.WriteStartObject();
        foreach (var field in FieldsOf(record.GetType()))
        {
            var value = field.GetValue(record);
            // A missing record is left out, whereas a null string becomes "" and a null list
            // becomes [].
            if (value == null && IsRecord(field.FieldType)) continue;
            writer.WritePropertyName(field.Name);
            WriteValue(writer, value, field.FieldType);
        }
        writer.WriteEndObject();
    }

    /// <summary>
    /// The declared type matters for null and for the items of a list. A null record within a list
    /// is written as [], which ReadList drops again.
    /// </summary>
    static void WriteValue(Utf8JsonWriter writer, object? value, Type type)
    {
        switch (value)
        {
            case null when type == typeof(string): writer.WriteStringValue(""); break;
            case null: writer.WriteStartArray(); writer.WriteEndArray(); break;
            case string text: writer.WriteStringValue(text); break;
            case bool flag: writer.WriteBooleanValue(flag); break;
            case float number: writer.WriteNumberValue(number); break;
            case double number: writer.WriteNumberValue(number); break;
            case int or long or Enum: writer.WriteNumberValue(Convert.ToInt64(value)); break;
            case IList list:
                writer.WriteStartArray();
                foreach (var item in list) WriteValue(writer, item, ElementOf(type)!);
                writer.WriteEndArray();
                break;
            // WriteRecord looks at the runtime type, so a derived record in a field of its base
            // type is written with all its fields.
            default: WriteRecord(writer, value); break;
        }
    }

    /// <summary>Reads a value as the requested type; null if it does not fit.</summary>
    static object? ReadValue(JsonElement json, Type type, bool forLabels)
    {
        switch (json.ValueKind)
        {
            case JsonValueKind.Null: return null;
            case JsonValueKind.Object: return IsRecord(type) ? ReadRecord(json, type, forLabels) : null;
            case JsonValueKind.Array: return ElementOf(type) is { } element ? ReadList(json, type, element, forLabels) : null;
        }
        // Strings, numbers and booleans all continue as text, so 12 and "12" give the same result,
        // and a string field accepts either.
        if (TextOf(json) is not { } text) return null;
        if (type == typeof(string)) return text;
        if (type != typeof(bool) && !IsNumber(type)) return null;
        // A flag becomes a digit, so true also fits a number field as 1.
        if (bool.TryParse(text, out var flag)) text = flag ? "1" : "0";
        // Whole numbers are tried first, because a double would lose digits of large keys above
        // 2^53.
        if (long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole))
            return ConvertInteger(whole, type);
        if (!double.TryParse(text, CultureInfo.InvariantCulture, out var number) || !double.IsFinite(number))
            return null;
        if (type == typeof(double)) return number;
        if (type == typeof(float)) return (float)number;
        // The cast cuts off the fraction: 2.9 gives 2, and 0.5 gives false for a flag. The
        // comparison keeps out numbers beyond the range of long.
        return Math.Abs(number) < long.MaxValue ? ConvertInteger((long)number, type) : null;
    }

    /// <summary>Returns the text of a value; null for a string that was cut in the middle of a character.</summary>
    static string? TextOf(JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.String) return json.GetRawText();
        try { return json.GetString(); }
        catch (InvalidOperationException) { return null; }
    }

    static object? ConvertInteger(long value, Type type)
    {
        if (type == typeof(long)) return value;
        if (type == typeof(double)) return (double)value;
        if (type == typeof(float)) return (float)value;
        if (type == typeof(bool)) return value != 0;
        // An int or enum out of range counts as unreadable instead of wrapping round. An enum
        // number without a name is accepted.
        if (value is < int.MinValue or > int.MaxValue) return null;
        return type.IsEnum ? Enum.ToObject(type, (int)value) : (int)value;
    }

    static object ReadRecord(JsonElement json, Type type, bool forLabels)
    {
        var record = Activator.CreateInstance(type)!;
        foreach (var field in FieldsOf(type))
        {
            // Keys must match the field name in case too. Unknown keys are ignored, and of
            // duplicates the last one counts.
            if (!json.TryGetProperty(field.Name, out var value)) continue;
            if (ReadValue(value, field.FieldType, forLabels) is not { } read) continue;
            bool needsEscape = forLabels && read is string && MayContainPlayerText(field.Name);
            field.SetValue(record, needsEscape ? TextMarks.Escape((string)read) : read);
        }
        return record;
    }

    /// <summary>True if a field may contain text that a player has written.</summary>
    internal static bool MayContainPlayerText(string field) =>
        field.Contains("name", StringComparison.OrdinalIgnoreCase) || field == "message";

    static IList ReadList(JsonElement json, Type type, Type element, bool forLabels)
    {
        // A list comes first even for arrays, since the length is known only once unreadable items
        // are dropped: [1,"x",3] as int[] has length 2, and 3 moves to index 1.
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(element))!;
        foreach (var item in json.EnumerateArray())
            if (ReadValue(item, element, forLabels) is { } read) list.Add(read);
        if (!type.IsArray) return list;
        var array = Array.CreateInstance(element, list.Count);
        list.CopyTo(array, 0);
        return array;
    }
}
