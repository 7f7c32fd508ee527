using QZO.TBL;

namespace Game;

/// <summary>The prices, stakes and ranks of the altar. The server uses some of them too.</summary>
public static class AltarRules
{
    [Text] const int RefillTickets = 108, Refill = 129, AbsoluteRank = 425, NoAbsoluteRank = 426, TheAbsolute = 451;
    [Text] const int AskLeavePaid = 108063, AnotherRival = 108064;
    [Text(Count = 7)] const int FirstGrade = 108001;
    const int MaxChallengeRange = 5;

    /// <summary>The number of places in the absolute ranking.</summary>
    public const int AbsoluteRankingSize = 100;

    static CPlayerAccount Account => DataManager.Instance.GetAccount();

    /// <summary>Returns the price of the next search in mana pieces. The first one after a battle is free.</summary>
    public static int GetManaPieceCost() => Account.nAltarFindCount == 0 ? 0 : SearchPrice(Account.eAltarGrade);

    /// <summary>Returns the price of a search in mana pieces. It is the same for all grades from Gold down.</summary>
    public static int SearchPrice(EAltarGrade grade) =>
        SystemValues.AltarSearchPrices[grade is > EAltarGrade.None and < EAltarGrade.Gold ? (int)grade - 1 : ^1];

    /// <summary>
    /// Searches for another opponent instead of the current one. If the player has paid for a rematch with that one,
    /// asks first.
    /// </summary>
    public static void FindRival()
    {
        if (Account.cAltarRival is { bPaidFor: true })
            UIPopupInvenConfirm.ConfirmIrreversible(AskLeavePaid, "", AnotherRival, Find);
        else Find();

        static void Find() => NetManager.Instance.RequestAltarFindUser(Account.nAltarFindCount);
    }

    /// <summary>The wins that the player still needs for the absolute ranking; 0 or less once it is open.</summary>
    public static int WinsMissing => SystemValues.WinsForRankingBattles - Account.nAltarTotalWinCnt;

    public static int Tickets
    {
        get
        {
            int chargeTime = 0;
            return Account.GetCalcTicketValue(ref chargeTime);
        }
    }

    /// <summary>Shows how many tickets the player has, and the maximum.</summary>
    public static void ShowTickets(Amount amount) => amount.Show(nameof(EGoodsType.AltarTicket),
        NumberFormat.OutOf(Tickets, Account.GetGoodsValue(EGoodsType.AltarTicket, max: true)));

    /// <summary>Returns the coins that a win would bring now. A booster doubles them.</summary>
    public static int Winnings(CUserAccount rival) => rival.nGetCoin * (Account.IsBoost(EBoostType.Battle) ? 2 : 1);

    /// <summary>Returns what a defeat would cost now: at most what the player has.</summary>
    public static (int Coins, int Mana) Stake(CUserAccount rival) =>
    (
        Math.Min(rival.nLoseCoin, Account.GetGoodsValue(EGoodsType.Coin)),
        Math.Min(rival.nLoseManaPiece, Account.GetGoodsValue(EGoodsType.ManaPiece))
    );

    /// <summary>
    /// Returns how many ranks above their own a player can challenge: one up to rank 10, two up to rank 20, and so on,
    /// but at most five. Unranked players (0) can challenge the last five.
    /// </summary>
    public static int ChallengeRange(int rank) =>
        rank == 0 ? MaxChallengeRange : Math.Min(Math.Min((rank + 9) / 10, MaxChallengeRange), rank - 1);

    /// <summary>Returns by how many ranks the player should rise next, as the page says.</summary>
    public static int RanksToNextGoal(int rank) => Math.Clamp(rank - 10, 1, 5);

    /// <param name="myRank">The challenger's rank; 0 if unranked, which counts as the rank after the last one.</param>
    public static bool CanChallenge(int myRank, int theirRank, int rankedPlayers = AbsoluteRankingSize)
    {
        int ranksAbove = (myRank == 0 ? rankedPlayers + 1 : myRank) - theirRank;
        return ranksAbove > 0 && ranksAbove <= ChallengeRange(myRank);
    }

    public static IEnumerable<table_pvp_altar.Data.Values> Grades =>
        table_pvp_altar.Data._list.Where(static row => row._rank > 0);

    public static string Emblem(this EAltarGrade grade) =>
        $"Grade_{(grade == EAltarGrade.None ? EAltarGrade.Bronze : grade)}";
    public static string Title(this EAltarGrade grade) => TableManager.GetString(FirstGrade + (int)grade - 1);

    public static string AbsoluteTitle(int rank) => rank switch
    {
        0 => TableManager.GetString(NoAbsoluteRank),
        1 => TableManager.GetString(TheAbsolute),
        _ => CommonUtil.Format(AbsoluteRank, rank),
    };

    /// <param name="question">A text that contains the price.</param>
    public static void OfferTickets(int question = RefillTickets) =>
        Purchase.Ask(CommonUtil.Format(question, SystemValues.AltarTicketPrice.Value), static () =>
        {
            if (Account.GetGoodsValue(EGoodsType.Kolva) < SystemValues.AltarTicketPrice)
                UIManager.Instance.LoadPopupLackGoods(EGoodsType.Kolva);
            else NetManager.Instance.RequestShopCharge(EGoodsType.AltarTicket);
        }, Refill);
}
