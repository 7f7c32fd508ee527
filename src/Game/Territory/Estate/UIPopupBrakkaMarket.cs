/*
 * Offers supplies and buildings in tabs, and starts the purchase or the placing of the one tapped.
 * OffersIn joins the two sources, the shop keys in supplies and the rows of table_decoopt, and
 * Refresh fills the tiles of the chosen tab from it. A tap goes to OnCallbackBuyCheck, which
 * refuses or asks for confirmation, and only then to OnCallbackBuy. Whether a key is in supplies
 * decides at each of these steps which rules apply.
 */
using Engine;
using EventSystem.Msg;
using QZO.TBL;

namespace Game;

/// <summary>The field's shop. Water and seeds are bought here; buildings are paid for when they are placed.</summary>
public class UIPopupBrakkaMarket : TerritoryPopup
{
    [Text] const int AskBuy = 205, NotAllowedOnSquares = 81257, NoMoreBuildings = 115001;
    [Text] const int OnTheirLand = 115002, OnOwnLand = 115003;
    /// <summary>Shop keys of water and seeds. All other offers are buildings, with keys of their own table.</summary>
    [KeyOf<table_shop>] static readonly int[] supplies = [6999, 7000];

    [Linked] Choice m_Groups = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Purse m_Purse = null!;

    public static UIPopupBrakkaMarket Page => UIManager.Instance.GetUI<UIPopupBrakkaMarket>()!;

    /// <summary>
    /// An admin is also offered the buildings from FirstTower on, and may buy on squares what
    /// others may not.
    /// </summary>
    bool IsAdmin => m_DataManager.GetAccount().IsAdmin;

    /// <summary>
    /// Counted afresh from the objects of the current field on each call. Other players' buildings
    /// and other kinds of object do not count towards the limit.
    /// </summary>
    List<int> OwnBuildings => [.. from one in BrakkaAttackContainer.Instance.zoneObjList
        where one.deploy_type == ZoneObjects.Decoration && one.account_sid == m_DataManager.GetAccount().nSid
        select one.deploy_key];

    /// <param name="group">The tab to open, from 1.</param>
    public void Open(int group = 1)
    {
        // Groups count from 1 and tabs from 0, so group 2 is tab 1. It is set before Show so that
        // the right tab is filled.
        m_Groups.Chosen = group - 1;
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Goods;

    protected override void Refresh()
    {
        m_Purse.Show();
        // Hides the tabs that have nothing to offer this player. The first always stays, because
        // group 1 contains the supplies.
        foreach (var (index, tab) in m_Groups.Node.Children.Index()) tab.SetActive(OffersIn(index + 1).Count > 0);
        m_ScrollView.Fill(ShopTile.OffersForTiles(OffersIn(m_Groups.Chosen + 1)),
            (BrakkaMarketSlot tile, (int Index, CShopItemData? Offer) slot) =>
                tile.Init(slot.Offer, slot.Index, OnCallbackBuyCheck));
    }

    List<CShopItemData> OffersIn(int group) =>
    [
        .. (group == 1 ? supplies : []).Select(static key => new CShopItemData(key)),
        .. table_decoopt.Data._list
            .Where(row => row._deco_group == group && (row._key < Building.FirstTower || IsAdmin))
            .Select(Decoration),
    ];

    static CShopItemData Decoration(table_decoopt.Data.Values row) => new()
    {
        nKey = row._key, strImageName = row._md_icon, nPriceValue = row._price_value,
        eCvtPriceType = Building.PriceType(row),
        strName = Decorations.Name(row._key), strDesc = Decorations.Effect(row._key),
    };

    void OnClickSelectGroup(int _)
    {
        Refresh();
        m_ScrollView.ResetPosition();
    }

    void OnCallbackBuyCheck(CShopItemData offer)
    {
        bool onSquare = (EAreaType)BrakkaAttackContainer.Instance.fieldZoneCondition == EAreaType.Public;
        // Compares the type of item, not the shop key. This comes before the limit on buildings,
        // so on a square a player at the limit reads only that the offer is not allowed there.
        if (onSquare && offer.nTblTypeKey != Attack_Item.Water && !IsAdmin) UIPopupBrakkaMsg.Open(NotAllowedOnSquares);
        else if (!supplies.Contains(offer.nKey) && OwnBuildings.Count >= SystemValues.MaxBuildings)
            UIPopupBrakkaMsg.Open(CommonUtil.Format(NoMoreBuildings, SystemValues.MaxBuildings.Value));
        else
        {
            string question = Purchase.Question(AskBuy, offer, offer.strName);
            // Both notes are empty for supplies, which leaves the bare question.
            Purchase.Ask(LandNote(offer.nKey) + question + BonusNote(offer.nKey), () => OnCallbackBuy(offer.nKey));
        }
    }

    /// <summary>Says whose monsters a building helps, and who owns the area if it is somebody else's.</summary>
    static string LandNote(int key) => supplies.Contains(key) ? ""
        : (ZoneOwner.Here is { IsNobody: false, IsMe: false } owner
            ? CommonUtil.Format(OnTheirLand, owner.Name)
            : TableManager.GetString(OnOwnLand)) + "\n";

    /// <summary>A warning if the building's bonus would not count beside those of the deck; otherwise empty.</summary>
    string BonusNote(int key) => supplies.Contains(key) || m_DataManager.GetBrakkaDeck() is not { } deck ? ""
        : LastingBonus.GetWarning(LastingBonus.OfBuilding(key),
            LastingBonus.OfKind(deck.Kind).Concat(LastingBonus.OfLeader(deck.Slots[0])));

    void OnCallbackBuy(int key)
    {
        Show(false);
        // The two kinds of key belong to different tables, so they must not be mixed up here. A
        // building's key only goes out with the event, and no purchase is requested.
        if (supplies.Contains(key)) m_NetManager.RequestShopBuy(key, 1);
        else EventSystem.Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.buildObject, key));
    }
}
