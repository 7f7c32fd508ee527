using Engine;

namespace Game;

/// <summary>
/// The decks of one kind on the page of all decks. The tabs only switch between them; the deck that will fight is
/// selected before the battle.
/// </summary>
public class DeckGroup : DeckView
{
    [Text] const int Power = 520, IsEmpty = 620;
    const float DisabledAlpha = 0.3f;

    /// <summary>The kind of decks to show. Set by the page's template.</summary>
    public ERorazDeckType Kind;

    [Linked] Label m_txtGroupName = null!;
    [Linked] Node m_BtnSkillOrder = null!;
    [Linked] Widget m_btnPrevious = null!, m_btnNext = null!;

    int LastIndex => Data.GetDeckListCount(Kind) - 1;

    public void ShowFirst() => tabs.Chosen = 0;

    public void UpdateDeck()
    {
        m_txtGroupName.Text = DeckTexts.Title(Kind);
        foreach (var (i, tab) in tabs.Node.Children.Index()) tab.SetActive(i <= LastIndex);
        m_btnPrevious.Alpha = tabs.Chosen > 0 ? 1 : DisabledAlpha;
        m_btnNext.Alpha = tabs.Chosen < LastIndex ? 1 : DisabledAlpha;
        m_BtnSkillOrder.SetActive(Kind != ERorazDeckType.Attack);
        if (Data.GetDeck(Kind, tabs.Chosen) is not { } deck) return;
        Show(deck);
        if (Kind == ERorazDeckType.Attack)
            leaderEffect.Text = CommonUtil.Format(Power, deck.Members.Sum(static roraz => roraz.m_nCombatPoint));
        else if (deck.IsEmpty()) leaderEffect.Text = TableManager.GetString(IsEmpty);
    }

    void OnClickGroupTab(int _) => UpdateDeck();

    /// <param name="direction">0 for the previous deck, 1 for the next one.</param>
    void OnClickMoveDeck(int direction)
    {
        int index = tabs.Chosen + (direction == 0 ? -1 : 1);
        if (index < 0 || index > LastIndex) return;
        tabs.Chosen = index;
        UpdateDeck();
    }
}
