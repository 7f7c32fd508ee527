using Engine;

namespace Game;

/// <summary>Whose land this is, and what can be done about it.</summary>
public class UIPopupFieldWelcome : FieldPopup
{
    [Text] const int HeldLand = 81000, OwnLand = 81001, FreeLand = 81002, HeldSquare = 81048, FreeSquare = 81049;
    [Text] const int HiddenTree = 105020, HiddenTower = 105021;
    [Text] const int WonLand = 81034, WonSquare = 81053, WonByOther = 81033;

    [Linked] Label _txtRegionName = null!, _txtBrakkaJjangName = null!, _txtCommonMsg = null!;

    /// <summary>The text that says how to find what the owner hides, if they do.</summary>
    public static int? HiddenSeat => !UIAttackField.IsSeatHidden ? null : Field.IsPrivateZone ? HiddenTree : HiddenTower;

    /// <summary>For the zone in which the player stands.</summary>
    public static string Greeting => TableManager.GetString(Field.IsOwnZone ? OwnLand
        : ZoneOwner.Here.IsMineToTake ? Field.IsPrivateZone ? WonLand : WonSquare
        : ZoneOwner.Here.GuardSeconds > 0 ? WonByOther
        : ZoneOwner.Here.IsNobody ? Field.IsPrivateZone ? FreeLand : FreeSquare
        : HiddenSeat ?? (Field.IsPrivateZone ? HeldLand : HeldSquare));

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
