using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The collection book: every line of monsters, met or not, and every option card.</summary>
public class UIArchives : UIBase
{
    enum ECategory { RORAZ, CARD }

    const int BestGrade = 6;

    [Linked] Choice m_TabCategory = null!;
    [Linked] Choice[] m_TabFilter = [];
    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Label m_txtCount = null!;

    ECategory Category => (ECategory)m_TabCategory.Chosen;
    /// <summary>0 for all, else a class of monsters or a colour of cards.</summary>
    int Filter => m_TabFilter[(int)Category].Chosen;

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
        m_TabCategory.Mark((int)ECategory.RORAZ, m_DataManager.IsArchiveReward());
        if (Category == ECategory.RORAZ) UpdateRoraz();
        else UpdateOptCard();
    }

    void UpdateRoraz()
    {
        var groups = m_DataManager.GetArchiveList().FindAll(group => Filter == 0 || group.nClass == Filter);
        m_txtCount.Text = Numbers.Of(groups.Count(static group => group.IsMet), groups.Count);
        m_ScrollView.Cell = "RorazSlot";
        m_ScrollView.Fill(groups.OrderBy(static group => (!group.IsPending(), group.nKey)), (RorazSlot tile, CArchiveRoraz group) =>
        {
            tile.SetData(new CBaseRoraz(group.nKey),
                () => m_UIManager.GetUI<UIPopupArchiveRoraz>()!.SetRorazData(group));
            if (!group.IsMet) tile.SetUnmet();
            tile.SetLeader(group.IsFullyGrown);
            tile.ShowNewMark(group.IsPending());
        });
    }

    /// <summary>The best grade of each coloured card, then all special ones, then the best grade of those for one class.</summary>
    void UpdateOptCard()
    {
        var cards = table_item.Data._list.FindAll(static row => CommonUtil.GetItemCategory(row._item_type) == EItemCategory.Card);
        var best = cards.FindAll(static row => row._item_group == BestGrade);
        var coloured = best.Where(static row => row._item_type < (int)EItemSubType.SpecialCard);
        var special = cards
            .Where(static row => row._item_type == (int)EItemSubType.SpecialCard)
            .OrderBy(static row => (row._item_group, row._key));
        var ofClass = best.Where(static row => row._item_type > (int)EItemSubType.SpecialCard);
        m_txtCount.Text = "";
        m_ScrollView.Cell = "Kit/ItemTile";
        m_ScrollView.Fill(coloured.Concat(special).Concat(ofClass).Where(IsWanted), (ItemTile tile, table_item.Data.Values row) =>
            tile.SetData(m_DataManager.GetBaseItem(row._key)!, 1, () => m_UIManager.GetUI<UIPopupArchiveCard>()!.InitData(row._key)));
    }

    /// <summary>The last filter shows all that fits into the special slot.</summary>
    bool IsWanted(table_item.Data.Values card) =>
        Filter == 0 || Math.Min(card._item_type, (byte)EItemSubType.SpecialCard) == (int)EItemSubType.RedCard + Filter - 1;

    void OnClickTabCategory(int _) => OnClickFilter(m_TabFilter[(int)Category].Chosen = 0);

    void OnClickFilter(int _)
    {
        Refresh();
        m_ScrollView.ResetPosition();
    }
}
