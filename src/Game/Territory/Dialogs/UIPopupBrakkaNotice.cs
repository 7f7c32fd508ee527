using Engine;

namespace Game;

/// <summary>Something to say about an area and its owner.</summary>
/// <remarks>No page of the game opens it.</remarks>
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
