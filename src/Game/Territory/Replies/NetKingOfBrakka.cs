namespace Game;

/// <summary>Handles the replies of the territory mode, on its map and in the field. Each subject has a file of its own.</summary>
public partial class NetKingOfBrakka() : NetBase(ENetAPI_ID.BRAKKA_KING)
{
    [Text] const int NameRefused = 81012, NoLongerMine = 81201, NotNow = 81033;
    [Text]
    static readonly Dictionary<eResult, int> fieldReasons = new()
    {
        [eResult.KingAlreadyZoneObject] = 81193, [eResult.KingNotPermission] = NoLongerMine, [eResult.KingNotZoneTree] = NotNow,
        [eResult.KingNotEqualTree] = NotNow, [eResult.KingNotBattleStatusNormal] = NotNow, [eResult.KingBattleGuardTime] = NotNow,
        [eResult.KingNotEqualNextAccountsid] = NotNow, [eResult.KingExceedTreetime] = 81035, [eResult.NotLocationObjectOrTree] = 81020,
        [eResult.KingZoneAreaFullFamilayTree] = 81022, [eResult.KingInUseDeck] = 81308,
        [eResult.KingNotUseFamily] = 81022, [eResult.KingAreaAlreadyFamily] = 105017,
    };

    protected override void Handlers()
    {
        AreaHandlers();
        DeckHandlers();
        ManagementHandlers();
        ObjectHandlers();
        RankingHandlers();
    }

    /// <summary>How the handlers of the territory's pages begin: shows the player what failed.</summary>
    /// <param name="area">What the request was about; it leaves the player's list when it turns out to be somebody else's.</param>
    internal static bool Accepted(ResBase data, (int X, int Y)? area = null)
    {
        switch (data.result)
        {
            case eResult.UnServiceNameing:
                if (Screens.FindUI(EUIPage.UIPopupAreaName) is UIPopupAreaName { IsActivate: true } naming) naming.SetMessage(NameRefused);
                return false;
            case eResult.KingNotPermission:
                Screens.HideUI(EUIPage.UIPopupAreaName);
                Screens.HideUI(EUIPage.UIPopupBrakkaManagement);
                UIPopupBrakkaMsg.Open(NoLongerMine);
                if (area is var (x, y) && Data.GetArea(x, y) is { } lost)
                {
                    Data.ReleaseBrakkaArea(lost);
                    GoogleMap_BrakkaKing.Renew(x, y);
                }
                return false;
            default:
                return Succeeded(data);
        }
    }

    /// <summary>How the handlers of what is done on the land itself begin.</summary>
    /// <param name="noRoom">Says what cannot stand where it was put.</param>
    internal static bool AcceptedInField(ResBase data, string noRoom = "")
    {
        if (data.result != eResult.Success) ResultPopupMsg(data.result, noRoom);
        return data.result == eResult.Success;
    }

    public static void ResultPopupMsg(eResult result, string noRoom = "")
    {
        if (result == eResult.NotLocationObjectOrTree && noRoom != "") UIPopupBrakkaMsg.Open(noRoom);
        else if (fieldReasons.TryGetValue(result, out int text)) UIPopupBrakkaMsg.Open(text);
        else if (result != eResult.KingNotinventoryTree) SetErrorCode(result, "");
    }
}
