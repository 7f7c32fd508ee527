using QZO.TBL;

namespace Game;

/// <summary>What the altar's pages ask of the player's standing.</summary>
public static class AltarRules
{
    [Text] const int RefillTickets = 108, Refill = 129, AbsoluteRank = 425, NoAbsoluteRank = 426, TheAbsolute = 451;
    [Text(Count = 7)] const int FirstGrade = 108001;
    const int WidestReach = 5;

    /// <summary>The absolute ranking has so many.</summary>
    public const int Places = 100;

    static CPlayerAccount Account => DataManager.Instance.GetAccount();

    /// <summary>The first search after a battle is free.</summary>
    public static int SearchPrice => Account.nAltarFindCount == 0 ? 0
        : SystemValues.AltarSearchPrices[Account.eAltarGrade is > EAltarGrade.None and < EAltarGrade.Gold ? (int)Account.eAltarGrade - 1 : ^1];

    /// <summary>Until the absolute ranking opens.</summary>
    public static int WinsMissing => SystemValues.WinsForRankingBattles - Account.nAltarTotalWinCnt;

    public static int Tickets
    {
        get
        {
            int nChargeTime = 0;
            return Account.GetCalcTicketValue(ref nChargeTime);
        }
    }

    /// <summary>Up to place 10 one may challenge the next place, up to 20 two, and so on to five. Who is not ranked, 0, reaches the last five.</summary>
    public static int Reach(int nPlace) => nPlace == 0 ? WidestReach : Math.Min(Math.Min((nPlace + 9) / 10, WidestReach), nPlace - 1);

    public static bool Reaches(int nMine, int nTheirs, int nRanked = Places) =>
        (nMine == 0 ? nRanked + 1 : nMine) - nTheirs is > 0 and var nAbove && nAbove <= Reach(nMine);

    public static IEnumerable<table_pvp_altar.Data.Values> Grades => table_pvp_altar.Data._list.Where(static row => row._rank > 0);

    public static string Emblem(this EAltarGrade eGrade) => $"Grade_{(eGrade == EAltarGrade.None ? EAltarGrade.Bronze : eGrade)}";
    public static string Title(this EAltarGrade eGrade) => TableManager.GetString(FirstGrade + (int)eGrade - 1);

    public static string AbsoluteTitle(int nPlace) =>
        nPlace switch { 0 => TableManager.GetString(NoAbsoluteRank), 1 => TableManager.GetString(TheAbsolute), _ => CommonUtil.Format(AbsoluteRank, nPlace) };

    /// <param name="nQuestion">Names the price.</param>
    public static void OfferTickets(int nQuestion = RefillTickets) =>
        Purchase.Ask(CommonUtil.Format(nQuestion, SystemValues.AltarTicketPrice.Value), static () =>
        {
            if (Account.GetGoodsValue(EGoodsType.Kolva) < SystemValues.AltarTicketPrice) UIManager.Instance.LoadPopupLackGoods(EGoodsType.Kolva);
            else NetManager.Instance.RequestShopCharge(EGoodsType.AltarTicket);
        }, Refill);
}
