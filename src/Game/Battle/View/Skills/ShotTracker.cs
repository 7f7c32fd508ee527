using System.Numerics;

namespace Game;

/// <summary>Follows a shot, and delays the events of those it has hit until the view has caught up.</summary>
sealed class ShotTracker(Projectile shot, UnitView thrower, bool falls)
{
    readonly int number = shot.Number;
    readonly Queue<UnitView> hitUnits = [];
    /// <summary>Units that were only hit because they stood close to the target.</summary>
    readonly List<UnitView> splashedUnits = [];
    float x = shot.Node.Position.X;
    int notedHits;

    static BattleView View => BattleView.Instance;

    public UnitView Thrower => thrower;
    public bool IsFlying => shot.IsFlying(number) || shot.Number == number && notedHits < shot.HitUnits.Count;
    public bool WasErased => shot.Number == number && shot.WasErased;
    /// <summary>The next unit that has been hit but not yet in the view, or null.</summary>
    public UnitView? NextTarget => hitUnits.TryPeek(out var first) ? first : null;
    /// <summary>Units of the thrower's side that the hit has healed.</summary>
    public List<UnitView> HealedUnits { get; } = [];
    /// <summary>Where the shot flies in the view: to the next unit it has hit or will hit, or off the field.</summary>
    public Vector3 Destination => (NextTarget ?? NextEnemy) is { } target ? falls ? target.Chest : target.Front
        : thrower.Hand with { X = thrower.Facing * (Edge + 3) };

    static float Edge => BattleManager.Instance.Terrain.fRight + 1;
    UnitView? NextEnemy => ShotPictures.FindNextEnemy(shot, thrower, x);

    /// <summary>Updates the hits. Call it in every frame.</summary>
    /// <param name="delay">Seconds for which the units that were hit go on delaying their events.</param>
    /// <returns>The fraction of its remaining distance that the shot has covered since the last call.</returns>
    public float Update(float delay)
    {
        if (shot.Number == number && notedHits < shot.HitUnits.Count) NoteHits();
        foreach (var unitView in hitUnits) unitView.DelayEvents(delay);
        foreach (var unitView in splashedUnits) unitView.DelayEvents(delay);
        foreach (var unitView in HealedUnits) unitView.DelayEvents(delay);
        if (!shot.IsFlying(number)) return 0;

        float travelled = Math.Abs(shot.Node.Position.X - x);
        x = shot.Node.Position.X;
        float remaining = NextEnemy is { } target
            ? ShotPictures.RemainingDistance(target, x)
            : Math.Abs(thrower.Facing * Edge - x);
        return ShotPictures.FractionCovered(travelled, remaining);
    }

    void NoteHits()
    {
        while (notedHits < shot.HitUnits.Count) hitUnits.Enqueue(View.Of(shot.HitUnits[notedHits++]));
        foreach (var unitView in View.UnitViews)
            if (unitView.Facing == thrower.Facing && unitView.Unit.Hp > unitView.Health) HealedUnits.Add(unitView);
            else if (unitView.Facing != thrower.Facing && unitView.Unit.Hp < unitView.Health
                && !hitUnits.Contains(unitView))
                splashedUnits.Add(unitView);
    }

    /// <summary>Shows the hit on the next unit. Call it when the shot has arrived there in the view.</summary>
    public void ShowNextHit()
    {
        hitUnits.Dequeue().DelayEvents(0);
        foreach (var unitView in splashedUnits) unitView.DelayEvents(SkillCast.NextHitDelay);
        splashedUnits.Clear();
        HealedUnits.Clear();
    }
}
