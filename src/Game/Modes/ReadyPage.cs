using Engine;

namespace Game;

/// <summary>Base of most pages before a battle: the opponents, the player's decks, and the start button.</summary>
public abstract class ReadyPage : UIBase
{
    const float Small = 240, Large = 320;

    [Linked] Label title = null!;
    [Linked] Picture scenery = null!;
    [Linked] Layout rivals = null!;
    [Linked] protected DeckEditor decks = null!;
    [Linked] protected PriceButton start = null!;

    protected override EData Shows => EData.Account | EData.Creatures | EData.Decks;

    /// <param name="boss">The member of the team that is shown larger; null for none.</param>
    protected void ShowRivals(string strTitle, string strScenery, IEnumerable<CRorazData> team, CRorazData? boss = null)
    {
        title.Text = strTitle;
        scenery.Image = strScenery;
        rivals.Fill(team, (Standee figure, CRorazData roraz) =>
            figure.Show(roraz.m_strModelPath, roraz == boss ? Large : Small));
    }

    public Node? GetDeckSlotTransform(int index) => decks.GetSlot(index);

    public abstract void OnClickBattleStart();
}
