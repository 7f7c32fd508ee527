/*
 * Fills one page with either the player's own monsters, to choose the envoy, or the helpers, to
 * choose a companion. OpenAgent and OpenHelper select the mode through m_OnAgentChanged, and
 * Refresh and the filter button read it again. Choosing an envoy sends a request and closes the
 * page at once. Choosing a helper goes through Helpers.Choose, which stores the helper in
 * DataManager and then calls OnHelperChosen.
 */
using Engine;

namespace Game;

/// <summary>Lets the player select the envoy that helps others, or a helper for the next battle.</summary>
public class UIPopupCommunityRorazEntry : UIBase
{
    [Text] const int ChooseEnvoy = 358, ChooseHelper = 359, Envoy = 356;

    [Linked] Label m_txtTitle = null!, m_txtCount = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    /// <summary>Called after the player has selected another envoy; null while the page lists helpers.</summary>
    Action? m_OnAgentChanged;
    /// <summary>
    /// Used for helpers only; null leaves them in DataManager's order.
    /// </summary>
    CRorazComparer? m_Sort;

    public static UIPopupCommunityRorazEntry Page => UIManager.Instance.GetUI<UIPopupCommunityRorazEntry>()!;

    public void OpenAgent(Action onChanged) => Open(onChanged);
    public void OpenHelper() => Open(null);

    /// <summary>
    /// Both fields must be set before Show, so that the page is not drawn with the mode or order of
    /// the last visit.
    /// </summary>
    void Open(Action? onAgentChanged)
    {
        m_OnAgentChanged = onAgentChanged;
        m_Sort = null;
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Creatures | EData.Friends;

    protected override void Refresh()
    {
        if (m_OnAgentChanged is { } onChanged) DisplayRorazAgent(onChanged);
        else DisplayHelper();
    }

    void DisplayRorazAgent(Action onChanged)
    {
        var owned = m_DataManager.GetInvenRorazList();
        var envoy = m_DataManager.GetAccount().nAgentRorazSID;
        m_txtTitle.Text = TableManager.GetString(ChooseEnvoy);
        m_txtCount.Text = NumberFormat.OutOf(owned.Count, m_DataManager.GetMaxInvenSlot(EItemCategory.Roraz));
        // The key is false for the envoy, and false sorts first. The others keep their order: with
        // envoy 7, sids 3, 7, 4 become 7, 3, 4.
        m_ScrollView.Fill(owned.OrderBy(roraz => roraz.m_nSID != envoy), (RorazSlot tile, CRorazData roraz) =>
        {
            tile.SetData(roraz, () =>
            {
                // Does not wait for the reply before hiding the page, so onChanged runs when the
                // player is back on the previous one.
                m_NetManager.RequestChangeAgent(roraz.m_nSID).Then(this, _ => onChanged());
                Show(false);
            }, () => UIPopupRorazInfo.Open(roraz, hideButton: true).SetDisplaySkillLabel(activeSkill: false));
            if (roraz.m_nSID == envoy) tile.SetCaption(TableManager.GetString(Envoy));
        });
    }

    void DisplayHelper()
    {
        IEnumerable<CUserAccount> helpers = m_DataManager.GetHelperList();
        m_txtTitle.Text = TableManager.GetString(ChooseHelper);
        m_txtCount.Text = $"{helpers.Count()}";
        // DataManager keeps no helper without a monster, which the comparer and the tiles rely on.
        // Helpers that compare as equal stay in their earlier order.
        if (m_Sort is not null) helpers = helpers.OrderBy(static user => user.cAgentRoraz!, m_Sort);
        m_ScrollView.Fill(helpers, (RorazSlot tile, CUserAccount user) =>
        {
            tile.SetData(user.cAgentRoraz!,
                () => Helpers.Choose(user, this, OnHelperChosen), () => Helpers.ShowDetails(user, this));
            tile.SetHelper(user.bHelper, user.strNickname, heartVisible: true);
            tile.DisplaySelected(user == m_DataManager.GetHelper());
        });
    }

    /// <summary>
    /// Runs after SetHelper, so the adventure page already finds the new helper when it highlights
    /// them.
    /// </summary>
    void OnHelperChosen()
    {
        Show(false);
        m_UIManager.GetUI<UIAdventureReady>()!.HighlightHelper();
    }

    void OnClickFilter()
    {
        var filter = m_UIManager.GetUI<UIPopupRorazFilter>()!;
        // For the player's own monsters the filter popup arranges the list itself, and the page
        // only scrolls back to the top. For helpers it returns a comparer, which the page has to
        // apply.
        if (m_OnAgentChanged is not null) filter.OpenFilter(m_ScrollView.ResetPosition);
        else filter.OpenForHelpers(sort =>
        {
            m_Sort = sort;
            Refresh();
            m_ScrollView.ResetPosition();
        });
    }
}
