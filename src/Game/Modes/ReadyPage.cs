using Engine;

namespace Game;

/// <summary>The last page before a battle, in every mode: who waits there, the player's decks, and the button that sets out.</summary>
public abstract class ReadyPage : UIBase
{
    const float Small = 240, Large = 320;

    [Linked] Label title = null!;
    [Linked] Picture scenery = null!;
    [Linked] Layout rivals = null!;
    [Linked] protected DeckEditor decks = null!;
    [Linked] protected PriceButton start = null!;

    protected override EData Shows => EData.Account | EData.Creatures | EData.Decks;

    /// <param name="boss">Is one of them, and stands larger.</param>
    protected void ShowRivals(string strTitle, string strScenery, IEnumerable<CRorazData> team, CRorazData? boss = null)
    {
        title.Text = strTitle;
        scenery.Image = strScenery;
        rivals.Fill(team, (Standee figure, CRorazData roraz) => figure.Show(roraz.m_strModelPath, roraz == boss ? Large : Small));
    }

    public Node? GetDeckSlotTransform(int index) => decks.GetSlot(index);

    public abstract void OnClickBattleStart();
}
