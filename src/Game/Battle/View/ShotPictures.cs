using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Shows shots. In the battle logic they fly along one line; here they start at the thrower's hand and curve toward
/// the unit that they will hit. Those of skills are shown by their <see cref="ThrowGesture"/>.
/// </summary>
public sealed class ShotPictures : Component
{
    const float Size = 0.55f;

    record struct Flight(Projectile Shot, int Number, UnitView Thrower, BattleEffect? Ball, BattleEffect? Tail,
        Vector3 Position, float LogicX);

    readonly List<Flight> flights = [];
    int lastNumber;

    static BattleView View => BattleView.Instance;

    protected override void OnCreate() => View.Begins += () =>
    {
        flights.Clear();
        lastNumber = 0;
    };

    /// <summary>Shows new shots. The next OnUpdate would be too late: a shot may have hit by then.</summary>
    protected override void OnLateUpdate()
    {
        if (BattleManager.Existing is not { } battle) return;
        var shots = battle.ProjectileManager.Projectiles;
        for (int i = 0; i < shots.Count; i++)
            if (shots[i].Number > lastNumber) Launch(shots[i], View.Of(shots[i].Thrower));
    }

    void Launch(Projectile shot, UnitView thrower)
    {
        lastNumber = shot.Number;
        if (Get<SkillShow>()!.GestureOf(shot.Shot.Effect) is ThrowGesture gesture) gesture.Follow(shot, thrower);
        else
            flights.Add(new(shot, shot.Number, thrower,
                View.Effects.Play(shot.Shot.Effect, thrower.Hand, Size, thrower.Facing),
                View.Effects.Play(thrower.Element.Tail, thrower.Hand, Size, thrower.Facing),
                thrower.Hand, shot.Node.Position.X));
    }

    protected override void OnUpdate()
    {
        for (int i = flights.Count - 1; i >= 0; i--)
        {
            var flight = flights[i];
            if (flight.Shot.IsFlying(flight.Number))
            {
                flights[i] = Fly(flight);
                continue;
            }
            flight.Ball?.Stop();
            flight.Tail?.Stop();
            if (flight.Shot.Number == flight.Number && flight.Shot.WasErased) PlaySplash(flight.Position);
            flights.RemoveAt(i);
        }
    }

    static Flight Fly(Flight flight)
    {
        // it covers the same fraction of its remaining distance as the shot in the battle logic
        float x = flight.Shot.Node.Position.X;
        float travelled = Math.Abs(x - flight.LogicX);
        var position = flight.Position + new Vector3(flight.Thrower.Facing * travelled, 0, 0);
        if (FindNextEnemy(flight.Shot, flight.Thrower, x) is { } target)
        {
            float remaining = RemainingDistance(target, x);
            var destination = target.Front + new Vector3(0, remaining * 0.3f, 0);
            position = Vector3.Lerp(flight.Position, destination, FractionCovered(travelled, remaining));
        }
        PlacePart(flight.Ball, position, flight.Thrower.Facing);
        PlacePart(flight.Tail, position, flight.Thrower.Facing);
        return flight with { Position = position, LogicX = x };
    }

    /// <summary>Places a part of a shot. A close-up hides it, as it would hang in front of the unit's face.</summary>
    static void PlacePart(BattleEffect? part, Vector3 position, int facing)
    {
        if (part is null) return;
        part.Position = position;
        part.Node.LocalScale = new Vector3(facing, 1, 1) * (Size * (1 - View.CloseUpDim));
    }

    /// <summary>Plays the effect of a shot that another shot has destroyed.</summary>
    internal static void PlaySplash(Vector3 position) => View.Effects.Play("Marks#splash", position, size: 1);

    /// <summary>How far a shot still has to fly in the battle logic.</summary>
    internal static float RemainingDistance(UnitView target, float x) =>
        Math.Max(0, Math.Abs(target.Unit.Position.X - x) - target.Unit.BodyRadius - Projectile.Radius);
    internal static float FractionCovered(float travelled, float remaining) =>
        travelled / Math.Max(travelled + remaining, 0.01f);

    /// <summary>The next enemy in a shot's path, or null.</summary>
    internal static UnitView? FindNextEnemy(Projectile shot, UnitView thrower, float x)
    {
        Roraz? first = null;
        foreach (var enemy in thrower.Unit.Enemies)
            if (enemy.IsFighting && !shot.HitUnits.Contains(enemy)
                && (enemy.Position.X - x) * thrower.Facing > -enemy.BodyRadius
                && (first is null || (enemy.Position.X - first.Position.X) * thrower.Facing < 0))
            {
                first = enemy;
            }
        return View.Find(first);
    }
}
