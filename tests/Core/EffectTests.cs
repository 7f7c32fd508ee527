/*
 * Runs the effects of the real content folder, and the pools and managers that hand them out, on a
 * test stage. The constructor loads the theme and registers the component names before a template
 * is instantiated; the tests then spawn nodes, let frames pass and look at what is active, reused
 * or destroyed. Pooled nodes go back to their pool by themselves unless the caller asked to keep
 * them. Effects from EffectManager are either kept under their name or belong to the caller.
 */
using System.Numerics;
using Content;
using Engine;
using Game;
using Library;
using Tests.Engine;

namespace Tests.Core;

public sealed class EffectTests : StageTest
{
    /// <summary>
    /// Receives what the code under test logs, so a test can demand that nothing was logged.
    /// </summary>
    readonly List<string> logLines = [];

    public EffectTests()
    {
        Templates.Folder = Path.Combine(Build.Root, "content");
        Templates.LoadTheme(File.ReadAllText(Path.Combine(Templates.Folder, "theme.xml")));
        ComponentNames.Register(typeof(ObjectPools).Assembly);
        PrefabLoader.Init();
        Logger.Write = logLines.Add;
    }

    public override void Dispose()
    {
        // The stage is taken down first, while the templates are still loaded. They are static and
        // have to be cleared for other tests.
        base.Dispose();
        Templates.Clear();
    }

    [Fact]
    public void Every_effect_can_be_created_without_warnings()
    {
        var effects = Templates.FindAll("Bundle/Effects").ToList();
        // Without this check a wrong folder would find no effects and the test would pass without
        // testing any.
        Assert.True(effects.Count > 100);
        foreach (var effect in effects) effect.Instantiate();
        // Some frames have to run, so that warnings from updating are caught as well as those from
        // creating.
        Frames(3);
        Assert.Empty(logLines);
    }

    [Fact]
    public void An_effect_returns_to_the_pool_when_its_particles_have_ended()
    {
        var unit = new Node("unit") { Layer = Layers.Of("Effect") };
        var first = ObjectPools.Instance.SpawnEffect("ef_Allhit_001_fire", unit, new(1, 2, 3), new(0, 90, 0))!;
        var second = ObjectPools.Instance.SpawnEffect("ef_Allhit_001_fire", unit, default)!;
        // The first is still in use, so the pool has to supply another node.
        Assert.NotSame(first, second);
        Assert.Equal((new Vector3(1, 2, 3), 90, unit.Layer),
            (first.Position, (int)MathF.Round(first.Euler.Y), first.Children[0].Layer));
        // Changed on both counts of reuse below: the pool must hand the node out with scale one
        // again, and with the default layer when there is no parent.
        first.LocalScale = new(5);

        Frames(20);
        Assert.True(first.ActiveInTree);
        Frames(60);
        Assert.False(first.ActiveInTree || second.ActiveInTree);

        var reused = ObjectPools.Instance.SpawnEffect("ef_Allhit_001_fire", null, default, isAutoDespawn: false)!;
        // Both nodes are back in the pool, and which of them comes first is left open.
        Assert.Contains(reused, new[] { first, second });
        Assert.Equal((Vector3.One, Layers.Default), (reused.LocalScale, reused.Children[0].Layer));
        // Far longer than the 80 frames after which the same effect had returned by itself above.
        Frames(200);
        Assert.True(reused.ActiveInTree);
        ObjectPools.Instance.Despawn(reused);
        // The second call meets a node that is already in the pool and must change nothing.
        ObjectPools.Instance.Despawn(reused);
        Assert.False(reused.ActiveInTree);
    }

    [Fact]
    public void A_pooled_effect_can_be_destroyed_with_its_parent()
    {
        var unit = new Node("unit");
        var lost = ObjectPools.Instance.SpawnEffect("ef_autospirit", unit, default, isAutoDespawn: false);
        unit.Destroy();
        Frames();
        // The node died with its parent. Despawn has to accept it without putting it back, or the
        // next spawn would hand out a destroyed node.
        ObjectPools.Instance.Despawn(lost);
        Assert.NotSame(lost, ObjectPools.Instance.SpawnEffect("ef_autospirit", null, default));
        // A blank name and an unknown one both give null instead of an exception.
        Assert.Null(ObjectPools.Instance.SpawnEffect(" ", null, default));
        Assert.Null(ObjectPools.Instance.SpawnEffect("nowhere", null, default));
    }

    [Fact]
    public void An_effect_kept_by_name_is_reused_and_the_others_belong_to_their_callers()
    {
        var effects = EffectManager.Instance;
        var camera = new Node("UICamera") { LocalPosition = new(0, 0, -100) }.Add<Camera>();
        camera.Interface = true;
        camera.Orthographic = true;
        Assert.Same(camera, Camera.Ui);
        var keptEffect = effects.SetActiveUIPageEffect("ef_ui_050", new Vector3(10, 0, 0), true)!;
        // The same name gives the same node, which is moved to the new position instead of being
        // created again.
        Assert.Same(keptEffect, effects.SetActiveUIPageEffect("ef_ui_050", new Vector3(20, 5, 0), true));
        // Only X and Y are compared; the depth of the effect is left open.
        Assert.True(Vector2.Distance(new(20, 5), keptEffect.Position.AsVector2()) < 0.01f);
        var widget = new Node("widget");
        var callersEffect = effects.SetActiveUIPopupEffect("ef_ui_050", widget)!;
        // An effect made for a widget is separate from the one kept by name, even with the same
        // template.
        Assert.NotSame(keptEffect, callersEffect);
        widget.Position = new(-580, 0, 0); // its page moves to the left
        // The effect follows its widget during a frame, not at the moment the widget is moved.
        Frames();
        Assert.True(Vector2.Distance(new(-580, 0), callersEffect.Position.AsVector2()) < 0.01f);

        effects.SetInactiveEffect("ef_ui_050");
        // By now no effect is kept under this name, and the call must do nothing.
        effects.SetInactiveEffect("ef_ui_050");
        // Both variables still hold their objects; a destroyed node compares equal to null. The
        // caller's effect is untouched by the name.
        Assert.Equal((true, false), (keptEffect == null, callersEffect == null));
        Assert.Null(effects.SetActiveUIPageEffect("nowhere", Vector3.Zero, true));
    }

    [Fact]
    public void A_pooled_object_returns_to_the_pool_when_its_time_is_up()
    {
        ComponentNames.Register(typeof(AutoRestorePoolObject).Assembly);
        var timed = UtilityFunc.GetEffectPoolObject(Templates.Read("timed", "<autoRestorePoolObject m_fDurationTime='0.5'/>", "timed"));
        // Without a duration the object stays longer than the timed one, but it too must go back
        // in the end.
        var still = UtilityFunc.GetEffectPoolObject(Templates.Read("still",
            "<autoRestorePoolObject><add type='Animator'/></autoRestorePoolObject>", "still"));
        Frames(16);
        Assert.True(timed.ActiveInTree);
        Frames(32);
        Assert.Equal((false, true), (timed.ActiveInTree, still.ActiveInTree));
        Frames(160);
        Assert.False(still.ActiveInTree);
    }

    [Fact]
    public void Each_model_is_rendered_into_its_own_picture()
    {
        var pictures = Enumerable.Range(0, 3).Select(static i => new Node($"{i}").Add<Picture>()).ToArray();
        // 300 by 600 gives the aspect of 0.5 that the cameras must have.
        foreach (var picture in pictures) picture.Size = new(300, 600);
        var models = UIModelCreator.Instance;
        var first = models.CreateRorazModel("fox", "first", pictures[0])!;
        var second = models.CreateRorazModel("fox", "second", pictures[1])!;

        // A model's camera is found through the render target that it shares with the picture.
        var cameras = pictures[..2].Select(static picture => Camera.All.Single(camera => camera.Target == picture.Target)).ToArray();
        Assert.All(cameras,
            camera => Assert.Equal((0.5f, true), (camera.Aspect, (camera.Mask >> second.Layer & 1) != 0)));
        Assert.InRange(cameras[1].WorldToViewport(second.Position).X, 0, 1);
        // The viewport runs from 0 to 1, so the other model has to be at least two picture widths
        // outside it.
        Assert.False(cameras[1].WorldToViewport(first.Position).X is > -2 and < 3); // otherwise they would overlap
        Assert.Null(models.CreateRorazModel("", "none", pictures[2]));

        models.Remove(first);
        // Created after the removal, so that the target of the first picture is free to be taken
        // over.
        models.CreateRorazModel("fox", "third", pictures[2]);
        Assert.True(first == null && second.ActiveInTree);
        Assert.Same(pictures[0].Target, pictures[2].Target); // reused, because render targets are large
        models.Clear();
        Assert.True(second == null);
    }

    [Fact]
    public void An_effect_that_was_disabled_for_a_while_still_returns_to_the_pool_unless_its_caller_keeps_it()
    {
        var pools = ObjectPools.Instance;
        var unit = new Node("unit");
        var effect = pools.SpawnEffect("ef_Allhit_001_fire", unit, default)!;
        DisableForAMoment();
        // After the interruption the effect must still find its end, or it would be lost to the
        // pool.
        Assert.False(pools.IsSpawned(effect));

        // Getting the same node back proves that it had returned. This time the caller keeps it,
        // so the same interruption must not despawn it.
        Assert.Same(effect, pools.SpawnEffect("ef_Allhit_001_fire", unit, default, isAutoDespawn: false));
        DisableForAMoment();
        Assert.True(pools.IsSpawned(effect));

        void DisableForAMoment()
        {
            unit.SetActive(false);
            // One frame passes while the unit is inactive, so that the effect really misses an
            // update.
            Frames();
            unit.SetActive(true);
            Frames(300);
        }
    }
}
