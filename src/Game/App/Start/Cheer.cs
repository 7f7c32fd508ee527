using Engine;
using Engine.Models;

namespace Game;

/// <summary>Lets a toy that only stands about jump for joy now and then.</summary>
public sealed class Cheer : Component
{
    protected override void OnStart() => StartRoutine(Jump(Get<Animator>()!));

    static IEnumerator<Wait> Jump(Animator animator)
    {
        while (true)
        {
            yield return Wait.Seconds(2 + 8 * Random.Shared.NextSingle());
            animator.SetTrigger("win");
            yield return Wait.Seconds(animator.Length("win"));
            animator.SetTrigger("idle");
        }
    }
}
