using Engine;

namespace Game;

/// <summary>Welcomes the player to a test of the game.</summary>
/// <remarks>No page of the game opens it.</remarks>
public class UIPopupCBTNotice : UIBase
{
    /// <summary>Ends the page, so that the next use makes it afresh.</summary>
    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) m_UIManager.RemoveUI(Number);
    }

    void OnClickComfirm()
    {
        GameManagerContainer.Instance.isCBTPopupOpened = true;
        Show(false);
    }
}
