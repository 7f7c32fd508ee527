using System.Numerics;
using Engine;
using Engine.Models;
using Game;
using Game.Country;

namespace Workbench.Benches;

/// <summary>
/// A walk in the field as a player sees it: from the start through the village and into the wood east of it, and then on for an hour.
/// </summary>
static class FieldBench
{
    const int Second = 60;
    const float ToTheWood = 600;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        int drawnEvery = 1, framesInOne = 1;
        using var visitor = new Visitor(seconds =>
        {
            if (Clock.Frame % drawnEvery == 0) window.Frame(seconds * framesInOne); else Stage.Step(seconds * framesInOne);
        });
        visitor.EnterField();
        var avatar = Stage.Find<FieldAvatar>()!;
        var landscape = Stage.Find<Landscape>()!;
        visitor.Until(() => landscape.IsReady);
        Stage.Find<GyroCamCtrl>()!.degree = 270;
        for (int i = 0; i < 2 * Second; i++) visitor.Step();

        // a frame in which ground comes or goes is held against the usual one before it
        List<double> withNewGround = [];
        var frames = new FrameTimes();
        for (int frame = 0; avatar.Node.Position.X < ToTheWood && frame < 120 * Second; frame++)
        {
            int pieces = SceneryPiece.All.Count;
            var last = SceneryPiece.All[^1];
            frames.Add(Walk);
            if (SceneryPiece.All.Count != pieces || SceneryPiece.All[^1] != last)
                withNewGround.Add(frames.Last - frames.LastSecond);
        }
        frames.Tell("field", report);
        report("field-hitch-ms", withNewGround.Max());

        drawnEvery = 40;
        framesInOne = 6; // often enough to load all that is seen
        for (double end = Clock.Time + 3600; Clock.Time < end;) Walk();
        report("field-memory-mb", Environment.WorkingSet / 1e6);

        void Walk()
        {
            KeepWalking(avatar);
            visitor.Step();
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
