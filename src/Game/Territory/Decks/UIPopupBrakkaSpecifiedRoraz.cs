using Engine;

namespace Game;

/// <summary>Offers a Clovercat or Thistlecat as a guide to a tree or tower, or says why none can go.</summary>
public class UIPopupBrakkaSpecifiedRoraz : TerritoryPopup
{
    /// <summary>
    /// The types of notice. When it is closed, the callback gets its type, or Used if the player accepted the offer.
    /// </summary>
    public const int Used = -1, Offered = 0, NoneFree = 1, NotNeeded = 2, WrongZone = 3;
    /// <summary>Base keys: the Clovercat finds trees in private areas, the Thistlecat towers on squares.</summary>
    public const int TreeGuide = 122, TowerGuide = 133;

    [Text] public const int CardsComeBack = 81051;
    [Text] const int ChooseTreeGuide = 81107, ChooseTowerGuide = 81109, AskInLesson = 109004;
    [Text] static readonly int[] treeNotices = [81041, 81038, 81039, 81040];
    [Text] static readonly int[] towerNotices = [81046, 81043, 81044, 81045];

    [Linked] Label m_txtMessage = null!;
    [Linked] PriceButton m_btnKolvaUse = null!;
    [Linked] Node m_goTopClose = null!, m_goBottomClose = null!;

    Action<int>? OnPopupCloseClick;
    int _closeType;

    public static UIPopupBrakkaSpecifiedRoraz Page => UIManager.Instance.GetUI<UIPopupBrakkaSpecifiedRoraz>()!;

    /// <summary>Lets the player choose one of their free monsters as a guide, and asks before it is sent.</summary>
    public static void OpenSpecificRoraz(int baseKey, string title)
    {
        // the indices of territory decks begin at 1
        var free = DataManager.Instance.GetInvenRorazList().FindAll(roraz =>
            roraz.m_nBase == baseKey && roraz is { m_bInsertDeck: false, m_bLocked: false, m_nBrakkaDeckIndex: <= 0 });
        if (free.Count == 0) Page.SetData(NoneFree, baseKey, null);
        else UIPopupRorazEntry.Page.Open(title,
            TableManager.GetString(baseKey == TowerGuide ? ChooseTowerGuide : ChooseTreeGuide), free,
            static (tile, roraz) =>
                tile.SetData(roraz, () => Offer(roraz), hold: () => UIPopupRorazInfo.Open(roraz, hideButton: true)));
    }

    /// <summary>Shows the picker with one guide for the lesson, which handles the taps itself.</summary>
    public static void OpenSpecificRoraz_Tutorial(int rorazKey, string title) =>
        UIPopupRorazEntry.Page.Open(title, TableManager.GetString(ChooseTreeGuide), [new(rorazKey, 0)],
            static (tile, roraz) => tile.SetData(roraz));

    static void Offer(CRorazData roraz)
    {
        var needed = roraz.m_nBase == TowerGuide ? EAreaType.Public : EAreaType.Private;
        bool fits = (EAreaType)BrakkaAttackContainer.Instance.fieldZoneCondition == needed;
        Page.SetData(fits ? Offered : WrongZone, roraz.m_nBase, closeType =>
        {
            UIPopupRorazEntry.Page.Show(false);
            if (closeType == Used) NetManager.Instance.RequestKingUseRoraz(roraz.m_nSID);
        }, fits && roraz.HasCards);
    }

    public void SetData(int type, int baseKey, Action<int>? OnClose, bool returnsCards = false)
    {
        _closeType = type;
        OnPopupCloseClick = OnClose;
        int price = baseKey == TowerGuide ? SystemValues.TowerGuidePrice : SystemValues.TreeGuidePrice;
        m_txtMessage.Text = CommonUtil.Format((baseKey == TowerGuide ? towerNotices : treeNotices)[type], price);
        if (returnsCards) m_txtMessage.Text += "\n" + TableManager.GetString(CardsComeBack);
        if (type == Offered) m_txtMessage.Text += Challenge.DeckNote;
        m_btnKolvaUse.Show(EGoodsType.Kolva, price);
        m_btnKolvaUse.Touch = true;
        m_btnKolvaUse.Node.SetActive(type == Offered);
        m_goTopClose.SetActive(type == Offered);
        m_goBottomClose.SetActive(type != Offered);
        Show(true);
    }

    /// <summary>Shows the offer for the lesson, which handles the tap itself and charges nothing.</summary>
    public void SetData_Tutorial()
    {
        SetData(Offered, TreeGuide, null);
        m_txtMessage.Text = TableManager.GetString(AskInLesson);
        m_btnKolvaUse.Show(EGoodsType.Kolva, 0);
        m_btnKolvaUse.Touch = false;
    }

    public override void OnClickClose() => Close(_closeType);
    public override void EscapeProc() => OnClickClose();

    void Click_KolvaUse() => Close(Used);

    void Close(int closeType)
    {
        Show(false);
        OnPopupCloseClick?.Invoke(closeType);
    }
}
