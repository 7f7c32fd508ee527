using Engine;

namespace Game;

/// <summary>What the player's tree will bear next, and when.</summary>
public class UIPopupFieldKolvaHarvest : FieldPopup
{
    [Linked] Label _txtKolvaCount = null!;
    [Linked] Countdown _txtHarvestTime = null!;

    protected override void Refresh()
    {
        long[] family = Field.kingFieldZoneInfo is { } land ? [land.tree_sid_1, land.tree_sid_2, land.tree_sid_3, land.tree_sid_4] : [];
        _txtKolvaCount.Text = $"X{SystemValues.HarvestKolva - SystemValues.HarvestLossPerTree * family.Count(static sid => sid > 0)}";
        // of several trees the one that is ripe first
        _txtHarvestTime.Show(UIAttackInven.OwnTrees
            .Select(static tree => SystemValues.HarvestMinutes * 60 - CommonUtil.GetLastTime(tree.harvest_time)).DefaultIfEmpty().Min());
    }
}
