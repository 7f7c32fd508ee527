/*
 * Remembers the category and sid of a stack, not the item, and looks it up again at each refresh
 * and at the sale. A change of the stepper runs Refresh, which updates the range and the total
 * price.
 */
using Engine;

namespace Game;

/// <summary>Sells a part of a stack. Stays open until the sale has succeeded.</summary>
public class UIPopupItemSell : UIBase
{
    [Linked] ItemTile m_Tile = null!;
    [Linked] Label m_txtName = null!, m_txtDesc = null!;
    [Linked] Stepper m_Count = null!;
    [Linked] Amount m_Total = null!;

    (EItemCategory Category, long Sid) m_Stack;

    CBaseItem? SoldItem => m_DataManager.GetInvenItem(m_Stack.Category, m_Stack.Sid);

    public void SetData(CBaseItem item)
    {
        m_Stack = (item.eCategory, item.nSID);
        m_txtName.Text = item.strName;
        m_txtDesc.Text = item.strDesc;
        m_Count.Show(1, 1, item.nVolume);
        Show(true);
    }

    protected override EData Shows => EData.Items;

    protected override void Refresh()
    {
        // The stack is gone, for example because all of it was sold, so there is nothing left to
        // show.
        if (SoldItem is not { } item)
        {
            Show(false);
            return;
        }
        m_Tile.SetData(item);
        // The upper limit is passed again because a sale shrinks the stack: after 3 of 10 are
        // sold, the range is 1 to 7.
        m_Count.Show(m_Count.Value, 1, item.nVolume);
        m_Total.Show(item.eCvtSellType.ToString(), $"+{Sale.Price(item, m_Count.Value):N0}");
    }

    void OnChangeCount(int _) => Refresh();

    void OnClickSell()
    {
        if (SoldItem is { } item) Sale.Offer([(item, m_Count.Value)]);
    }
}
