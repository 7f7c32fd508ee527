using Engine;

namespace Game;

/// <summary>Asks whether to take back the rank that was lost in defence. Without one, explains the rule.</summary>
public class UIPopupAbsReturnConfirm : UIBase
{
    [Text] const int AskReturn = 108027, Rule = 108065;

    [Linked] Label question = null!;

    protected override void Refresh()
    {
        int lost = m_DataManager.GetAccount().nLostAbsoluteRank;
        question.Text = CommonUtil.Format(lost == 0 ? Rule : AskReturn, lost);
    }

    void OnClickReturnRanking()
    {
        Show(false);
        m_NetManager.RequestAbsReturnRanking();
    }
}
