/*
 * Describes a territory object by its texts, model files, time, effects and price.
 */
using Game;

namespace QZO.TBL;

/// <summary>Buildings and decorations of a territory, and their effects in its battles.</summary>
public class table_decoopt
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public byte _deco_group;
            public string _md_file = "", _md_icon = "";
            public int _deco_time;
            /// <summary>
            /// The _fd_opt_ columns form one effect with text, type and value; the _use_ columns
            /// form another, whose key is a string instead of a numeric type.
            /// </summary>
            [Text] public int _fd_opt_desc_key;
            public byte _fd_opt_type;
            public int _fd_opt_value;
            [Text] public int _use_opt_desc_key;
            public string _use_key_1 = "";
            public int _use_value_1;
            public byte _price_type;
            public int _price_value;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
