/*
 * Describes an altar grade by its range of points and the rewards that belong to it.
 */
using Game;

namespace QZO.TBL;

/// <summary>Altar grades: key 10000 is the best one, 70000 the lowest.</summary>
public class table_pvp_altar
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public byte _rank;
            [Text] public int _name_key;
            public string _icon = "";
            public byte _point_type;
            /// <summary>
            /// A lower key means a better grade, so going through the keys upwards leads from the
            /// best grade to the lowest.
            /// </summary>
            public int _min_point, _max_point;
            public short _mana_piece;
            public int _system_support, _coin;
            public byte _coin_type;
            [KeyOf<table_reward>] public int _raward_key;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
