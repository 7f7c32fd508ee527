using Engine;
using Game;

namespace Tests.Month;

// Battles run in their own scene, which reports them: on auto, at high speed and unwatched. Only who is held up pays
// for a revival.
public partial class MonthOfPlay
{
    const float Frame = 1 / 30f, ReadingTheResult = 8, LongestBattle = 7200;

    /// <summary>Once in a battle the team gets up again.</summary>
    bool revives;

    /// <summary>Until the page of its result stands, or the lobby after a stage that was given up. True for a win.</summary>
    bool Fight(Action setOut, EUIPage result)
    {
        var before = BattleManager.Existing;
        Settings.IsAutoBattle = true;
        Settings.IsSpeedUp = true;
        if (Scene_Game.Instance != null) Templates.Find("Kit/Battlefield")!.Instantiate(); // the next overlay is built upon it
        setOut();
        Await(() => BattleManager.Existing is { } battle && !ReferenceEquals(battle, before), 0.25f, patience: 30);
        Stage.DestroyNow(Stage.Find<Panel_battle_Hud>()!.Node);
        Stage.DestroyNow(Stage.Find<BattleView>()!.Node);
        diary.Battles++;
        return FightOn(result);
    }

    bool FightOn(EUIPage result)
    {
        var scene = Scene_Game.Instance!;
        AwaitEnd(scene, result);
        if (revives && scene.IsShowMsgBox() && Held(EGoodsType.Kolva) >= BattleManager.Instance.nAddedReviveCost)
        {
            Press("Revive");
            Await(() => !scene.IsShowMsgBox() && !BattleManager.Instance.IsWaitingForRevive, Frame, patience: 30);
            AwaitEnd(scene, result);
        }
        bool won = scene.IsWon;
        if (scene.IsShowMsgBox())
        {
            // these go straight to the lobby, which says so when it has fetched its lists
            if (result is EUIPage.UIAdventureResult or EUIPage.UIMahaClanResult) Net.bInitialized = false;
            Press("Give up");
            Await(() => Screens.IsOpen(result) || scene == null && Net.bInitialized, Frame, patience: 30);
        }
        diary.Seconds += ReadingTheResult;
        Look();
        return won;
    }

    void AwaitEnd(Scene_Game scene, EUIPage result)
    {
        var round = 0;
        var begun = diary.Seconds;
        Await(() =>
        {
            if (BattleManager.Existing is { } battle && battle.nCurrWave != round)
            {
                round = battle.nCurrWave;
                begun = diary.Seconds;
            }
            if (diary.Seconds - begun > diary.Longest.Seconds) diary.Longest = new(diary.Today, habit, round, diary.Seconds - begun);
            if (Screens.IsOpen(EUIPage.UICroudShop)) Screens.FindUI(EUIPage.UICroudShop)!.OnClickClose();
            return Screens.IsOpen(result) || scene.IsShowMsgBox();
        }, Frame, LongestBattle);
    }

    void Await(Func<bool> happened, float frame, float patience)
    {
        for (double end = diary.Seconds + patience; !happened(); Spend(frame))
            if (diary.Seconds > end) Until(happened, $"{habit} to go on, on day {diary.Today},", patience: 0);
    }
}
