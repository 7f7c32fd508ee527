namespace QZO.TBL;

/// <summary>Experience for the next level. The key is the group, and the awakening level + 1 as last digit.</summary>
public class table_roraz_exp
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public int _exp_group;
            public short _value;
            public int _next_exp;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
