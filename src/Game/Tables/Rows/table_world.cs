/*
 * Holds the columns of a stage as plain fields; one inserted among them would shift every later
 * column read from an existing file.
 */
using Game;

namespace QZO.TBL;

/// <summary>The stages in the order of play. _game_time is in 1/100 s, bonuses of the opponents in 1/10000.</summary>
public class table_world
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public string _map = "", _bgm_sound = "";
            public byte _icon;
            public int _hp_add_r, _atk_add_r, _def_add_r, _preview_icon_exp, _preview_icon_coin;
            public byte _type_1, _type_2, _type_3, _type_4, _revival_cost;
            public int _game_time;
            /// <summary>
            /// Stored as single bytes, so a cost above 255 needs a wider field and a file rewritten
            /// to match.
            /// </summary>
            public byte _cost_type, _cost_value;
            [KeyOf<table_deploy>] public int _deploy_key;
            [KeyOf<table_reward>] public int _reward_key_1, _reward_key_2, _reward_key_3, _reward_key_4;
            public int _clear_coin, _clear_exp;
            [KeyOf<table_reward>] public int _clear_reward_key;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
