namespace Game;

/// <summary>A Maha clan that the server has scheduled. It stays empty if the table does not have it.</summary>
public class CMahaClan
{
    [Text] const int NoEntryLeft = 646, ClosedForNow = 108031;
    /// <summary>The index of the time in a date such as "2026-01-05 20:00:00".</summary>
    const int TimeIndex = 11;

    public long m_nSID;
    public int m_nTableKey;
    /// <summary>True if the fortress is unlocked: that costs nothing, or the player has paid for it.</summary>
    public bool m_bOpen;
    /// <summary>True if the number of entries per day is limited.</summary>
    public bool m_bCountdown;
    /// <summary>The weekday of a weekly clan, from 1 for Sunday; 0 for a dated one.</summary>
    public int m_nWeek;
    public string m_strTitle = "", m_strTitle_En = "";
    /// <summary>The first and last date of a dated clan.</summary>
    public string m_strBegin = "", m_strEnd = "";
    /// <summary>The times of day in these dates, in seconds since midnight.</summary>
    public int m_nOpenTime, m_nCloseTime;
    /// <summary>When the fortress closes; empty if it never does, or is closed now.</summary>
    public string m_strShut = "";
    /// <summary>The price of unlocking the fortress: a code for the currency, and the amount.</summary>
    public int m_nOpenGoods, m_nOpenFee;
    /// <summary>The entries left today, if they are limited.</summary>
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
        m_nOpenTime = GetSecondsOfDay(m_strBegin);
        m_nCloseTime = GetSecondsOfDay(m_strEnd);
    }

    static int GetSecondsOfDay(string date) =>
        date.Length > TimeIndex ? CommonUtil.GetTimeSpanStringToInt(date[TimeIndex..]) : 0;

    /// <summary>True if a dated clan can be fought now. It opens at midnight each day, and may close early.</summary>
    public bool IsTimeEnable() =>
        CommonUtil.IsEndTime(m_strBegin) && !CommonUtil.IsEndTime(m_strEnd)
        && (int)CommonUtil.GetNowDate().TimeOfDay.TotalSeconds < m_nCloseTime;

    public string Title => CommonUtil.ByLanguage(m_strTitle, m_strTitle_En);

    public bool IsScheduledNow =>
        m_nWeek != 0 ? m_nWeek == CommonUtil.GetNowDayOfWeek() : m_strEnd == "" || IsTimeEnable();

    /// <summary>The key of a text that says why even a player who pays cannot enter now; 0 if they can.</summary>
    public int ClosedReason => !IsScheduledNow ? ClosedForNow : m_bCountdown && m_nCount < 1 ? NoEntryLeft : 0;

    /// <summary>The seconds until the fortress closes; 0 or less if no closing time lies ahead.</summary>
    public int SecondsToClose => m_strShut == "" ? 0 : CommonUtil.GetRemainTime(m_strShut);

    public EGoodsType GetOpenGoods() => m_nOpenGoods switch
    {
        2 => EGoodsType.Heart,
        3 => EGoodsType.ManaPiece,
        4 => EGoodsType.Coin,
        _ => EGoodsType.Kolva,
    };

    public void SetEnable(bool enable) => m_bOpen = enable;
}
