/*
 * Brings a battle to the fight, gives each creature a different buff and finds the nodes of the
 * signs that appear. From then on the stage no longer steps, so the picture stands still while
 * only the layer of the signs changes between draws.
 */
using System.Diagnostics;
using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>
/// Measures the cost of a sign on each of eight creatures: draws the same still frame by turns with and without them.
/// </summary>
static class SignBench
{
    const int Rounds = 300;

    static readonly string[] buffs =
    [
        nameof(buff_stun), nameof(buff_freeze), nameof(buff_slow), nameof(buff_poison),
        nameof(buff_bleed), nameof(buff_hold), nameof(buff_immune), nameof(roraz_atk_r),
    ];

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        // Steps without drawing; only the measurement itself draws.
        using var harness = new GameHarness(static seconds => Stage.Step(seconds));
        harness.EnterBattle(BattleFilms.FourAgainstFour() with { Auto = false });
        harness.Until(static () => BattleManager.Instance.IsFighting);
        BattleManager.Instance.SetSkillCooltimer(false);
        var view = BattleView.Instance;
        // Pairs buffs and creatures in order; the long time keeps the signs up during the
        // measurement.
        foreach (var (buff, unitView) in buffs.Zip(view.UnitViews))
            DeBuff.Give(buff, unitView.Unit, null, 0, time: 1000);
        for (int i = 0; i < 60; i++) harness.Step();

        var signs = view.Node.Children.Where(static node => node.Active && node.Name.StartsWith(Sign.File + "#"))
            .ToList();
        // With fewer signs the figures would look better than they are.
        if (signs.Count < buffs.Length) throw new InvalidOperationException($"only {signs.Count} signs are visible");
        // Each pair is drawn back to back, so a slow phase of the machine affects both halves.
        var rounds = Enumerable.Range(0, Rounds)
            .Select(_ => (With: Draw(Layers.Default), Without: Draw(Layers.Of("Hidden"))))
            .ToList();
        report("signs-ms", rounds.Select(static round => round.With - round.Without).Order().ElementAt(Rounds / 2));
        // reliable on a busy machine too
        var ratios = rounds.Select(static round => round.With / round.Without).Order();
        // A pair of 4.4 and 4.0 ms gives 1.1.
        report("signs-vs-none", ratios.ElementAt(Rounds / 2));

        double Draw(int layer)
        {
            // Switching layers happens before the clock starts.
            foreach (var sign in signs) sign.SetLayer(layer);
            long start = Stopwatch.GetTimestamp();
            window.DrawWhole();
            FrameBench.WaitForGpu();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}
