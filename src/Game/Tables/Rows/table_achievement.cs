/*
 * Defines the columns of an achievement step in Values, the row type on which both Data and Loader
 * are built, so a new column belongs there.
 */
using Game;

namespace QZO.TBL;

/// <summary>The steps of achievements. Never loaded, so there are none.</summary>
public class table_achievement
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _text_key, _desc_key;
            public byte _ach_type;
            public short _type_count, _raward_type;
            public int _reward_key;
            public byte _open_type;
            public int _next_open;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
