/*
 * Holds attendance calendars with a column for each of up to thirty days, which Rewards turns into
 * an array of the calendar's real length.
 */
using Game;

namespace QZO.TBL;

/// <summary>Attendance calendars; each day names a reward.</summary>
public class table_attend
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _text_key, _desc_key;
            /// <summary>
            /// Length of the calendar in days: 7 makes Rewards return the keys of days 1 to 7 and
            /// ignore the rest. A value of 0 or less gives an empty array, and 31 still gives
            /// thirty keys.
            /// </summary>
            public int _day_scope;
            /// <summary>
            /// Day n ends up at index n - 1 of Rewards. A 0 within the calendar's length stays in
            /// the array, so later days keep their place.
            /// </summary>
            [KeyOf<table_reward>] public int _day_reward_1, _day_reward_2, _day_reward_3, _day_reward_4, _day_reward_5;
            [KeyOf<table_reward>] public int _day_reward_6, _day_reward_7, _day_reward_8, _day_reward_9, _day_reward_10;
            [KeyOf<table_reward>] public int _day_reward_11, _day_reward_12, _day_reward_13, _day_reward_14, _day_reward_15;
            [KeyOf<table_reward>] public int _day_reward_16, _day_reward_17, _day_reward_18, _day_reward_19, _day_reward_20;
            [KeyOf<table_reward>] public int _day_reward_21, _day_reward_22, _day_reward_23, _day_reward_24, _day_reward_25;
            [KeyOf<table_reward>] public int _day_reward_26, _day_reward_27, _day_reward_28, _day_reward_29, _day_reward_30;
            public int _repeat_type;

            /// <summary>Returns the reward key of each day.</summary>
            public int[] Rewards() => [.. new[]
            {
                _day_reward_1, _day_reward_2, _day_reward_3, _day_reward_4, _day_reward_5, _day_reward_6,
                _day_reward_7, _day_reward_8, _day_reward_9, _day_reward_10, _day_reward_11, _day_reward_12,
                _day_reward_13, _day_reward_14, _day_reward_15, _day_reward_16, _day_reward_17, _day_reward_18,
                _day_reward_19, _day_reward_20, _day_reward_21, _day_reward_22, _day_reward_23, _day_reward_24,
                _day_reward_25, _day_reward_26, _day_reward_27, _day_reward_28, _day_reward_29, _day_reward_30,
            }.Take(_day_scope)];
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
