using Engine;

namespace Game;

/// <summary>Welcomes the player to a closed beta test (CBT) of the game.</summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIPopupCBTNotice : UIBase
{
    /// <summary>Shows the popup. Hiding destroys it, so that the next use creates it again.</summary>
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
