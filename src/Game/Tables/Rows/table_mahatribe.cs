/*
 * Describes a clan dungeon in groups of numbered columns. For the deploy, bonus and clear columns
 * the last number is the difficulty, so those ending in _2 belong together. Entry items, previews
 * and the time limit stand beside them in the same row.
 */
using Game;

namespace QZO.TBL;

/// <summary>Clan dungeons with up to four difficulties. _game_time is in 1/100 s.</summary>
public class table_mahatribe
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public string _map = "", _bgm_sound = "";
            public int _dungeon_opne, _dungeon_opne_type, _dungeon_opne_type_value, _dungeon_available_value;
            public int _dungeon_type;
            public int _representative_type;
            [Text] public int _desc_key_1, _desc_key_2, _desc_key_3, _desc_key_4, _desc_key_5;
            public string _Ipjang_type = "", _Ipjang_type_value = "";
            /// <summary>
            /// Each item key goes with the _Ipjang_key_value_ column of the same number; change
            /// them together.
            /// </summary>
            [KeyOf<table_item>] public int _Ipjang_key_1;
            public int _Ipjang_key_value_1;
            [KeyOf<table_item>] public int _Ipjang_key_2;
            public int _Ipjang_key_value_2;
            [KeyOf<table_item>] public int _Ipjang_key_3;
            public int _Ipjang_key_value_3;
            [KeyOf<table_item>] public int _Ipjang_key_4;
            public int _Ipjang_key_value_4;
            /// <summary>
            /// Names the waves of the first difficulty; the three bonuses after it apply to the
            /// same difficulty.
            /// </summary>
            [KeyOf<table_deploy>] public int _reference_deploy_1;
            public int _hp_add_r_1, _atk_add_r_1, _def_add_r_1;
            [KeyOf<table_deploy>] public int _reference_deploy_2;
            public int _hp_add_r_2, _atk_add_r_2, _def_add_r_2;
            [KeyOf<table_deploy>] public int _reference_deploy_3;
            public int _hp_add_r_3, _atk_add_r_3, _def_add_r_3;
            [KeyOf<table_deploy>] public int _reference_deploy_4;
            public int _hp_add_r_4, _atk_add_r_4, _def_add_r_4;
            /// <summary>
            /// Previews name items directly, while the clear rewards below are keys of
            /// table_reward. The two are stored apart, so a changed reward needs its preview
            /// changed by hand.
            /// </summary>
            [KeyOf<table_item>] public int _maha_preview_reward_1, _maha_preview_reward_2, _maha_preview_reward_3;
            [KeyOf<table_item>] public int _preview_item_1_1;
            [KeyOf<table_item>] public int _preview_item_1_2, _preview_item_1_3, _preview_item_1_4, _preview_item_2_1;
            [KeyOf<table_item>] public int _preview_item_2_2, _preview_item_2_3, _preview_item_2_4, _preview_item_3_1;
            [KeyOf<table_item>] public int _preview_item_3_2, _preview_item_3_3, _preview_item_3_4, _preview_item_4_1;
            [KeyOf<table_item>] public int _preview_item_4_2, _preview_item_4_3, _preview_item_4_4;
            public int _revival_cost;
            /// <summary>
            /// In 1/100 s, so 18000 is three minutes. A short ends at 32,767, which limits a battle
            /// to about 327 seconds.
            /// </summary>
            public short _game_time;
            public int _game_result_class_1, _game_result_class_2, _clear_coin_1, _clear_exp_1;
            [KeyOf<table_reward>] public int _clear_reward_key_1;
            public int _clear_coin_2, _clear_exp_2;
            [KeyOf<table_reward>] public int _clear_reward_key_2;
            public int _clear_coin_3, _clear_exp_3;
            [KeyOf<table_reward>] public int _clear_reward_key_3;
            public int _clear_coin_4, _clear_exp_4;
            [KeyOf<table_reward>] public int _clear_reward_key_4;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
