namespace QZO.TBL;

/// <summary>What the workshop makes; _make_time is in seconds.</summary>
public class table_recipe
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public string _complete_effect = "";
            public int _make_item;
            public byte _make_count;
            public int _make_time;
            public byte _cost_type;
            public int _cost_value, _material_key_1;
            public short _material_value_1;
            public int _material_key_2;
            public short _material_value_2;
            public int _material_key_3;
            public short _material_value_3;
            public int _material_key_4;
            public short _material_value_4;
            public int _material_key_5;
            public short _material_value_5;
            public int _material_key_6;
            public short _material_value_6;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
