using Engine;

namespace Game;

/// <summary>Asks before the player goes back to the place that the last lost defence has cost.</summary>
public class UIPopupAbsReturnConfirm : UIBase
{
    [Text] const int AskReturn = 108027;

    [Linked] Label question = null!;

    protected override void Refresh() => question.Text = CommonUtil.Format(AskReturn, m_DataManager.GetAccount().nLostAbsoluteRank);

    void OnClickReturnRanking()
    {
        Show(false);
        m_NetManager.RequestAbsReturnRanking();
    }
}
