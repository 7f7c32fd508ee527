/*
 * Describes an inventory item by its texts, icon, category and sale value.
 */
using Game;

namespace QZO.TBL;

/// <summary>Everything an inventory holds, except monsters; _item_type decides the category.</summary>
public class table_item
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public string _icon = "";
            public byte _item_type;
            /// <summary>
            /// Carries no key mark, so the content check does not notice when it points to a
            /// missing row.
            /// </summary>
            public int _type_key;
            public byte _item_group, _sell_type;
            public int _sell_value, _select_group;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
