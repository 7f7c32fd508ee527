namespace Game;

/// <summary>An object in an area: a tree, a building or the tower of a square.</summary>
public class AccountZoneObjVO : VOBase
{
    public int king_area_x, king_area_y, king_area_z;
    public long sid;
    public long account_sid;
    /// <summary>1 while the tree is hidden, so that nobody can challenge for it; otherwise 0.</summary>
    public int hidden_flag;
    public int harvest_count;
    /// <summary>When the tree was last harvested.</summary>
    public string harvest_time = "";
    public int harvest_max;
    public int deploy_x, deploy_y, deploy_z;
    public double deploy_lat, deploy_lon;
    /// <summary>Tree, decoration or landmark: a constant of <see cref="ZoneObjects"/>.</summary>
    public int deploy_type;
    public int deploy_key;
    public string deploy_name = "";
    public int deploy_angle_x, deploy_angle_y, deploy_angle_z;
    public long cool_time;
    public int deploy_name_change_count;
    /// <summary>All the Kolva that the tree has yielded so far.</summary>
    public int get_kolva_count;
    public string account_name = "";
    public int avatar_key;
    public int account_level;
    public long deploy_king_account_sid;
    public long king_area_join_sid;
}

/// <summary>A private area with its owner and up to four family trees.</summary>
public class KingAreaVO : VOBase
{
    public int area_x, area_y, area_z;
    public long owner_account_sid;
    public string owner_account_name = "";
    public long owner_tree_sid;
    public int owner_account_level;
    public int owner_avatar_key;
    public int owner_account_exp_value;
    /// <summary>All the Kolva that the owner's tree has yielded so far.</summary>
    public int owner_harvest_count;
    public int owner_coin_sum_count;
    /// <summary>The tax that the player can collect; 0 in areas of others.</summary>
    public int owner_coin_count;
    public int owner_today_coin_count;
    public int owner_kolva_sum_count;
    public int owner_deck_index;
    /// <summary>An <see cref="EAreaStatus"/>.</summary>
    public int owner_status;
    /// <summary>True if others may plant family trees.</summary>
    public bool use_family;

    /// <summary>Sid of the first family tree. The number at the end of each name is that of the tree.</summary>
    public long tree_sid_1;
    public long tree_account_sid_1;
    public string tree_account_name_1 = "";
    public int tree_account_level_1, tree_avatar_key_1, tree_account_exp_value_1;
    /// <summary>The tree's yield: all Kolva, all coins, and the coins of today. The fourth is unused.</summary>
    public int tree_harvest_count_1, tree_coin_sum_count_1, tree_coin_count_1, tree_today_coin_count_1;
    public int tree_kolva_sum_count_1;

    public long tree_sid_2;
    public long tree_account_sid_2;
    public string tree_account_name_2 = "";
    public int tree_account_level_2, tree_avatar_key_2, tree_account_exp_value_2;
    public int tree_harvest_count_2, tree_coin_sum_count_2, tree_coin_count_2, tree_today_coin_count_2;
    public int tree_kolva_sum_count_2;

    public long tree_sid_3;
    public long tree_account_sid_3;
    public string tree_account_name_3 = "";
    public int tree_account_level_3, tree_avatar_key_3, tree_account_exp_value_3;
    public int tree_harvest_count_3, tree_coin_sum_count_3, tree_coin_count_3, tree_today_coin_count_3;
    public int tree_kolva_sum_count_3;

    public long tree_sid_4;
    public long tree_account_sid_4;
    public string tree_account_name_4 = "";
    public int tree_account_level_4, tree_avatar_key_4, tree_account_exp_value_4;
    public int tree_harvest_count_4, tree_coin_sum_count_4, tree_coin_count_4, tree_today_coin_count_4;
    public int tree_kolva_sum_count_4;

    public string guard_start_time = "";
    public string guard_end_time = "";
    public int guard_count, hold_percent;
    public long next_owner_account_sid;
    public string next_owner_account_name = "";
    public string area_name = "";
    /// <summary>An <see cref="EAreaType"/>.</summary>
    public int area_condition;
    public int zonename_change_count;
    /// <summary>Since when the owner has had the area.</summary>
    public string reg_date = "";
    /// <summary>Ripe Kolva on the player's own tree there.</summary>
    public int area_kolva_count;
    public int use_fairy;
    public int fairy_x, fairy_y, fairy_z;
}

/// <summary>A square, which is a public area, with its owner.</summary>
public class KingAreaJoinVO : VOBase
{
    public long sid;
    public long deploy_sid;
    public int area_x, area_y, area_z;
    public long owner_account_sid;
    public string owner_account_name = "";
    public int owner_account_level, owner_account_exp_value;
    public int owner_avatar_key;
    public int owner_deck_index;
    public int owner_status;
    public int owner_coin_sum_count;
    public int owner_coin_count;
    public int owner_today_coin_count;
    public string guard_start_time = "";
    public string guard_end_time = "";
    public int guard_count, hold_percent;
    public long next_owner_account_sid;
    public string next_owner_account_name = "";
    public int zonename_change_count;
    public string remark = "";
    public string reg_time = "";
    public string area_name = "";
}

/// <summary>A map tile that belongs to a square.</summary>
public class KingAreaJoinDetailVO : VOBase
{
    public long sid;
    public int area_x, area_y, area_z;
    public string reg_time = "";
}

/// <summary>Counts for a block of the territory map.</summary>
public class KingAreaSummeryInfoVO : VOBase
{
    public int brakka_count;
    public int king_brakka_count;
    public int not_king_brakka_count;
    public int my_brakka_count;
    public int kolva_tree_count;
    public int my_kolva_tree_count;
}

/// <summary>The player's territory totals.</summary>
public class KingMainSumInfoVO : VOBase
{
    public int all_sum_coin;
    public int sum_coin;
    public int zone_count;
    public int rank;
}

/// <summary>The numbers on the player's record page.</summary>
public class KingMyInfoVO : VOBase
{
    public long account_sid;
    public int inven_roraz_count;
    public int return_roraz_count;
    public int inven_roraz_use_count;
    public int inven_option_card_count;
    public int use_making_slot;
    public int inven_marking_count;
    public int my_friend_count;
    public int my_max_friend_count;
    public int brakka_king_zone_count;
    public int ripe_land_count;
    public int endangered_land_count;
    public int use_kolva_tree_count;
    public int set_object_count;
    public int guard_deck_count;
    public int not_use_guard_deck_count;
    public int not_use_roraz_count;
    public int bbulme_roraz_count;
    public int daramgi_roraz_count;
    public int altar_win_count;
    public int altar_lose_count;
    public int crowd_max_count;
    public int adventure_play_count;
    public int moonpond_max_win_count;
    public int maha_play_count;
    public int summon_coin_count;
    public int summon_today_coin_count;
    public int king_get_kolva_count;
}

/// <summary>A row of the territory ranking.</summary>
public class KingMyRankingVO : VOBase
{
    public long account_sid;
    public string account_name = "";
    public int account_level;
    public int ranking;
    public int avatar_key;
    public int game_point;
}

/// <summary>The tax of one area.</summary>
public class KingTaxVO : VOBase
{
    public long account_sid;
    public int area_x, area_y, area_z;
    public int coin_sum_count;
    public int coin_count;
    public int today_coin_count;
}

/// <summary>Name and type of an area.</summary>
public class ZoneAreaVO : VOBase
{
    public string area_name = "";
    public int area_x, area_y, area_z;
    public int area_condition;
}
