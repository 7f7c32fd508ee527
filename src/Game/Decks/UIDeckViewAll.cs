using Engine;

namespace Game;

/// <summary>The page of all decks, with a row for each kind.</summary>
public class UIDeckViewAll : UIBase
{
    [Text] const int AskEmptyAll = 638;
    /// <summary>Seconds to wait before scrolling, as the rows only get their heights when drawn.</summary>
    const float LayoutDelay = 0.05f;

    [Linked] ScrollView m_ScrollView = null!;

    bool m_IsScrollToAttackDeck;

    IEnumerable<DeckGroup> Groups => Node.GetAllInChildren<DeckGroup>(inactive: true);

    /// <summary>Makes the page scroll to the field deck when it is opened next.</summary>
    public void SetIsScrollToAttackDeck() => m_IsScrollToAttackDeck = true;

    public override void Show(bool show)
    {
        foreach (var group in Groups) group.ShowFirst();
        base.Show(show);
        if (!show) return;
        m_ScrollView.ResetPosition();
        if (m_IsScrollToAttackDeck) SetScrollPos(ERorazDeckType.Attack);
        else if (m_UIManager.m_vecPageScrollPoint.Y is > 0 and var offset) ScrollTo(offset);
        m_IsScrollToAttackDeck = false;
        m_UIManager.m_vecPageScrollPoint = default;
    }

    protected override EData Shows => EData.Decks | EData.Creatures | EData.Account;

    protected override void Refresh()
    {
        foreach (var group in Groups) group.UpdateDeck();
    }

    /// <summary>Scrolls to the field deck, which is the last; for any other kind to the top.</summary>
    public void SetScrollPos(ERorazDeckType type) => ScrollTo(type == ERorazDeckType.Attack ? float.MaxValue : 0);

    void ScrollTo(float offset) => CallAfter(LayoutDelay, () => m_ScrollView.SpringTo(offset, strength: 10));

    /// <summary>Returns the tile of a slot, for a lesson to point at.</summary>
    public Node? GetSlotPos(ERorazDeckType type, int slot) =>
        Groups.FirstOrDefault(group => group.Kind == type)?.GetSlot(slot);

    void OnClickClearDeckAll() =>
        m_UIManager.Confirm(AskEmptyAll, () => m_NetManager.RequestInvenDeckClearAll(), ButtonWords.Empty);
}
