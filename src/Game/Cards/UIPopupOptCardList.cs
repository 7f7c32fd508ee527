using Engine;

namespace Game;

/// <summary>The held cards that fit one slot of a monster. Closing it leads back the way the player came.</summary>
public class UIPopupOptCardList : UIBase
{
    [Text(Count = CRorazData.CardSlots)] const int FirstTitle = 7130;

    [Linked] Label m_txtTitle = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    CardPlace m_Place;
    bool m_bFromCard;

    public void SetInfo(CardPlace place)
    {
        m_Place = place;
        m_bFromCard = place.Card is not null;
        m_txtTitle.Text = TableManager.GetString(FirstTitle + place.Slot);
        m_UIManager.HideUI(EUIPage.UIPopupRorazEntry);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Items;

    protected override void Refresh() =>
        m_ScrollView.Fill(m_Place.Candidates(), (OptionCardRow row, CBaseItem card) => row.Show(card, () => SelectOptCard(card.nKey)));

    public void SelectOptCard(int optKey)
    {
        if (m_Place.Candidates().Find(card => card.nKey == optKey) is not { } chosen) return;
        m_bFromCard = false;
        m_UIManager.GetUI<UIPopupItemInfo>()!.ShowCardEquip(chosen, m_Place);
    }

    /// <summary>For a lesson: the row of a card, brought into view.</summary>
    public Node? GetCardRow(int optKey) => m_ScrollView.Reveal(m_Place.Candidates().FindIndex(card => card.nKey == optKey));

    void OnClickFilter() => m_UIManager.GetUI<UIPopupOptCardSort>()!.OpenFilter(m_ScrollView.ResetPosition);

    public override void OnClickClose()
    {
        Show(false);
        if (m_bFromCard) m_Place.Open(); else UIPopupRorazInfo.ComeBack();
    }

    public override void EscapeProc() => OnClickClose();
}

/// <summary>A held card with what it does.</summary>
public class OptionCardRow : Component
{
    [Linked] Sprite icon = null!;
    [Linked] Label title = null!, effect = null!, count = null!;
    [Linked] Stars stars = null!;

    Action tap = null!;

    public void Show(CBaseItem card, Action tap)
    {
        icon.Image = card.strIcon;
        title.Text = card.strName;
        effect.Text = card.strDesc;
        count.Text = Numbers.Times(card.nVolume);
        this.tap = tap;
        stars.Show(card.nGrade, 0);
    }

    void OnClick() => tap();
}
