/*
 * Holds the columns of a shop offer as plain fields, whose order and types are the layout of the
 * file.
 */
using Game;

namespace QZO.TBL;

/// <summary>The offers of every shop, in blocks of consecutive keys.</summary>
public class table_shop
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key, _desc2_key;
            public string _image = "", _product_name = "";
            public byte _sell_type, _price_type;
            public int _price_value;
            /// <summary>
            /// A float is as wide as an int, so retyping this field would leave later columns in
            /// place but misread its own bits.
            /// </summary>
            public float _price_value2;
            public byte _item_type;
            public int _type_key, _item_value, _max_count;
            public byte _item_type_r;
            public int _type_key_r, _item_value_r;
            public byte _type_r;
            public int _day_r;
            public byte _max_count_r;
            public int _sell_day_r;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
