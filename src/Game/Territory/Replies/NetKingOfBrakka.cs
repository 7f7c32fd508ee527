namespace Game;

/// <summary>
/// Handles the replies of the territory mode, on its map and in the field. Each subject has a file of its own.
/// </summary>
public partial class NetKingOfBrakka() : NetBase(ENetAPI_ID.BRAKKA_KING)
{
    [Text] const int NameRefused = 81012, NoLongerYours = 81201, ComeBackLater = 81033;
    [Text]
    static readonly Dictionary<eResult, int> fieldErrors = new()
    {
        [eResult.KingAlreadyZoneObject] = 81193, [eResult.KingNotPermission] = NoLongerYours,
        [eResult.KingNotZoneTree] = ComeBackLater,
        [eResult.KingNotEqualTree] = ComeBackLater, [eResult.KingNotBattleStatusNormal] = ComeBackLater,
        [eResult.KingBattleGuardTime] = ComeBackLater,
        [eResult.KingNotEqualNextAccountsid] = ComeBackLater, [eResult.KingExceedTreetime] = 81035,
        [eResult.NotLocationObjectOrTree] = 81020,
        [eResult.KingZoneAreaFullFamilayTree] = 81022, [eResult.KingInUseDeck] = 81308,
        [eResult.KingNotUseFamily] = 81022, [eResult.KingAreaAlreadyFamily] = 105017,
    };

    protected override void RegisterHandlers()
    {
        RegisterAreaHandlers();
        RegisterDeckHandlers();
        RegisterManagementHandlers();
        RegisterObjectHandlers();
        RegisterRankingHandlers();
    }

    /// <summary>Returns whether a request from a territory page has succeeded. If not, tells the player.</summary>
    /// <param name="area">The area of the request, removed from the player's list if it is no longer theirs.</param>
    internal static bool Accepted(ResBase data, (int X, int Y)? area = null)
    {
        switch (data.result)
        {
            case eResult.UnServiceNameing:
                if (Screens.FindUI(EUIPage.UIPopupAreaName) is UIPopupAreaName { IsActivate: true } naming)
                    naming.SetMessage(NameRefused);
                return false;
            case eResult.KingNotPermission:
                Screens.HideUI(EUIPage.UIPopupAreaName);
                Screens.HideUI(EUIPage.UIPopupBrakkaManagement);
                UIPopupBrakkaMsg.Open(NoLongerYours);
                if (area is var (x, y) && Data.GetArea(x, y) is { } lost)
                {
                    Data.ReleaseBrakkaArea(lost);
                    GoogleMap_BrakkaKing.ReloadArea(x, y);
                }
                return false;
            default:
                return Succeeded(data);
        }
    }

    /// <summary>Returns whether an action in an area succeeded. If not, says why, unless a seed is missing.</summary>
    /// <param name="cannotPlace">The message if an object cannot be placed there; empty for the default one.</param>
    internal static bool AcceptedInField(ResBase data, string cannotPlace = "")
    {
        if (data.result != eResult.Success) ResultPopupMsg(data.result, cannotPlace);
        return data.result == eResult.Success;
    }

    public static void ResultPopupMsg(eResult result, string cannotPlace = "")
    {
        if (result == eResult.NotLocationObjectOrTree && cannotPlace != "") UIPopupBrakkaMsg.Open(cannotPlace);
        else if (fieldErrors.TryGetValue(result, out int text)) UIPopupBrakkaMsg.Open(text);
        else if (result != eResult.KingNotinventoryTree) SetErrorCode(result, "");
    }
}
