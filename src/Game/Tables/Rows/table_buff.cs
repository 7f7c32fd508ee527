/*
 * Declares the columns of a buff, of which only the name is marked as a key and verified by the
 * content check.
 */
using Game;

namespace QZO.TBL;

/// <summary>Never loaded.</summary>
public class table_buff
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key;
            public string _invoke_effect = "", _class_name = "";
            public byte _buff_group, _give_type, _buff_grade;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
