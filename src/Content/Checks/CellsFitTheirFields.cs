/*
 * Reads the cells of all tables as the types of their fields and reports those that cannot be
 * converted.
 */
using QZO.TBL;

namespace Content;

sealed class CellsFitTheirFields : ICheck
{
    /// <summary>
    /// A field name has one leading character that its column lacks, hence the [1..].
    /// </summary>
    public IEnumerable<string> Run(Design design) =>
        from type in TableFormat.RowTypes
        from row in design[TableFormat.TableName(type)].Rows
        from field in TableFormat.Fields(type)
        let mistake = FindMistake(row, field.Name[1..], field.FieldType)
        where mistake != null
        select mistake;

    /// <summary>
    /// Row.Value is called only for its exception. Exceptions other than ContentException end the
    /// check.
    /// </summary>
    static string? FindMistake(Row row, string field, Type type)
    {
        try
        {
            row.Value(field, type);
            return null;
        }
        catch (ContentException e)
        {
            return e.Message;
        }
    }
}
