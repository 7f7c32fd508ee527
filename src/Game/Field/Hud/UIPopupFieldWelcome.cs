using Engine;

namespace Game;

/// <summary>Whose land this is, and what can be done about it.</summary>
public class UIPopupFieldWelcome : FieldPopup
{
    [Text] const int HeldLand = 81000, OwnLand = 81001, FreeLand = 81002, HeldSquare = 81048, FreeSquare = 81049;
    [Text] const int WonLand = 81034, WonSquare = 81053, WonFreeLand = 105015, WonFreeSquare = 105016;
    [Text] const int NoFightNow = 81033;

    [Linked] Label _txtRegionName = null!, _txtBrakkaJjangName = null!, _txtCommonMsg = null!;

    /// <summary>For the zone in which the player stands.</summary>
    public static string Greeting => TableManager.GetString((ZoneOwner.Here, Field.IsPrivateZone) switch
    {
        ({ IsMe: true }, _) => OwnLand,
        ({ IsNobody: true, IsMineToTake: true }, var isLand) => isLand ? WonFreeLand : WonFreeSquare,
        ({ IsMineToTake: true }, var isLand) => isLand ? WonLand : WonSquare,
        ({ GuardSeconds: > 0 }, _) => NoFightNow,
        ({ IsNobody: true }, var isLand) => isLand ? FreeLand : FreeSquare,
        (_, var isLand) => Field.IsSeatHidden ? NoFightNow : isLand ? HeldLand : HeldSquare,
    });

    public static void Open() => UIManager.Instance.GetUI<UIPopupFieldWelcome>()!
        .SetUI(Field.fieldZoneName, Field.fieldZoneNickName, Greeting);

    public void SetUI(string regionName, string jjangName, string commonMsg)
    {
        _txtRegionName.Text = regionName;
        _txtBrakkaJjangName.Text = jjangName;
        _txtCommonMsg.Text = commonMsg;
        Show(true);
    }
}
