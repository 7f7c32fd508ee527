/*
 * Lays out a stage as four waves of four monster slots, plus a boss with its own set of bonuses
 * and skills.
 */
using Game;

namespace QZO.TBL;

/// <summary>The four waves of a stage. A boss takes the last slot of the fourth.</summary>
public class table_deploy
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            /// <summary>
            /// The first number is the wave, the second the slot: _monster_key2_3 is the third
            /// monster of wave two.
            /// </summary>
            [KeyOf<table_roraz>] public int _monster_key1_1, _monster_key1_2, _monster_key1_3, _monster_key1_4;
            [KeyOf<table_roraz>] public int _monster_key2_1, _monster_key2_2, _monster_key2_3, _monster_key2_4;
            [KeyOf<table_roraz>] public int _monster_key3_1, _monster_key3_2, _monster_key3_3, _monster_key3_4;
            [KeyOf<table_roraz>] public int _monster_key4_1, _monster_key4_2, _monster_key4_3, _monster_key4_4;
            [KeyOf<table_roraz>] public int _boss_key;
            [KeyOf<table_boss_set>] public int _boss_set_key;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
