using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The collection book: all kinds of monsters and option cards, owned or not, and achievements.</summary>
public class UIArchives : UIBase
{
    enum ECategory { RORAZ, CARD, ACHIEVEMENTS }

    const int BestCardGrade = 6;

    [Linked] Choice m_TabCategory = null!;
    [Linked] Choice[] m_TabFilter = [];
    [Linked] UIScrollViewReuse m_ScrollView = null!, m_Achievements = null!;
    [Linked] Node m_goAchievementTab = null!;
    [Linked] Label m_txtCount = null!;

    ECategory Category => (ECategory)m_TabCategory.Chosen;
    /// <summary>0 for all; otherwise a class of monsters or a colour of cards.</summary>
    int Filter => m_TabFilter[(int)Category].Chosen;
    UIScrollViewReuse List => Category == ECategory.ACHIEVEMENTS ? m_Achievements : m_ScrollView;

    public override void Show(bool show)
    {
        m_TabCategory.Chosen = (int)ECategory.RORAZ;
        base.Show(show);
        if (show) OnClickTabCategory(0);
    }

    protected override EData Shows => EData.Book;

    protected override void Refresh()
    {
        foreach (var (i, filters) in m_TabFilter.Index()) filters.Node.SetActive(i == (int)Category);
        m_TabCategory.Mark((int)ECategory.RORAZ, m_DataManager.IsRorazReward());
        m_TabCategory.Mark((int)ECategory.ACHIEVEMENTS, m_DataManager.IsAchievementReward());
        m_goAchievementTab.SetActive(m_DataManager.GetAchievementList().Count > 0);
        m_ScrollView.Node.SetActive(List == m_ScrollView);
        m_Achievements.Node.SetActive(List == m_Achievements);
        if (Category == ECategory.RORAZ) UpdateRoraz();
        else if (Category == ECategory.CARD) UpdateOptCard();
        else UpdateAchievements();
    }

    void UpdateRoraz()
    {
        var kinds = m_DataManager.GetArchiveList().FindAll(kind => Filter == 0 || kind.nClass == Filter);
        m_txtCount.Text = NumberFormat.OutOf(kinds.Count(static kind => kind.IsMet), kinds.Count);
        m_ScrollView.Cell = "RorazSlot";
        var pendingFirst = kinds.OrderBy(static kind => (!kind.CanCollect(), kind.nKey));
        m_ScrollView.Fill(pendingFirst, (RorazSlot tile, CArchiveRoraz kind) =>
        {
            tile.SetData(new CBaseRoraz(kind.nKey),
                () => m_UIManager.GetUI<UIPopupArchiveRoraz>()!.SetRorazData(kind));
            tile.SetDim(!kind.IsMet);
            // the leader's crown marks a fully grown kind here; the new mark uses the same corner
            tile.SetLeader(kind.IsFullyGrown && !kind.CanCollect());
            tile.ShowNewMark(kind.CanCollect());
        });
    }

    /// <summary>Shows coloured and class cards at their best grade, with all special cards in between.</summary>
    void UpdateOptCard()
    {
        var cards = table_item.Data._list.FindAll(static row =>
            CommonUtil.GetItemCategory(row._item_type) == EItemCategory.Card);
        var best = cards.FindAll(static row => row._item_group == BestCardGrade);
        var colouredCards = best.Where(static row => row._item_type < (int)EItemSubType.SpecialCard);
        var specialCards = cards
            .Where(static row => row._item_type == (int)EItemSubType.SpecialCard)
            .OrderBy(static row => (row._item_group, row._key));
        var classCards = best.Where(static row => row._item_type > (int)EItemSubType.SpecialCard);
        m_txtCount.Text = "";
        m_ScrollView.Cell = "Kit/ItemTile";
        var cardsToShow = colouredCards.Concat(specialCards).Concat(classCards).Where(MatchesFilter);
        m_ScrollView.Fill(cardsToShow, (ItemTile tile, table_item.Data.Values row) =>
            tile.SetData(m_DataManager.GetBaseItem(row._key)!, 1,
                () => m_UIManager.GetUI<UIPopupArchiveCard>()!.InitData(row._key)));
    }

    /// <summary>True if a card passes the filter. The last filter shows all cards for the special slot.</summary>
    bool MatchesFilter(table_item.Data.Values card)
    {
        int type = Math.Min(card._item_type, (byte)EItemSubType.SpecialCard); // cards for a class count as special
        return Filter == 0 || type == (int)EItemSubType.RedCard + Filter - 1;
    }

    /// <summary>
    /// Shows the first step of each chain whose reward was not received yet; of a finished chain, the last step.
    /// Finished chains come last.
    /// </summary>
    void UpdateAchievements()
    {
        var steps = m_DataManager.GetAchievementList();
        var next = steps
            .GroupBy(static step => step.nType)
            .Select(static chain => chain.FirstOrDefault(static step => step.bRewardAble) ?? chain.Last())
            .OrderBy(static step => (!step.bRewardAble, step.bComplete, step.nKey));
        m_txtCount.Text = NumberFormat.OutOf(steps.Count(static step => step.bComplete), steps.Count);
        m_Achievements.Fill(next, static (AchievementSlot row, CAchievement step) => row.SetData(step));
    }

    void OnClickTabCategory(int _)
    {
        foreach (var filters in m_TabFilter) filters.Chosen = 0;
        OnClickFilter(0);
    }

    void OnClickFilter(int _)
    {
        Refresh();
        List.ResetPosition();
    }
}
