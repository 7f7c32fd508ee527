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

    void StartFightField() => mFightField.StartFightField();

    void ShowWarning(bool deck)
    {
        var curtain = Field.ShowDim(true, UIPopupDim.StartType.TO_OPEN)!;
        var warning = m_UIManager.GetUI<UIPopupFieldWarning>()!;
        warning.SetMessage(false, deck ? eWarningType.eDeck : eWarningType.eEnterPopup, curtain.PlayOpenAnim);
        warning.Show(true);
    }
}
