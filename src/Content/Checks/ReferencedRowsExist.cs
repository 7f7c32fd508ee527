using System.Reflection;
using Game;
using QZO.TBL;

namespace Content;

/// <summary>Checks that fields with a <see cref="KeyOfAttribute"/> are 0 or the key of an existing row.</summary>
sealed class ReferencedRowsExist : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        from type in TableFormat.RowTypes
        from field in TableFormat.Fields(type)
        from attribute in field.GetCustomAttributes<KeyOfAttribute>()
        from row in design[TableFormat.TableName(type)].Rows
        let key = row.Int(field.Name[1..])
        where key != 0 && design[attribute.Table].Find(key) == null
        select row.Problem($"has {field.Name[1..]} {key}, which {attribute.Table} lacks");
}
