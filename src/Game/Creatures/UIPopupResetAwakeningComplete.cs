/*
 * Compares awakenings before and after a new roll, one row each; the old steps are passed in and
 * the new ones read from the monster, which must therefore be updated before SetData.
 */
using Engine;

namespace Game;

/// <summary>Shows the result of rolling awakenings again.</summary>
public class UIPopupResetAwakeningComplete : UIBase
{
    [Linked] Layout m_Grid = null!;

    public void SetData(List<AwakeningStep> listBefore, CRorazData current)
    {
        // If the monster has no step at that level, the old one stands on both sides.
        m_Grid.Fill(listBefore, (AwakeningScoreSlot row, AwakeningStep before) =>
            row.SetData(before, current.GetAwakeningStep(before.nLevel) ?? before));
        Show(true);
    }
}

/// <summary>One awakening before and after it was rolled again.</summary>
public class AwakeningScoreSlot : ListRow
{
    [Linked] Label m_txtLevelName = null!;
    [Linked] AwakeningLine m_Before = null!, m_After = null!;

    public void SetData(AwakeningStep before, AwakeningStep current)
    {
        // An equal score is not golden.
        SetStyle(golden: current.nScore > before.nScore);
        m_txtLevelName.Text = AwakeningLine.NameOf(before.nLevel);
        m_Before.Show(before);
        m_After.Show(current, before);
    }
}
