using System.Diagnostics;
using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>What it costs to draw a sign on each of eight creatures: the same standing picture with and without them, by turns.</summary>
static class SignBench
{
    const int Turns = 300;

    static readonly string[] buffs =
    [
        nameof(buff_stun), nameof(buff_freeze), nameof(buff_slow), nameof(buff_poison),
        nameof(buff_bleed), nameof(buff_hold), nameof(buff_immune), nameof(roraz_atk_r),
    ];

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var visitor = new Visitor(static seconds => Stage.Step(seconds));
        visitor.EnterBattle(BattleFilms.Eight() with { Auto = false });
        visitor.Until(static () => BattleManager.Instance.IsFighting);
        BattleManager.Instance.SetSkillCooltimer(false);
        var view = BattleView.Instance;
        foreach (var (buff, picture) in buffs.Zip(view.Pictures)) DeBuff.Give(buff, picture.Unit, null, 0, time: 1000);
        for (int i = 0; i < 60; i++) visitor.Step();

        var signs = view.Node.Children.Where(static node => node.Active && node.Name.StartsWith(Sign.File + "#")).ToList();
        if (signs.Count < buffs.Length) throw new InvalidOperationException($"only {signs.Count} signs are seen");
        var turns = Enumerable.Range(0, Turns).Select(_ => (With: Draw(Layers.Default), Without: Draw(Layers.Of("Hidden")))).ToList();
        report("signs-ms", turns.Select(static turn => turn.With - turn.Without).Order().ElementAt(Turns / 2));
        // holds on a busy machine too
        report("signs-vs-none", turns.Select(static turn => turn.With / turn.Without).Order().ElementAt(Turns / 2));

        double Draw(int layer)
        {
            foreach (var sign in signs) sign.SetLayer(layer);
            long start = Stopwatch.GetTimestamp();
            window.DrawWhole();
            FrameBench.Finish();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}
