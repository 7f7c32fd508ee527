namespace Game;

/// <summary>The player's record of one adventure stage.</summary>
public class AccountStageVO : VOBase
{
    public long sid;
    public long account_sid;
    public long stage_key;
    public string update_time = "";
    /// <summary>The shortest time of a victory, in seconds.</summary>
    public long score;
    public int star;
    public int clear_flag;
    public int reward_wave_1, reward_wave_2, reward_wave_3, reward_wave_4;
}

/// <summary>A Maha clan whose fortress players can attack at scheduled times.</summary>
public class MahaVO : VOBase
{
    public long id;
    public int week_flag;
    public string date_begin = "";
    public string date_end = "";
    public int week;
    /// <summary>When the fortress closes; empty if it never does, or is closed now.</summary>
    public string date_shut = "";
    public int maha_key;
    public string title = "";
    public string title_en = "";
}

/// <summary>A Maha clan whose fortress the player has paid to unlock.</summary>
public class AccountMahaVO : VOBase
{
    public long sid;
    public long account_sid;
    public string reg_date = "";
    public long maha_id;
}

/// <summary>How often the player has fought a Maha clan today.</summary>
public class AccountMahaDailyVO : VOBase
{
    public long account_sid;
    public string reg_date = "";
    public int maha_key;
    public int count;
}

/// <summary>An entry of the collection book: its milestones, and whether the reward of each was taken.</summary>
public class AccountDictionaryVO : VOBase
{
    public long account_sid;
    public int dic_key;
    public string reg_date = "";
    public int initial, initial_recv;
    public int max_grade, max_grade_recv;
    public int max_awakening, max_awakening_recv;

    /// <summary>
    /// Returns a reference to the flag that says whether a reward was received, so that it can also be set.
    /// </summary>
    /// <param name="rewardType">A <see cref="ReqDictionaryReceive.reward_type"/>.</param>
    public ref int ReceivedFlag(int rewardType) =>
        ref rewardType == ReqDictionaryReceive.REWARD_INIT ? ref initial_recv
            : ref rewardType == ReqDictionaryReceive.REWARD_MAX_GRADE ? ref max_grade_recv
            : ref max_awakening_recv;
}
