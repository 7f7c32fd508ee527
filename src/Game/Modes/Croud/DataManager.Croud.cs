namespace Game;

public partial class DataManager
{
    [Lasting] readonly List<CCastellanCroud> m_listCastellan = [];
    [Lasting] readonly List<CUserAccount> m_listCroudMatchList = [];

    /// <summary>Takes the player's standing, deck and the masters of all seasons. The deck of the master now comes with them.</summary>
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

    /// <summary>Sorts the masters by season: the last one is the master now.</summary>
    public void InitCastellanList(List<AccountCrowdRankVO> masters)
    {
        Changed(EData.Modes);
        m_listCastellan.Clear();
        m_listCastellan.AddRange(masters.Select(static vo => new CCastellanCroud(vo)).OrderBy(static master => master.nSeason));
    }

    public List<CCastellanCroud> GetCastellanList() => m_listCastellan;
    public CCastellanCroud? GetCastellan(int position) => m_listCastellan.ElementAtOrDefault(position);

    public void InitCroudMatchUserList(List<AccountCrowdMatchVO> opponents)
    {
        Changed(EData.Modes);
        m_listCroudMatchList.Clear();
        m_listCroudMatchList.AddRange(opponents.Select(static vo => new CUserAccount(vo)).OrderBy(static user => user.nCroudRanking));
    }

    public List<CUserAccount> GetCroudMatchList() => m_listCroudMatchList;
    public CUserAccount? GetCroudMatchUser(int position) => m_listCroudMatchList.ElementAtOrDefault(position);

    /// <summary>Who waits behind so many cleared rooms: the list is met from its end, and after it come the bosses.</summary>
    public CUserAccount? GetCroudOpponent(int cleared) => GetCroudMatchUser(m_listCroudMatchList.Count - 1 - cleared);
}
