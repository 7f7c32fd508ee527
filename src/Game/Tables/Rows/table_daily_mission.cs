/*
 * Describes a daily mission by text, type, count and reward.
 */
using Game;

namespace QZO.TBL;

public class table_daily_mission
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _text_key;
            /// <summary>
            /// As a byte, the count cannot exceed 255.
            /// </summary>
            public byte _mission_type, _mission_count, _reward_type;
            public int _reward_value;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
