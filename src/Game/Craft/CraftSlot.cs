using Engine;

namespace Game;

/// <summary>The tile of a crafting slot: free, busy, done, for sale, or not for sale yet.</summary>
public class CraftSlot : Component
{
    /// <summary>One node for each state, in the order of <see cref="ECraftState"/>.</summary>
    [Linked] Node[] m_goStates = [];
    [Linked] Node m_goProduct = null!, m_goMaster = null!;
    [Linked] UICustomButton m_Button = null!;
    [Linked] Sprite m_texIcon = null!;
    [Linked] Label m_txtName = null!, m_txtValue = null!;
    [Linked] Countdown m_Timer = null!;
    [Linked] PriceButton m_btnPrice = null!;

    Action? onTap;

    public void Show(CCraftSlotData slot, Action onTap)
    {
        SetState(slot.eState, onTap);
        if (DataManager.Instance.GetBaseItem(slot.nItemID) is not { } item) return;
        m_goProduct.SetActive(true);
        m_texIcon.Image = item.strIcon;
        m_txtName.Text = item.strName;
        m_txtValue.Text = NumberFormat.Times(slot.nVolume);
        m_Timer.Show(slot.GetRemainTime());
    }

    public void SetStateLocked(QZO.TBL.table_inven_extend.Data.Values step, Action onTap)
    {
        SetState(ECraftState.Locked, onTap);
        UIPopupCraftSlotBuy.ShowPrice(m_btnPrice, step);
    }

    /// <summary>Shows a slot that is not for sale until the ones before it have been bought.</summary>
    public void SetStateDisable() => SetState(ECraftState.Disabled, null);

    /// <summary>Shows the master of the workshop, who fills a tile without a slot.</summary>
    public void ShowMaster() => SetState(null, null);

    void SetState(ECraftState? state, Action? onTap)
    {
        foreach (var (i, node) in m_goStates.Index()) node.SetActive((ECraftState)i == state);
        m_goMaster.SetActive(state is null);
        m_goProduct.SetActive(false);
        this.onTap = onTap;
        m_Button.Touch = onTap is not null;
    }

    void OnButtonPress() => onTap?.Invoke();
}
