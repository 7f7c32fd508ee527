using Engine;

namespace Game;

/// <summary>One bench of the workshop: free, at work, finished, for sale or still out of reach.</summary>
public class CraftSlot : Component
{
    /// <summary>In the order of <see cref="ECraftState"/>.</summary>
    [Linked] Node[] m_goStates = [];
    [Linked] Node m_goProduct = null!, m_goMaster = null!;
    [Linked] UICustomButton m_Button = null!;
    [Linked] Sprite m_texIcon = null!;
    [Linked] Label m_txtName = null!, m_txtValue = null!;
    [Linked] Countdown m_Timer = null!;
    [Linked] PriceButton m_btnPrice = null!;

    Action? tap;

    public void Show(CCraftSlotData slot, Action tap)
    {
        SetState(slot.eState, tap);
        if (DataManager.Instance.GetBaseItem(slot.nItemID) is not { } item) return;
        m_goProduct.SetActive(true);
        m_texIcon.Image = item.strIcon;
        m_txtName.Text = item.strName;
        m_txtValue.Text = Numbers.Times(slot.nVolume);
        m_Timer.Show(slot.GetRemainTime());
    }

    public void SetStateLocked(QZO.TBL.table_inven_extend.Data.Values step, Action tap)
    {
        SetState(ECraftState.Locked, tap);
        UIPopupCraftSlotBuy.ShowPrice(m_btnPrice, step);
    }

    /// <summary>Others have to be bought before it.</summary>
    public void SetStateDisable() => SetState(ECraftState.Disabled, null);

    /// <summary>The master of the workshop stands where no bench does.</summary>
    public void ShowMaster() => SetState(null, null);

    void SetState(ECraftState? state, Action? tap)
    {
        foreach (var (i, look) in m_goStates.Index()) look.SetActive((ECraftState)i == state);
        m_goMaster.SetActive(state is null);
        m_goProduct.SetActive(false);
        this.tap = tap;
        m_Button.Touch = tap is not null;
    }

    void OnButtonPress() => tap?.Invoke();
}
