using Engine;

namespace Game;

/// <summary>
/// What the server is to hear of a decided battle, kept on the device until it is booked. If the game or the line breaks off
/// before that, or the server can save nothing, the next scene sends it again and tells the player what was booked. The server
/// books it once.
/// </summary>
public sealed class UnansweredFinish : VOBase
{
    [Text] const int VictoryCounts = 7031, VictoryIsLost = 7032, AltarWon = 7041, AltarLost = 7042, RankWon = 7043;
    [Text] const int RoomWon = 7044, LandWon = 7046, FreeLandWon = 7047;
    [Text] const int CardCoins = 7055, NotSaved = 7056, CountsLater = 7077, LandWonTooLate = 7078;

    public string path = "", body = "";
    /// <summary>The account before the battle's end: while it still stands so, a victory is not in it.</summary>
    public int level, exp;

    static CPlayerAccount Account => DataManager.Instance.GetAccount();
    internal static string Name => Account.NameFor("UNANSWERED_FINISH");

    static UnansweredFinish? Kept => Prefs.Has(Name) ? Json.Read<UnansweredFinish>(Prefs.GetText(Name)) : null;

    /// <summary>An earlier attempt was booked, and the login has brought all that came of it.</summary>
    public static bool IsBooked => Kept is { } kept && (kept.level, kept.exp) != (Account.nLevel, Account.nCurrExp);

    public static void Keep(ReqBase finish) => Prefs.Set(Name, Json.Write(new UnansweredFinish
    {
        path = finish.Path, body = Json.Write(finish), level = Account.nLevel, exp = Account.nCurrExp,
    }));

    public static void Forget() => Prefs.Remove(Name);

    /// <summary>The server has answered. What it could not save is still to be booked.</summary>
    public static void Answered(ReqBase finish)
    {
        if (finish.Result != eResult.UnknownError) Forget();
    }

    /// <summary>What the player reads when the server can save nothing. Who has just fought must not think it lost.</summary>
    public static string? ReasonToWait => Kept is null ? null : TableManager.GetString(NotSaved);

    /// <summary>What is added when the player is led back to the beginning before the server has answered; "" when nothing waits.</summary>
    public static string Promise => Kept is null ? "" : "\n\n" + TableManager.GetString(CountsLater);

    /// <summary>For each scene from which the next battle could begin, or the server be told that the last one was left.</summary>
    public static IEnumerator<Wait> SendAgain()
    {
        while (Read() is { } finish)
        {
            finish.IsToldBySender = true;
            finish.SendRequest();
            yield return Wait.For(finish);
            Answered(finish);
            if (finish.Result != eResult.UnknownError)
            {
                if (Tell(finish) is { } news) UIManager.Instance.TellNews(news);
                yield break;
            }
            bool again = false;
            UIManager.Instance.AskRetry(TableManager.GetString(NotSaved), finish, () => again = true);
            yield return Wait.Until(() => again);
        }
    }

    static ReqBase? Read()
    {
        try
        {
            if (Kept is { } kept)
                return kept.Again<ReqAdventureStageFinish>() ?? kept.Again<ReqMahaFinish>() ?? kept.Again<ReqAltarBattleFinish>()
                    ?? kept.Again<ReqAbsRankBattleFinish>() ?? kept.Again<ReqCrowdBattleNextStart>() ?? kept.Again<ReqCrowdBattleFinish>()
                    ?? kept.Again<ReqMoonPondSavePoint>() ?? kept.Again<ReqKingBattleFinish>() ?? kept.Again<ReqAttackTodayMissionResult>()
                    ?? kept.Again<ReqAttackArBattleFinish>();
        }
        catch (System.Text.Json.JsonException) { Forget(); }
        return null;
    }

    ReqBase? Again<T>() where T : ReqBase, new() => new T().Path == path ? Json.Read<T>(body) : null;

    /// <summary>Nothing of a defeat that has cost nothing; the pond itself tells how a chain has ended.</summary>
    static string? Tell(ReqBase finish) => finish switch
    {
        { Result: not (eResult.Success or eResult.MoonPondDayOver) } => TableManager.GetString(VictoryIsLost),
        ReqAdventureStageFinish { win: true, Reply.data: var stage } =>
            CommonUtil.Format(VictoryCounts, stage.receive_coin, stage.receive_exp),
        ReqMahaFinish { win: true, Reply.data: var clan } => CommonUtil.Format(VictoryCounts, clan.receive_coin, clan.receive_exp),
        ReqAltarBattleFinish { win: true, Reply.data: var won } => CommonUtil.Format(AltarWon, won.receive_coin, won.receive_mana),
        ReqAltarBattleFinish { Reply.data: var lost } => AltarLoss(lost.lost_coin, lost.lost_mana),
        ReqAbsRankBattleFinish { win: true, Reply.data: var rank } => CommonUtil.Format(RankWon, rank.my_ranking),
        ReqCrowdBattleNextStart { Reply.data: var room } => CommonUtil.Format(RoomWon, room.crowd_gamecount),
        ReqKingBattleFinish { Reply.data: { coins_back: > 0 } land } => WonTooLate(land),
        ReqKingBattleFinish { win: true, Reply.data: var land } => CommonUtil.Format(LandWon, land.kingarea.area_name),
        ReqAttackTodayMissionResult => TableManager.GetString(FreeLandWon),
        ReqAttackArBattleFinish { Reply.data: { receive_gold: > 0 } cards } => CommonUtil.Format(CardCoins, cards.receive_gold),
        _ => null,
    };

    public static string WonTooLate(ResKingBattleFinish land) =>
        CommonUtil.Format(LandWonTooLate, land.kingarea.area_name, land.coins_back);

    public static string AltarLoss(long coins, long mana) => CommonUtil.Format(AltarLost, coins, mana);
}
