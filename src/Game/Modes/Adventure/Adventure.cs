namespace Game;

/// <summary>The player's record of one adventure stage.</summary>
public class AccountStageVO : VOBase
{
    public long sid;
    public long account_sid;
    public long stage_key;
    public string update_time = "";
    public long score;
    public int star;
    public int clear_flag;
    public int reward_wave_1, reward_wave_2, reward_wave_3, reward_wave_4;
}

/// <summary>One scheduled maha clan.</summary>
public class MahaVO : VOBase
{
    public long id;
    public int week_flag;
    public string date_begin = "";
    public string date_end = "";
    public int week;
    /// <summary>When the gate that is open now shuts; empty when it never does.</summary>
    public string date_shut = "";
    public int maha_key;
    public string title = "";
    public string title_en = "";
}

/// <summary>One maha clan that the player has opened.</summary>
public class AccountMahaVO : VOBase
{
    public long sid;
    public long account_sid;
    public string reg_date = "";
    public long maha_id;
}

/// <summary>How often the player fought one maha clan today.</summary>
public class AccountMahaDailyVO : VOBase
{
    public long account_sid;
    public string reg_date = "";
    public int maha_key;
    public int count;
}

/// <summary>One entry of the collection book: each mark beside the flag that its reward was taken.</summary>
public class AccountDictionaryVO : VOBase
{
    public long account_sid;
    public int dic_key;
    public string reg_date = "";
    public int initial, initial_recv;
    public int max_grade, max_grade_recv;
    public int max_awakening, max_awakening_recv;

    /// <summary>The flag of a kind of reward, from 1.</summary>
    public ref int Received(int kind) => ref kind == 1 ? ref initial_recv : ref kind == 2 ? ref max_grade_recv : ref max_awakening_recv;
}
