/*
 * Acts out four pages in which a walk, a leap and a run bring three characters together. Each page
 * places its characters anew, at or near where the page before left them, so a changed end
 * position has to be changed on the next page too.
 */
using Engine;
using Engine.Models;
using static Game.GameSoundManager;

namespace Game;

/// <summary>The story of how the guardian, the first friend and Vez met.</summary>
public sealed class TaleOfMorning : Tale
{
    [Linked] Figure friend = null!, vez = null!;
    [Linked] GlowDisc rays = null!;
    [Linked] Particles leaves = null!, puff = null!, stars = null!;

    protected override void OnCreate()
    {
        // Collects the particles and sets the guardian's model; without it the particles would not
        // keep real time.
        base.OnCreate();
        vez.ModelName = Speech.ModelToShow("vez");
    }

    protected override IEnumerator<Wait> Page(int page) =>
        page switch { 0 => Rustle(), 1 => Meet(), 2 => Call(), _ => Both() };

    IEnumerator<Wait> Rustle()
    {
        Light(Dawn);
        Stand(guardian, -2.6f, -0.25f);
        Go(guardian, -0.85f, -0.25f, 2.2f, "anim_walk", turn: -50);
        yield return Pause(1.6f);
        for (int i = 0; i < 3; i++)
        {
            Sound(GameSound.ef_rustle);
            Emit(leaves);
            yield return Pause(0.5f);
        }
    }

    IEnumerator<Wait> Meet()
    {
        Light(Dawn);
        Stand(guardian, -0.85f, -0.25f, turn: -50);
        Stand(friend, 1.35f, 0.9f);
        Emit(leaves);
        // The arc peaks halfway: 4 * 0.9 * 0.5 * 0.5 = 0.9 above the ground.
        Leap(friend.Node, new(0.45f, 0, -0.3f), 0.9f, 0.45f);
        yield return Pause(0.45f);
        Emit(puff);
        Sound(GameSound.ef_appear_1);
        Act(friend, "find");
        yield return Pause(0.5f);
        // The camera moves closer only for this page, because Turn puts it back to the front.
        Look(new(0.4f, 0.85f, -4.3f), 1.6f);
        yield return Pause(1.6f);
    }

    IEnumerator<Wait> Call()
    {
        Light(Dawn);
        Light(0.7f, 1.5f);
        Stand(guardian, -0.85f, -0.25f, turn: -30);
        Stand(friend, 0.15f, -0.45f);
        Stand(vez, 2.9f, -0.2f);
        Go(vez, 1.15f, -0.2f, 1, "anim_run", turn: 25);
        // Slightly longer than the run of 1 second, because Go ends with "idle", which would
        // otherwise replace the cheer.
        yield return Pause(1.05f);
        Act(vez, "anim_cheer");
        yield return Pause(0.8f);
    }

    IEnumerator<Wait> Both()
    {
        Light(0.7f);
        Light(Day, 1);
        Stand(guardian, -0.85f, -0.25f, clip: "anim_cheer");
        Stand(friend, 0.15f, -0.45f, clip: "win");
        Stand(vez, 1.15f, -0.2f, clip: "anim_cheer");
        rays.Node.SetActive(true);
        // Turns on for 6 seconds, well after the script has ended at 1.8.
        Tween.Rotate(rays.Node, new(0, 0, 60), 6).From(default).With(Ease.Linear).InRealTime();
        Emit(stars);
        Sound(GameSound.ef_levelup);
        yield return Pause(1);
        Emit(stars);
        yield return Pause(0.8f);
    }
}
