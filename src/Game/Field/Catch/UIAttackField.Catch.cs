using Engine;
using static Game.UIPopupFieldWarning;

namespace Game;

// The page's part in the fight for a creature, and the warning when the field opens.
public partial class UIAttackField
{
    public FightField mFightField => field ??= FightField.Create(Stage.Find("FieldObj"));

    public void UpdateFightField()
    {
        mFightField.InitUserRoraz(OnRecvBattleResult);
        mFightField.Closed = EndBattleCatch;
    }

    void StartBattleCatch()
    {
        Field.AddPopupOpen();
        ShowHud(false);
        ShowLabels(false);
        mFightField.StartFightField();
    }

    /// <summary>Reports the end of a fight for a creature. The server decides whether it is caught.</summary>
    void OnRecvBattleResult(DeployVO data, string enemy_built_id, int add_rating) =>
        mFightField.CloseIfFailed(m_NetManager.requestCapture2(enemy_built_id, data, add_rating));

    void EndBattleCatch()
    {
        Field.RemovePopup();
        ShowHud(true);
        ShowLabels(true);
    }

    void ShowWarning(bool deck)
    {
        var curtain = Field.ShowDim(true, UIPopupDim.StartType.TO_OPEN)!;
        var warning = m_UIManager.GetUI<UIPopupFieldWarning>()!;
        warning.SetMessage(isAutoClose: false, deck ? eWarningType.eDeck : eWarningType.eEnterPopup,
            curtain.PlayOpenAnim);
        warning.Show(true);
    }
}
