using System.Numerics;

namespace Engine;

/// <summary>
/// Smooths a value with a critically damped spring: as fast as possible without overshoot, and the same at every frame
/// rate.
/// </summary>
public static class DampedSpring
{
    /// <param name="speed">The current speed, which the caller keeps from frame to frame.</param>
    /// <param name="lag">How many seconds it lags behind a target that moves at constant speed.</param>
    public static float Follow(float value, float target, ref float speed, float lag, float seconds)
    {
        float stiffness = 2 / Math.Max(lag, 1e-4f);
        float decay = MathF.Exp(-stiffness * seconds);
        float offset = value - target;
        float drift = (speed + stiffness * offset) * seconds;
        speed = (speed - stiffness * drift) * decay;
        return target + (offset + drift) * decay;
    }

    public static Vector3 Follow(Vector3 value, Vector3 target, ref Vector3 speed, float lag, float seconds) => new(
        Follow(value.X, target.X, ref speed.X, lag, seconds),
        Follow(value.Y, target.Y, ref speed.Y, lag, seconds),
        Follow(value.Z, target.Z, ref speed.Z, lag, seconds));
}
