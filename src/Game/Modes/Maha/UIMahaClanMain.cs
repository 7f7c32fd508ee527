/*
 * A page with two views, chosen by m_nClanSID: the list of fortresses, or the details of one.
 * Showing the page returns it to the list and requests the clans; the reply replaces them in
 * DataManager, which announces EData.Modes, the data this page declares in Shows. A tap on a
 * fortress goes through Enter, which refuses a closed one, offers to open a locked one, or selects
 * it. A tap on a difficulty stores the stage in the account and opens the ready page.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Lists the fortresses that are open now. For a selected one, shows its rules and difficulties.</summary>
public class UIMahaClanMain : UIBase
{
    [Text] const int Title = 108030, AskOpen = 645, Open = 8736;
    /// <summary>
    /// Paired with m_Masks by position, so the order here must follow that of the widgets. Zip
    /// stops at the shorter of the two.
    /// </summary>
    [KeyOf<table_item>] static readonly int[] masks = [9300001, 9200001, 9100001];

    [Linked] Label m_txtTitle = null!, m_txtDesc = null!, m_txtTerms = null!;
    [Linked] Amount[] m_Masks = [];
    [Linked] Picture m_Scenery = null!;
    [Linked] Layout m_Bosses = null!;
    [Linked] UIScrollViewReuse m_Clans = null!, m_Difficulties = null!;
    [Linked] Node m_goDetail = null!;

    /// <summary>The clan whose fortress is selected; 0 while the list is shown.</summary>
    long m_nClanSID;

    public override void Show(bool show)
    {
        // Reset on opening and on closing alike, so the page does not come back with the fortress
        // selected last time.
        m_nClanSID = 0;
        base.Show(show);
        if (!show) return;
        m_UIManager.ShowGuidePopup(EGuideType.MahaClan);
        OnScheduleChanged();
    }

    /// <summary>
    /// Modes covers the clans, Items the masks counted at the top.
    /// </summary>
    protected override EData Shows => EData.Modes | EData.Items;

    protected override void Refresh()
    {
        foreach (var (amount, key) in m_Masks.Zip(masks))
            amount.Show(m_DataManager.GetBaseItem(key)?.strIcon ?? "",
                $"{m_DataManager.GetInvenItemVolume(EItemCategory.Item, key):N0}");
        // Looked up by sid each time, because InitMahaClanList replaces the CMahaClan objects and
        // a kept reference would go stale. A clan that the new list lacks gives null, which brings
        // up the list.
        var selected = m_nClanSID == 0 ? null : m_DataManager.GetMahaClan(m_nClanSID);
        m_goDetail.SetActive(selected is not null);
        m_Clans.Node.SetActive(selected is null);
        if (selected is null) OpenList();
        else ViewDifficulty(selected);
    }

    /// <summary>Returns the stages of a fortress, the easiest first.</summary>
    public static List<CStageData> StagesOf(CMahaClan clan) =>
    [
        .. from eDifficulty in (EDifficulty[])[EDifficulty.Easy, EDifficulty.Normal, EDifficulty.High, EDifficulty.Special]
           let stage = new CStageData()
           where stage.InitMahaClan(clan.m_nTableKey, eDifficulty, clan.Title)
           select stage,
    ];

    void OpenList()
    {
        // a clan that the tables do not contain has no sid
        var clans = m_DataManager.GetMahaClanList()
            .FindAll(static clan => clan is { m_nSID: not 0, IsScheduledNow: true });
        m_Clans.Fill(clans, (MahaClanMainSlot row, CMahaClan clan) => row.SetData(clan, Enter));
        // One boss for each clan, from its easiest stage; a clan without stages adds none.
        ShowHeader(TableManager.GetString(Title), "rawtextures/Kiln_Bg",
            clans.SelectMany(static clan => StagesOf(clan).Take(1)).Select(static stage => stage.Boss));
    }

    void ViewDifficulty(CMahaClan clan)
    {
        var row = table_mahatribe.Data.GetItem(clan.m_nTableKey)!;
        var stages = StagesOf(clan);
        // The scenery is that of the easiest stage, but the figures are the last wave of the
        // hardest. Without stages a default background is shown and no figures.
        ShowHeader(clan.Title, stages.FirstOrDefault()?.Scenery ?? "rawtextures/Kiln_Bg",
            stages.LastOrDefault()?.LastWave ?? []);
        m_txtDesc.Text = TableManager.GetString(row._desc_key_2);
        m_txtTerms.Text = EntryLimit.DescribeRules(row);
        // Hides the box around the text as well, so that no empty frame is left when there are no
        // rules.
        m_txtTerms.Node.Parent!.SetActive(m_txtTerms.Text != "");
        m_Difficulties.Fill(stages,
            (MahaClanDifficultySlot slot, CStageData stage) => slot.SetData(stage, row, OpenReadyPage));
    }

    void ShowHeader(string title, string scenery, IEnumerable<CRorazData?> figures)
    {
        m_txtTitle.Text = title;
        m_Scenery.Image = scenery;
        // Missing figures are dropped before four are taken, so they use up no place: of five with
        // the first missing, the other four are shown.
        m_Bosses.Fill(figures.OfType<CRorazData>().Take(4),
            static (Standee figure, CRorazData roraz) => figure.Show(roraz.m_strModelPath));
    }

    /// <summary>
    /// The schedule is checked before the lock, so the player is not asked to pay for a fortress
    /// that cannot be entered. Selecting one changes only this page and no shared data, hence the
    /// direct call of Refresh.
    /// </summary>
    void Enter(CMahaClan clan)
    {
        if (IsClosed(clan)) return;
        if (!clan.m_bOpen) AskToOpen(clan);
        else
        {
            m_nClanSID = clan.m_nSID;
            Refresh();
        }
    }

    /// <summary>Returns true if the fortress cannot be entered now, and tells the player why.</summary>
    bool IsClosed(CMahaClan clan)
    {
        // ClosedReason is the number of a text, with 0 for a fortress that can be entered.
        if (clan.ClosedReason != 0) m_UIManager.Notice(TableManager.GetString(clan.ClosedReason));
        return clan.ClosedReason != 0;
    }

    void AskToOpen(CMahaClan clan)
    {
        var goods = clan.GetOpenGoods();
        var popup = m_UIManager.GetUI<UIPopupConfirm>()!;
        popup.Show(true);
        popup.SetTitle(clan.Title);
        popup.SetSpriteIcon(goods.ToString());
        string question = CommonUtil.Format(AskOpen, CommonUtil.GetGoodsString(goods), clan.m_nOpenFee);
        popup.SetMessage($"{question}\n\n{EntryLimit.DescribeRules(table_mahatribe.Data.GetItem(clan.m_nTableKey)!)}");
        popup.SetConfirmName(TableManager.GetString(Open));
        // Runs on confirmation, perhaps long after the popup was opened. The clan is therefore
        // looked up again by sid; if the list no longer has it, the captured object is judged
        // instead.
        popup.SetCallbackFunc(0, _ =>
        {
            // the fortress may have closed meanwhile, and the list been reloaded
            if (IsClosed(m_DataManager.GetMahaClan(clan.m_nSID) ?? clan)) return;
            m_NetManager.RequestMahaClanOpen(clan.m_nTableKey, clan.m_nSID);
        });
    }

    /// <summary>
    /// The stage and the battle type are set before the page is shown, so that both are in place
    /// when it opens.
    /// </summary>
    void OpenReadyPage(CStageData stage)
    {
        m_DataManager.GetAccount().cMahaStage = stage;
        m_UIManager.m_eCurrBattleType = EBattleType.MahaClan;
        m_UIManager.ShowUIPage(EUIPage.UIAdventureReady, stack: true);
    }

    /// <summary>Reloads the list: the page was opened, or the time of a row has run out.</summary>
    public void OnScheduleChanged() => m_NetManager.RequestMahaClanList();

    public override void OnClickBackButton()
    {
        // From the details, back leads to the list; only from the list does it leave the page.
        if (m_nClanSID == 0) base.OnClickBackButton();
        else
        {
            m_nClanSID = 0;
            Refresh();
        }
    }

    void OnClickInfomation() => m_UIManager.ShowWebPage("guide.html");
}
