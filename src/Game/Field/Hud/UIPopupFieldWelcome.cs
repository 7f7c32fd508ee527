using Engine;

namespace Game;

/// <summary>Shows who holds the land, and what the player can do about it.</summary>
public class UIPopupFieldWelcome : FieldPopup
{
    [Text] const int HeldLand = 81000, OwnLand = 81001, FreeLand = 81002, HeldSquare = 81048, FreeSquare = 81049;
    [Text] const int WonLand = 81034, WonSquare = 81053, WonFreeLand = 105015, WonFreeSquare = 105016;
    [Text] const int NoFightNow = 81033;

    [Linked] Label _txtRegionName = null!, _txtBrakkaJjangName = null!, _txtCommonMsg = null!;
    [Linked] Sprite ownerIcon = null!;

    /// <summary>The text for the zone that the player is in.</summary>
    public static string Greeting
    {
        get
        {
            var owner = ZoneOwner.Here;
            var (land, square) = owner switch
            {
                { IsMe: true } => (OwnLand, OwnLand),
                { GuardSeconds: 0, IsMineToTake: true } => (WonFreeLand, WonFreeSquare),
                { IsMineToTake: true } => (WonLand, WonSquare),
                { GuardSeconds: > 0 } => (NoFightNow, NoFightNow),
                { IsNobody: true } => (FreeLand, FreeSquare),
                _ when Field.IsSeatHidden => (NoFightNow, NoFightNow),
                _ => (HeldLand, HeldSquare),
            };
            return TableManager.GetString(owner.IsPrivate ? land : square);
        }
    }

    public static void Open() => UIManager.Instance.GetUI<UIPopupFieldWelcome>()!
        .SetUI(Field.fieldZoneName, Field.fieldZoneNickName, Greeting);

    public void SetUI(string regionName, string jjangName, string commonMsg)
    {
        _txtRegionName.Text = regionName;
        _txtBrakkaJjangName.Text = jjangName;
        ownerIcon.Image = Field.OwnerIcon;
        _txtCommonMsg.Text = commonMsg;
        Show(true);
    }
}
