using System.Numerics;

namespace Engine;

/// <summary>Shakes its node around the place where it stood when this was switched on, and keeps it there.</summary>
public sealed class CameraShake : Component
{
    float shake, shakeAmount = 0.7f, decreaseFactor = 1;
    Vector3 originalPos;

    /// <summary>
    /// For <paramref name="shake"/> / <paramref name="decreaseFactor"/> game seconds, by up to
    /// <paramref name="shakeAmount"/> units.
    /// </summary>
    public void Shake(float shake, float shakeAmount, float decreaseFactor)
    {
        this.shake = shake;
        this.shakeAmount = shakeAmount;
        this.decreaseFactor = decreaseFactor;
    }

    protected override void OnEnabled() => originalPos = Node.LocalPosition;

    protected override void OnUpdate()
    {
        Node.LocalPosition = shake > 0 ? originalPos + InsideUnitSphere() * shakeAmount : originalPos;
        shake = Math.Max(0, shake - Clock.Delta * decreaseFactor);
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
