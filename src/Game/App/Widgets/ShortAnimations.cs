using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// Short animations: a model plays a clip, a picture hops or shakes. Hopping and shaking continue while the game is
/// paused.
/// </summary>
public static class ShortAnimations
{
    /// <summary>Plays a clip of a model once, then returns to its idle animation.</summary>
    public static IEnumerator<Wait> PlayOnce(Animator animator, string clip)
    {
        const float Blend = 0.1f; // starts the idle clip early, or the model would freeze in its last pose
        animator.SetTrigger(clip);
        yield return Wait.Seconds(Math.Max(animator.Length(clip) - Blend, Blend));
        if (animator != null) animator.SetTrigger("idle");
    }

    /// <param name="home">The node's position at rest.</param>
    public static void Hop(Node node, Vector3 home = default, float height = 34, int times = 2, float seconds = 0.26f) =>
        Tween.Value(node, 0, times, seconds * times,
            t => node.LocalPosition = home + new Vector3(0, height * MathF.Abs(MathF.Sin(t * MathF.PI)), 0))
            .With(Ease.Linear)
            .InRealTime();

    public static void Shake(Node node, Vector3 home = default, float width = 16, float seconds = 0.4f) =>
        Tween.Value(node, 0, 1, seconds,
            t => node.LocalPosition = home + new Vector3(width * (1 - t) * MathF.Sin(t * 5 * MathF.Tau), 0, 0))
            .With(Ease.Linear)
            .InRealTime();
}
