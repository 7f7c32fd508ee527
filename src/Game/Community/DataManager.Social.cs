namespace Game;

public partial class DataManager
{
    readonly List<CUserAccount> m_listFriend = [], m_listHelper = [];
    readonly List<CUserAccount> m_listAbsoluteRanking = [], m_BrakkaRankingList = [];

    /// <summary>Altar points from which a Master is Grandmaster.</summary>
    public long GRAND_MASTER_POINT { get; set; }

    /// <summary>Who helps in the next adventure battle.</summary>
    public CUserAccount? m_cHelper;

    public void InitFriendList(long nGrandMasterPoint, List<AccountFriendVO> friends)
    {
        Changed(EData.Friends);
        GRAND_MASTER_POINT = nGrandMasterPoint;
        m_listFriend.Clear();
        m_listFriend.AddRange(friends.Select(static vo => new CUserAccount(vo)));
    }

    public List<CUserAccount> GetFriendList() => m_listFriend;

    public void AddFriend(CUserAccount cUser)
    {
        Changed(EData.Friends);
        m_listFriend.Add(cUser);
    }

    public CUserAccount? FindFriend(long nSid) => m_listFriend.Find(user => user.nSid == nSid);

    public void DeleteFriend(long nSid)
    {
        Changed(EData.Friends);
        if (FindFriend(nSid) is { } friend) m_listFriend.Remove(friend);
    }

    /// <summary>Friends come first; nobody helps without a monster.</summary>
    public void InitHelperList(List<AccountFriendVO> friends, List<AccountFriendVO> others)
    {
        Changed(EData.Friends);
        m_cHelper = null;
        m_listHelper.Clear();
        m_listHelper.AddRange(friends.Select(static vo => new CUserAccount(vo)));
        m_listHelper.AddRange(others.Select(static vo => new CUserAccount(vo) { bHelper = true }));
        m_listHelper.RemoveAll(static user => user.cAgentRoraz is null);
    }

    public List<CUserAccount> GetHelperList() => m_listHelper;
    public CUserAccount? GetHelper() => m_cHelper;
    public CUserAccount? GetHelper(long nSid) => m_listHelper.Find(user => user.nSid == nSid);
    public CUserAccount? GetHelperFromRoraz(long nRorazSid) => m_listHelper.Find(user => user.cAgentRoraz?.m_nSID == nRorazSid);
    public long GetHelperRorazID() => m_cHelper?.cAgentRoraz?.m_nSID ?? 0;
    public long GetHelperUserID() => m_cHelper?.nSid ?? 0;

    public void SetHelper(CUserAccount? cUser)
    {
        Changed(EData.Friends);
        m_cHelper = cUser;
    }

    public void InitAbsoluteRankingList(long nGrandMasterPoint, List<AccountAbsRankVO> ranks)
    {
        Changed(EData.Rankings);
        m_listAbsoluteRanking.Clear();
        foreach (var vo in ranks)
        {
            var user = new CUserAccount { nAbsoluteRank = vo.rank };
            user.SetOpponent(vo.account_sid, vo.avatar_key, vo.account_level, vo.account_name);
            user.SetAltarPointWithGrandPoint(nGrandMasterPoint, vo.point);
            m_listAbsoluteRanking.Add(user);
        }
    }

    public void InitBrakkaRankingList(List<KingMyRankingVO> ranks)
    {
        Changed(EData.Rankings);
        m_BrakkaRankingList.Clear();
        foreach (var vo in ranks)
        {
            var user = new CUserAccount { nBrakkaKingRank = vo.ranking, nBrakkaRankGamePoint = vo.game_point };
            user.SetOpponent(vo.account_sid, vo.avatar_key, vo.account_level, vo.account_name);
            m_BrakkaRankingList.Add(user);
        }
    }

    public List<CUserAccount> GetAbsoluteRankingList() => m_listAbsoluteRanking;
    public List<CUserAccount> GetBrakkaRankingList() => m_BrakkaRankingList;
}
