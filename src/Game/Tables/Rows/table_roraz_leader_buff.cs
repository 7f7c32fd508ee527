using Game;

namespace QZO.TBL;

/// <summary>
/// The effects of a leader on its team. Growth per level is in 1/10000; descriptions show the amount divided by
/// _value_type.
/// </summary>
public class table_roraz_leader_buff
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public byte _start_type_1, _target_1;
            public string _option_type_1 = "";
            public short _value_type_1;
            public int _option_value_1, _lb_up_dam_1, _lb_up_time_1;
            public byte _start_type_2, _target_2;
            public string _option_type_2 = "";
            public short _value_type_2;
            public int _option_value_2, _lb_up_dam_2, _lb_up_time_2;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
