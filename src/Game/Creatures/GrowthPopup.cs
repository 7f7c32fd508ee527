using Engine;

namespace Game;

/// <summary>Offers the next grade or skill level, with the fee and the materials needed and owned.</summary>
public abstract class GrowthPopup : UIBase
{
    [Text] const int MissingMaterials = 630, Materials = 7140, SharedBlocks = 7141;

    [Linked] Label m_txtMaterials = null!;
    [Linked] Layout m_Grid = null!;
    [Linked] PriceButton m_btnConfirm = null!;

    GrowthCost? m_Cost;
    Action? m_OnCallback;

    bool IsLacking => m_Cost!.listMaterial.Exists(material => Owned(material) < material.nVolume);

    /// <summary>Opens the popup, unless the cost is null because there is no further step.</summary>
    protected void Offer(CRorazData roraz, GrowthCost? cost, Action OnCallback)
    {
        string block = m_DataManager.GetBaseItem(roraz.BlockKey)!.strName;
        // blocks are named after one monster of the line; the text for others says that they need the same blocks
        int text = block.Contains(roraz.m_strName) ? Materials : SharedBlocks;
        m_txtMaterials.Text = CommonUtil.Format(text, roraz.m_strName, block);
        m_Cost = cost;
        m_OnCallback = OnCallback;
        Show(cost is not null);
    }

    protected override EData Shows => EData.Items;

    protected override void Refresh()
    {
        if (m_Cost is not { } cost) return;
        m_Grid.Fill(cost.listMaterial, (ItemTile tile, (int nItemKey, int nVolume) material) =>
            tile.ShowRequirement(m_DataManager.GetBaseItem(material.nItemKey)!, Owned(material), material.nVolume,
                () => UIPopupBasicOptionCard.Open(material.nItemKey)));
        m_btnConfirm.SetEnable(enableCollider: true, !IsLacking);
        m_btnConfirm.Show(cost.eGoodsType.ToString(), Fee, OwnedGoods, Confirm);
    }

    // free during a lesson: the player counts as having the materials
    int Owned((int nItemKey, int nVolume) material) =>
        m_UIManager.m_bTutorial ? material.nVolume : m_DataManager.GetInvenItemVolume(EItemCategory.Item, material.nItemKey);

    int Fee => m_UIManager.m_bTutorial ? 0 : m_Cost!.nFee;
    long OwnedGoods() => m_DataManager.GetGoodsCount(m_Cost!.eGoodsType);

    protected void Confirm()
    {
        if (IsLacking)
        {
            UIPopupInvenConfirm.Notice(TableManager.GetString(MissingMaterials));
            return;
        }
        Show(false);
        if (OwnedGoods() < Fee) m_UIManager.LoadPopupLackGoods(m_Cost!.eGoodsType); else m_OnCallback!();
    }
}
