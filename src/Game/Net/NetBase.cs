using GalderEvent;

namespace Game;

/// <summary>
/// Base of a feature's handlers for server replies. They update the player's data, and pages refresh automatically. A
/// reply that changes nothing beyond its envelope needs no handler; its failure is shown anyway.
/// </summary>
public abstract class NetBase(ENetAPI_ID id = ENetAPI_ID.END)
{
    [Text] const int RivalIsBusy = 185, DidNotWork = 840, ListFailed = 829;
    [Text]
    static readonly Dictionary<eResult, int> reasons = new()
    {
        [eResult.NotEnoughCoin] = 116, [eResult.NotEnoughKolva] = 111, [eResult.NotEnoughBanana] = 106, [eResult.NotEnoughHeart] = 334,
        [eResult.NotEnoughManabit] = 117, [eResult.CrowdNotEnoughCoin] = 699, [eResult.NotExistTicket] = 186, [eResult.NotExist] = 841,
        [eResult.NotExistItem] = 842, [eResult.UnknownError] = 844, [eResult.NotExistRoraz] = 843,
        [eResult.ShopAlreadyBuy] = 53, [eResult.AdventureDuplicateStarReward] = 320,
        [eResult.MailbboxMaximumAltarTicket] = 204,
        [eResult.AltarNoneOpponent] = 108020, [eResult.AltarMonthReward] = 722, [eResult.AltarAbsRankOutOfReach] = 731,
        [eResult.MahaNoEntryLeft] = 646, [eResult.MahaClosed] = 108031, [eResult.MoonPondGameCountOver] = 466,
        [eResult.MoonPondDayOver] = 473,
        [eResult.CrowdSeasonError] = 714, [eResult.CrowdNotContinueCount] = 108053,
        [eResult.AltarAbsRankReturnNoneRecode] = 488, [eResult.AltarAbsRankReturnAlreadyReceive] = 488,
    };

    Action<EventManager>? unregister;

    public ENetAPI_ID NET_ID => id;

    protected static DataManager Data => DataManager.Instance;
    protected static NetManager Net => NetManager.Instance;
    protected static UIManager Screens => UIManager.Instance;

    /// <summary>Registers every handler of the module with <see cref="On"/>.</summary>
    protected virtual void RegisterHandlers() { }

    /// <summary>True if the module handles the reply to this request.</summary>
    protected virtual bool HandlesReplyTo(ReqBase? request) => true;

    protected void On<T>(Action<T> handler) where T : ResponseEvent
    {
        EventManager.EventDelegate<T> listener = reply =>
        {
            if (!HandlesReplyTo(reply.Request)) return;
            reply.Handled = true;
            handler(reply);
        };
        EventManager.Instance.AddListener(listener);
        unregister += bus => bus.DelListener(listener);
    }

    public void InitAPIEvent()
    {
        RemoveAPIEvent();
        RegisterHandlers();
    }

    public void RemoveAPIEvent()
    {
        if (EventManager.Existing is { } bus) unregister?.Invoke(bus);
        unregister = null;
    }

    /// <summary>Returns true for a success, otherwise shows the error. Most handlers begin with it.</summary>
    protected internal static bool Succeeded(ResBase data, string opponent = "")
    {
        if (data.result != eResult.Success && !data.SenderReportsResult) SetErrorCode(data.result, opponent);
        return data.result == eResult.Success;
    }

    /// <summary>Returns true if a list has arrived, otherwise lets the player request it again.</summary>
    protected static bool Arrived(ResponseEvent list)
    {
        var result = list.Payload.result;
        if (result != eResult.Success)
            Screens.OfferRetry(CommonUtil.Format(ListFailed, (int)result), list.Request!, list.Request!.SendRequest);
        return result == eResult.Success;
    }

    /// <summary>
    /// True if the player's data has changed since this list was requested in the background. It could bring back what
    /// was removed, so it must be requested again.
    /// </summary>
    protected static bool IsOutdated(ResponseEvent list, EData topic) =>
        list.Request?.Changes is { } changes && changes != Data.CountChanges(topic);

    /// <summary>Shows the player why a request failed.</summary>
    protected static void SetErrorCode(eResult result, string opponent) =>
        INetScreen.Current?.ShowError(ErrorText(result, opponent));

    internal static string ErrorText(eResult result, string opponent)
    {
        var text = result == eResult.AltarExceptOpponent ? CommonUtil.Format(RivalIsBusy, opponent)
            : result == eResult.UnknownError && PendingBattleReport.NotSavedMessage is { } reason ? reason
            : CommonUtil.Format(reasons.GetValueOrDefault(result, DidNotWork), (int)result);
        return text != "" ? text : result.ToString(); // the tables are not loaded yet
    }
}

public enum ENetAPI_ID
{
    LOGIN, CRAFT, INVEN, SHOP, ADVENTURE, ALTAR, MAIL, RANKING, MISSION, COMMUNITY, CROUD_CASTLE, POND_MOON, BRAKKA_KING, END,
}
