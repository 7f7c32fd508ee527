using Engine;

namespace Game;

/// <summary>
/// The decks of one kind on the page of all decks. Its tabs only turn the page: which deck fights is chosen before the
/// battle.
/// </summary>
public class DeckGroup : DeckView
{
    [Text] const int Power = 520, IsEmpty = 620;
    const float Pale = 0.3f;

    /// <summary>Which decks it shows; the page's template sets it.</summary>
    public ERorazDeckType Kind;

    [Linked] Label m_txtGroupName = null!;
    [Linked] Node m_BtnSkillOrder = null!;
    [Linked] Widget m_btnPrevious = null!, m_btnNext = null!;

    int Last => Data.GetDeckListCount(Kind) - 1;

    public void ShowFirst() => tabs.Chosen = 0;

    public void UpdateDeck()
    {
        m_txtGroupName.Text = DeckWords.Title(Kind);
        foreach (var (i, tab) in tabs.Node.Children.Index()) tab.SetActive(i <= Last);
        m_btnPrevious.Alpha = tabs.Chosen > 0 ? 1 : Pale;
        m_btnNext.Alpha = tabs.Chosen < Last ? 1 : Pale;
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
        if (index < 0 || index > Last) return;
        tabs.Chosen = index;
        UpdateDeck();
    }
}
