using QZO.TBL;

namespace Game;

public partial class DataManager
{
    [KeptAtLogout] readonly List<CStageData> m_listStageData = [];
    [KeptAtLogout] readonly Dictionary<int, CStageData> m_dicStageData = [];

    /// <summary>Creates all stages, once for each login.</summary>
    public void InitStageList()
    {
        if (m_listStageData.Count > 0) return;
        foreach (var row in table_world.Data._list)
        {
            var stage = new CStageData(row._key);
            m_listStageData.Add(stage);
            m_dicStageData.Add(stage.nKey, stage);
        }
    }

    public void ClearStageList()
    {
        m_listStageData.Clear();
        m_dicStageData.Clear();
    }

    public List<CStageData> GetStageList() => m_listStageData;
    public List<CStageData> GetStageList(EWorldType type) => m_listStageData.FindAll(stage => stage.eType == type);
    public List<CStageData> GetStageList(EWorldType type, int chapter) =>
        m_listStageData.FindAll(stage => stage.eType == type && stage.nChapter == chapter);
    public CStageData? GetStageData(int key) => m_dicStageData.GetValueOrDefault(key);
    public CStageData? GetLimitStageData() => GetStageData(m_cMyAccount.nLimitStageKey);
    public int GetStageGainStarCount() => m_listStageData.Sum(static stage => stage.nStarCount);

    /// <summary>The key of the adventure stage that is being prepared or fought; 0 in other modes.</summary>
    public int AdventureStage =>
        IDataScreen.Current?.CurrBattleType is null or EBattleType.Adventure ? m_cMyAccount.nSelectStageKey : 0;
    /// <summary>The key of the Maha clan that is being prepared or fought; 0 in other modes.</summary>
    public int MahaStage =>
        IDataScreen.Current?.CurrBattleType == EBattleType.MahaClan ? m_cMyAccount.cMahaStage?.nKey ?? 0 : 0;

    /// <summary>Returns the stage that is being prepared or fought; null in other modes.</summary>
    public CStageData? GetCurrStageData() => MahaStage != 0 ? m_cMyAccount.cMahaStage : GetStageData(AdventureStage);

    /// <summary>Returns the key of the adventure stage after the current one; 0 after the last one.</summary>
    public int GetNextStageKey()
    {
        int nNext = GetCurrStageData() is { } stage ? m_listStageData.IndexOf(stage) + 1 : 0;
        // after the last stage, the list goes on with the battles of other modes
        return m_listStageData.ElementAtOrDefault(nNext) is { eType: <= EWorldType.Maniac } next ? next.nKey : 0;
    }

    public bool IsLimitStage(int stageKey) => GetStageData(stageKey) is { EndsChapter: true };
}
