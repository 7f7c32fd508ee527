using QZO.TBL;

namespace Game;

public partial class DataManager
{
    readonly List<CMission> m_listMission = [];
    readonly Dictionary<int, AccountDictionaryVO> m_dicArchiveRoraz = [];
    [Lasting] readonly List<CAchievement> m_listAchievement = [];

    /// <summary>Makes the missions, unless they are there.</summary>
    public bool InitMissionList()
    {
        if (m_listMission.Count > 0) return false;
        m_listMission.AddRange(table_daily_mission.Data._list.Select(static row => new CMission(row)));
        return true;
    }

    public List<CMission> GetDailyMissionList() => m_listMission;
    public CMission? FindDailyMission(int type) => m_listMission.Find(mission => mission.nType == type);
    public bool IsMissionReward() => m_listMission.Exists(static mission => mission is { bSuccess: true, bRecvReward: false });

    public void InitArchiveRoraz(List<AccountDictionaryVO> listVO)
    {
        Changed(EData.Book);
        m_dicArchiveRoraz.Clear();
        foreach (var vo in listVO) m_dicArchiveRoraz[vo.dic_key] = vo;
    }

    public AccountDictionaryVO? FindArchiveRoraz(int key) => m_dicArchiveRoraz.GetValueOrDefault(key);

    public List<CArchiveRoraz> GetArchiveList() =>
        table_dictionary.Data._list.ConvertAll(row => new CArchiveRoraz(row, FindArchiveRoraz(row._key)));

    public void InitAchievement()
    {
        Changed(EData.Book);
        m_listAchievement.Clear();
        m_listAchievement.AddRange(table_achievement.Data._list
            .Select(static row => new CAchievement(row))
            .OrderBy(static one => one.nType));
    }

    /// <summary>Whether a reward of the collection book or an achievement waits.</summary>
    public bool IsArchiveReward() =>
        m_dicArchiveRoraz.Values.Any(static vo =>
            vo is { initial: not 0, initial_recv: 0 } or { max_awakening: not 0, max_awakening_recv: 0 }
                or { max_grade: not 0, max_grade_recv: 0 })
        || m_listAchievement.Exists(static one => one is { bComplete: true, bRewardAble: true });
}
