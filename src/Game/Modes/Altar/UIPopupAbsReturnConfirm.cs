namespace Game;

/// <summary>Asks before the player goes back to the place that the last lost defence has cost.</summary>
public class UIPopupAbsReturnConfirm : UIBase
{
    void OnClickReturnRanking()
    {
        Show(false);
        m_NetManager.RequestAbsReturnRanking();
    }
}
