using Engine;

namespace Game;

/// <summary>A list of opponents for the Moon Pond. It is always empty: the server chooses the opponent.</summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIPopupPondMatchList : UIBase
{
    [Linked] UIScrollViewReuse m_Grid = null!;

    /// <param name="eDeckType">The type of the decks that would fight.</param>
    public void Open(ERorazDeckType eDeckType)
    {
        Show(true);
        m_Grid.Fill<RankDailySlot, CUserAccount>([], static (_, _) => { });
    }

    /// <param name="nIndex">The index of the chosen opponent.</param>
    public void OnCallbackSelect(int nIndex) => Show(false);
}
