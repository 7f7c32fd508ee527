using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>Gestures of figures: a model plays a clip, a picture hops or shakes on the spot, also in a pause.</summary>
public static class Antics
{
    /// <summary>A toy does something once, and stands about again.</summary>
    public static IEnumerator<Wait> Act(Animator toy, string clip)
    {
        const float Blend = 0.1f; // so that it does not stand still in the last pose
        toy.SetTrigger(clip);
        yield return Wait.Seconds(Math.Max(toy.Length(clip) - Blend, Blend));
        if (toy != null) toy.SetTrigger("idle");
    }

    /// <param name="home">Where the node rests.</param>
    public static void Hop(Node node, Vector3 home = default, float height = 34, int times = 2, float seconds = 0.26f) =>
        Tween.Value(node, 0, times, seconds * times,
            at => node.LocalPosition = home + new Vector3(0, height * MathF.Abs(MathF.Sin(at * MathF.PI)), 0))
            .With(Ease.Linear)
            .InRealTime();

    public static void Shake(Node node, Vector3 home = default, float width = 16, float seconds = 0.4f) =>
        Tween.Value(node, 0, 1, seconds,
            at => node.LocalPosition = home + new Vector3(width * (1 - at) * MathF.Sin(at * 5 * MathF.Tau), 0, 0))
            .With(Ease.Linear)
            .InRealTime();
}
