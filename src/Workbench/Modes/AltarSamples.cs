/*
 * Registers samples of the altar: its main page, the preparation, the versus animation, results
 * and the absolute ranking. SetStanding writes ranks, points and tickets to the shared account and
 * returns the resulting standing, from which the result samples derive the earlier one with
 * changed values. The ranking samples wait for the server's answer before they change the data.
 */
using Game;

namespace Workbench;

sealed class AltarSamples : Samples
{
    static CPlayerAccount Account => Data.GetAccount();

    public AltarSamples()
    {
        AddPage<UIAltar>(static _ => SetStanding(0, 0, 0), variant: "new");
        AddPage<UIAltar>(static _ => SetStanding(57, 1940, 28));
        AddPage<UIAltar>(static _ =>
        {
            SetStanding(57, 1940, 28);
            // Has to come after SetStanding, which removes the rival.
            Account.cAltarRival = DeckSamples.CreateRival();
        }, variant: "waits");
        foreach (var type in (EBattleType[])[EBattleType.Altar, EBattleType.RankBattle, EBattleType.Friendly])
            Add(nameof(UIAltarReady), () => UIAltarReady.Open(type, DeckSamples.CreateRival()), type.ToString());
        Add(nameof(UILobbyTutorial), static () =>
        {
            UIAltarReady.Open(EBattleType.Altar, DeckSamples.CreateRival());
            // The step points at "Rival" on the preparation page, so that page is opened first.
            UILobbyTutorial.Open(new(ETutorialType.Altar, [Step.Say(2120).Bright().About(EUIPage.UIAltarReady, "Rival")]));
            CleanUp = static () => Screens.HideUI(EUIPage.UILobbyTutorial);
        }, "altar");
        Add(nameof(UIPopupAltarStartEff), static () => ShowVersus(EBattleType.Altar, ERorazDeckType.Altar, 0),
            seconds: 1.6f);
        Add(nameof(UIPopupAltarStartEff), static () => ShowVersus(EBattleType.PondMoon, ERorazDeckType.PondMoon, 2),
            "pond", 1.6f);
        // The account holds the standing after the battle, and the copy the one before it: rank 61
        // becomes 57, and 1890 points become 1940.
        AddPage<UIAltarResult>(static page =>
            page.SetResult(EAltarResult.Win,
                before: SetStanding(57, 1940, 28) with { Rank = 61, Points = 1890 }, mana: 20, gold: 800));
        AddPage<UIAltarResult>(static page =>
        {
            var standing = SetStanding(57, 1940, 28);
            // The earlier grade is one higher than the current one, so rising means that the
            // number falls.
            page.SetResult(EAltarResult.Win,
                before: standing with { Rank = 61, Points = 1890, Grade = standing.Grade + 1 }, mana: 20, gold: 800);
        }, variant: "risen");
        // Here the rank goes from 55 to 57 and the points drop by 21, from 1961 to 1940.
        AddPage<UIAltarResult>(static page =>
            page.SetResult(EAltarResult.Lose,
                before: SetStanding(57, 1940, 0) with { Rank = 55, Points = 1961 }, mana: -10, gold: -400),
            variant: "lost");
        AddPage<UIAltarResult>(static page =>
        {
            SetStanding(57, 1940, 28);
            page.SetAbsoluteResult(EAltarResult.Win, 31);
        }, variant: "place");
        AddPage<UIAbsoluteRanking>(static _ => SetStanding(57, 1940, 0));
        AddPage<UIAbsoluteRanking>(after: static _ =>
        {
            // The connection popup has to close first, or the server's answer could arrive after
            // these changes and replace them. Data.Changed then makes the open page show them.
            Player.Until(static () => !Screens.IsOpen(EUIPage.UIConnectServer));
            SetStanding(57, 1940, 4);
            Account.nLostAbsoluteRank = 3;
            if (UsesMaxValues)
                foreach (var ranker in Data.GetAbsoluteRankingList()) ranker.strNickname = GameHarness.LongestName;
            Data.Changed(EData.Rankings);
        }, variant: "ranked");
        AddPage<UIAbsoluteRanking>(static _ => SetStanding(57, 1940, 0), static _ =>
        {
            Player.Until(static () => !Screens.IsOpen(EUIPage.UIConnectServer));
            Data.InitAbsoluteRankingList(0, []);
            // The emptied list is shared, so it is requested again for the samples that follow.
            CleanUp = static () => Player.Ask(new ReqAbsRankList());
        }, "empty");
        AddPage<UIPopupAbsReturnConfirm>(static _ => Account.nLostAbsoluteRank = 6);
    }

    /// <summary>
    /// Rank 0 stands for a new player, who gets 10 tickets instead of 3 and keeps the given numbers
    /// even with maximum values. The absolute rank is not raised to a maximum either.
    /// </summary>
    static AltarStanding SetStanding(int altarRank, int points, int absoluteRank)
    {
        bool usesMaxValues = UsesMaxValues && altarRank > 0;
        Account.cAltarRival = null;
        Account.nAltarRanking = usesMaxValues ? 9_999 : altarRank;
        Account.nAbsoluteRank = absoluteRank;
        // Uses the given rank as the number of wins, so it stays at 57 even when the ranking
        // becomes 9,999.
        Account.nAltarTotalWinCnt = altarRank;
        Account.SetAltarPoint(usesMaxValues ? 99_999 : points);
        Account.UpdateGoods(EGoodsType.AltarTicket, altarRank > 0 ? 3 : 10);
        return AltarStanding.Of(Account);
    }

    /// <summary>
    /// Sets the player's standing and the opponent before opening the popup, which gets neither as
    /// an argument. The onEnd callback does nothing, so it leads to no battle.
    /// </summary>
    static void ShowVersus(EBattleType type, ERorazDeckType deckType, int deck)
    {
        SetStanding(57, 1940, 28);
        Data.SetMatchPlayer(DeckSamples.CreateRival(), deckType);
        UIPopupAltarStartEff.Open(type, deckType, deck, onEnd: static () => { });
    }
}
