using System.Numerics;
using Engine;

namespace Game;

/// <summary>The rules' shots fly along one line. Their pictures leave the thrower's hand and bend toward whom they will hit.</summary>
public sealed class ShotPictures : Component
{
    const float Size = 1.9f;

    record struct Flight(Projectile Shot, int Number, UnitPicture Thrower, BattleEffect? Effect, float RulesX);

    readonly List<Flight> flights = [];
    int lastSeen;

    static BattleView View => BattleView.Instance;

    protected override void OnCreate() => View.Begins += () =>
    {
        flights.Clear();
        lastSeen = 0;
    };

    protected override void OnUpdate()
    {
        if (BattleManager.Existing is not { } battle) return;
        var shots = battle.ProjectileManager.Projectiles;
        for (int i = 0; i < shots.Count; i++)
            if (shots[i].Number > lastSeen) flights.Add(new(shots[i], lastSeen = shots[i].Number, View.Of(shots[i].Thrower), null, shots[i].Node.Position.X));
        for (int i = flights.Count - 1; i >= 0; i--)
        {
            var flight = flights[i];
            if (flight.Shot.IsActiveAndEnabled && flight.Shot.Number == flight.Number) flights[i] = Fly(flight);
            else
            {
                flight.Effect?.Stop();
                flights.RemoveAt(i);
            }
        }
    }

    static Flight Fly(Flight flight)
    {
        var (shot, thrower) = (flight.Shot, flight.Thrower);
        // a skill's first shot is under way before its clip has begun
        if (flight.Effect is null && View.Cast is { HasBrokenOut: false } cast && cast.Caster == thrower) return flight;
        var effect = flight.Effect ?? View.Effects.Play(shot.Shot.Effect, thrower.Breast + new Vector3(thrower.Facing * thrower.Radius * 0.6f, 0, 0), Size);
        if (effect is null) return flight;

        // of what is left of its way it goes the same share as the shot has of its own
        float x = shot.Node.Position.X, gone = Math.Abs(x - flight.RulesX);
        if (Ahead(thrower, x) is { } target)
        {
            float left = Math.Max(0, Math.Abs(target.Unit.Position.X - x) - target.Unit.BodyRadius - Projectile.Radius);
            var goal = target.Breast + new Vector3(target.Facing * target.Radius * 0.5f, left * 0.3f, 0);
            effect.Node.LocalPosition = Vector3.Lerp(effect.Node.LocalPosition, goal, gone / Math.Max(gone + left, 0.01f));
        }
        else effect.Node.LocalPosition += new Vector3(thrower.Facing * gone, 0, 0);
        return flight with { Effect = effect, RulesX = x };
    }

    /// <summary>The first enemy in the way of a shot.</summary>
    static UnitPicture? Ahead(UnitPicture thrower, float x)
    {
        Roraz? first = null;
        foreach (var enemy in thrower.Unit.Enemies)
            if (enemy.IsFighting && (enemy.Position.X - x) * thrower.Facing > 0 && (first is null || (enemy.Position.X - first.Position.X) * thrower.Facing < 0))
                first = enemy;
        return View.Find(first);
    }
}
