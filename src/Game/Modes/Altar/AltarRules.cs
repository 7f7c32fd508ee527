using QZO.TBL;

namespace Game;

/// <summary>What the altar's pages ask of the player's standing.</summary>
public static class AltarRules
{
    [Text] const int RefillTickets = 108, Refill = 129, AbsoluteRank = 425, NoAbsoluteRank = 426, TheAbsolute = 451;
    [Text] const int AskLeavePaid = 108063, AnotherRival = 108064;
    [Text(Count = 7)] const int FirstGrade = 108001;
    const int WidestReach = 5;

    /// <summary>The number of places in the absolute ranking.</summary>
    public const int Places = 100;

    static CPlayerAccount Account => DataManager.Instance.GetAccount();

    /// <summary>The first search after a battle is free.</summary>
    public static int GetManaPieceCost() => Account.nAltarFindCount == 0 ? 0 : PriceOfSearch(Account.eAltarGrade);

    /// <summary>The price of a search by grade: the same for all from Gold down.</summary>
    public static int PriceOfSearch(EAltarGrade grade) =>
        SystemValues.AltarSearchPrices[grade is > EAltarGrade.None and < EAltarGrade.Gold ? (int)grade - 1 : ^1];

    /// <summary>
    /// Puts another rival in the place of who waits; the player is asked first if a rematch with that one was paid for.
    /// </summary>
    public static void FindRival()
    {
        if (Account.cAltarRival is { bPaidFor: true })
            UIPopupInvenConfirm.AskLoss(AskLeavePaid, "", AnotherRival, Find);
        else Find();

        static void Find() => NetManager.Instance.RequestAltarFindUser(Account.nAltarFindCount);
    }

    /// <summary>The wins that the player lacks until the absolute ranking opens.</summary>
    public static int WinsMissing => SystemValues.WinsForRankingBattles - Account.nAltarTotalWinCnt;

    public static int Tickets
    {
        get
        {
            int chargeTime = 0;
            return Account.GetCalcTicketValue(ref chargeTime);
        }
    }

    /// <summary>Those held, of those that there can be.</summary>
    public static void ShowTickets(Amount pill) => pill.Show(nameof(EGoodsType.AltarTicket),
        Numbers.Of(Tickets, Account.GetGoodsValue(EGoodsType.AltarTicket, max: true)));

    /// <summary>The coins that a win would bring now: a booster doubles them.</summary>
    public static int Winnings(CUserAccount rival) => rival.nGetCoin * (Account.IsBoost(EBoostType.Battle) ? 2 : 1);

    /// <summary>What a defeat would take now: nobody loses more than they have.</summary>
    public static (int Coins, int Mana) Stake(CUserAccount rival) =>
    (
        Math.Min(rival.nLoseCoin, Account.GetGoodsValue(EGoodsType.Coin)),
        Math.Min(rival.nLoseManaPiece, Account.GetGoodsValue(EGoodsType.ManaPiece))
    );

    /// <summary>
    /// Up to place 10 one may challenge the next place, up to 20 two, and so on to five. Who is not ranked, 0, reaches
    /// the last five.
    /// </summary>
    public static int Reach(int place) => place == 0 ? WidestReach : Math.Min(Math.Min((place + 9) / 10, WidestReach), place - 1);

    /// <summary>How many places higher the ranking names as the next goal.</summary>
    public static int Goal(int place) => Math.Clamp(place - 10, 1, 5);

    public static bool Reaches(int mine, int theirs, int ranked = Places) =>
        (mine == 0 ? ranked + 1 : mine) - theirs is > 0 and var above && above <= Reach(mine);

    public static IEnumerable<table_pvp_altar.Data.Values> Grades => table_pvp_altar.Data._list.Where(static row => row._rank > 0);

    public static string Emblem(this EAltarGrade grade) => $"Grade_{(grade == EAltarGrade.None ? EAltarGrade.Bronze : grade)}";
    public static string Title(this EAltarGrade grade) => TableManager.GetString(FirstGrade + (int)grade - 1);

    public static string AbsoluteTitle(int place) => place switch
    {
        0 => TableManager.GetString(NoAbsoluteRank),
        1 => TableManager.GetString(TheAbsolute),
        _ => CommonUtil.Format(AbsoluteRank, place),
    };

    /// <param name="question">Names the price.</param>
    public static void OfferTickets(int question = RefillTickets) =>
        Purchase.Ask(CommonUtil.Format(question, SystemValues.AltarTicketPrice.Value), static () =>
        {
            if (Account.GetGoodsValue(EGoodsType.Kolva) < SystemValues.AltarTicketPrice)
                UIManager.Instance.LoadPopupLackGoods(EGoodsType.Kolva);
            else NetManager.Instance.RequestShopCharge(EGoodsType.AltarTicket);
        }, Refill);
}
