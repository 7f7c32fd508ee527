using Engine;

namespace Game;

/// <summary>Something to say about an area and its owner.</summary>
public class UIPopupBrakkaNotice : TerritoryPopup
{
    [Linked] Label m_txtAreaName = null!, m_txtOwnerName = null!, m_txtMessage = null!;

    public void SetName(string strArea, string strOwner) => (m_txtAreaName.Text, m_txtOwnerName.Text) = (strArea, strOwner);
    public void SetMsg(string strMessage) => m_txtMessage.Text = strMessage;
}
