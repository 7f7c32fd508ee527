using Engine;

namespace Game;

/// <summary>
/// Rivals at the pond to choose from. The server draws the next one by itself, so the list stays empty.
/// </summary>
/// <remarks>No page of the game opens it.</remarks>
public class UIPopupPondMatchList : UIBase
{
    [Linked] UIScrollViewReuse m_Grid = null!;

    /// <param name="eDeckType">Of the decks that would fight.</param>
    public void Open(ERorazDeckType eDeckType)
    {
        Show(true);
        m_Grid.Fill<RankDailySlot, CUserAccount>([], static (_, _) => { });
    }

    /// <param name="nIndex">Of the chosen rival.</param>
    public void OnCallbackSelect(int nIndex) => Show(false);
}
