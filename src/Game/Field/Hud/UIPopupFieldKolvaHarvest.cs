using Engine;

namespace Game;

/// <summary>Shows how much the player's tree will bear next, and when.</summary>
public class UIPopupFieldKolvaHarvest : FieldPopup
{
    [Linked] Label _txtKolvaCount = null!;
    [Linked] Countdown _txtHarvestTime = null!;

    protected override void Refresh()
    {
        int family = Field.ZoneTrees.Skip(1).Count(static sid => sid > 0);
        _txtKolvaCount.Text = NumberFormat.Times(KolvaTree.Yield(family));
        _txtHarvestTime.Show(Field.OwnTree is { } tree ? KolvaTree.SecondsToRipen(tree) : 0);
    }
}
