namespace QZO.TBL;

/// <summary>A row of a design table. The file contains its fields in the order of their declaration.</summary>
public abstract class TableRow
{
    public int _key;
}
