using Game;

namespace QZO.TBL;

/// <summary>
/// The effects of a deck with three members of one set. A _deck_cd below 100 is a _set_key, any other a _base_roraz.
/// </summary>
public class table_setdeck
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public int _deck_cd, _ex_key, _use_cha;
            public string _use_key_1 = "";
            public int _use_value_1;
            public string _use_key_2 = "";
            public int _use_value_2;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
