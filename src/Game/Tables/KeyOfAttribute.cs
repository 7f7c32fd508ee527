using QZO.TBL;

namespace Game;

/// <summary>
/// Marks numbers as keys of a table, so that the content check verifies that their rows exist. It applies to
/// constants, static arrays, values of static dictionaries, system values, and fields of rows. 0 means no row.
/// </summary>
[AttributeUsage(AttributeTargets.Field, AllowMultiple = true)]
public abstract class KeyOfAttribute(Type table) : Attribute
{
    public string Table { get; } = table.Name;

    /// <summary>Number of consecutive keys, beginning with the marked one, if the code adds an index to it.</summary>
    public int Count { get; set; } = 1;
}

/// <inheritdoc/>
public class KeyOfAttribute<TTable>() : KeyOfAttribute(typeof(TTable));

/// <summary>Marks keys of texts.</summary>
public sealed class TextAttribute : KeyOfAttribute<table_string>;
