/*
 * Holds the player's friends, the helpers whose monsters can join a battle, the chosen helper and
 * two ranking lists. The Init methods rebuild whole lists from server records, while AddFriend and
 * DeleteFriend adjust single entries and keep friends and helpers in step. In the helper list,
 * bHelper is true for a stranger and false for a friend. Methods that alter the data call Changed
 * with the kind they touch, Friends or Rankings.
 */
namespace Game;

public partial class DataManager
{
    [KeptAtLogout] readonly List<CUserAccount> m_listFriend = [], m_listHelper = [];
    [KeptAtLogout] readonly List<CUserAccount> m_listAbsoluteRanking = [], m_BrakkaRankingList = [];

    /// <summary>The altar points at which a Master becomes a Grandmaster.</summary>
    public long GRAND_MASTER_POINT { get; set; }

    /// <summary>The player whose monster helps in the next adventure battle; null for none.</summary>
    public CUserAccount? m_cHelper;

    /// <summary>
    /// Replaces the friends but keeps the helpers, whose marks are worked out again. With helpers A
    /// and B and new friends B and C, A stays a stranger, B becomes a friend, and C joins the
    /// helpers at the front if they offer a monster.
    /// </summary>
    public void InitFriendList(long grandMasterPoint, List<AccountFriendVO> friends)
    {
        Changed(EData.Friends);
        GRAND_MASTER_POINT = grandMasterPoint;
        m_listFriend.Clear();
        foreach (var helper in m_listHelper) helper.bHelper = true; // a stranger, unless AddFriend resets it
        foreach (var vo in friends) AddFriend(new(vo));
    }

    /// <summary>
    /// Returns the live list, not a copy, so a later InitFriendList also changes what the caller
    /// holds.
    /// </summary>
    public List<CUserAccount> GetFriendList() => m_listFriend;

    /// <summary>Adds a friend, and lists them as a helper if they offer a monster.</summary>
    public void AddFriend(CUserAccount user)
    {
        Changed(EData.Friends);
        m_listFriend.Add(user);
        // A helper made by InitHelperList is a different object from the friend with the same sid,
        // so the mark has to be set on the helper found here.
        if (GetHelper(user.nSid) is { } helper) helper.bHelper = false;
        else if (user.cAgentRoraz is not null) m_listHelper.Insert(0, user);
    }

    public CUserAccount? FindFriend(long sid) => m_listFriend.Find(user => user.nSid == sid);

    public void DeleteFriend(long sid)
    {
        Changed(EData.Friends);
        if (FindFriend(sid) is { } friend) m_listFriend.Remove(friend);
        // The former friend stays available as a helper, now as a stranger. A sid that is in
        // neither list changes nothing.
        if (GetHelper(sid) is { } helper) helper.bHelper = true;
    }

    /// <summary>Sets the helpers, friends first. Players who offer no monster are left out.</summary>
    public void InitHelperList(List<AccountFriendVO> friends, List<AccountFriendVO> others)
    {
        Changed(EData.Friends);
        // The choice came from the list that is about to go, so it is dropped too.
        m_cHelper = null;
        m_listHelper.Clear();
        m_listHelper.AddRange(friends.Select(static vo => new CUserAccount(vo)));
        m_listHelper.AddRange(others.Select(static vo => new CUserAccount(vo) { bHelper = true }));
        // Pages sort and draw helpers by cAgentRoraz without a null check, so entries without a
        // monster must not stay.
        m_listHelper.RemoveAll(static user => user.cAgentRoraz is null);
    }

    public List<CUserAccount> GetHelperList() => m_listHelper;
    public CUserAccount? GetHelper() => m_cHelper;
    public CUserAccount? GetHelper(long sid) => m_listHelper.Find(user => user.nSid == sid);
    public CUserAccount? GetHelperFromRoraz(long rorazSid) =>
        m_listHelper.Find(user => user.cAgentRoraz?.m_nSID == rorazSid);
    /// <summary>
    /// Gives 0 both when no helper is chosen and when the chosen one has no monster.
    /// </summary>
    public long GetHelperRorazID() => m_cHelper?.cAgentRoraz?.m_nSID ?? 0;
    public long GetHelperUserID() => m_cHelper?.nSid ?? 0;

    public void SetHelper(CUserAccount? user)
    {
        Changed(EData.Friends);
        m_cHelper = user;
    }

    /// <summary>
    /// Keeps the order of the reply, as nothing is sorted here. The Grandmaster threshold goes to
    /// each account and leaves GRAND_MASTER_POINT as it is.
    /// </summary>
    public void InitAbsoluteRankingList(long grandMasterPoint, List<AccountAbsRankVO> ranks)
    {
        Changed(EData.Rankings);
        m_listAbsoluteRanking.Clear();
        foreach (var vo in ranks)
        {
            var user = new CUserAccount { nAbsoluteRank = vo.rank };
            user.SetOpponent(vo.account_sid, vo.avatar_key, vo.account_level, vo.account_name);
            user.SetAltarPointWithGrandPoint(grandMasterPoint, vo.point);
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
