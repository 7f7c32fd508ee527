using Game;

namespace Tests.Month;

// The player fights at the altar until its missions are done, challenges the next rank of the absolute ranking, and
// plays a run in the castle and a chain at the pond. With a fully grown team, they also use up their altar tickets.
public partial class MonthOfPlay
{
    const int ExtraAttempts = 3;

    static int CastleFee => SystemValues.CroudEntryPrice;

    void Altar()
    {
        bool wantsRank = IsTeamFullyGrown;
        for (int battle = 0, wins = 0;
            battle < profile.AltarBattles + (wins == 0 || wantsRank ? ExtraAttempts : 0);
            battle++)
        {
            ToLobby();
            Do(Net.RequestAltarInfo());
            Net.RequestAltarFindUser(Account.nAltarFindCount);
            Await(static () => Screens.IsOpen(EUIPage.UIAltarReady), 0.25f, timeout: 30);
            if (Fight(static () => Net.RequestAltarBattleStart(), EUIPage.UIAltarResult)) wins++;
        }
        int rankBattles = AltarRules.WinsMissing > 0 ? 0 : profile.RankBattles + (wantsRank ? 1 : 0);
        for (int battle = 0; battle < rankBattles; battle++)
        {
            ToLobby();
            var rival = Data.GetAbsoluteRankingList()
                .Find(static user => AltarRules.CanChallenge(Account.nAbsoluteRank, user.nAbsoluteRank));
            if (rival is null) return;
            Exchange(() => rival.LoadDeck(Screens, static () => { }));
            UIAltarReady.Open(EBattleType.RankBattle, rival);
            Fight(() => Net.RequestAbsBattleStart(rival.nSid), EUIPage.UIAltarResult);
        }
    }

    void Castle()
    {
        Settings.IsAutoPotion = true;
        Settings.IsAutoMagicScroll = true;
        Settings.m_arrMagicScrOrder = [.. Enumerable.Range(0, UIPopupCroudSetting.MAX_MAGIC_SCROLL)];
        if (Bananas >= CastleFee) Fight(static () => CroudRun.StartOrResume(Screens), EUIPage.UICroudResult);
    }

    /// <summary>Continues from every save point until a round is lost.</summary>
    void Pond()
    {
        for (int run = 0; run < profile.PondRuns; run++)
        {
            ToLobby();
            bool won = Fight(static () => Net.RequestPondFindMatchList(0, 0), EUIPage.UIPondMoonResult);
            for (; won; won = FightOn(EUIPage.UIPondMoonResult))
            {
                Screens.HideUI(EUIPage.UIPondMoonResult);
                Scene_Game.Instance!.OnChallengeSavePoint();
            }
            Do(Net.RequestPondBattleFinish((int)eWinType.lose, BattleManager.Instance.nCurrWave));
        }
    }
}
