namespace Game;

public partial class DataManager
{
    [KeptAtLogout] readonly List<CMahaClan> m_listMahaClan = [];
    (DateTime Date, DateTime GameDay) mahaClansLoadedOn;

    /// <summary>
    /// Today's date and the game's day, which changes an hour after midnight. Fortresses open and close by the date;
    /// entries are counted by the game's day.
    /// </summary>
    (DateTime Date, DateTime GameDay) MahaDay => (CommonUtil.GetNowDate().Date, Today);

    /// <summary>True if the date or the game's day has changed since the clans were loaded.</summary>
    public bool AreMahaClansOld => mahaClansLoadedOn != MahaDay;

    public void InitMahaClanList(List<MahaVO> clans, List<AccountMahaVO> opened, List<AccountMahaDailyVO> daily)
    {
        mahaClansLoadedOn = MahaDay;
        m_listMahaClan.Clear();
        m_listMahaClan.AddRange(clans.Select(static vo => new CMahaClan(vo)));
        CheckMahaClanList(opened, daily);
    }

    /// <summary>Unlocks the fortresses that the player has paid for, and subtracts today's entries.</summary>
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
