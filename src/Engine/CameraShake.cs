using System.Numerics;

namespace Engine;

/// <summary>
/// Shakes its node around the position that it had when this component was enabled. While enabled, it overwrites every
/// other change of that position.
/// </summary>
public sealed class CameraShake : Component
{
    float remaining, amplitude, speed;
    Vector3 originalPos;

    /// <summary>
    /// Shakes for <paramref name="duration"/> / <paramref name="speed"/> game seconds, by up to
    /// <paramref name="amplitude"/> units.
    /// </summary>
    public void Shake(float duration, float amplitude, float speed)
    {
        remaining = duration;
        this.amplitude = amplitude;
        this.speed = speed;
    }

    protected override void OnEnabled() => originalPos = Node.LocalPosition;

    protected override void OnUpdate()
    {
        Node.LocalPosition = remaining > 0 ? originalPos + InsideUnitSphere() * amplitude : originalPos;
        remaining = Math.Max(0, remaining - Clock.Delta * speed);
    }

    static Vector3 InsideUnitSphere()
    {
        while (true)
        {
            var point = new Vector3(Dice.Roll(-1f, 1f), Dice.Roll(-1f, 1f), Dice.Roll(-1f, 1f));
            if (point.LengthSquared() <= 1) return point;
        }
    }
}
