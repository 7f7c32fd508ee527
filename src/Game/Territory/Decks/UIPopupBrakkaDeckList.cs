using Engine;

namespace Game;

/// <summary>The player's territory decks: for managing them, or for selecting one to fight or guard.</summary>
public class UIPopupBrakkaDeckList : TerritoryPopup
{
    enum EOrder { FreeFirst, ByIndex }

    [Text] const int Title = 81094, NoRoom = 576, IsOnGuard = 81075, HasNoLeader = 81026, ChooseFighters = 105034;
    [Text] const int ChooseGuards = 105035;

    [Linked] Label m_txtTitle = null!, m_txtMessage = null!;
    [Linked] Dropdown m_Sort = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    Action<int, long>? m_EventDeckSelect;
    long m_nEventSid;
    IReadOnlyList<CRorazData>? m_listGuards;
    bool m_bChallengeCost, m_bChallengeBtnShow, m_bToGuard;
    /// <summary>In a lesson, the number of monsters in the only deck that is shown; otherwise null.</summary>
    int? m_nLessonMembers;
    int m_nShownDecks;

    public static UIPopupBrakkaDeckList Page => UIManager.Instance.GetUI<UIPopupBrakkaDeckList>()!;

    public ScrollView List => m_ScrollView;

    int ChallengeCost => m_bChallengeCost ? SystemValues.ChallengeCoins : 0;

    /// <param name="OnSelect">Called with the index of the selected deck and <paramref name="sid"/>.</param>
    /// <param name="sid">Only passed on to <paramref name="OnSelect"/>.</param>
    /// <param name="challengeCost">True if the fight costs coins.</param>
    /// <param name="showSelect">True to choose a deck, false to manage them.</param>
    /// <param name="toGuard">True if there is no fight: the deck will guard an area that has been won.</param>
    /// <param name="guards">The opponents, for showing each deck's chances; null if there are none.</param>
    public void Open(Action<int, long>? OnSelect = null, long sid = 0, bool challengeCost = true,
        bool showSelect = false, bool toGuard = false, IReadOnlyList<CRorazData>? guards = null)
    {
        m_listGuards = guards;
        m_EventDeckSelect = OnSelect;
        m_nEventSid = sid;
        m_bChallengeCost = challengeCost;
        m_bChallengeBtnShow = showSelect;
        m_bToGuard = toGuard;
        Open(showSelect, lessonMembers: null);
        m_NetManager.RefreshKingDeckList(); // an area may have been lost since, which frees its guards
        if (m_UIManager.m_cSceneReturn is not { eUIpage: EUIPage.UIPopupBrakkaDeckList } cReturn) return;
        m_ScrollView.SpringTo(cReturn.scrPos1.Y);
        m_UIManager.ResumeRoraz(cReturn);
    }

    public void Open_Tutorial(int members) => Open(showMessage: true, members);

    void Open(bool showMessage, int? lessonMembers)
    {
        m_nLessonMembers = lessonMembers;
        m_txtMessage.Node.SetActive(showMessage);
        m_txtMessage.Text = TableManager.GetString(m_bToGuard ? ChooseGuards : ChooseFighters);
        m_nShownDecks = 0;
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Decks | EData.Creatures;

    protected override void Refresh()
    {
        m_txtTitle.Text = CommonUtil.Format(Title, m_DataManager.GetAccount().strNickname);
        m_txtTitle.MayCut = true; // it contains a name that a player chose
        if (m_nLessonMembers is { } members)
        {
            m_ScrollView.Fill([members], static (BrakkaKnightDeck row, int filled) =>
                row.InitViewDeck_Tutorial(filled));
            return;
        }
        var decks = m_DataManager
            .GetBrakkaDeckList()
            .OrderBy(deck => ((EOrder)m_Sort.Chosen == EOrder.FreeFirst && deck.bGuard, deck.nIndex))
            .ToList();
        m_ScrollView.Fill(decks, (BrakkaKnightDeck row, CRorazDeckData deck) =>
            row.InitViewDeck(deck, m_bChallengeBtnShow ? () => Select(deck) : null,
                m_bToGuard ? null : ChallengeCost, OddsOf(deck)));
        bool hasBought = m_nShownDecks > 0 && decks.Count > m_nShownDecks;
        m_nShownDecks = decks.Count;
        if (hasBought) m_ScrollView.ScrollTo(decks.IndexOf(decks.MaxBy(static deck => deck.nIndex)!));
    }

    EOdds? OddsOf(CRorazDeckData deck) => m_listGuards is null || deck.IsEmptyLeader()
        ? null
        : BrakkaAttackContainer.Instance.OddsOf(deck, m_listGuards);

    void OnClickSort(int _)
    {
        Refresh();
        m_ScrollView.ResetPosition();
    }

    void OnCallbackBuyDeck() => m_UIManager.OpenPopup(EUIPage.UIPopupBrakkaDeckBuy);

    void Select(CRorazDeckData deck)
    {
        if (!m_DataManager.IsCheckGoods(EGoodsType.Coin, ChallengeCost))
            m_UIManager.LoadPopupLackGoods(EGoodsType.Coin);
        else if (!m_bToGuard && m_DataManager.IsCheckInventoryFull(EItemCategory.Roraz, 0))
            m_UIManager.Confirm(NoRoom, GoToBag, ButtonWords.ToTheBag);
        else if (deck.bGuard) UIPopupBrakkaMsg.Open(IsOnGuard);
        else if (deck.IsEmptyLeader()) UIPopupBrakkaMsg.Open(HasNoLeader);
        else
        {
            Show(false);
            m_EventDeckSelect?.Invoke(deck.nIndex, m_nEventSid);
        }
    }

    void GoToBag()
    {
        m_UIManager.SetReservePage(EUIPage.UIInven);
        m_UIManager.ChangeScene(eSCENE_TYPE.LOBBY);
    }
}
