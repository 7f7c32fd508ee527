namespace QZO.TBL;

/// <summary>The steps in which an inventory can be extended, by group.</summary>
public class table_inven_extend
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public short _inven_group, _slot_number;
            public byte _cost_type;
            public int _extend_cost, _extend_count;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
