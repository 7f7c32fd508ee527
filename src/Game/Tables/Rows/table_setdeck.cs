namespace QZO.TBL;

public class table_setdeck
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public int _name_key, _desc_key, _deck_cd, _ex_key, _use_cha;
            public string _use_key_1 = "";
            public int _use_value_1;
            public string _use_key_2 = "";
            public int _use_value_2;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
