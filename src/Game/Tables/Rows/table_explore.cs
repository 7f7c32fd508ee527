/*
 * Declares two plain number columns, neither of them marked as a key for the content check.
 */
namespace QZO.TBL;

/// <summary>Never loaded.</summary>
public class table_explore
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public int _type_cd, _rg_time;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
