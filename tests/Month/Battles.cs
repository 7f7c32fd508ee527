using Engine;
using Game;

namespace Tests.Month;

// Battles run in their own scene, which reports them to the server: on auto, at double speed, and without a view. The
// player only pays for a revival when stuck.
public partial class MonthOfPlay
{
    const float Frame = 1 / 30f, ResultPageSeconds = 8, BattleTimeout = 7200;

    /// <summary>True to revive the team once if it loses the battle.</summary>
    bool revives;

    /// <summary>
    /// Plays until the result page is open, or the lobby after a stage that was given up. Returns true for a victory.
    /// </summary>
    bool Fight(Action start, EUIPage result)
    {
        var previousBattle = BattleManager.Existing;
        Settings.IsAutoBattle = true;
        Settings.IsSpeedUp = true;
        // the HUD needs the view, which the last call has destroyed
        if (Scene_Game.Instance != null) Templates.Find("Kit/Battlefield")!.Instantiate();
        start();
        Await(() => BattleManager.Existing is { } battle && !ReferenceEquals(battle, previousBattle), 0.25f,
            timeout: 30);
        Stage.DestroyNow(Stage.Find<Panel_battle_Hud>()!.Node);
        Stage.DestroyNow(Stage.Find<BattleView>()!.Node);
        log.Battles++;
        return FightOn(result);
    }

    bool FightOn(EUIPage result)
    {
        var scene = Scene_Game.Instance!;
        AwaitEnd(scene, result);
        if (revives && scene.IsShowMsgBox() && Owned(EGoodsType.Kolva) >= BattleManager.Instance.nAddedReviveCost)
        {
            Press("Revive");
            Await(() => !scene.IsShowMsgBox() && !BattleManager.Instance.IsWaitingForRevive, Frame, timeout: 30);
            AwaitEnd(scene, result);
        }
        bool won = scene.IsWon;
        if (scene.IsShowMsgBox())
        {
            // these modes return to the lobby, which sets this flag when it has loaded its lists
            if (result is EUIPage.UIAdventureResult or EUIPage.UIMahaClanResult) Net.bInitialized = false;
            Press("Give up");
            Await(() => Screens.IsOpen(result) || scene == null && Net.bInitialized, Frame, timeout: 30);
        }
        log.Seconds += ResultPageSeconds;
        Synchronise();
        return won;
    }

    void AwaitEnd(Scene_Game scene, EUIPage result)
    {
        var round = 0;
        var roundStart = log.Seconds;
        Await(() =>
        {
            if (BattleManager.Existing is { } battle && battle.nCurrWave != round)
            {
                round = battle.nCurrWave;
                roundStart = log.Seconds;
            }
            if (log.Seconds - roundStart > log.Longest.Seconds)
                log.Longest = new(log.Today, habit, round, log.Seconds - roundStart);
            if (Screens.IsOpen(EUIPage.UICroudShop)) Screens.FindUI(EUIPage.UICroudShop)!.OnClickClose();
            return Screens.IsOpen(result) || scene.IsShowMsgBox();
        }, Frame, BattleTimeout);
    }

    void Await(Func<bool> condition, float frameSeconds, float timeout)
    {
        for (double end = log.Seconds + timeout; !condition(); AdvanceTime(frameSeconds))
            if (log.Seconds > end) // fails, and tells what is on the screen
                Until(condition, $"{habit} to continue, on day {log.Today},", timeout: 0);
    }
}
