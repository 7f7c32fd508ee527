using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A skill's shot is a character. It leaves the hand as the skill breaks out and covers the same share of its way as the rules' shot;
/// where that is quicker than the eye, the struck wait for it.
/// </summary>
public sealed class ThrowGesture : Gesture
{
    const float ShortestFlight = 0.4f, ShortestLeg = 0.14f, HeadStart = 0.28f, Patience = 0.2f, Steering = 20;
    const float ReturnTime = 0.5f;
    const int Returning = 5;

    /// <summary>The size of its element's ball within the skill's thing; 0 is none.</summary>
    public float Ball;
    public float Height = 0.8f;
    /// <summary>The height from which it falls on its ringed target; 0 throws it from the hand.</summary>
    public float Falls;
    /// <summary>An effect that flies back from the struck to those who gain by it.</summary>
    public string Returns = "";

    public override IEnumerable<string> OtherEffects => [Mark, Returns];

    internal void Follow(Projectile shot, UnitPicture thrower) => Start(Flight(new(shot, thrower, falls: Falls > 0)));

    IEnumerator<Wait> Flight(ShotWatch shot)
    {
        var user = shot.Thrower;
        while (View.Cast is { HasBrokenOut: false } cast && cast.Caster == user)
        {
            yield return Wait.Frame;
            shot.Look(hold: float.PositiveInfinity);
        }

        var aim = shot.Goal;
        var from = Falls > 0
            ? aim + new Vector3(-user.Facing * Falls / 3, Falls, 0)
            : user.Hand + new Vector3(user.Facing * Math.Max(Ball, 1), 0, 0);
        BattleEffect?[] parts =
        [
            View.Effects.Play(user.Element.Tail, from, Math.Max(Ball, 1), user.Facing),
            Ball > 0 ? View.Effects.Play(user.Element.Ball, from, Ball, user.Facing) : null,
            View.Effects.Play(Thing, from, size: 1, user.Facing),
        ];
        Vector3[] sizes = [.. parts.Select(static part => part?.Node.LocalScale ?? default)];
        var ring = Falls > 0 ? View.Effects.Play("Marks#aim", aim with { Y = 0 }, size: 1) : null;
        var at = from;
        var share = 0f;
        var seen = 1f;
        var height = Height;
        var shortest = ShortestFlight;
        while (shot.IsFlying || shot.Struck is not null)
        {
            yield return Wait.Frame;
            float rulesShare = shot.Look(Patience);
            // the first one is off while the battle still stands, and so keeps ahead of the second
            if (View.Cast is { Age: < HeadStart } own && own.Caster == user) rulesShare += View.Delta;
            share = Math.Min(1, share + Math.Min(shot.Struck is null ? (1 - share) * rulesShare : 1, View.Delta / shortest));
            aim = Vector3.Lerp(aim, shot.Goal, 1 - MathF.Exp(-Steering * View.Delta));
            at = Arc(from, aim, height, MathF.Pow(share, Falls > 0 ? 4 : 1.4f)); // quickest as it strikes
            // what hangs in the air through somebody else's close-up would cover that one's face
            bool isInTheWay = View.CloseUp is { } star && star != user && shot.Struck is null;
            seen = Math.Clamp(seen + (isInTheWay ? -1 : 1) * View.Delta / BattleView.DuskTime, 0, 1);
            for (int i = 0; i < parts.Length; i++)
            {
                parts[i]?.Place = at;
                parts[i]?.Node.LocalScale = sizes[i] * seen;
            }
            ring?.Place = aim with { Y = 0 };
            if (share < 1 || shot.Struck is not { } struck) continue;

            if (Returns != "") Start(Return(struck, shot.Gainers.Count > 0 ? [.. shot.Gainers] : [user]));
            shot.Land();
            from = aim;
            share = 0;
            height = 0;
            shortest = ShortestLeg;
        }
        foreach (var part in parts) part?.Stop();
        ring?.Stop();
        if (shot.WasErased) ShotPictures.Splash(at);
    }

    IEnumerator<Wait> Return(UnitPicture struck, UnitPicture[] gainers)
    {
        foreach (var gainer in gainers) gainer.LandIn(ReturnTime);
        for (int i = 0; i < Returning; i++)
        {
            var gainer = gainers[i % gainers.Length];
            Fly(Returns, 1, struck.Breast, () => gainer.Breast, ReturnTime, height: 0.6f + 0.7f * i, Ease.InOutSine);
            yield return After(0.05f);
        }
    }
}
