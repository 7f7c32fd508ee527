/*
 * Carries account data as plain fields without logic; texts start empty and numbers at 0, so an
 * unset field looks the same as one sent with that value.
 */
namespace Game;

/// <summary>Another player's account, as the field shows it.</summary>
public class AccountVO : VOBase
{
    public long sid;
    /// <summary>
    /// WebAgent masks values in its log by their JSON names, among them account_id,
    /// account_push_token_key and session, so renaming one needs a matching change in that pattern.
    /// </summary>
    public string account_id = "";
    public string account_name = "";
    public string account_create_date = "";
    public string account_last_login_date = "";
    public string account_last_logout_date = "";
    public string account_push_token_key = "";
    public int account_device_type;
    public int account_blocked;
    public string account_blocked_date = "";
    public int avatar_key;
    public int account_level;
    public int account_exp_value;
    public int avatar_skill_key;
    public string altar_time = "";
    public int is_admin;
    public int login;
    public string session = "";
}

/// <summary>One event tutorial that the player has finished.</summary>
public class AccountEvtTutorialCompVO : VOBase
{
    public long account_sid;
    public int tutorial_type;
    public string reg_date = "";
}
