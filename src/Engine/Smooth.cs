using System.Numerics;

namespace Engine;

/// <summary>Follows a goal like a critically damped spring: as fast as can be without swinging, and alike at every frame rate.</summary>
public static class Smooth
{
    /// <param name="speed">Kept by the caller from frame to frame.</param>
    /// <param name="lag">Seconds by which it trails a goal that moves steadily.</param>
    public static float Follow(float value, float goal, ref float speed, float lag, float seconds)
    {
        float stiffness = 2 / Math.Max(lag, 1e-4f);
        float decay = MathF.Exp(-stiffness * seconds);
        float off = value - goal;
        float drift = (speed + stiffness * off) * seconds;
        speed = (speed - stiffness * drift) * decay;
        return goal + (off + drift) * decay;
    }

    public static Vector3 Follow(Vector3 value, Vector3 goal, ref Vector3 speed, float lag, float seconds) => new(
        Follow(value.X, goal.X, ref speed.X, lag, seconds),
        Follow(value.Y, goal.Y, ref speed.Y, lag, seconds),
        Follow(value.Z, goal.Z, ref speed.Z, lag, seconds));
}
