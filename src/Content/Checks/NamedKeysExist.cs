/*
 * Uses reflection to find static fields that hold table keys, and checks the keys against the
 * design. Run hands the types of the game assembly to Mistakes, which flattens each field to
 * single values. A SystemValue goes through CheckCell, which reads the number from
 * table_system_value first; other values go straight to MissingKeys. Keys walks the fields of game
 * and server alike, but returns the keys themselves instead of faults.
 */
using System.Collections;
using System.Reflection;
using Game;

namespace Content;

/// <summary>Checks that all system values and all rows named by <see cref="KeyOfAttribute"/> fields exist.</summary>
sealed class NamedKeysExist : ICheck
{
    const BindingFlags Statics =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public IEnumerable<string> Run(Design design) => Mistakes(design, typeof(SystemValues).Assembly.GetTypes());

    /// <summary>
    /// In SystemValues every static field is checked, with or without KeyOfAttribute, because its
    /// cells must exist in any case. In other types the attribute is required, and fields without
    /// it are dropped before their value is read.
    /// </summary>
    public static IEnumerable<string> Mistakes(Design design, IEnumerable<Type> code) =>
        from type in code
        from field in type.GetFields(Statics)
        where type == typeof(SystemValues) || field.IsDefined(typeof(KeyOfAttribute))
        from value in Flatten(field.GetValue(null)!)
        from mistake in value is SystemValue cell
            ? CheckCell(design, field, cell)
            : MissingKeys(design, field, Convert.ToInt32(value))
                .Select(fault => $"{type.Name}.{field.Name} is {fault}")
        select mistake;

    /// <summary>
    /// Returns the keys of a table that <see cref="KeyOfAttribute"/> fields of game and server name.
    /// </summary>
    public static IEnumerable<int> Keys(Design design, string table) =>
        from type in typeof(SystemValues).Assembly.GetTypes().Concat(typeof(Server.GameServer).Assembly.GetTypes())
        from field in type.GetFields(Statics)
        from attribute in field.GetCustomAttributes<KeyOfAttribute>()
        where attribute.Table == table
        from value in Flatten(field.GetValue(null)!)
        let first = value is SystemValue cell
            ? design["table_system_value"].Find(cell.Key)?.Int($"value_{cell.Column}") ?? 0
            : Convert.ToInt32(value)
        from key in Enumerable.Range(first, attribute.Count)
        select key;

    /// <summary>
    /// A dictionary contributes only its values, since enumerating it directly would give key and
    /// value pairs. Nested lists are unrolled until single values remain.
    /// </summary>
    static IEnumerable<object> Flatten(object value) => value switch
    {
        IDictionary map => Flatten(map.Values),
        IEnumerable list => list.Cast<object>().SelectMany(Flatten),
        _ => [value],
    };

    static IEnumerable<string> CheckCell(Design design, FieldInfo field, SystemValue cell)
    {
        var column = $"value_{cell.Column}";
        if (design["table_system_value"].Find(cell.Key) is not { } row)
            return [$"table_system_value: {field.Name} needs a row {cell.Key}"];
        // A value of 0 is a mistake only for fields with AboveZeroAttribute. Otherwise MissingKeys
        // passes over key 0.
        if (row.Int(column) <= 0 && field.IsDefined(typeof(AboveZeroAttribute)))
            return [row.Problem($"needs a {column} above 0")];
        // With the value 40 and an attribute Count of 3, the keys 40, 41 and 42 must exist. A
        // field without KeyOfAttribute yields nothing here.
        return MissingKeys(design, field, row.Int(column)).Select(fault => row.Problem($"has {column} {fault}"));
    }

    /// <summary>Returns a phrase for each key that the field refers to and its table does not have.</summary>
    static IEnumerable<string> MissingKeys(Design design, FieldInfo field, int first) =>
        from attribute in field.GetCustomAttributes<KeyOfAttribute>()
        from key in Enumerable.Range(first, attribute.Count)
        where key != 0 && design[attribute.Table].Find(key) == null
        select $"{key}, which {attribute.Table} lacks";
}
