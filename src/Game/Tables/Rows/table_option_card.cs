namespace QZO.TBL;

/// <summary>Up to two effects that a card gives the monster that carries it.</summary>
public class table_option_card
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public byte _start_type_1, _target_1;
            public string _option_type_1 = "";
            public int _option_value_1;
            public byte _start_type_2, _target_2;
            public string _option_type_2 = "";
            public int _option_value_2;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
