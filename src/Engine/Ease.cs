/*
 * Maps progress t to eased progress, with exactly 0 and 1 at and beyond the ends. Out curves are
 * In curves mirrored as 1 - f(1 - t), and InOut curves join two half-size copies at t = 0.5.
 */
namespace Engine;

public enum Ease
{
    Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
    InBack, OutBack, InOutBack, OutBounce, InOutBounce,
}

public static class Easing
{
    public static float At(this Ease ease, float t) => t <= 0 ? 0 : t >= 1 ? 1 : ease switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
        Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.InQuad => t * t,
        Ease.OutQuad => 1 - (1 - t) * (1 - t),
        Ease.InOutQuad => InOut(t, 2),
        Ease.InCubic => t * t * t,
        Ease.OutCubic => 1 - MathF.Pow(1 - t, 3),
        Ease.InOutCubic => InOut(t, 3),
        Ease.InQuart => MathF.Pow(t, 4),
        Ease.OutQuart => 1 - MathF.Pow(1 - t, 4),
        Ease.InOutQuart => InOut(t, 4),
        Ease.InBack => Back(t, 1.70158f),
        Ease.OutBack => 1 - Back(1 - t, 1.70158f),
        Ease.InOutBack => t < 0.5f ? Back(2 * t, 2.5949f) / 2 : 1 - Back(2 - 2 * t, 2.5949f) / 2,
        Ease.OutBounce => Bounce(t),
        Ease.InOutBounce => t < 0.5f ? (1 - Bounce(1 - 2 * t)) / 2 : (1 + Bounce(2 * t - 1)) / 2,
        _ => t,
    };

    /// <summary>
    /// With power 2, t 0.25 gives 0.125 and t 0.75 gives 0.875.
    /// </summary>
    static float InOut(float t, float power) =>
        t < 0.5f ? MathF.Pow(2 * t, power) / 2 : 1 - MathF.Pow(2 - 2 * t, power) / 2;

    /// <summary>
    /// Dips below 0 before it rises, to about -0.1 with 1.70158, so users of the Back curves must
    /// accept values outside 0 to 1.
    /// </summary>
    static float Back(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    static float Bounce(float t)
    {
        const float n = 7.5625f, d = 2.75f;
        if (t < 1 / d) return n * t * t;
        // The assignment shifts t before the last factor reads it, which squares the shifted
        // value: t 0.5 gives 0.765625.
        if (t < 2 / d) return n * (t -= 1.5f / d) * t + 0.75f;
        if (t < 2.5f / d) return n * (t -= 2.25f / d) * t + 0.9375f;
        return n * (t -= 2.625f / d) * t + 0.984375f;
    }
}
