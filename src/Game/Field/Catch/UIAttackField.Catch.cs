using Engine;
using static Game.UIPopupFieldWarning;

namespace Game;

// The page's ways to the fight for a creature, and to the greetings of the field.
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

    /// <summary>The fight for a creature is over; the server says whether it stays.</summary>
    void OnRecvBattleResult(DeployVO data, string enemy_built_id, int add_rating) =>
        mFightField.EndWith(m_NetManager.requestCapture2(enemy_built_id, data, add_rating));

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
        warning.SetMessage(false, deck ? eWarningType.eDeck : eWarningType.eEnterPopup, curtain.PlayOpenAnim);
        warning.Show(true);
    }
}
