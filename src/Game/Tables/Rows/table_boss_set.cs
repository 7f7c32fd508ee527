/*
 * Combines a boss's three stat bonuses with five skill slots, each made of a skill key and the
 * level addition of the same number.
 */
using Game;

namespace QZO.TBL;

/// <summary>A boss's bonuses in 1/10000 and the skills it uses in turn.</summary>
public class table_boss_set
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            /// <summary>
            /// Counted in 1/10000, so 2500 stands for 25 %.
            /// </summary>
            public int _hp_add_r, _atk_add_r, _def_add_r;
            public byte _skill_rotation;
            /// <summary>
            /// Marked for two tables: the same key needs a row in both, so a new skill must be
            /// added to each.
            /// </summary>
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_1;
            public byte _skill_level_add_1;
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_2;
            public byte _skill_level_add_2;
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_3;
            public byte _skill_level_add_3;
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_4;
            public byte _skill_level_add_4;
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_5;
            public byte _skill_level_add_5;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
