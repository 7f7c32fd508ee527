using Game;
using QZO.TBL;

namespace Library;

// Records that only other servers would send. Dates are properties, so they are not sent.

public class AccountCrowdInfoVO : VOBase
{
    public long account_sid;
    public int season_id, crowd_gameCount, crowd_gamePoint, crowd_maxPoint, backWeek_maxPoint;
    public long lost_second;
    public int ranking, crowd_continueCount, saveCount;
}

/// <summary>One monster of a ranked player's castle deck.</summary>
public class AccountCrowdRankDeckRorazVO : VOBase
{
    public const int DECK_TYPE_CROWD = 3;

    public long sid, season_id, account_sid;
    public int roraz_key, grade, awakening;
    public int awakening_point_att_1, awakening_point_att_2, awakening_point_att_3;
    public int awakening_point_att_4, awakening_point_att_5, awakening_point_att_6;
    public int awakening_point_def_1, awakening_point_def_2, awakening_point_def_3;
    public int awakening_point_def_4, awakening_point_def_5, awakening_point_def_6;
    public int awakening_point_hp_1, awakening_point_hp_2, awakening_point_hp_3;
    public int awakening_point_hp_4, awakening_point_hp_5, awakening_point_hp_6;
    public int option_1, option_2, option_3, option_4, skill_level, leader_skill_level;
    public DateTime reg_date { get; set; }
    public DateTime update_date { get; set; }
    public int deck_type;
}

public class AccountCrowdRankInfoVO : VOBase
{
    public long sid;
    public int season_id, maxPoint, rankerAvatarKey, rankerLevel;
    public string rankerNickName = "";
    public int rankerRorazKey1, rankerRorazKey2, rankerRorazKey3, rankerRorazKey4, rankerRorazKey5;
    public int rankerRorazKey6, rankerRorazKey7, rankerRorazKey8, rankerRorazKey9, rankerRorazKey10;
}

/// <summary>Whether a player has planted a first tree and set up a first territory deck.</summary>
public class AccountFirstContentVO : VOBase
{
    public const int NOT_FIRST_CONTENT_PLAY = 0, FIRST_CONTENT_PLAY_OK = 1;

    public long account_sid;
    public int king_first_tree, king_first_deck;
}

public class AccountKingTaxVO : KingTaxVO;

public class AccountMoonPondDeckRorazVO : VOBase
{
    public long account_sid;
    public AccountInventoryRorazVO? voRoraz1, voRoraz2, voRoraz3, voRoraz4;
}

public class AccountMoonPondDeckVO : VOBase
{
    public long sid, account_sid;
    public long roraz1_moonpond_sid, roraz2_moonpond_sid, roraz3_moonpond_sid, roraz4_moonpond_sid;
    public int deck_index, skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
}

public class AccountMoonPondInfoVO : VOBase
{
    public long account_sid;
    public int moonpond_chainPoint, moonpond_maxChainPoint, moonpond_backday_maxChainCount, moonpond_today_gameCount;
    public DateTime moonpond_play_date { get; set; }
}

/// <summary>The next free number for an object in an area.</summary>
public class AccountZoneUniqueVO : VOBase
{
    public const int UNIQUE_KEY_OBJECT = 0;
    public const int UNIQUE_KEY_TREE1 = 1, UNIQUE_KEY_TREE2 = 2, UNIQUE_KEY_TREE3 = 3, UNIQUE_KEY_TREE4 = 4;

    public int area_x, area_y, area_z, unique_key;
    public DateTime insert_time { get; set; }
}

/// <summary>A named range of the field in which markers are placed.</summary>
public class DeployRangeVO : VOBase
{
    public int id;
    public string deploy_name = "";
    public int deploy_x_begin, deploy_x_end, deploy_y_begin, deploy_y_end;
}

public class DeployZoneVO : VOBase
{
    public const int DEPLOY_ZONE_NOT_USE = 0, DEPLOY_ZONE_USE = 1;

    public int deploy_x, deploy_y, deploy_z, area_condition;
    public DateTime deploy_time { get; set; }
}

/// <summary>The points gained in one step of an awakening.</summary>
public sealed record AwakeingPoint(int attack_point, int defence_point, int hp_point);

/// <summary>The reply to using an item on a monster.</summary>
public class ResInvenUseItemRoraz : ResBase
{
    public ResReward? resReward;
    public List<AccountInventoryVO> use_item_list = [];
    public AccountInventoryRorazVO? update_roraz;
}

/// <summary>Requests a player of the castle ranking. It has no path, so no server can answer it.</summary>
public class ReqCrowdFindRanker : ReqBase
{
    public long target_account_sid;
}
