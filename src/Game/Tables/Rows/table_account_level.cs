namespace QZO.TBL;

/// <summary>Account levels from 1 without gaps; experience counts from 0 in each.</summary>
public class table_account_level
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public int _next_exp;
            public short _banana_max;
            public byte _friend_max;
            public short _deck_cost_max;
            public byte _skill_point_max;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
