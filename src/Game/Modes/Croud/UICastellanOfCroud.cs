/*
 * Draws one castle owner, with name, model and deck, beside a list from which an earlier owner can
 * be picked. Refresh derives the whole page from the data manager's list and m_nSelectCastellan. A
 * tap on a row stores its index, then toggles the list, which refreshes the page.
 * m_cDisplayedOwner remembers whose model is loaded, so repeated refreshes neither reload it nor
 * send the deck request again.
 */
using Engine;

namespace Game;

/// <summary>The entrance page of the Croud Castle: its current owner with their deck, or an earlier one.</summary>
public class UICastellanOfCroud : UIBase
{
    [Text] const int Castellan = 647, NoOwner = 700;

    [Linked] Label m_txtTitle = null!, m_txtNickname = null!;
    [Linked] ModelView m_texModel = null!;
    [Linked] CroudDeck m_GridDeck = null!;
    [Linked] UIScrollViewReuse m_History = null!;
    [Linked] UICustomButton m_BtnHistory = null!;

    /// <summary>The index of the selected owner; null for the current one.</summary>
    int? m_nSelectCastellan;
    CCastellanCroud? m_cDisplayedOwner;

    public override void Show(bool show)
    {
        m_nSelectCastellan = null;
        // Must be forgotten together with the model cleared below; otherwise the next Refresh
        // would take the owner as already displayed and leave the model empty.
        m_cDisplayedOwner = null;
        m_History.Node.SetActive(false);
        m_History.ResetPosition();
        if (!show) m_texModel.Clear();
        base.Show(show);
        if (show) m_UIManager.ShowGuidePopup(EGuideType.Croud);
    }

    protected override EData Shows => EData.Modes;

    protected override void Refresh()
    {
        var owners = m_DataManager.GetCastellanList();
        // Without a selection the last entry counts as current: index 4 of 5 owners. An empty list
        // gives -1, and the lines below accept a null owner.
        int selected = m_nSelectCastellan ?? owners.Count - 1;
        var owner = m_DataManager.GetCastellan(selected);
        m_BtnHistory.Node.SetActive(owners.Count > 1);
        m_txtTitle.Text = CommonUtil.Format(owner is null ? NoOwner : Castellan, owner?.nSeason ?? 0);
        m_txtNickname.Text = owner is null ? "" : $"{NumberFormat.Level(owner.nLevel)} {owner.strNickname}";
        m_GridDeck.Node.SetActive(!m_History.Node.Active);
        // A missing owner or deck is drawn as ten empty slots.
        m_GridDeck.Show(owner?.cDeck ?? new CRorazData?[10]);
        // Numbering comes before reversing, so rows run from newest to oldest but keep their list
        // index: three owners give 2, 1, 0.
        m_History.Fill(owners.Index().Reverse(), (CastellanSlot row, (int Index, CCastellanCroud Owner) one) =>
            row.Show(one.Owner, one.Index == selected, () => Select(one.Index)));
        if (owner == m_cDisplayedOwner) return;
        m_cDisplayedOwner = owner;
        if (owner is null) m_texModel.Clear();
        else m_texModel.ShowCharacter((int)owner.ePlayerType, owner.strNickname);
        if (owner is { bRecvDeck: false }) // also after a new day has reloaded the list
            m_NetManager.RequestCroudFindCastellan(owner.nSID, owner.nSeason, selected);
    }

    /// <summary>
    /// The rows can only be tapped while the list is open, so the toggle closes it and brings the
    /// deck back.
    /// </summary>
    void Select(int index)
    {
        m_nSelectCastellan = index;
        OnClickHistory();
    }

    void OnClickHistory()
    {
        m_History.Node.SetActive(!m_History.Node.Active);
        Refresh();
    }

    void OnClickGoMainPage() => m_UIManager.ShowUIPage(EUIPage.UICroudMain, stack: true);
}

/// <summary>A row of the list of owners.</summary>
public class CastellanSlot : ListRow
{
    [Text] const int Number = 686;

    [Linked] Label m_txtTitle = null!, m_txtNickname = null!;
    [Linked] FaceTile m_Face = null!;

    Action m_OnCallback = null!;

    public void Show(CCastellanCroud owner, bool chosen, Action onTap)
    {
        m_txtTitle.Text = CommonUtil.Format(Number, owner.nSeason);
        m_txtNickname.Text = owner.strNickname;
        m_OnCallback = onTap;
        m_Face.Show(owner.ePlayerType);
        SetStyle(chosen);
    }

    void OnClickToggle() => m_OnCallback();
}
