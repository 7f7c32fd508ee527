using Engine;
using Engine.Models;

namespace Game;

/// <summary>Lets a toy that only stands about jump for joy now and then.</summary>
public sealed class Cheer : Component
{
    /// <summary>Seconds between two jumps, more or less.</summary>
    public float Calm = 6;

    protected override void OnStart() => StartRoutine(Jump(Get<Animator>()!));

    IEnumerator<Wait> Jump(Animator animator)
    {
        while (true)
        {
            yield return Wait.Seconds(Calm * Dice.Roll(0.5f, 1.5f));
            yield return StartRoutine(Antics.Act(animator, "win"));
        }
    }
}
