/*
 * Displays another player's level, name, model and castle deck, all passed to Open by the caller;
 * a null slot is an empty place.
 */
using Engine;

namespace Game;

/// <summary>The castle deck of a player in the ranking.</summary>
public class UIPopupCroudDeckInfo : UIBase
{
    [Linked] Label m_txtNickname = null!;
    [Linked] Standee m_Player = null!;
    [Linked] CroudDeck m_GridDeck = null!;

    public void Open(CUserAccount account, IEnumerable<CRorazData?> slots)
    {
        Show(true);
        m_txtNickname.Text = $"{NumberFormat.Level(account.nLevel)} {account.strNickname}";
        m_Player.Show(CommonUtil.GetModel(account.ePlayerType));
        m_GridDeck.Show(slots);
    }
}
