/*
 * Derives the layout of a table file from its row class. Fields fixes the column order,
 * CompileReader turns it into a method that fills one row, and Write produces a file from values
 * that its caller supplies by column index. The file is a four-byte row count followed by bare
 * values, without names or types, so reader and writer must agree on order and width.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace QZO.TBL;

/// <summary>The format that all .tbl files share: the fields of a row, and how values are written.</summary>
public static class TableFormat
{
    /// <summary>The row classes of all tables, including those that the game never loads.</summary>
    public static IEnumerable<Type> RowTypes =>
        typeof(TableFormat).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(TableRow)));

    /// <summary>
    /// Row classes sit two levels deep: table_shop.Data.Values gives table_shop.
    /// </summary>
    public static string TableName(Type row) => row.DeclaringType!.DeclaringType!.Name;

    public static string FileName(Type row) => TableName(row) + ".tbl";

    /// <summary>
    /// Base fields come first, so a table_roraz row has the columns of table_roraz_backup before
    /// _gps_sound. The sort is needed because GetFields promises no order.
    /// </summary>
    public static IReadOnlyList<FieldInfo> Fields(Type row) =>
    [
        .. row == typeof(TableRow) ? [] : Fields(row.BaseType!),
        .. row.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).OrderBy(field => field.MetadataToken),
    ];

    public static byte[] Write<TRow>(IReadOnlyCollection<TRow> rows, Func<TRow, int, object> getValue, int fieldCount)
    {
        var file = new MemoryStream();
        var writer = new BinaryWriter(file);
        writer.Write(rows.Count);
        foreach (var row in rows)
            for (var i = 0; i < fieldCount; i++)
                Write(writer, getValue(row, i));
        return file.ToArray();
    }

    static void Write(BinaryWriter writer, object value)
    {
        // The runtime type of the boxed value sets the width: an int passed for a byte column
        // would write four bytes and shift the rest.
        switch (value)
        {
            case int number: writer.Write(number); break;
            case short number: writer.Write(number); break;
            case byte number: writer.Write(number); break;
            case float number: writer.Write(number); break;
            case string text: writer.Write(text); break;
            default: throw new NotSupportedException($"Tables hold no {value.GetType()}");
        }
    }

    // Compiled methods, one per table, make the start faster: reading by reflection would box every number.
    internal static Action<BinaryReader, TRow> CompileReader<TRow>() where TRow : TableRow
    {
        var method = new DynamicMethod("Read" + TableName(typeof(TRow)), null, [typeof(BinaryReader), typeof(TRow)],
            typeof(TRow));
        var code = method.GetILGenerator();
        foreach (var field in Fields(typeof(TRow)))
        {
            // The row goes on the stack first because Stfld expects it below the value, which the
            // read leaves in the reader's place.
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Ldarg_0);
            // The method name comes from the runtime type name: Int16 gives ReadInt16, Single
            // gives ReadSingle.
            code.Emit(OpCodes.Callvirt, typeof(BinaryReader).GetMethod("Read" + field.FieldType.Name)!);
            code.Emit(OpCodes.Stfld, field);
        }
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<BinaryReader, TRow>>();
    }
}
