using QZO.TBL;

namespace Game;

/// <summary>
/// Marks numbers as keys of a table, so that the content check proves their rows to be there: a constant, a static array, the values
/// of a static dictionary, a system value, or a field of a row. 0 names no row.
/// </summary>
[AttributeUsage(AttributeTargets.Field, AllowMultiple = true)]
public abstract class KeyOfAttribute(Type table) : Attribute
{
    public string Table { get; } = table.Name;

    /// <summary>How many keys in a row begin with the marked one, where the code adds an index to it.</summary>
    public int Count { get; set; } = 1;
}

/// <inheritdoc/>
public class KeyOfAttribute<TTable>() : KeyOfAttribute(typeof(TTable));

/// <summary>Marks keys of texts.</summary>
public sealed class TextAttribute : KeyOfAttribute<table_string>;
