/*
 * Converts between Euler angles, quaternions and directions, by way of the radians that
 * System.Numerics expects. ToEuler passes its angles through Positive, which adds a full turn to
 * those below zero: -30 becomes 330.
 */
using System.Numerics;

namespace Engine;

/// <summary>Euler angles in degrees: rotation about z first, then x, then y.</summary>
public static class Rotations
{
    public const float ToRadians = MathF.PI / 180, ToDegrees = 180 / MathF.PI;

    public static Quaternion FromEuler(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Vector3 ToEuler(Quaternion q)
    {
        // Rounding can push the sine slightly past 1, where Asin would return NaN.
        float pitch = MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1));
        float yaw = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        float roll = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        return new(Positive(pitch), Positive(yaw), Positive(roll));
    }

    public static Quaternion Facing(Vector3 direction)
    {
        // Straight up, (0, 1, 0), has level 0 and gives a pitch of -90 degrees; +z gives no
        // rotation.
        float level = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(direction.X, direction.Z),
            -MathF.Atan2(direction.Y, level), 0);
    }

    static float Positive(float radians)
    {
        float degrees = radians * ToDegrees;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
