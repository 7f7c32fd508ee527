using Engine;

namespace Game;

/// <summary>The gate of the castle: its master and the ten with whom he became it, or one of the masters before.</summary>
public class UICastellanOfCroud : UIBase
{
    [Text] const int Castellan = 647, Nobody = 700;

    [Linked] Label m_txtTitle = null!, m_txtNickname = null!;
    [Linked] ModelView m_texModel = null!;
    [Linked] CroudDeck m_GridDeck = null!;
    [Linked] UIScrollViewReuse m_History = null!;
    [Linked] UICustomButton m_BtnHistory = null!;

    /// <summary>One of the masters before. Otherwise the page shows whoever is master now.</summary>
    int? m_nSelectCastellan;
    CCastellanCroud? m_cModelOf;

    public override void Show(bool show)
    {
        m_nSelectCastellan = null;
        m_cModelOf = null;
        m_History.Node.SetActive(false);
        if (!show) m_texModel.Clear();
        base.Show(show);
        if (show) m_UIManager.ShowGuidePopup(EGuideType.Croud);
    }

    protected override EData Shows => EData.Modes;

    protected override void Refresh()
    {
        var masters = m_DataManager.GetCastellanList();
        int selected = m_nSelectCastellan ?? masters.Count - 1;
        var master = m_DataManager.GetCastellan(selected);
        m_BtnHistory.Node.SetActive(masters.Count > 1);
        m_txtTitle.Text = CommonUtil.Format(master is null ? Nobody : Castellan, master?.nSeason ?? 0);
        m_txtNickname.Text = master is null ? "" : $"{Numbers.Level(master.nLevel)} {master.strNickname}";
        m_GridDeck.Node.SetActive(!m_History.Node.Active);
        m_GridDeck.Show(master?.cDeck ?? new CRorazData?[10]);
        m_History.Fill(masters.Index().Reverse(), (CastellanSlot row, (int Index, CCastellanCroud Master) one) =>
            row.Show(one.Master, one.Index == selected, () => Select(one.Index)));
        if (master == m_cModelOf) return;
        m_cModelOf = master;
        if (master is null) m_texModel.Clear();
        else m_texModel.ShowCharacter((int)master.ePlayerType, master.strNickname);
        if (master is { bRecvDeck: false }) // also when a new day has listed them anew
            m_NetManager.RequestCroudFindCastellan(master.nSID, master.nSeason, selected);
    }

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

    void OnClickGoMainPage() => m_UIManager.ShowUIPage(EUIPage.UICroudMain, true);
}

/// <summary>The master of one season.</summary>
public class CastellanSlot : ListRow
{
    [Text] const int Number = 686;

    [Linked] Label m_txtTitle = null!, m_txtNickname = null!;
    [Linked] FaceTile m_Face = null!;

    Action m_OnCallback = null!;

    public void Show(CCastellanCroud master, bool chosen, Action choose)
    {
        m_txtTitle.Text = CommonUtil.Format(Number, master.nSeason);
        m_txtNickname.Text = master.strNickname;
        m_OnCallback = choose;
        m_Face.Show(master.ePlayerType);
        SetLook(chosen);
    }

    void OnClickToggle() => m_OnCallback();
}
