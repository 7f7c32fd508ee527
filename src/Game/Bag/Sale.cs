/*
 * Works out what a sale of items or a release of monsters brings, asks the player, and sends the
 * request only on confirmation. Both Offer methods choose a question by grade, build the lines of
 * proceeds and pass them to Ask with the action to run. The local data stays as it is until the
 * server's reply is handled.
 */
namespace Game;

/// <summary>Sells items and releases monsters, after the player has seen and confirmed what they get.</summary>
public static class Sale
{
    /// <summary>From this grade on, the question warns that something precious will be lost.</summary>
    const int PreciousGrade = 4;
    [Text] const int AskSell = 599, Sell = 549, AskRelease = 606, AskReleasePrecious = 604, ReleaseIsFinal = 605;
    [Text] const int Release = 531;
    [Text] const int YouGet = 7410, YouGetBlocks = 7411, YouKeepCards = 7415, LeaveDecks = 7416, IsEnvoy = 7417;
    [Text]
    static readonly Dictionary<EItemCategory, int> preciousQuestions = new()
    {
        [EItemCategory.Egg] = 602, [EItemCategory.Card] = 599, [EItemCategory.Item] = 592,
    };
    [Text]
    static readonly Dictionary<EItemCategory, int> saleWarnings = new()
    {
        [EItemCategory.Egg] = 603, [EItemCategory.Card] = 600, [EItemCategory.Item] = 593,
    };

    /// <summary>
    /// The cast comes before the multiplication, which is thus done in 64 bits: 50,000 times 50,000
    /// is 2,500,000,000, too much for an int.
    /// </summary>
    public static long Price(CBaseItem item, int count) => (long)item.nSellCost * count;

    /// <summary>
    /// Gives 0 for an empty selection; Sum throws on an int overflow instead of wrapping around.
    /// </summary>
    public static int SumCoins(IEnumerable<CRorazData> released) =>
        released.Sum(static roraz => roraz.ReleaseReward.nCoins);

    public static int SumBlocks(IEnumerable<CRorazData> released) =>
        released.Sum(static roraz => roraz.ReleaseReward.nBlocks);

    /// <param name="stacks">What to sell: at least one stack or a part of it, and all of the same category.</param>
    public static void Offer(List<(CBaseItem Item, int Count)> stacks, Action? onSent = null)
    {
        // The first stack decides the texts for all, so an empty list throws here. Monsters have
        // no entry in the dictionaries and need the other overload.
        var category = stacks[0].Item.eCategory;
        // One line for each type of goods: stacks worth 300 and 200 coins and one worth 5 hearts
        // give a line with 500 and a line with 5.
        var proceeds = stacks
            .GroupBy(static stack => stack.Item.eCvtSellType, static stack => Price(stack.Item, stack.Count))
            .Select(static goods => CommonUtil.Format(YouGet, CommonUtil.GetGoodsString(goods.Key), goods.Sum()));
        bool isPrecious = stacks.Exists(static stack => stack.Item.nGrade >= PreciousGrade);
        int question = isPrecious ? preciousQuestions[category] : AskSell;
        Ask(question, string.Join('\n', proceeds), saleWarnings[category], Sell, () =>
        {
            NetManager.Instance.RequestItemSellList([.. stacks.Select(static stack =>
                new ReqSalesItem { inven_item_key = stack.Item.nKey, count = stack.Count })]);
            // Runs right after sending and does not wait for the server to accept the sale.
            onSent?.Invoke();
        });
    }

    public static void Offer(List<CRorazData> released, Action? onSent = null)
    {
        bool isPrecious = released.Exists(static roraz => roraz.m_nGrade >= PreciousGrade);
        int question = isPrecious ? AskReleasePrecious : AskRelease;
        var proceeds = CommonUtil.Format(YouGetBlocks, SumBlocks(released), SumCoins(released));
        if (released.Exists(static roraz => roraz.HasCards)) AddLine(YouKeepCards);
        // A deck index of 0 counts as being in a deck; only a negative one means none.
        if (released.Exists(static roraz => roraz.m_bInsertDeck || roraz.m_nBrakkaDeckIndex >= 0)) AddLine(LeaveDecks);
        long envoy = DataManager.Instance.GetAccount().nAgentRorazSID;
        if (released.Exists(roraz => roraz.m_nSID == envoy)) AddLine(IsEnvoy);
        Ask(question, proceeds, ReleaseIsFinal, Release, () =>
        {
            NetManager.Instance.RequestInvenRorazReturn([.. released.Select(static roraz => roraz.m_nSID)]);
            onSent?.Invoke();
        });

        // Appends to the captured text, so every call has to come before Ask, which builds its
        // message at once.
        void AddLine(int text) => proceeds += "\n" + TableManager.GetString(text);
    }

    static void Ask(int question, string proceeds, int warning, int button, Action onConfirmed) =>
        UIPopupInvenConfirm.ConfirmIrreversible(question, $"{proceeds}\n{TableManager.GetString(warning)}", button, onConfirmed);
}
