/*
 * Describes a starting monster by its key, its levels and up to four option cards; the content
 * check follows the monster and card keys, and a card key of 0 names no row.
 */
using Game;

namespace QZO.TBL;

/// <summary>The monsters that a new account starts with.</summary>
public class table_ai_set
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public byte _contens_type, _min_range, _max_range;
            public int _value;
            [KeyOf<table_roraz>] public int _roraz_key;
            public byte _roraz_arousal, _skill_level, _reader_skill_level;
            [KeyOf<table_option_card>] public int _option_card_1, _option_card_2, _option_card_3, _option_card_4;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
