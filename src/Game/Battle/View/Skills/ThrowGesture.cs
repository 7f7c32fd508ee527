using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Shows a skill's shot. It starts when the clip reaches its hit, and covers the same fraction of its distance as the
/// shot in the battle logic. If that one is too fast to see, its targets wait for this one.
/// </summary>
public sealed class ThrowGesture : Gesture
{
    const float MinFlightTime = 0.4f, MinLegTime = 0.14f, HeadStart = 0.28f, HitDelay = 0.2f, SteeringRate = 20;
    const float ReturnTime = 0.5f;
    const int ReturnCount = 5;

    /// <summary>The size of the element's ball inside the skill's effect; 0 for none.</summary>
    public float Ball;
    public float Height = 0.8f;
    /// <summary>The height from which it falls on its target, marked with a ring; 0 throws it from the hand.</summary>
    public float Falls;
    /// <summary>An effect that flies back to the healed units, or else to the caster; empty for none.</summary>
    public string Returns = "";

    public override IEnumerable<string> OtherEffects => [Mark, Returns];

    internal void Follow(Projectile shot, UnitView thrower) => Start(Flight(new(shot, thrower, falls: Falls > 0)));

    IEnumerator<Wait> Flight(ShotTracker shot)
    {
        var caster = shot.Thrower;
        while (View.Cast is { HasReachedHit: false } cast && cast.Caster == caster)
        {
            yield return Wait.Frame;
            shot.Update(delay: float.PositiveInfinity);
        }

        var target = shot.Destination;
        var from = Falls > 0
            ? target + new Vector3(-caster.Facing * Falls / 3, Falls, 0)
            : caster.Hand + new Vector3(caster.Facing * Math.Max(Ball, 1), 0, 0);
        BattleEffect?[] parts =
        [
            View.Effects.Play(caster.Element.Tail, from, Math.Max(Ball, 1), caster.Facing),
            Ball > 0 ? View.Effects.Play(caster.Element.Ball, from, Ball, caster.Facing) : null,
            View.Effects.Play(EffectName, from, size: 1, caster.Facing),
        ];
        Vector3[] sizes = [.. parts.Select(static part => part?.Node.LocalScale ?? default)];
        var ring = Falls > 0 ? View.Effects.Play("Marks#aim", target with { Y = 0 }, size: 1) : null;
        var position = from;
        var progress = 0f;
        var scale = 1f;
        var height = Height;
        var minTime = MinFlightTime;
        while (shot.IsFlying || shot.NextTarget is not null)
        {
            yield return Wait.Frame;
            float logicProgress = shot.Update(HitDelay);
            // the first shot starts while the battle is still paused, and so keeps ahead of the second
            if (View.Cast is { Age: < HeadStart } own && own.Caster == caster) logicProgress += View.Delta;
            float step = shot.NextTarget is null ? (1 - progress) * logicProgress : 1;
            progress = Math.Min(1, progress + Math.Min(step, View.Delta / minTime));
            target = Vector3.Lerp(target, shot.Destination, 1 - MathF.Exp(-SteeringRate * View.Delta));
            position = Arc(from, target, height, MathF.Pow(progress, Falls > 0 ? 4 : 1.4f)); // fastest when it hits
            // a shot that hangs in the air during another unit's close-up would cover that unit's face
            bool isInTheWay = View.CloseUp is { } closeUp && closeUp != caster && shot.NextTarget is null;
            scale = Math.Clamp(scale + (isInTheWay ? -1 : 1) * View.Delta / BattleView.DimTime, 0, 1);
            for (int i = 0; i < parts.Length; i++)
            {
                parts[i]?.Position = position;
                parts[i]?.Node.LocalScale = sizes[i] * scale;
            }
            ring?.Position = target with { Y = 0 };
            if (progress < 1 || shot.NextTarget is not { } struck) continue;

            if (Returns != "") Start(Return(struck, shot.HealedUnits.Count > 0 ? [.. shot.HealedUnits] : [caster]));
            shot.ShowNextHit();
            from = target;
            progress = 0;
            height = 0;
            minTime = MinLegTime;
        }
        foreach (var part in parts) part?.Stop();
        ring?.Stop();
        if (shot.WasErased) ShotPictures.PlaySplash(position);
    }

    IEnumerator<Wait> Return(UnitView struck, UnitView[] healed)
    {
        foreach (var receiver in healed) receiver.DelayEvents(ReturnTime);
        for (int i = 0; i < ReturnCount; i++)
        {
            var receiver = healed[i % healed.Length];
            Fly(Returns, 1, struck.Chest, () => receiver.Chest, ReturnTime, height: 0.6f + 0.7f * i, Ease.InOutSine);
            yield return After(0.05f);
        }
    }
}
