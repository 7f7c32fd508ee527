namespace Game;

public partial class DataManager
{
    [Lasting] readonly List<CMahaClan> m_listMahaClan = [];
    (DateTime, DateTime) mahaClansToldOn;

    /// <summary>Gates open and shut by the date, and the entries are counted by the day of the game.</summary>
    (DateTime, DateTime) MahaDay => (CommonUtil.GetNowDate().Date, Today);

    /// <summary>The list is from yesterday.</summary>
    public bool AreMahaClansOld => mahaClansToldOn != MahaDay;

    public void InitMahaClanList(List<MahaVO> clans, List<AccountMahaVO> opened, List<AccountMahaDailyVO> daily)
    {
        mahaClansToldOn = MahaDay;
        m_listMahaClan.Clear();
        m_listMahaClan.AddRange(clans.Select(static vo => new CMahaClan(vo)));
        CheckMahaClanList(opened, daily);
    }

    /// <summary>Opens the clans that the player has paid for and takes off today's entries.</summary>
    public void CheckMahaClanList(List<AccountMahaVO> opened, List<AccountMahaDailyVO> daily)
    {
        Changed(EData.Modes);
        foreach (var vo in opened) GetMahaClan(vo.maha_id)?.SetEnable(true);
        foreach (var vo in daily)
            if (m_listMahaClan.Find(clan => clan.m_nTableKey == vo.maha_key) is { } clan) clan.m_nCount -= vo.count;
    }

    public List<CMahaClan> GetMahaClanList() => m_listMahaClan;
    public CMahaClan? GetMahaClan(long sid) => m_listMahaClan.Find(clan => clan.m_nSID == sid);
}
