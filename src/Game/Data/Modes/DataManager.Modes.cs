/*
 * Holds the player's data for three game modes: the maha clans, the croud castle and the pond of
 * moon. Server responses come in through the Init methods, which refill the same lists and the
 * same pond object in place, and the getters hand out those very objects. A caller that keeps a
 * list therefore sees the next response in it, and must not be looping over it when an Init method
 * runs. Lookups by id or position return null when nothing matches.
 */
namespace Game;

public partial class DataManager
{
    readonly List<CMahaClan> m_listMahaClan = [];
    readonly List<CCastellanCroud> m_listCastellan = [];
    readonly List<CUserAccount> m_listCroudMatchList = [];
    readonly CPondOfMoon m_cPondInfo = new();

    // ---- maha clans

    public void InitMahaClanList(List<MahaVO> clans, List<AccountMahaVO> opened, List<AccountMahaDailyVO> daily)
    {
        // Building the clans anew also resets their counts, from which CheckMahaClanList then
        // subtracts.
        m_listMahaClan.Clear();
        m_listMahaClan.AddRange(clans.Select(static vo => new CMahaClan(vo)));
        CheckMahaClanList(opened, daily);
    }

    /// <summary>Opens the clans that the player has paid for and takes off today's entries.</summary>
    public void CheckMahaClanList(List<AccountMahaVO> opened, List<AccountMahaDailyVO> daily)
    {
        Changed(EData.Modes);
        // Opened clans are matched by sid, the daily entries below by table key; unknown ones are
        // skipped. This only opens clans and never closes one.
        foreach (var vo in opened) GetMahaClan(vo.maha_id)?.SetEnable(true);
        // Subtracts from the current count, so passing the same entries twice takes them off
        // twice: 3 with 1 entry becomes 2, then 1.
        foreach (var vo in daily)
            if (m_listMahaClan.Find(clan => clan.m_nTableKey == vo.maha_key) is { } clan) clan.m_nCount -= vo.count;
    }

    public List<CMahaClan> GetMahaClanList() => m_listMahaClan;
    public CMahaClan? GetMahaClan(long nSid) => m_listMahaClan.Find(clan => clan.m_nSID == nSid);

    // ---- croud castle

    /// <summary>Takes the player's standing, deck and the masters of all seasons. The deck of the master now comes with them.</summary>
    public void InitCroudInfo(ResCrowdGetInfo info)
    {
        var account = m_cMyAccount;
        (account.nCroudCurSeason, account.nCroudRanking, account.nCroudPoint) = ((int)info.season_id, (int)info.crowd_ranking, (int)info.crowd_point);
        (account.nCroudMaxPoint, account.nCroudGameCount) = ((int)info.crowd_maxPoint, (int)info.crowd_gameCount);
        (account.nCroudPrevRanking, account.nCroudSaveCount, account.nCroudLostSecond) = ((int)info.backWeek_maxCount, info.saveCount, info.lost_second);
        GetDeck(ERorazDeckType.Croud, 0)?.UpdateCroud(info.roraz_list);
        InitCastellanList(info.rankList);
        // Needs the sorted list from the line above, where Count - 1 is the latest season. With no
        // masters the position is -1, which gives null and skips the update.
        GetCastellan(info.rankList.Count - 1)?.DeckUpdate(info.topRankerigras_list);
        CheckInDeckRorazAll();
    }

    /// <summary>Sorts the masters by season: the last one is the master now.</summary>
    public void InitCastellanList(List<AccountCrowdRankVO> masters)
    {
        Changed(EData.Modes);
        m_listCastellan.Clear();
        m_listCastellan.AddRange(masters.Select(static vo => new CCastellanCroud(vo)).OrderBy(static master => master.nSeason));
    }

    public List<CCastellanCroud> GetCastellanList() => m_listCastellan;
    public CCastellanCroud? GetCastellan(int nPosition) => m_listCastellan.ElementAtOrDefault(nPosition);

    public void InitCroudMatchUserList(List<AccountCrowdMatchVO> opponents)
    {
        Changed(EData.Modes);
        m_listCroudMatchList.Clear();
        m_listCroudMatchList.AddRange(opponents.Select(static vo => new CUserAccount(vo)).OrderBy(static user => user.nCroudRanking));
    }

    public List<CUserAccount> GetCroudMatchList() => m_listCroudMatchList;
    /// <summary>
    /// Positions outside the list give null, on which GetCroudOpponent relies: with 10 opponents
    /// and 10 cleared rooms it asks for -1.
    /// </summary>
    public CUserAccount? GetCroudMatchUser(int nPosition) => m_listCroudMatchList.ElementAtOrDefault(nPosition);

    /// <summary>Who waits behind so many cleared rooms: the list is met from its end, and after it come the bosses.</summary>
    public CUserAccount? GetCroudOpponent(int nCleared) => GetCroudMatchUser(m_listCroudMatchList.Count - 1 - nCleared);

    // ---- pond of moon

    public void InitPondOfMoonData(ResMoonPondGetInfo info)
    {
        Changed(EData.Modes);
        var pond = m_cPondInfo;
        (pond.nMyHighScore, pond.nMyMaxHighScore) = (info.moonpond_chainPoint, info.moonpond_maxChainPoint);
        pond.nMaxChallengeCount = SystemValues.PondChallenges;
        // Challenges left today, never below 0: with a maximum of 3, 2 games leave 1 and 5 games
        // leave 0. The maximum has to be set first.
        pond.nCurChallengeCount = Math.Max(0, pond.nMaxChallengeCount - info.moonpond_today_gameCount);
        pond.eWinnerAvata = (EPlayerType)info.mbackday_avatar_key;
        (pond.nWinnerLevel, pond.nWinnerScore) = (info.mbackday_account_level, (int)info.mbackday_maxChainCount);
        pond.strWinnerNickname = info.mbackday_account_name;
    }

    public CPondOfMoon GetPondInfo() => m_cPondInfo;
}
