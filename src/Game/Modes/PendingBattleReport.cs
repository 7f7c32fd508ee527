using Engine;

namespace Game;

/// <summary>
/// The report of a decided battle, saved on the device until the server has booked it. If the game or the connection
/// breaks off before that, or the server cannot save, the next scene sends it again and tells the player what was
/// booked. The server books it only once.
/// </summary>
public sealed class PendingBattleReport : VOBase
{
    [Text] const int VictoryCounts = 7031, VictoryIsLost = 7032, AltarWon = 7041, AltarLost = 7042, RankWon = 7043;
    [Text] const int RoomWon = 7044, LandWon = 7046, FreeLandWon = 7047;
    [Text] const int CardCoins = 7055, NotSaved = 7056, CountsLater = 7077, LandWonTooLate = 7078;

    public string path = "", body = "";
    /// <summary>Level and experience before the report. If the account's differ now, a victory was booked.</summary>
    public int level, exp;

    static CPlayerAccount Account => DataManager.Instance.GetAccount();
    internal static string PrefsKey => Account.PrefsKeyFor("UNANSWERED_FINISH");

    static PendingBattleReport? Pending =>
        Prefs.Has(PrefsKey) ? Json.Read<PendingBattleReport>(Prefs.GetText(PrefsKey)) : null;

    /// <summary>True if an earlier attempt was booked. The login has loaded its rewards already.</summary>
    public static bool IsBooked =>
        Pending is { } report && (report.level, report.exp) != (Account.nLevel, Account.nCurrExp);

    public static void Save(ReqBase finish) => Prefs.Set(PrefsKey, Json.Write(new PendingBattleReport
    {
        path = finish.Path, body = Json.Write(finish), level = Account.nLevel, exp = Account.nCurrExp,
    }));

    public static void Clear() => Prefs.Remove(PrefsKey);

    /// <summary>Deletes the report once the server has answered, unless the server could not save it.</summary>
    public static void OnReply(ReqBase finish)
    {
        if (finish.Result != eResult.UnknownError) Clear();
    }

    /// <summary>The message if the server cannot save: the battle is kept. Null if no report is pending.</summary>
    public static string? NotSavedMessage => Pending is null ? null : TableManager.GetString(NotSaved);

    /// <summary>Added to the message of a lost session: the battle still counts. Empty if none is pending.</summary>
    public static string StillCountsNote => Pending is null ? "" : "\n\n" + TableManager.GetString(CountsLater);

    /// <summary>
    /// Sends the pending report again, and tells the player what was booked. Scenes run this before anything that
    /// starts a battle, or shows the server that the last one was left.
    /// </summary>
    public static IEnumerator<Wait> Resend()
    {
        while (ReadRequest() is { } finish)
        {
            finish.SenderReportsResult = true;
            finish.SendRequest();
            yield return Wait.For(finish);
            OnReply(finish);
            if (finish.Result != eResult.UnknownError)
            {
                if (Describe(finish) is { } message) UIManager.Instance.ShowReport(message);
                yield break;
            }
            bool retry = false;
            UIManager.Instance.AskRetry(TableManager.GetString(NotSaved), finish, () => retry = true);
            yield return Wait.Until(() => retry);
        }
    }

    static ReqBase? ReadRequest()
    {
        try
        {
            if (Pending is { } report)
                return report.ReadAs<ReqAdventureStageFinish>()
                    ?? report.ReadAs<ReqMahaFinish>()
                    ?? report.ReadAs<ReqAltarBattleFinish>()
                    ?? report.ReadAs<ReqAbsRankBattleFinish>()
                    ?? report.ReadAs<ReqCrowdBattleNextStart>()
                    ?? report.ReadAs<ReqCrowdBattleFinish>()
                    ?? report.ReadAs<ReqMoonPondSavePoint>()
                    ?? report.ReadAs<ReqKingBattleFinish>()
                    ?? report.ReadAs<ReqAttackTodayMissionResult>()
                    ?? report.ReadAs<ReqAttackArBattleFinish>();
        }
        catch (System.Text.Json.JsonException) { Clear(); }
        return null;
    }

    ReqBase? ReadAs<T>() where T : ReqBase, new() => new T().Path == path ? Json.Read<T>(body) : null;

    /// <summary>
    /// Returns the message for the player. Null for a defeat that has cost nothing, and for the pond, which reports
    /// the end of a run itself.
    /// </summary>
    static string? Describe(ReqBase finish) => finish switch
    {
        { Result: not (eResult.Success or eResult.MoonPondDayOver) } => TableManager.GetString(VictoryIsLost),
        ReqAdventureStageFinish { win: true, Reply.data: var stage } =>
            CommonUtil.Format(VictoryCounts, stage.receive_coin, stage.receive_exp),
        ReqMahaFinish { win: true, Reply.data: var clan } =>
            CommonUtil.Format(VictoryCounts, clan.receive_coin, clan.receive_exp),
        ReqAltarBattleFinish { win: true, Reply.data: var won } =>
            CommonUtil.Format(AltarWon, won.receive_coin, won.receive_mana),
        ReqAltarBattleFinish { Reply.data: var lost } => DescribeAltarLoss(lost.lost_coin, lost.lost_mana),
        ReqAbsRankBattleFinish { win: true, Reply.data: var rank } => CommonUtil.Format(RankWon, rank.my_ranking),
        ReqCrowdBattleNextStart { Reply.data: var room } => CommonUtil.Format(RoomWon, room.crowd_gamecount),
        ReqKingBattleFinish { Reply.data: { coins_back: > 0 } land } => DescribeLateWin(land),
        ReqKingBattleFinish { win: true, Reply.data: var land } => CommonUtil.Format(LandWon, land.kingarea.area_name),
        ReqAttackTodayMissionResult => TableManager.GetString(FreeLandWon),
        ReqAttackArBattleFinish { Reply.data: { receive_gold: > 0 } cards } =>
            CommonUtil.Format(CardCoins, cards.receive_gold),
        _ => null,
    };

    public static string DescribeLateWin(ResKingBattleFinish land) =>
        CommonUtil.Format(LandWonTooLate, land.kingarea.area_name, land.coins_back);

    public static string DescribeAltarLoss(long coins, long mana) => CommonUtil.Format(AltarLost, coins, mana);
}
