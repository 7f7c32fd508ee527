using Engine;

namespace Game;

/// <summary>
/// Lists the player's cards that fit a slot of a monster. Closing it leads back to the previous popup.
/// </summary>
public class UIPopupOptCardList : UIBase
{
    [Text(Count = CRorazData.CardSlots)] const int FirstTitle = 7130;

    [Linked] Label m_txtTitle = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    CardSlot m_Slot;
    /// <summary>True if closing leads back to the card in the slot, false if to the monster.</summary>
    bool m_bFromCard;

    public void SetInfo(CardSlot slot)
    {
        m_Slot = slot;
        m_bFromCard = slot.Card is not null;
        m_txtTitle.Text = TableManager.GetString(FirstTitle + slot.Index);
        m_UIManager.HideUI(EUIPage.UIPopupRorazEntry);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Items;

    protected override void Refresh() =>
        m_ScrollView.Fill(m_Slot.Candidates(),
            (OptionCardRow row, CBaseItem card) => row.Show(card, () => SelectOptCard(card.nKey)));

    public void SelectOptCard(int optKey)
    {
        if (m_Slot.Candidates().Find(card => card.nKey == optKey) is not { } chosen) return;
        m_bFromCard = false;
        m_UIManager.GetUI<UIPopupItemInfo>()!.ShowCardEquip(chosen, m_Slot);
    }

    /// <summary>Scrolls to a card and returns its row, for a lesson to point at.</summary>
    public Node? GetCardRow(int optKey) =>
        m_ScrollView.Reveal(m_Slot.Candidates().FindIndex(card => card.nKey == optKey));

    void OnClickFilter() => m_UIManager.GetUI<UIPopupOptCardSort>()!.OpenFilter(m_ScrollView.ResetPosition);

    public override void OnClickClose()
    {
        Show(false);
        if (m_bFromCard) m_Slot.Open(); else UIPopupRorazInfo.ShowAfterPopup();
    }

    public override void EscapeProc() => OnClickClose();
}

/// <summary>A row with one of the player's option cards and its effect.</summary>
public class OptionCardRow : Component
{
    [Linked] Sprite icon = null!;
    [Linked] Label title = null!, effect = null!, count = null!;
    [Linked] Stars stars = null!;

    Action onTap = null!;

    public void Show(CBaseItem card, Action onTap)
    {
        icon.Image = card.strIcon;
        title.Text = card.strName;
        effect.Text = card.strDesc;
        count.Text = NumberFormat.Times(card.nVolume);
        this.onTap = onTap;
        stars.Show(card.nGrade, 0);
    }

    void OnClick() => onTap();
}
