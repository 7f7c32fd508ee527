using Game;

namespace QZO.TBL;

/// <summary>
/// The monsters: the columns of <see cref="table_roraz_backup"/>, followed by one more. Rates are in 1/10000; speeds,
/// ranges and the scale in hundredths.
/// </summary>
public class table_roraz
{
    public class Data : TableData<Data.Values>
    {
        public class Values : table_roraz_backup.Data.Values
        {
            public string _gps_sound = "";
        }
    }

    public class Loader : TableLoader<Data.Values>;
}

/// <summary>
/// Declares the columns that <see cref="table_roraz"/> inherits. As a table, it is an earlier version of the monsters,
/// which the game never loads.
/// </summary>
public class table_roraz_backup
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public string _icon = "";
            public int _bar_position;
            public string _model = "";
            public int _base_roraz;
            public byte _roraz_rarity, _attribute, _roraz_class, _grade, _max_grade, _deck_cost;
            public int _base_hp, _base_atk, _base_def, _base_cri_r, _base_cri_atk, _base_eva_r, _base_da_r;
            public int _base_mspd_r;
            public float _up_random_hp, _up_random_atk, _up_random_def;
            public byte _random_count;
            public int _n_atk_range, _n_atk_spd;
            public byte _n_atk_type;
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key;
            public byte _resource_group;
            [KeyOf<table_roraz_leader_buff>] public int _leader_buff_key;
            public int _exp_group_key, _skill_upgrade_group, _leader_upgrade_group, _gps_deploy_key, _set_key;
            public byte _select_group;
            public int _scale;
            public string _roraz_sound = "", _die_sound = "", _skill_sound = "", _hit_sound = "";
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
