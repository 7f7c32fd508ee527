namespace QZO.TBL;

/// <summary>One row of a design table. Its fields, in the order of their declaration, are the row in the file.</summary>
public abstract class TableRow
{
    public int _key;
}
