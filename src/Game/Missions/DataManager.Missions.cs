/*
 * Keeps the state of the daily missions, the collection book and the achievements, and answers
 * whether a reward is waiting in each. The Init methods fill the collections and must run before
 * the lookups can find anything. NetMission then changes the stored objects in place, and the
 * reward checks compute their answer from them on each call, so there is no separate flag to keep
 * in step.
 */
using QZO.TBL;

namespace Game;

public partial class DataManager
{
    readonly List<CMission> m_listMission = [];
    readonly Dictionary<int, AccountDictionaryVO> m_dicArchiveRoraz = [];
    [KeptAtLogout] readonly Dictionary<int, CAchievement> m_dicAchievement = [];
    [KeptAtLogout] readonly List<CAchievement> m_listAchievement = [];

    /// <summary>Creates the daily missions. Returns false if they exist already.</summary>
    public bool InitMissionList()
    {
        // Keeps the existing objects and their progress when a later list arrives. NetMission uses
        // the result to tell the first list from an update.
        if (m_listMission.Count > 0) return false;
        m_listMission.AddRange(table_daily_mission.Data._list.Select(static row => new CMission(row)));
        return true;
    }

    /// <summary>
    /// Returns the stored list itself, so changes by a caller affect this state.
    /// </summary>
    public List<CMission> GetDailyMissionList() => m_listMission;
    public CMission? FindDailyMission(int type) => m_listMission.Find(mission => mission.nType == type);
    public bool IsMissionReward() =>
        m_listMission.Exists(static mission => mission is { bSuccess: true, bRecvReward: false });

    public void InitArchiveRoraz(List<AccountDictionaryVO> listVO)
    {
        Changed(EData.Book);
        m_dicArchiveRoraz.Clear();
        // If a key occurs twice, the later entry wins.
        foreach (var vo in listVO) m_dicArchiveRoraz[vo.dic_key] = vo;
    }

    public AccountDictionaryVO? FindArchiveRoraz(int key) => m_dicArchiveRoraz.GetValueOrDefault(key);

    /// <summary>
    /// Builds a new list with an entry for each table row. A row for which the player has no record
    /// gets null.
    /// </summary>
    public List<CArchiveRoraz> GetArchiveList() =>
        table_dictionary.Data._list.ConvertAll(row => new CArchiveRoraz(row, FindArchiveRoraz(row._key)));

    /// <summary>Creates the achievements from their table, which is empty in this game.</summary>
    public void InitAchievement()
    {
        Changed(EData.Book);
        m_dicAchievement.Clear();
        m_listAchievement.Clear();
        foreach (var row in table_achievement.Data._list) m_dicAchievement[row._key] = new(row);
        // Sorts by chain, then by step: (2, 10), (1, 50), (1, 10) becomes (1, 10), (1, 50), (2,
        // 10). The list and the dictionary share the same objects, so progress set through one
        // shows in the other.
        m_listAchievement.AddRange(m_dicAchievement.Values.OrderBy(static one => (one.nType, one.nOrder)));
    }

    public List<CAchievement> GetAchievementList() => m_listAchievement;
    public CAchievement? FindAchievement(int key) => m_dicAchievement.GetValueOrDefault(key);
    public bool IsAchievementReward() => m_listAchievement.Exists(static one => one.CanCollect);

    /// <summary>True if a reward for a kind of monster can be collected.</summary>
    public bool IsRorazReward() =>
        m_dicArchiveRoraz.Values.Any(static vo =>
            vo is { initial: not 0, initial_recv: 0 } or { max_awakening: not 0, max_awakening_recv: 0 }
                or { max_grade: not 0, max_grade_recv: 0 });

    /// <summary>True if any reward in the collection book can be collected.</summary>
    public bool IsArchiveReward() => IsRorazReward() || IsAchievementReward();
}
