using Engine;

namespace Game;

/// <summary>The ten of a player in the castle's ranking.</summary>
public class UIPopupCroudDeckInfo : UIBase
{
    [Linked] Label m_txtNickname = null!;
    [Linked] Standee m_Player = null!;
    [Linked] CroudDeck m_GridDeck = null!;

    public void Open(CUserAccount account, IEnumerable<CRorazData?> slots)
    {
        Show(true);
        m_txtNickname.Text = $"{Numbers.Level(account.nLevel)} {account.strNickname}";
        m_Player.Show(CommonUtil.GetModel(account.ePlayerType));
        m_GridDeck.Show(slots);
    }
}
