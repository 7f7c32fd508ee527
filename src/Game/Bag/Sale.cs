namespace Game;

/// <summary>Sells items and releases monsters. First shows what the player will get, to be confirmed.</summary>
public static class Sale
{
    const int PreciousGrade = 4;
    [Text] const int AskSell = 599, Sell = 549, AskSendOff = 606, PreciousRoraz = 604, RorazAreGone = 605;
    [Text] const int SendOff = 531;
    [Text] const int YouGet = 7410, YouGetBlocks = 7411, YouKeepCards = 7415, LeaveDecks = 7416, HelpFriends = 7417;
    [Text]
    static readonly Dictionary<EItemCategory, int> warnings = new()
    {
        [EItemCategory.Egg] = 602, [EItemCategory.Card] = 599, [EItemCategory.Item] = 592,
    };
    [Text]
    static readonly Dictionary<EItemCategory, int> finalWarnings = new()
    {
        [EItemCategory.Egg] = 603, [EItemCategory.Card] = 600, [EItemCategory.Item] = 593,
    };

    public static long Price(CBaseItem item, int count) => (long)item.nSellCost * count;

    public static int Coins(IEnumerable<CRorazData> released) =>
        released.Sum(static roraz => roraz.ReleaseReward.nCoins);

    public static int Blocks(IEnumerable<CRorazData> released) =>
        released.Sum(static roraz => roraz.ReleaseReward.nBlocks);

    /// <param name="lines">The items to sell. At least one, and all of the same category.</param>
    public static void Offer(List<(CBaseItem Item, int Count)> lines, Action? onSent = null)
    {
        var category = lines[0].Item.eCategory;
        var proceeds = lines.GroupBy(static line => line.Item.eCvtSellType, static line => Price(line.Item, line.Count))
            .Select(static goods => CommonUtil.Format(YouGet, CommonUtil.GetGoodsString(goods.Key), goods.Sum()));
        int question = lines.Exists(static line => line.Item.nGrade >= PreciousGrade) ? warnings[category] : AskSell;
        Ask(question, string.Join('\n', proceeds), finalWarnings[category], Sell, () =>
        {
            NetManager.Instance.RequestItemSellList([.. lines.Select(static line =>
                new ReqSalesItem { inven_item_key = line.Item.nKey, count = line.Count })]);
            onSent?.Invoke();
        });
    }

    public static void Offer(List<CRorazData> released, Action? onSent = null)
    {
        int question = released.Exists(static roraz => roraz.m_nGrade >= PreciousGrade) ? PreciousRoraz : AskSendOff;
        var proceeds = CommonUtil.Format(YouGetBlocks, Blocks(released), Coins(released));
        if (released.Exists(static roraz => roraz.HasCards)) Add(YouKeepCards);
        if (released.Exists(static roraz => roraz.m_bInsertDeck || roraz.m_nBrakkaDeckIndex >= 0)) Add(LeaveDecks);
        long helper = DataManager.Instance.GetAccount().nAgentRorazSID;
        if (released.Exists(roraz => roraz.m_nSID == helper)) Add(HelpFriends);
        Ask(question, proceeds, RorazAreGone, SendOff, () =>
        {
            NetManager.Instance.RequestInvenRorazReturn([.. released.Select(static roraz => roraz.m_nSID)]);
            onSent?.Invoke();
        });

        void Add(int text) => proceeds += "\n" + TableManager.GetString(text);
    }

    static void Ask(int question, string proceeds, int warning, int button, Action onConfirmed) =>
        UIPopupInvenConfirm.AskLoss(question, $"{proceeds}\n{TableManager.GetString(warning)}", button, onConfirmed);
}
