/*
 * Assigns one reward, as type and value, to a range of ranks.
 */
using Game;

namespace QZO.TBL;

/// <summary>Rewards of the daily ranking.</summary>
public class table_daily_rank
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _rank_text;
            /// <summary>
            /// A short, so no range can begin beyond 32,767, though it may end there.
            /// </summary>
            public short _rank_min;
            public int _rank_max;
            public short _reward_type;
            public int _reward_value;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
