using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows floating numbers below its node, and uses those that have faded again.</summary>
public sealed class UIDamageSpawner : Component
{
    const float Above = 44;

    readonly List<UIDamage> numbers = [];

    public void Spawn(UnitPicture target, UIDamage.Kind kind, int damage)
    {
        foreach (var number in numbers) if (number.TakesIn(kind, damage, target)) return;
        Take().SetDamage(kind, damage, target, new(0, Above));
    }

    /// <summary>A gain that belongs to no unit, at a place on the screen.</summary>
    public void Spawn(Vector2 place, int bonus) => Take().SetDamage(UIDamage.Kind.Bonus, bonus, null, place);

    UIDamage Take()
    {
        if (numbers.Find(static number => !number.Node.Active) is not { } free)
            numbers.Add(free = PrefabLoader.GetPrefab("UIDamage")!.Instantiate(Node).Get<UIDamage>()!);
        free.Node.SiblingIndex = numbers.Count - 1; // the newest lies on top
        return free;
    }

    protected override void OnLateUpdate()
    {
        float seconds = BattleView.Existing is { } view ? view.Delta : Clock.Delta;
        foreach (var number in numbers)
        {
            if (!number.Node.Active) continue;
            foreach (var other in numbers) if (other != number && other.Node.Active) number.MakeWay(other, seconds);
            number.Step(seconds);
        }
    }
}
