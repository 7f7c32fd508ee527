using Engine;

namespace Game;

/// <summary>A message about an area and its owner.</summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIPopupBrakkaNotice : TerritoryPopup
{
    [Linked] Label m_txtAreaName = null!, m_txtOwnerName = null!, m_txtMessage = null!;

    public void SetName(string area, string owner)
    {
        m_txtAreaName.Text = area;
        m_txtOwnerName.Text = owner;
    }
    public void SetMsg(string message) => m_txtMessage.Text = message;
}
