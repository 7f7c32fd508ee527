using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows floating numbers below its node, and reuses those that have faded.</summary>
public sealed class UIDamageSpawner : Component
{
    const float HeightAboveHead = 44;

    readonly List<UIDamage> numbers = [];

    public void Spawn(UnitView target, UIDamage.Kind kind, int damage)
    {
        foreach (var number in numbers) if (number.TryAdd(kind, damage, target)) return;
        Rent().SetDamage(kind, damage, target, new(0, HeightAboveHead));
    }

    /// <summary>Shows a gain that belongs to no unit, at a position on the screen.</summary>
    public void Spawn(Vector2 position, int bonus) => Rent().SetDamage(UIDamage.Kind.Bonus, bonus, null, position);

    UIDamage Rent()
    {
        if (numbers.Find(static number => !number.Node.Active) is not { } free)
            numbers.Add(free = PrefabLoader.GetPrefab("UIDamage")!.Instantiate(Node).Get<UIDamage>()!);
        free.Node.SiblingIndex = numbers.Count - 1; // the newest is on top
        return free;
    }

    protected override void OnLateUpdate()
    {
        float seconds = BattleView.Existing is { } view ? view.Delta : Clock.Delta;
        foreach (var number in numbers)
        {
            if (!number.Node.Active) continue;
            foreach (var other in numbers) if (other != number && other.Node.Active) number.ClimbAbove(other, seconds);
            number.Step(seconds);
        }
    }
}
