using Engine;

namespace Game;

/// <summary>All decks at a glance, a row for each kind.</summary>
public class UIDeckViewAll : UIBase
{
    [Text] const int AskEmptyAll = 638;
    /// <summary>
    /// Seconds to wait before it scrolls: the rows know their heights only once they have been drawn.
    /// </summary>
    const float Laid = 0.05f;

    [Linked] ScrollView m_ScrollView = null!;

    bool m_IsScrollToAttackDeck;

    IEnumerable<DeckGroup> Groups => Node.GetAllInChildren<DeckGroup>(inactive: true);

    /// <summary>Has the page begin at the attack deck when it opens next.</summary>
    public void SetIsScrollToAttackDeck() => m_IsScrollToAttackDeck = true;

    public override void Show(bool show)
    {
        foreach (var group in Groups) group.ShowFirst();
        base.Show(show);
        if (!show) return;
        m_ScrollView.ResetPosition();
        if (m_IsScrollToAttackDeck) SetScrollPos(ERorazDeckType.Attack);
        else if (m_UIManager.m_vecPageScrollPoint.Y is > 0 and var place) ScrollTo(place);
        m_IsScrollToAttackDeck = false;
        m_UIManager.m_vecPageScrollPoint = default;
    }

    protected override EData Shows => EData.Decks | EData.Creatures | EData.Account;

    protected override void Refresh()
    {
        foreach (var group in Groups) group.UpdateDeck();
    }

    /// <summary>Scrolls to the attack deck, which is the last; for any other kind to the top.</summary>
    public void SetScrollPos(ERorazDeckType type) => ScrollTo(type == ERorazDeckType.Attack ? float.MaxValue : 0);

    void ScrollTo(float place) => CallAfter(Laid, () => m_ScrollView.SpringTo(place, 10));

    /// <summary>For a lesson to point at.</summary>
    public Node? GetSlotPos(ERorazDeckType type, int slot) => Groups.FirstOrDefault(group => group.Kind == type)?.GetSlot(slot);

    void OnClickClearDeckAll() => m_UIManager.Confirm(AskEmptyAll, () => m_NetManager.RequestInvenDeckClearAll(), ButtonWords.Empty);
}
