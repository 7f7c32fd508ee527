namespace Game;

/// <summary>One maha clan that the server has scheduled. Without a table row it stays empty.</summary>
public class CMahaClan
{
    [Text] const int NoEntryLeft = 646, NotThere = 108031;
    const int TimeOfDay = 11;

    public long m_nSID;
    public int m_nTableKey;
    public bool m_bOpen;
    /// <summary>The entries of a day are limited.</summary>
    public bool m_bCountdown;
    /// <summary>The day of a weekly clan.</summary>
    public int m_nWeek;
    public string m_strTitle = "", m_strTitle_En = "";
    /// <summary>The dates between which a dated clan can be fought, and the hours of each day in seconds.</summary>
    public string m_strBegin = "", m_strEnd = "";
    public int m_nOpenTime, m_nCloseTime;
    /// <summary>When its gate shuts; empty while it stays open.</summary>
    public string m_strShut = "";
    public int m_nOpenGoods, m_nOpenFee;
    /// <summary>Entries left today.</summary>
    public int m_nCount;

    public CMahaClan(MahaVO vo)
    {
        if (QZO.TBL.table_mahatribe.Data.GetItem(vo.maha_key) is not { } row) return;
        m_nSID = vo.id;
        m_nTableKey = vo.maha_key;
        m_strTitle = vo.title;
        m_strTitle_En = vo.title_en;
        m_bOpen = row._dungeon_opne == 1;
        m_nOpenGoods = row._dungeon_opne_type;
        m_nOpenFee = row._dungeon_opne_type_value;
        m_nCount = row._dungeon_available_value;
        m_bCountdown = m_nCount != 0;
        m_strShut = vo.date_shut;
        if (vo.week_flag != 0)
        {
            m_nWeek = vo.week;
            return;
        }
        m_strBegin = vo.date_begin;
        m_strEnd = vo.date_end;
        m_nOpenTime = Seconds(m_strBegin);
        m_nCloseTime = Seconds(m_strEnd);
    }

    static int Seconds(string date) => date.Length > TimeOfDay ? CommonUtil.GetTimeSpanStringToInt(date[TimeOfDay..]) : 0;

    /// <summary>Whether a dated clan can be fought now. The day closes at an hour but opens at midnight.</summary>
    public bool IsTimeEnable() =>
        CommonUtil.IsEndTime(m_strBegin) && !CommonUtil.IsEndTime(m_strEnd)
        && (int)CommonUtil.GetNowDate().TimeOfDay.TotalSeconds < m_nCloseTime;

    public string Title => CommonUtil.ByLanguage(m_strTitle, m_strTitle_En);

    public bool IsThere => m_nWeek != 0 ? m_nWeek == CommonUtil.GetNowDayOfWeek() : m_strEnd == "" || IsTimeEnable();

    /// <summary>Why nobody can enter now, whatever they pay; 0 while one can.</summary>
    public int Closed => !IsThere ? NotThere : m_bCountdown && m_nCount < 1 ? NoEntryLeft : 0;

    /// <summary>0 or less for a gate that stays open.</summary>
    public int SecondsToShut => m_strShut == "" ? 0 : CommonUtil.GetRemainTime(m_strShut);

    public EGoodsType GetOpenGoods() => m_nOpenGoods switch
    {
        2 => EGoodsType.Heart,
        3 => EGoodsType.ManaPiece,
        4 => EGoodsType.Coin,
        _ => EGoodsType.Kolva,
    };

    public void SetEnable(bool enable) => m_bOpen = enable;
}
