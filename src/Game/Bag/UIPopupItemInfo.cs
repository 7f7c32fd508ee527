/*
 * Shows one stack and offers the actions that suit it. Open stores the item in m_cItem, which
 * Refresh and the button handlers read, and chooses the visible buttons from the item's category
 * and type. A handler closes the popup and passes the item on to another popup, a network request
 * or Sale; only hatching without room for a monster leaves it open.
 */
using Engine;

namespace Game;

/// <summary>Shows an egg, option card or item, with buttons to use, hatch or sell it.</summary>
public partial class UIPopupItemInfo : UIBase
{
    [Text] const int NoBlankets = 629, NoRoom = 576;

    [Linked] Label m_txtTitleName = null!, m_txtDesc = null!;
    [Linked] ItemTile m_Tile = null!;
    [Linked] Amount m_Volume = null!, m_Price = null!;
    [Linked] Node m_goBtnUse = null!, m_goBtnSell = null!;
    [Linked] PriceButton m_goBtnHatch = null!;

    CBaseItem m_cItem = new();

    /// <summary>Opens the popup again for a stack that was used, if anything is left of it.</summary>
    public static void OpenRemaining(EItemCategory category, long sid)
    {
        // A popup that is already open is left alone, whatever item it shows.
        if (UIManager.Instance.IsOpen(EUIPage.UIPopupItemInfo)) return;
        if (DataManager.Instance.GetInvenItem(category, sid) is { } remaining)
            UIManager.Instance.GetUI<UIPopupItemInfo>()!.Open(remaining);
    }

    public void Open(CBaseItem item)
    {
        // Has to be set before the buttons are chosen, since IsBooster reads m_cItem and not the
        // parameter.
        m_cItem = item;
        m_txtTitleName.Text = item.strName;
        m_txtDesc.Text = DropOdds.Describe(item);
        m_Tile.SetData(item, count: 1);
        m_Price.Show(item.eCvtSellType, item.nSellCost);
        // Hatching costs as many blankets as the egg's grade, so an egg of grade 3 needs 3. The
        // button is filled for other items too, but ShowButtons then hides it.
        ShowItemPrice(m_goBtnHatch, CBaseItem.Blanket, item.nGrade, NoBlankets);
        if (item.eCategory == EItemCategory.Egg) ShowButtons(m_goBtnSell, m_goBtnHatch.Node);
        else if (item.IsUseableItem() || IsBooster) ShowButtons(m_goBtnSell, m_goBtnUse);
        else ShowButtons(m_goBtnSell);
        Show(true);
    }

    bool IsBooster => m_cItem.eBoostType != EBoostType.MAX;

    /// <summary>
    /// The owned volume is passed as a function, so the button can ask for the current number
    /// instead of keeping one from the time of opening.
    /// </summary>
    void ShowItemPrice(PriceButton button, int itemKey, int count, int lackingText) => button.Show(
        m_DataManager.GetBaseItem(itemKey)!.strIcon, count,
        () => m_DataManager.GetInvenItemVolume(EItemCategory.Item, itemKey),
        () => UIPopupInvenConfirm.Notice(TableManager.GetString(lackingText)));

    void ShowButtons(params Node[] buttons)
    {
        // Goes through all children of the shared parent, so a button that is not listed gets
        // hidden. A button passed in has to be a child of that same parent, or it is not switched
        // at all.
        foreach (var button in m_goBtnUse.Parent!.Children) button.SetActive(buttons.Contains(button));
        m_goBtnUse.Parent.SetActive(buttons.Length > 0);
    }

    protected override EData Shows => EData.Items;

    protected override void Refresh()
    {
        m_Volume.Show("icon-chest", NumberFormat.Times(m_cItem.nVolume));
        m_Volume.Node.SetActive(m_cItem.nVolume > 0);
    }

    void OnClickUseItem()
    {
        Show(false);
        // Cubes and mangos are tested by type first, as they open popups of their own. What is
        // neither of these nor a booster is used at once by a request.
        if (m_cItem.nType == CBaseItem.Cube) m_UIManager.GetUI<UIPopupMisteryBox>()!.Open(m_cItem.nSID);
        else if (m_cItem.nType == CBaseItem.Mango)
            m_UIManager.GetUI<UIPopupRorazEntry>()!.OpenEntry(m_cItem.strName);
        else if (IsBooster) m_UIManager.OpenPopup(EUIPage.UIPopupBuff); // which shows how long each booster lasts
        else m_NetManager.RequestItemUse(m_cItem.nKey, m_cItem.nSID);
    }

    void OnClickHatchEgg()
    {
        // Checked before the popup closes, so the player returns to the egg after the notice.
        if (m_DataManager.IsCheckInventoryFull(EItemCategory.Roraz, 0))
        {
            UIPopupInvenConfirm.Notice(TableManager.GetString(NoRoom));
            return;
        }
        Show(false);
        m_NetManager.RequestHatchEgg(m_cItem.nSID, m_cItem.nKey);
    }

    void OnClickSell()
    {
        Show(false);
        if (m_cItem.nVolume > 1) m_UIManager.GetUI<UIPopupItemSell>()!.SetData(m_cItem);
        else Sale.Offer([(m_cItem, 1)]);
    }
}
