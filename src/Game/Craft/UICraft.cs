using Engine;
using GalderEvent;

namespace Game;

/// <summary>The workshop, with all crafting slots that the player owns or can buy.</summary>
public class UICraft : UIBase
{
    [Text] const int AskCraft = 191, AskCraftFree = 107107, Craft = 133;

    [Linked] UIScrollViewReuse m_Grid = null!;
    [Linked] Amount m_Busy = null!;

    CUIEventCraftConfirm m_cOrder = new();

    List<CCraftSlotData> Slots => m_DataManager.GetCraftList();

    public override void Init()
    {
        base.Init();
        EventManager.Instance.AddListener<CUIEventCraftConfirm>(OnCallbackCraftConfirm);
    }

    public override void ExcuteDestroy()
    {
        if (EventManager.Existing is { } events) events.DelListener<CUIEventCraftConfirm>(OnCallbackCraftConfirm);
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (show && GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.Craft))
            UILobbyTutorial.OpenTutorial(ETutorialType.Craft);
    }

    protected override EData Shows => EData.Craft;

    protected override void Refresh()
    {
        int tileCount = Math.Max(Crafting.MaxSlots, Slots.Count);
        int busyCount = Slots.Count(static slot => slot.eState != ECraftState.Wait);
        m_Busy.Show("icon-craft", NumberFormat.OutOf(busyCount, Slots.Count));
        var next = Crafting.NextSlot(Slots.Count);
        // there are two columns: if the number is odd, one more tile shows the master
        m_Grid.Fill(Enumerable.Range(0, tileCount + tileCount % 2), (CraftSlot tile, int i) =>
        {
            if (i < Slots.Count) tile.Show(Slots[i], () => OnEventCraftButton(i));
            else if (i == tileCount) tile.ShowMaster();
            else if (i == Slots.Count && next is not null)
                tile.SetStateLocked(next, () => UIPopupCraftSlotBuy.Open(next));
            else tile.SetStateDisable();
        });
    }

    /// <summary>Handles a tap on a slot, which may no longer exist if the list was reloaded meanwhile.</summary>
    void OnEventCraftButton(int index)
    {
        if (m_DataManager.GetCraftSlot(index) is not { } slot) return;
        switch (slot.eState)
        {
            case ECraftState.Wait: m_UIManager.GetUI<UIPopupCraftItem>()!.Open(index); break;
            case ECraftState.Craft: m_UIManager.GetUI<UIPopupCraftItemImmediate>()!.Open(index); break;
            case ECraftState.Complete: m_NetManager.RequestCraftComplete(slot.nIndex); break;
        }
    }

    /// <summary>
    /// Returns the tile of the first free slot, or of the first blanket in another state, for a lesson to point at.
    /// </summary>
    public Node? GetCraftSlotButtonPos(ECraftState state)
    {
        int index = Slots.FindIndex(slot =>
            slot.eState == state && (state == ECraftState.Wait || slot.nItemID == CBaseItem.Blanket));
        return index >= 0 ? m_Grid.CellOf(index) : null;
    }

    void OnCallbackCraftConfirm(CUIEventCraftConfirm order)
    {
        if (m_DataManager.GetBaseItem(order.nItemID) is not { } item) return;
        m_cOrder = order;
        var confirm = m_UIManager.GetUI<UIPopupInvenConfirm>()!;
        confirm.SetFrame(confirm: true, _ => SendCraftStart(), index: 0);
        int question = order.nCostValue == 0 ? AskCraftFree : AskCraft;
        string goods = CommonUtil.GetGoodsString((EGoodsType)order.nType);
        confirm.SetConfirmMsg(CommonUtil.Format(question, goods, order.nCostValue, item.strName, order.nMakeVolume),
            TableManager.GetString(Craft));
    }

    /// <summary>Starts the job that the player was asked to confirm.</summary>
    public void SendCraftStart()
    {
        if (m_DataManager.GetCraftSlot(m_cOrder.nIndex) is { } slot)
            m_NetManager.RequestCraftStart(slot.nIndex, m_cOrder.nItemID, 1);
    }
}
