namespace Game;

public partial class DataManager
{
    [KeptAtLogout] readonly List<CCastellanCroud> m_listCastellan = [];
    [KeptAtLogout] readonly List<CUserAccount> m_listCroudMatchList = [];

    /// <summary>
    /// Stores the player's season and deck, and the latest owners of the castle. Only the current owner comes with a
    /// deck.
    /// </summary>
    public void InitCroudInfo(ResCrowdGetInfo info)
    {
        var account = m_cMyAccount;
        account.nCroudCurSeason = (int)info.season_id;
        account.nCroudRanking = (int)info.crowd_ranking;
        account.nCroudPoint = (int)info.crowd_point;
        account.nCroudMaxPoint = (int)info.crowd_maxPoint;
        account.nCroudGameCount = (int)info.crowd_gameCount;
        account.nCroudPrevRanking = (int)info.backWeek_maxCount;
        account.nCroudSaveCount = info.saveCount;
        account.nCroudLostSecond = info.lost_second;
        GetDeck(ERorazDeckType.Croud, 0)?.UpdateCroud(info.roraz_list);
        InitCastellanList(info.rankList);
        GetCastellan(info.rankList.Count - 1)?.DeckUpdate(info.topRankerigras_list);
        CheckInDeckRorazAll();
    }

    /// <summary>Sorts the castle's owners by season: the last one is the current owner.</summary>
    public void InitCastellanList(List<AccountCrowdRankVO> owners)
    {
        Changed(EData.Modes);
        m_listCastellan.Clear();
        m_listCastellan.AddRange(owners
            .Select(static vo => new CCastellanCroud(vo))
            .OrderBy(static owner => owner.nSeason));
    }

    public List<CCastellanCroud> GetCastellanList() => m_listCastellan;
    public CCastellanCroud? GetCastellan(int position) => m_listCastellan.ElementAtOrDefault(position);

    public void InitCroudMatchUserList(List<AccountCrowdMatchVO> opponents)
    {
        Changed(EData.Modes);
        m_listCroudMatchList.Clear();
        m_listCroudMatchList.AddRange(opponents
            .Select(static vo => new CUserAccount(vo))
            .OrderBy(static user => user.nCroudRanking));
    }

    public List<CUserAccount> GetCroudMatchList() => m_listCroudMatchList;
    public CUserAccount? GetCroudMatchUser(int position) => m_listCroudMatchList.ElementAtOrDefault(position);

    /// <summary>Returns the opponent after this many cleared rooms, from the list's end; null for a boss.</summary>
    public CUserAccount? GetCroudOpponent(int cleared) => GetCroudMatchUser(m_listCroudMatchList.Count - 1 - cleared);
}
