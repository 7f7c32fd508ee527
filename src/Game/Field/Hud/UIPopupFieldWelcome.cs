/*
 * Tells the player whose zone they are in and what they may do there. Open collects the names and
 * the greeting from the container and the zone's owner, and SetUI fills the labels before it shows
 * the popup.
 */
using Engine;

namespace Game;

/// <summary>Shows who owns the land, and what the player can do about it.</summary>
public class UIPopupFieldWelcome : FieldPopup
{
    [Text] const int OthersLand = 81000, OwnLand = 81001, FreeLand = 81002, OthersSquare = 81048, FreeSquare = 81049;
    [Text] const int WonLand = 81034, WonSquare = 81053, WonFreeLand = 105015, WonFreeSquare = 105016;
    [Text] const int ComeBackLater = 81033;

    [Linked] Label _txtRegionName = null!, _txtBrakkaJjangName = null!, _txtCommonMsg = null!;
    [Linked] Sprite ownerIcon = null!;

    /// <summary>The text for the zone that the player is in.</summary>
    public static string Greeting
    {
        get
        {
            var owner = ZoneOwner.Here;
            // The first match wins, so the order matters. A player who may take the land is told
            // so even while takeover seconds remain; anybody else with, say, 30 seconds left is
            // told to come back later, even if nobody owns it. Each pair holds the text for
            // private land and for a square.
            var (land, square) = owner switch
            {
                { IsMe: true } => (OwnLand, OwnLand),
                { TakeoverSeconds: 0, IsMineToTake: true } => (WonFreeLand, WonFreeSquare),
                { IsMineToTake: true } => (WonLand, WonSquare),
                { TakeoverSeconds: > 0 } => (ComeBackLater, ComeBackLater),
                { IsNobody: true } => (FreeLand, FreeSquare),
                _ when Field.IsSeatHidden => (ComeBackLater, ComeBackLater),
                _ => (OthersLand, OthersSquare),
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
