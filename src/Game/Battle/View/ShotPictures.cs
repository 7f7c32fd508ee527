using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The rules' shots fly along one line. Their pictures leave the thrower's hand and bend toward whom they will hit.
/// Those of skills are handed to their <see cref="ThrowGesture"/>.
/// </summary>
public sealed class ShotPictures : Component
{
    const float Size = 0.55f;

    record struct Flight(Projectile Shot, int Number, UnitPicture Thrower, BattleEffect? Ball, BattleEffect? Tail,
        Vector3 At, float RulesX);

    readonly List<Flight> flights = [];
    int lastSeen;

    static BattleView View => BattleView.Instance;

    protected override void OnCreate() => View.Begins += () =>
    {
        flights.Clear();
        lastSeen = 0;
    };

    /// <summary>Late, for a shot that is thrown in this frame may be spent before the next one's updates.</summary>
    protected override void OnLateUpdate()
    {
        if (BattleManager.Existing is not { } battle) return;
        var shots = battle.ProjectileManager.Projectiles;
        for (int i = 0; i < shots.Count; i++)
            if (shots[i].Number > lastSeen) Launch(shots[i], View.Of(shots[i].Thrower));
    }

    void Launch(Projectile shot, UnitPicture thrower)
    {
        lastSeen = shot.Number;
        if (Get<SkillShow>()!.GestureOf(shot.Shot.Effect) is ThrowGesture gesture) gesture.Follow(shot, thrower);
        else
            flights.Add(new(shot, shot.Number, thrower, View.Effects.Play(shot.Shot.Effect, thrower.Hand, Size, thrower.Facing),
                View.Effects.Play(thrower.Element.Tail, thrower.Hand, Size, thrower.Facing), thrower.Hand, shot.Node.Position.X));
    }

    protected override void OnUpdate()
    {
        for (int i = flights.Count - 1; i >= 0; i--)
        {
            var flight = flights[i];
            if (flight.Shot.Flies(flight.Number))
            {
                flights[i] = Fly(flight);
                continue;
            }
            flight.Ball?.Stop();
            flight.Tail?.Stop();
            if (flight.Shot.Number == flight.Number && flight.Shot.WasErased) Splash(flight.At);
            flights.RemoveAt(i);
        }
    }

    static Flight Fly(Flight flight)
    {
        // of what is left of its way it goes the same share as the shot has of its own
        float x = flight.Shot.Node.Position.X;
        float gone = Math.Abs(x - flight.RulesX);
        var at = Ahead(flight.Shot, flight.Thrower, x) is { } target
            ? Vector3.Lerp(flight.At, target.Front + new Vector3(0, Gap(target, x) * 0.3f, 0), Share(gone, Gap(target, x)))
            : flight.At + new Vector3(flight.Thrower.Facing * gone, 0, 0);
        Show(flight.Ball, at, flight.Thrower.Facing);
        Show(flight.Tail, at, flight.Thrower.Facing);
        return flight with { At = at, RulesX = x };
    }

    /// <summary>Shots hang in the air through a close-up: there they would cover the face of its star.</summary>
    static void Show(BattleEffect? part, Vector3 at, int facing)
    {
        if (part is null) return;
        part.Place = at;
        part.Node.LocalScale = new Vector3(facing, 1, 1) * (Size * (1 - View.Dusk));
    }

    /// <summary>A shot has been taken out of the air.</summary>
    internal static void Splash(Vector3 at) => View.Effects.Play("Marks#splash", at, size: 1);

    /// <summary>How far a shot has yet to fly, by the rules.</summary>
    internal static float Gap(UnitPicture target, float x) =>
        Math.Max(0, Math.Abs(target.Unit.Position.X - x) - target.Unit.BodyRadius - Projectile.Radius);
    internal static float Share(float gone, float left) => gone / Math.Max(gone + left, 0.01f);

    /// <summary>The first enemy in the way of a shot.</summary>
    internal static UnitPicture? Ahead(Projectile shot, UnitPicture thrower, float x)
    {
        Roraz? first = null;
        foreach (var enemy in thrower.Unit.Enemies)
            if (enemy.IsFighting && !shot.Beaten.Contains(enemy) && (enemy.Position.X - x) * thrower.Facing > -enemy.BodyRadius
                && (first is null || (enemy.Position.X - first.Position.X) * thrower.Facing < 0))
            {
                first = enemy;
            }
        return View.Find(first);
    }
}
