using Engine;

namespace Game;

public partial class DataManager
{
    const int DaySeconds = 86400;
    /// <summary>The second of the day at which the daily reset happens.</summary>
    public const int DailyResetSecond = 3600 + 60;

    readonly CRealTimer m_StandardTimer = new(), m_ChkTimerDayRemain = new();
    public readonly CRealTimer m_ChkTimerBanana = new(), m_ChkTimerAltarTicket = new();
    readonly CRealTimer m_ChkTimerBrakkaStamina = new();
    int m_nDayRemainTime;

    /// <summary>The time that the server last sent, "yyyy-MM-dd HH:mm:ss"; "" before the first reply.</summary>
    public string SERVER_TIME { get; set; } = "";

    /// <summary>Whole seconds since the server last sent its time.</summary>
    public int SERVER_LAST_TIME => (int)m_StandardTimer.GetTime();
    /// <summary>Seconds until the daily reset; negative between the reset and the next reply.</summary>
    public int DAY_REMAIN_TIME => m_nDayRemainTime - (int)m_ChkTimerDayRemain.GetTime();

    /// <summary>
    /// The current game day, which lasts until the daily reset; DateTime.MinValue until the server has sent its time.
    /// </summary>
    public DateTime Today
    {
        get
        {
            var now = CommonUtil.GetNowDate();
            return now == default ? default : now.AddSeconds(-DailyResetSecond).Date;
        }
    }

    // Whole seconds since each of these last grew by one. Stamina is the water of the field.
    public int BANANA_LAST_TIME => (int)m_ChkTimerBanana.GetTime();
    public int TICKET_LAST_TIME => (int)m_ChkTimerAltarTicket.GetTime();
    public int STAMINA_LAST_TIME => (int)m_ChkTimerBrakkaStamina.GetTime();

    public void SetCurrentTime(string time)
    {
        SERVER_TIME = time;
        m_StandardTimer.ResetTime(0);
        // end the boosts that are over before the reply sets the timers that depend on them
        m_cMyAccount.GetActiveBuffCount();
        StopRoutine(nameof(ProcResetTime));
        StartRoutine(ProcResetTime());
        if (m_listCraftSlot.Count > 0) WatchCraft();
    }

    public void SetDayRemainTime(long milliseconds)
    {
        m_ChkTimerDayRemain.ResetTime(0);
        m_nDayRemainTime = (int)(milliseconds / 1000);
    }

    public void SetBananaCheckTime(string start) => SetStart(m_ChkTimerBanana, start);
    public void SetAltarTicketCheckTime(string start) => SetStart(m_ChkTimerAltarTicket, start);
    public void SetStaminaCheckTime(string start) => SetStart(m_ChkTimerBrakkaStamina, start);

    /// <summary>Starts a timer at a date; without a date, now.</summary>
    static void SetStart(CRealTimer timer, string start) => timer.ResetTime(CommonUtil.GetLastTime(start));

    /// <summary>Resets the daily lists and prices at 01:01, from the day after the server's last reply on.</summary>
    IEnumerator<Wait> ProcResetTime()
    {
        if (CommonUtil.Date(SERVER_TIME) is not { } now) yield break;
        yield return Wait.RealSeconds(DaySeconds + DailyResetSecond - (int)now.TimeOfDay.TotalSeconds);
        while (true)
        {
            NetManager.Instance.InitDayRefreshList();
            SHOP_CURRENT_UPDATE_COUNT = BANANA_CHARGE_COUNT = 0;
            Changed(EData.Goods); // open pages show their prices
            yield return Wait.RealSeconds(DaySeconds);
        }
    }

    /// <summary>
    /// Adjusts a timer when its boost has ended. The time during the boost counts double, because the same progress
    /// takes twice as long at normal speed.
    /// </summary>
    /// <param name="secondsAgo">When it ended.</param>
    public void EndBoost(EBoostType type, int secondsAgo)
    {
        Changed(EData.Goods);
        var timer = type switch
        {
            EBoostType.Banana => m_ChkTimerBanana,
            EBoostType.Altar => m_ChkTimerAltarTicket,
            _ => null,
        };
        if (timer?.GetTime() is { } elapsed && elapsed > secondsAgo) timer.ResetTime(2 * elapsed - secondsAgo);
    }

    /// <summary>Watches the boosts until none is active.</summary>
    public void ChkBoost()
    {
        StopRoutine(nameof(ProcBoost));
        StartRoutine(ProcBoost());
    }

    IEnumerator<Wait> ProcBoost()
    {
        while (m_cMyAccount.GetActiveBuffCount() > 0) yield return Wait.Seconds(1);
    }
}
