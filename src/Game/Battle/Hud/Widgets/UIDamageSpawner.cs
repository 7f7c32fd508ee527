using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows floating numbers below its node, and uses those that have faded again.</summary>
public sealed class UIDamageSpawner : Component
{
    const float Above = 44, Higher = 34;
    /// <summary>Where further numbers on one unit stand.</summary>
    static readonly float[] aside = [0, 62, -62, 110, -110];

    readonly List<UIDamage> numbers = [];

    public void Spawn(UnitPicture target, UIDamage.Kind kind, int damage)
    {
        var number = Take();
        number.SetDamage(kind, damage, target, default);
        int others = 0;
        foreach (var other in numbers) others += other != number && other.Node.Active && other.Target == target && other.IsLow == number.IsLow ? 1 : 0;
        others %= aside.Length;
        number.MoveTo(new(aside[others], Above + others * Higher));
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
        foreach (var number in numbers) if (number.Node.Active) number.Step(seconds);
    }
}
