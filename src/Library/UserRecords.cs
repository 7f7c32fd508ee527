/*
 * Turns JSON rows into typed records. The constructors read the columns by key, and later changes
 * stay in the object and do not reach the row. Where the key is nameof of a property, renaming the
 * property also changes the column that is read. TBRank and TBLetter are read-only, while TBUser
 * and TBCard change through their methods. The four sealed card classes add only a distinct type
 * to TBCard.
 */
using System.Text.Json.Nodes;
using Engine;
using Game;

namespace Library;

/// <summary>A player's record as the first servers sent it.</summary>
public sealed class TBUser(IDictionary<string, JsonNode?> row)
{
    public int sid { get; set; } = row.Number(nameof(sid));
    public string login_provider { get; set; } = row.Text(nameof(login_provider));
    public string userid { get; set; } = row.Text(nameof(userid));
    public string lastlogin { get; set; } = row.Text(nameof(lastlogin));
    public string player_name { get; set; } = row.Text(nameof(player_name));
    public int player_avatar { get; set; } = row.Number(nameof(player_avatar));
    public int player_level { get; set; } = row.Number(nameof(player_level));
    public int player_exp { get; set; } = row.Number(nameof(player_exp));
    /// <summary>Coins.</summary>
    public int player_jpoint { get; set; } = row.Number(nameof(player_jpoint));
    public int player_rank { get; set; } = row.Number(nameof(player_rank));
    public int player_playcount { get; set; } = row.Number(nameof(player_playcount));
    public int player_wincount { get; set; } = row.Number(nameof(player_wincount));
    public int player_score { get; set; } = row.Number(nameof(player_score));
    /// <summary>Table key of the player's first creature.</summary>
    public int player_start_roraz_key { get; set; } = row.Number(nameof(player_start_roraz_key));

    /// <summary>
    /// Takes the new total, not a difference. A negative total is logged and the old one stays; 0
    /// is accepted.
    /// </summary>
    public void SetBrakkaPoint(int point)
    {
        if (point < 0) Logger.Error("WRONG POINT");
        else player_jpoint = point;
    }

    public void SetSinglePlayInfo(int score, int playCount, int winCount, int rank)
    {
        player_score = score;
        player_playcount = playCount;
        player_wincount = winCount;
        player_rank = rank;
    }
}

/// <summary>A row of a ranking.</summary>
public sealed class TBRank(IDictionary<string, JsonNode?> row)
{
    /// <summary>
    /// The keys are spelled out here because the property names differ from the column names.
    /// </summary>
    public int rank { get; } = row.Number("player_rank");
    public string name { get; } = row.Text("player_name");
    public int win_count { get; } = row.Number("player_wincount");
    public int play_count { get; } = row.Number("player_playcount");
    public int score { get; } = row.Number("player_score");
}

/// <summary>A letter with a present.</summary>
public sealed class TBLetter(IDictionary<string, JsonNode?> row)
{
    public int id { get; } = row.Number(nameof(id));
    public int gift_point { get; } = row.Number(nameof(gift_point));
    public string message { get; } = row.Text(nameof(message));
    public string remain { get; } = row.Text(nameof(remain));
}

/// <summary>A number of cards of one kind, or unlimited use of it until a time limit.</summary>
public abstract class TBCard(IDictionary<string, JsonNode?> row)
{
    public long id { get; } = row.LongNumber(nameof(id));
    public int card_id { get; } = row.Number(nameof(card_id));
    public int card_count { get; private set; } = row.Number(nameof(card_count));
    /// <summary>In the player's local time.</summary>
    public DateTime timelimit { get; private set; }

    /// <summary>
    /// Drops the offset from the local time, so that it can be subtracted from timelimit, which is
    /// local too.
    /// </summary>
    static DateTime Now => Device.WallClock.GetLocalNow().DateTime;

    /// <summary>Seconds until the time limit; 0 once it has passed.</summary>
    public long remain_time => Math.Max(0, (long)(timelimit - Now).TotalSeconds);
    public string remain_time_string
    {
        get
        {
            // With 7384 s left, this gives 2 hours and 184 / 60 = 3 minutes. Hours are not split
            // into days, so 90000 s shows as 25 h, and the last minute shows as 0 h 0 min.
            if (remain_time == 0) return "";
            long hours = remain_time / 3600;
            long minutes = remain_time % 3600 / 60;
            return CommonUtil.ByLanguage($"{hours}시간 {minutes}분 남음", $"{hours} h {minutes} min left");
        }
    }

    /// <summary>
    /// Either condition is enough: a card with count 0 works until its time limit, and one without
    /// time left works while its count lasts.
    /// </summary>
    public bool Usable => card_count > 0 || remain_time > 0;

    /// <summary>Uses up one card, or none before the time limit. Returns false if the card cannot be used.</summary>
    public bool Use()
    {
        if (!Usable) return false;
        // AddCount ignores this while time remains, so the count drops only for a card without a
        // running limit.
        AddCount(-1);
        return true;
    }

    /// <summary>
    /// Leaves the count alone while the time limit runs, whatever the sign of the change. Otherwise
    /// the sum stops at 0: a count of 1 and a change of -3 give 0.
    /// </summary>
    public void AddCount(int count) { if (remain_time == 0) SetCount(card_count + count); }
    /// <summary>
    /// Unlike AddCount, this also takes effect during the time limit.
    /// </summary>
    public void SetCount(int count) => card_count = Math.Max(0, count);
    public void SetTimelimit(DateTime limit) => timelimit = limit;
}

public sealed class TBUserRorazCards(IDictionary<string, JsonNode?> row) : TBCard(row);
public sealed class TBUserSkillCards(IDictionary<string, JsonNode?> row) : TBCard(row);
public sealed class TBUserItemCards(IDictionary<string, JsonNode?> row) : TBCard(row);
public sealed class TBUserGatherRorazCards(IDictionary<string, JsonNode?> row) : TBCard(row);
