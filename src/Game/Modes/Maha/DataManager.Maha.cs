namespace Game;

public partial class DataManager
{
    [Lasting] readonly List<CMahaClan> m_listMahaClan = [];
    (DateTime, DateTime) mahaClansLoadedOn;

    /// <summary>The date, by which fortresses open and close, and the game's day, by which entries count.</summary>
    (DateTime, DateTime) MahaDay => (CommonUtil.GetNowDate().Date, Today);

    /// <summary>True if the list was loaded on another day.</summary>
    public bool AreMahaClansOld => mahaClansLoadedOn != MahaDay;

    public void InitMahaClanList(List<MahaVO> clans, List<AccountMahaVO> opened, List<AccountMahaDailyVO> daily)
    {
        mahaClansLoadedOn = MahaDay;
        m_listMahaClan.Clear();
        m_listMahaClan.AddRange(clans.Select(static vo => new CMahaClan(vo)));
        CheckMahaClanList(opened, daily);
    }

    /// <summary>Opens the clans that the player has paid for, and subtracts today's entries.</summary>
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
