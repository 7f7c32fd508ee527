using Game;

namespace QZO.TBL;

/// <summary>
/// The cost of a monster's next grade (by the last four digits of its key) or next skill level (by group and level).
/// </summary>
public class table_roraz_upgrade
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public string _complete_effect = "";
            public int _upgrade_group;
            public byte _upgrade_level, _cost_type;
            public int _cost_value;
            public short _roraz_block_value;
            [KeyOf<table_item>] public int _material_key_1;
            public short _material_value_1;
            [KeyOf<table_item>] public int _material_key_2;
            public short _material_value_2;
            [KeyOf<table_item>] public int _material_key_3;
            public short _material_value_3;
            [KeyOf<table_item>] public int _material_key_4;
            public short _material_value_4;
            [KeyOf<table_item>] public int _material_key_5;
            public short _material_value_5;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
