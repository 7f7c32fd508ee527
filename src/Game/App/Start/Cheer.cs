using Engine;
using Engine.Models;

namespace Game;

/// <summary>Lets an idle model cheer from time to time.</summary>
public sealed class Cheer : Component
{
    /// <summary>Average pause between two cheers, in seconds.</summary>
    public float Calm = 6;

    protected override void OnStart() => StartRoutine(CheerRepeatedly(Get<Animator>()!));

    IEnumerator<Wait> CheerRepeatedly(Animator animator)
    {
        while (true)
        {
            yield return Wait.Seconds(Calm * Dice.Roll(0.5f, 1.5f));
            yield return StartRoutine(ShortAnimations.PlayOnce(animator, "win"));
        }
    }
}
