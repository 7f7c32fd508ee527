using GalderEvent;

namespace Game;

/// <summary>A feature's handlers of server replies.</summary>
public abstract class NetBase(ENetAPI_ID id = ENetAPI_ID.END)
{
    bool adding;

    public ENetAPI_ID NET_ID => id;

    /// <summary>Names every handler of the module with <see cref="On"/>.</summary>
    protected virtual void Handlers() { }

    protected void On<T>(EventManager.EventDelegate<T> handler) where T : CBaseEvent
    {
        if (adding) EventManager.Instance.AddListener(handler);
        else EventManager.Instance.DelListener(handler);
    }

    public void InitAPIEvent()
    {
        adding = true;
        Handlers();
    }

    public void RemoveAPIEvent()
    {
        if (EventManager.Existing == null) return;
        adding = false;
        Handlers();
    }

    /// <summary>How most handlers begin: hides the connecting overlay and shows the player what failed.</summary>
    protected bool Succeeded(ResBase data, string strArg = "")
    {
        HideConnectServer();
        if (data.result == eResult.Success) return true;
        SetErrorCode(data.result, strArg);
        return false;
    }

    /// <summary>Handles a reply that changes nothing beyond what its envelope brought.</summary>
    protected void Answered(ResponseEvent cEvent) => Succeeded(cEvent.Payload);

    protected void HideConnectServer() => INetScreen.Current?.ShowConnect(false);

    protected void SetErrorCode(eResult eResult, string strArg = "") => INetScreen.Current?.ShowError(ErrorText(eResult, strArg));

    internal static string ErrorText(eResult eResult, string strArg)
    {
        var text = eResult switch
        {
            eResult.AltarExceptOpponent => TableManager.GetString(185).Replace("{0}", strArg),
            eResult.ShopAlreadyBuy => TableManager.GetString(53),
            eResult.NotExistTicket => TableManager.GetString(186),
            eResult.NotEnoughManabit => TableManager.GetString(117),
            _ => "",
        };
        return text != "" ? text : eResult.ToString();
    }
}

public enum ENetAPI_ID
{
    LOGIN, CRAFT, INVEN, SHOP, ADVENTURE, ALTAR, MAIL, RANKING, MISSION, COMMUNITY, CROUD_CASTLE, POND_MOON, BRAKKA_KING, END,
}
