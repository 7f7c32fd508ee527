/*
 * Turns each row type of TableFormat into the bytes of one table; Run writes them as files, and
 * BundlesStep packs the same result.
 */
using QZO.TBL;

namespace Content;

/// <summary>Compiles the design tables into tables/*.tbl.</summary>
sealed class TablesStep : IStep
{
    public void Run(Build build) => Write(build.Design, build.CleanFolder("tables"));

    public static void Write(Design design, string folder)
    {
        foreach (var (name, file) in Compile(design))
            File.WriteAllBytes(Path.Combine(folder, name + ".tbl"), file);
    }

    public static IEnumerable<(string Name, byte[] File)> Compile(Design design)
    {
        // This check runs at the call, but the query below compiles a table only when it is
        // enumerated.
        if (design.Errors.Count > 0)
            throw new ContentException(string.Join('\n', design.Errors));
        return
            from type in TableFormat.RowTypes
            let name = TableFormat.TableName(type)
            select (name, Compile(design[name], type));
    }

    static byte[] Compile(Table table, Type type)
    {
        // Columns are named like the fields without their first character.
        var fields = TableFormat.Fields(type).Select(f => (Name: f.Name[1..], f.FieldType)).ToList();
        return TableFormat.Write(table.Rows, (row, i) => row.Value(fields[i].Name, fields[i].FieldType), fields.Count);
    }
}
