/*
 * Declares the columns of a summoner skill; the content check follows the two text keys, while
 * group, type and value are plain numbers.
 */
using Game;

namespace QZO.TBL;

/// <summary>Loaded, but not used.</summary>
public class table_character_skill
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public string _icon = "";
            public byte _skill_group, _skill_type;
            public int _value;
            public byte _max_level;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
