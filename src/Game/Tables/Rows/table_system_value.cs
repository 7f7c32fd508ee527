namespace QZO.TBL;

/// <summary>Constants of the game; what the five values mean depends on the key.</summary>
public class table_system_value
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public int _value_1, _value_2, _value_3, _value_4, _value_5;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
