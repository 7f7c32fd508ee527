using System.Numerics;
using Engine;
using Engine.Models;
using Game;
using Game.Country;

namespace Workbench.Benches;

/// <summary>
/// Measures a walk in the field as a player sees it: from the start through the village into the wood to the east, and
/// then on for an hour of game time.
/// </summary>
static class FieldBench
{
    const int FramesPerSecond = 60;
    const float WoodX = 600;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        int drawInterval = 1, timeFactor = 1;
        using var harness = new GameHarness(seconds =>
        {
            if (Clock.Frame % drawInterval == 0) window.Frame(seconds * timeFactor);
            else Stage.Step(seconds * timeFactor);
        });
        harness.EnterField();
        var avatar = Stage.Find<FieldAvatar>()!;
        var landscape = Stage.Find<Landscape>()!;
        harness.Until(() => landscape.IsReady);
        Stage.Find<GyroCamCtrl>()!.degree = 270;
        for (int i = 0; i < 2 * FramesPerSecond; i++) harness.Step();

        // a frame in which ground appears or disappears is compared with the average of the last second
        List<double> withNewGround = [];
        var frames = new FrameTimes();
        for (int frame = 0; avatar.Node.Position.X < WoodX && frame < 120 * FramesPerSecond; frame++)
        {
            int pieces = SceneryPiece.All.Count;
            var last = SceneryPiece.All[^1];
            frames.Add(Walk);
            if (SceneryPiece.All.Count != pieces || SceneryPiece.All[^1] != last)
                withNewGround.Add(frames.Last - frames.LastSecond);
        }
        frames.ReportTo("field", report);
        report("field-hitch-ms", withNewGround.Max());

        drawInterval = 40; // often enough to load everything that is visible
        timeFactor = 6;
        for (double end = Clock.Time + 3600; Clock.Time < end;) Walk();
        report("field-memory-mb", Environment.WorkingSet / 1e6);

        void Walk()
        {
            KeepWalking(avatar);
            harness.Step();
        }
    }

    public static void KeepWalking(FieldAvatar avatar)
    {
        if (avatar.IsUnderWay) return;
        UIManager.Instance.HideAllPopup();
        BrakkaAttackContainer.Instance.ResetPopupCnt();
        avatar.WalkTo(avatar.Node.Position + Vector3.UnitX * 100);
    }
}
