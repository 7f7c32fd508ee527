/*
 * Holds the columns of an active skill as plain fields, filled in declaration order by the reader
 * that TableFormat.CompileReader builds for this row class.
 */
using Game;

namespace QZO.TBL;

/// <summary>Active skills. Times are in 1/100 s, rates in 1/10000; _skill_type and _buff_type name classes.</summary>
public class table_roraz_skill
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public string _skill_type = "";
            public int _cooltime;
            /// <summary>
            /// Each of these takes one byte in the file and holds 0 to 255, unlike the four-byte
            /// _hit_range and _skill_value.
            /// </summary>
            public byte _cost, _skill_range, _target, _target_count;
            public int _hit_range, _skill_value;
            public byte _hit_action;
            public string _buff_type_1 = "";
            public int _buff_value_1;
            public string _buff_type_2 = "";
            public int _buff_value_2, _hc_value_1, _hc_value_2, _spirit_spd;
            public string _spirit_target = "";
            public int _skill_up_dam, _skill_up_time_1, _skill_up_buff, _skill_up_value_2;
            public string _skill_sound = "", _hit_sound = "";
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
