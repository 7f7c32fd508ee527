/*
 * Shows the player's own areas in the chosen order, with the totals that can be collected from
 * them. Open resets the order, the coin figures and the remembered tax state before it shows the
 * popup, and Refresh then rebuilds the rows and totals from the data manager. Refresh also calls
 * UpdateTax, which asks the server only when the areas' state has changed; the reply reaches the
 * labels through UpdateGetCoin. A lesson replaces all areas with a single made-up one and requests
 * no tax on refresh. Rows pass their taps back to Manage and MoveTo.
 */
using Engine;

namespace Game;

/// <summary>The list of the player's areas, and the coins and Kolva that can be collected there.</summary>
public class UIPopupBrakkaIntegratedManagement : TerritoryPopup
{
    /// <summary>
    /// The dropdown's index is cast to this type, so the values must keep the order of its entries.
    /// </summary>
    enum EOrder { Won, Coins, Kolva }

    [Text] const int NoCoins = 81133, TimesDefended = 81183, CoinsEarned = 81184, CoinsToday = 81185;
    [Text] const int LessonHill = 81264;

    [Linked] Label m_txtRewardCoin = null!, m_txtDailyCoin = null!, m_txtAccumulatedCoin = null!;
    [Linked] Label m_txtRewardKolva = null!;
    [Linked] UICustomButton m_btnReward = null!, m_btnKolva = null!;
    [Linked] Amount m_Occupied = null!;
    [Linked] Dropdown m_Sort = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    /// <summary>
    /// The waiting coins as last shown. OnClickReward reads it to choose between collecting and the
    /// message that there are none.
    /// </summary>
    int m_nRewardCoin;
    List<CBrakkaArea> m_listArea = [];
    /// <summary>
    /// The state for which the tax was last requested: the sids of all trees and towers, and what each area had
    /// earned. Null before the first request.
    /// </summary>
    List<long>? m_listTaxState;

    public static UIPopupBrakkaIntegratedManagement Page =>
        UIManager.Instance.GetUI<UIPopupBrakkaIntegratedManagement>()!;

    static bool IsLesson => GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.BrakkaKing_3);

    public ScrollView List => m_ScrollView;

    public void Open()
    {
        m_Sort.Chosen = (int)EOrder.Won;
        // In a lesson these figures stay, since Refresh then skips the tax request. Otherwise they
        // are zeros until the first reply.
        int coins = IsLesson ? SystemValues.TerritoryLessonReward : 0;
        UpdateGetCoin(coins, coins, coins);
        // Forces a request on the next refresh even if no area has changed since the popup was
        // last open, so it must precede Show.
        m_listTaxState = null;
        Show(true);
        m_ScrollView.ResetPosition();
        if (m_UIManager.m_cSceneReturn is { eUIpage: EUIPage.UIPopupBrakkaIntegratedManagement } cReturn)
        {
            m_ScrollView.SpringTo(cReturn.scrPos1.Y);
            m_UIManager.ResumeArea(cReturn);
        }
        // Searches the sorted list, so the index is that of the first endangered row in the order
        // shown, or -1 if no area is in danger.
        m_ScrollView.Reveal(m_listArea.FindIndex(static area => area.SecondsInDanger > 0));
    }

    protected override EData Shows => EData.Areas;

    protected override void Refresh()
    {
        var areas = IsLesson
            ? [new() { strAreaName = TableManager.GetString(LessonHill) }]
            : m_DataManager.GetBrakkaAreaList().FindAll(static area => area.IsMine);
        m_Occupied.Show("icon-territory", $"{areas.Count}");
        // includes the player's family trees in areas of others
        int kolva = m_DataManager.GetBrakkaAreaList().Sum(static area => area.nHarvestableKolva);
        m_txtRewardKolva.Text = $"{kolva:N0}";
        m_btnKolva.SetEnable(enableCollider: true, kolva > 0);
        if (!IsLesson) UpdateTax(areas);
        m_listArea = [.. Sorted(areas)];
        m_ScrollView.Fill(m_listArea, (BrakkaAreaSlot row, CBrakkaArea area) =>
            row.Init(area, ValueText(area), Manage, MoveTo));
    }

    IEnumerable<CBrakkaArea> Sorted(List<CBrakkaArea> areas) => (EOrder)m_Sort.Chosen switch
    {
        EOrder.Coins => areas.OrderBy(static area => area.nAccumulratedCoin),
        EOrder.Kolva => areas.OrderBy(static area => area.nHarvestableKolva),
        _ => areas.OrderBy(static area => area.strRegDate, StringComparer.Ordinal),
    };

    /// <summary>
    /// The danger case has to stay first, because a switch takes the first arm that matches: an
    /// endangered area gets no figure in any order, and its row shows a countdown instead.
    /// </summary>
    string ValueText(CBrakkaArea area) => (EOrder)m_Sort.Chosen switch
    {
        _ when area.SecondsInDanger > 0 => "",
        EOrder.Coins => CommonUtil.Format(CoinsEarned, area.nAccumulratedCoin),
        EOrder.Kolva => CommonUtil.Format(CoinsToday, area.nDailyCoin),
        _ => CommonUtil.Format(TimesDefended, area.nGuardCount),
    };

    void OnClickSort(int _)
    {
        // Sorting alone causes no tax request, because UpdateTax gets the areas in the data
        // manager's order, not the sorted one.
        Refresh();
        m_ScrollView.ResetPosition();
    }

    // ---- tax and harvest

    public void UpdateGetCoin(int waiting, int accumulated, int daily)
    {
        m_nRewardCoin = waiting;
        m_txtRewardCoin.Text = $"{waiting:N0}";
        m_txtAccumulatedCoin.Text = $"{accumulated:N0}";
        m_txtDailyCoin.Text = $"{daily:N0}";
        // The collider stays on at zero, so that a tap still reaches OnClickReward and gets its
        // message.
        m_btnReward.SetEnable(enableCollider: true, waiting > 0);
    }

    /// <summary>Requests the tax if an area or family tree has come or gone, or the tax was collected.</summary>
    void UpdateTax(List<CBrakkaArea> areas)
    {
        // Two areas with trees 7 and 9 that earned 50 and 20, and one family slot each, the second
        // one free, give [7, 50, 9, 20, 12, 0] if tree 12 stands in the first slot.
        List<long> taxState =
        [
            .. areas.SelectMany(static area => new long[] { area.nOwnerTreeSID, area.nAccumulratedCoin }),
            .. areas.SelectMany(static area => area.aFamily).Select(static family => family?.nTreeSID ?? 0),
        ];
        if (m_listTaxState is not null && m_listTaxState.SequenceEqual(taxState)) return;
        // Stored before the reply arrives, so that another refresh in the meantime does not send
        // the same request again.
        m_listTaxState = taxState;
        RequestTax(collect: false);
    }

    /// <summary>
    /// Nothing is waiting after a collection, so the first figure becomes 0 whatever amount the
    /// reply names. Both totals come from the reply in either case.
    /// </summary>
    void RequestTax(bool collect) => m_NetManager.RequestManagementReward(collect)
        .Then(this, tax => UpdateGetCoin(collect ? 0 : tax.data.getTaxCoin, tax.data.coin_sum_count,
            tax.data.today_coin_count));

    void OnClickReward()
    {
        if (m_nRewardCoin != 0) RequestTax(collect: true); else UIPopupBrakkaMsg.Open(NoCoins);
    }

    void OnClickRewardKolva() => m_NetManager.RequestKingTreeAllHarvest();

    // ---- a row

    void Manage(CBrakkaArea area)
    {
        // Looks the area up again, since the row keeps the object it was filled with. If there is
        // none at these coordinates now, the tap does nothing.
        if (m_DataManager.GetArea(area.AREA_X, area.AREA_Y) is { } current)
            UIPopupBrakkaManagement.Page.Open(current);
    }

    void MoveTo(CBrakkaArea area)
    {
        Show(false);
        if (GoogleMap_BrakkaKing.Inst is { } map) map.ShowArea(area.AREA_X, area.AREA_Y);
    }
}

/// <summary>One of the player's areas, with a number that depends on the sort order.</summary>
public class BrakkaAreaSlot : Component
{
    [Linked] Label m_txtAreaName = null!, m_txtFigure = null!;
    [Linked] Countdown m_Danger = null!;

    /// <summary>
    /// Init must set these before the row can be tapped. Each call replaces them, so the row acts
    /// for the area it shows now.
    /// </summary>
    Action m_OnManage = null!, m_OnMove = null!;

    public void Init(CBrakkaArea area, string valueText, Action<CBrakkaArea> manage, Action<CBrakkaArea> move)
    {
        m_txtAreaName.Text = area.strAreaName;
        m_txtFigure.Text = valueText;
        // ShowDanger removes its handler before adding it, so refilling a row does not make the
        // areas reload twice.
        UIPopupBrakkaManagement.ShowDanger(area, m_Danger);
        m_OnManage = () => manage(area);
        m_OnMove = () => move(area);
    }

    void OnClickManage() => m_OnManage();
    void OnClickMove() => m_OnMove();
}
