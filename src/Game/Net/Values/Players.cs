namespace Game;

/// <summary>One row of a ranking list.</summary>
public class RankingVO : VOBase
{
    public long ranking;
    public long sid;
    public string account_name = "";
    public int account_level;
    public int avatar_key;
    public long point;
    public long mana;
    public long coin;
}

/// <summary>One row of the absolute ranking.</summary>
public class AccountAbsRankVO : VOBase
{
    public long account_sid;
    public int rank;
    public string account_name = "";
    public int avatar_key;
    public int account_level;
    public int point;
}

/// <summary>One friend, helper or found player, with the monster that represents them.</summary>
public class AccountFriendVO : VOBase
{
    public long sid;
    public long account_sid;
    public string reg_date = "";
    public long friend_account_sid;
    public int account_level;
    public string account_name = "";
    public int altar_point;
    public string account_last_login_date = "";
    public int roraz_key;
    public int grade;
    public int awakening;
    public long roraz_inven_sid;
    public int avatar_key;
}

/// <summary>One croud castle opponent to choose from.</summary>
public class AccountCrowdMatchVO : VOBase
{
    public int season_id;
    public long sid;
    public string account_name = "";
    public int account_level;
    public int ranking;
    public int crowd_gamePoint;
}

/// <summary>One row of the croud castle ranking.</summary>
public class AccountCrowdRankVO : VOBase
{
    public long account_sid;
    public int season_id;
    public string account_name = "";
    public int account_level;
    public int avatar_key;
    public int crowd_gamepoint;
    public int ranking;
}

/// <summary>One pond of moon opponent to choose from.</summary>
public class AccountMoonPondMatchVO : VOBase
{
    public long account_sid;
    public string account_name = "";
    public int account_level;
    public int ranking;
    public int avatar_key;
    public int game_point;
}
