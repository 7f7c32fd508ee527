using Engine;

namespace Game;

/// <summary>Welcomes the player to a test of the game.</summary>
/// <remarks>Nothing in the game leads here yet.</remarks>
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
