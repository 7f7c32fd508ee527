/*
 * Shows one card and lets the player step through its grades. InitData builds the list of existing
 * grades from the key of the best one, and Refresh draws the card at the current index. The grade
 * buttons only move that index and refresh.
 */
using Engine;

namespace Game;

/// <summary>Shows an option card, with buttons to switch between its grades.</summary>
public class UIPopupArchiveCard : UIBase
{
    [Text] const int Grade = 301;
    const int KeysPerGrade = 10000, Grades = 6;

    [Linked] Label m_txtTitle = null!, m_txtGrade = null!, m_txtDesc = null!;
    [Linked] Sprite m_sprCard = null!;
    [Linked] Stars m_GridGrade = null!;
    [Linked] UICustomButton m_BtnPrev = null!, m_BtnNext = null!;

    List<CBaseItem> m_listCards = [];
    int m_nGradeIndex;

    /// <param name="itemKey">The key of the card at its best grade.</param>
    public void InitData(int itemKey)
    {
        // Steps run from -5 to 0, so key 60001 gives 10001, 20001 and so on up to 60001. Keys
        // without an item are dropped; the order stays ascending, with the best grade last.
        m_listCards = [.. Enumerable.Range(1 - Grades, Grades).Select(step => itemKey + step * KeysPerGrade)
            .Where(static key => TableManager.GetItem(key) is not null).Select(key => m_DataManager.GetBaseItem(key)!)];
        m_nGradeIndex = m_listCards.Count - 1;
        Show(true);
    }

    protected override void Refresh()
    {
        // Covers an empty list, where the index is -1.
        if (m_listCards.ElementAtOrDefault(m_nGradeIndex) is not { } card) return;
        m_txtTitle.Text = card.strName;
        m_txtDesc.Text = card.strDesc;
        m_sprCard.Image = card.strIcon;
        m_txtGrade.Text = CommonUtil.Format(Grade, card.nGrade);
        m_GridGrade.Show(card.nGrade, card.nGrade);
        m_BtnPrev.SetEnable(m_nGradeIndex > 0);
        m_BtnNext.SetEnable(m_nGradeIndex < m_listCards.Count - 1);
    }

    void OnClickGrade(int step)
    {
        m_nGradeIndex = Math.Clamp(m_nGradeIndex + step, 0, m_listCards.Count - 1);
        Refresh();
    }
}
