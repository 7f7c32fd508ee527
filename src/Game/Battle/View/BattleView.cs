using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>
/// Shows the current battle and never changes it. The battle logic runs ahead of the view, so everything that shows a
/// battle listens to <see cref="Shown"/> instead of <see cref="BattleEvents"/>. The late update raises the pending
/// events and then places units, camera and effects: move a unit's view in OnUpdate, and follow it in OnLateUpdate.
/// </summary>
public sealed class BattleView : SingletonBehaviour<BattleView>
{
    internal const float DimTime = 0.15f;

    readonly List<UnitView> unitViews = [];
    readonly Queue<BattleEvent> pendingEvents = [];
    BattleManager? battle;

    [Linked] CameraControl rig = null!;
    [Linked] Scenery scenery = null!;

    /// <summary>Raised when a new battle is shown, without the units and effects of the previous one.</summary>
    public event Action? Begins;
    /// <summary>
    /// Raised for each battle event when the view shows it, with the view of its unit, if it has one. Arrives, Leaves
    /// and Gone come from the view itself, when a unit appears or disappears.
    /// </summary>
    public event Action<BattleEvent, UnitView?>? Shown;
    /// <summary>
    /// Raised when a skill's clip reaches its hit, unless the next skill has begun by then. Listeners can set when
    /// each target is hit, with <see cref="UnitView.DelayEvents"/>.
    /// </summary>
    public event Action<SkillCast>? ClipReachedHit;

    public CameraControl Camera => rig;
    public Scenery Ground => scenery;
    public BattleEffects Effects => field ??= new(Node);
    /// <summary>The views of all units that have been on the field, visible or not, while the unit exists.</summary>
    public IReadOnlyList<UnitView> UnitViews => unitViews;
    /// <summary>The latest use of a skill; null before the first one of a battle.</summary>
    public SkillCast? Cast { get; private set; }

    /// <summary>True during a round. A unit that joins between rounds is hidden until its entrance.</summary>
    public bool IsRoundRunning { get; private set; }

    /// <summary>The unit that camera and light focus on; null outside a close-up.</summary>
    public UnitView? CloseUp { get; private set; }
    /// <summary>How far the light on everything else is dimmed for a close-up, from 0 to 1.</summary>
    public float CloseUpDim { get; private set; }
    /// <summary>How dark a skill has made the field, from 0 to 1.</summary>
    public float SkillDim { get; set; }

    /// <summary>Seconds of this frame in view time: game time, or real time while a skill winds up.</summary>
    public float Delta =>
        battle != null && battle.TimeScaler.IsWindingUp
            ? Math.Max(Clock.Delta, battle.TimeScaler.RealDelta)
            : Clock.Delta;

    /// <summary>
    /// True while a hook or routine of the view or the HUD runs. Reactions to a press do not count, as they may change
    /// the battle.
    /// </summary>
    public static bool IsActing => Existing is not null && Executing?.Node is { } node
        && (node.GetInParents<BattleView>() is not null || node.GetInParents<Panel_battle_Hud>() is not null);

    /// <summary>True while any unit waits for a hit to be shown.</summary>
    public bool IsDelayingEvents => unitViews.Exists(static unitView => unitView.IsDelayingEvents);

    public UnitView? Find(Roraz? unit)
    {
        foreach (var unitView in unitViews) if (ReferenceEquals(unitView.Unit, unit)) return unitView;
        return null;
    }

    /// <summary>Returns the view of a unit, and creates it on first use.</summary>
    public UnitView Of(Roraz unit)
    {
        FollowBattle();
        if (Find(unit) is not { } unitView) unitViews.Add(unitView = new(this, unit));
        return unitView;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        BattleEvents.Raised += OnBattleEvent;
        BattleSounds.IsEnabled = true;
    }

    protected override void OnDestroy()
    {
        BattleEvents.Raised -= OnBattleEvent;
        BattleSounds.IsEnabled = false;
    }

    internal void FollowBattle()
    {
        if (BattleManager.Existing is not { } current || ReferenceEquals(battle, current)) return;
        foreach (var unitView in unitViews) unitView.Node.Destroy();
        unitViews.Clear();
        pendingEvents.Clear();
        Effects.Clear();
        battle = current;
        Cast = null;
        CloseUp = null;
        CloseUpDim = 0;
        SkillDim = 0;
        IsRoundRunning = false;
        scenery.Show(current.stageData.strMapPath);
        rig.Cut();
        Begins?.Invoke();
    }

    void OnBattleEvent(BattleEvent e)
    {
        FollowBattle();
        if (e.Kind is RoundBegins or RoundEnds) IsRoundRunning = e.Kind == RoundBegins;
        if (e.Unit is { } unit)
        {
            var unitView = Of(unit);
            if (e.Kind == SkillBegins) BeginCast(unitView);
            if (e.Kind == SkillHits && Cast is { HasReachedHit: false } && ReferenceEquals(e.Source, Cast.Caster.Unit))
                Cast.AddTarget(unitView);
            if (unitView.TryTakeOver(e)) return;
        }
        pendingEvents.Enqueue(e);
    }

    void BeginCast(UnitView caster)
    {
        if (Cast is { HasReachedHit: false }) Cast.ReachHit();
        Cast = new(caster);
    }

    internal void RaiseShown(in BattleEvent e, UnitView? unitView) => Shown?.Invoke(e, unitView);

    protected override void OnLateUpdate()
    {
        FollowBattle();
        if (battle == null) return;
        float seconds = Delta;
        foreach (var unit in battle.Mine.Igrases) Of(unit);
        foreach (var unit in battle.Opponent.Igrases) Of(unit);

        // delay the end of a round until its last hit has been shown
        while (pendingEvents.TryPeek(out var e) && !(e.Kind == RoundEnds && IsDelayingEvents))
            RaiseShown(pendingEvents.Dequeue(), Find(e.Unit));
        if (Cast != null && Cast.Step(seconds)) ClipReachedHit?.Invoke(Cast);
        for (int i = 0; i < unitViews.Count; i++) unitViews[i].ShowPendingEvents(seconds);

        // a unit that is thrown while aiming is no longer the CloseUpUnit, but its timing circle is still open
        CloseUp = Cast is { IsCloseUp: true } ? Cast.Caster
            : Find(battle.SkillUse.Circle.IsOpen ? battle.SkillUse.Caster : battle.CloseUpUnit);
        float change = battle.TimeScaler.RealDelta / DimTime;
        CloseUpDim = Math.Clamp(CloseUpDim + (CloseUp is null ? -change : change), 0, 1);
        foreach (var unitView in unitViews) unitView.Step(seconds);
        unitViews.RemoveAll(static unitView => unitView.Node == null);
        rig.Step(this, battle);
        Effects.Step(seconds);
    }
}
