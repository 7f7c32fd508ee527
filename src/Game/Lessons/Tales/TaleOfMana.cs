/*
 * Acts out a six-page story with a tree, a spirit, three lights and the creatures that wake from
 * them. Page picks a script, which the base class starts after stopping tweens, hiding the cast
 * and resetting the camera. So each script first rebuilds its whole picture, even what the page
 * before ended with. Tweens run beside the script, and its pauses keep the two in step. The page
 * counts as over once its script ends.
 */
using System.Numerics;
using Engine;
using Engine.Models;
using static Game.GameSoundManager;

namespace Game;

/// <summary>The story of why there are Roraz everywhere.</summary>
public sealed class TaleOfMana : Tale
{
    static readonly Vector3 sky = new(0, 2.25f, 0.6f);
    /// <summary>Where the pieces of mana fall, and where creatures wake up from them.</summary>
    static readonly Vector3[] landingPositions = [new(-1.15f, 0, 0.1f), new(0.15f, 0, 0.55f), new(1.2f, 0, 0.05f)];
    static readonly Colour shadow = new(44, 24, 74);

    [Linked] Figure tree = null!, darkTree = null!, spirit = null!;
    /// <summary>
    /// born[i] wakes where mana[i] lies, at landingPositions[i]. So born must not be longer than
    /// mana, nor either of them longer than the three positions.
    /// </summary>
    [Linked] Figure[] born = [];
    [Linked] Node[] mana = [];
    [Linked] Particles burst = null!, landing = null!, puff = null!;

    /// <summary>
    /// Any page above 4 shows the last scene, so a seventh text would repeat it instead of failing.
    /// </summary>
    protected override IEnumerator<Wait> Page(int page) =>
        page switch { 0 => Peace(), 1 => Greed(), 2 => Breaking(), 3 => Rain(), 4 => Waking(), _ => Calling() };

    IEnumerator<Wait> Peace()
    {
        Set(Day, dark: false);
        // One round takes 8 seconds but the script ends after 2, so the lights go on circling
        // while the player reads.
        Circle(0.95f, 8);
        yield return Pause(2);
    }

    IEnumerator<Wait> Greed()
    {
        Set(Day, dark: false);
        // Fades from the hour that Set has just stored, so it has to come after it.
        Light(Dusk, 1.4f);
        Circle(0.95f, 8);
        Rise(1.4f);
        yield return Pause(1.2f);
        SetTree(dark: true);
        Sound(GameSound.battle_common_1);
        yield return Pause(0.8f);
    }

    /// <summary>The spirit pulls the three lights of mana together, and they burst.</summary>
    IEnumerator<Wait> Breaking()
    {
        Set(Dusk, dark: true);
        Rise(0);
        Act(spirit, "skilla");
        for (int i = 0; i < mana.Length; i++)
        {
            // They start at x -0.95, 0 and 0.95: the outer two move in, the middle one is there
            // already.
            mana[i].LocalPosition = sky + new Vector3(0.95f * (i - 1), 0, 0);
            mana[i].SetActive(true);
            Tween.Move(mana[i], sky, 1.35f).With(Ease.InBack).InRealTime();
        }
        // As long as the tweens, so the lights vanish just when they meet.
        yield return Pause(1.35f);
        foreach (var one in mana) one.SetActive(false);
        Emit(burst, sky);
        Sound(GameSound.ef_hatching);
        Act(spirit, "dam");
        Light(Night, 0.6f);
        yield return Pause(0.9f);
    }

    IEnumerator<Wait> Rain()
    {
        Set(Night, dark: true);
        for (int i = 0; i < mana.Length; i++)
        {
            var piece = mana[i];
            piece.LocalPosition = sky + new Vector3(0.7f * (i - 1), 1, 0);
            piece.SetActive(true);
            Tween.Move(piece, landingPositions[i] + new Vector3(0, 0.12f, 0), 0.55f).With(Ease.InQuad).InRealTime();
            // Waits out the fall, so that splash and sound come with the landing. Each piece takes
            // 0.55 + 0.25 = 0.8 seconds.
            yield return Pause(0.55f);
            Emit(landing, landingPositions[i]);
            Sound(GameSound.ef_star);
            yield return Pause(0.25f);
        }
    }

    IEnumerator<Wait> Waking()
    {
        Set(Night, dark: true);
        Light(Dawn, 1.6f);
        for (int i = 0; i < mana.Length; i++)
        {
            mana[i].LocalPosition = landingPositions[i] + new Vector3(0, 0.12f, 0);
            mana[i].SetActive(true);
        }
        for (int i = 0; i < born.Length; i++)
        {
            yield return Pause(0.4f);
            mana[i].SetActive(false);
            Stand(born[i], landingPositions[i].X, landingPositions[i].Z, clip: "find");
            // Has to follow Stand, which sets the full scale; Grow then starts again from 0.05.
            Grow(born[i].Node);
            Emit(puff, landingPositions[i]);
            Sound(GameSound.ef_appear_1);
        }
        yield return Pause(0.6f);
    }

    IEnumerator<Wait> Calling()
    {
        Set(Dawn, dark: false);
        Light(Day, 1.2f);
        for (int i = 0; i < born.Length; i++)
            Stand(born[i], landingPositions[i].X * 1.15f, landingPositions[i].Z + 0.6f, clip: "win");
        Stand(guardian, -0.3f, -3.4f);
        Act(guardian, "anim_run");
        guardian.Node.LocalEuler = default; // away from the viewer
        // Go would turn the guardian sideways and end in "idle", so this run has its own tween.
        Tween.Move(guardian.Node, new(-0.62f, 0, -0.5f), 1.1f)
            .With(Ease.OutQuad)
            .InRealTime()
            .Then(() => Act(guardian, "anim_cheer"));
        yield return Pause(1.1f);
        Emit(burst, new(0, 1.2f, 0.4f));
        Sound(GameSound.ef_levelup);
        yield return Pause(0.8f);
    }

    // ---- the set

    void Set(float hour, bool dark)
    {
        Light(hour);
        SetTree(dark);
    }

    void SetTree(bool dark)
    {
        tree.Node.SetActive(!dark);
        darkTree.Node.SetActive(dark);
    }

    /// <summary>Makes the three lights circle above the village.</summary>
    void Circle(float radius, float seconds)
    {
        foreach (var one in mana) one.SetActive(true);
        // One tween moves all the lights, each a third of a turn behind the next. With radius 0.95
        // they swing 0.95 sideways but only 0.475 in depth, which makes a flat ellipse.
        Tween.Value(mana[0], 0, MathF.Tau, seconds, turn =>
        {
            for (int i = 0; i < mana.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(turn + i * MathF.Tau / mana.Length);
                mana[i].LocalPosition = sky + new Vector3(cos * radius, 0.12f * sin, sin * radius / 2);
            }
        }).With(Ease.Linear).InRealTime();
    }

    void Rise(float seconds)
    {
        Stand(spirit, 0.7f, 2.1f);
        spirit.SetTint(shadow);
        // Stand resets the scale to 1, so this must come after it.
        spirit.Node.LocalScale = new(1.35f);
        // Both ways end at height 0.3: the tween climbs there from -2.4, and without time it is
        // added to the 0 that Stand has set.
        if (seconds > 0) Tween.MoveY(spirit.Node, 0.3f, seconds).From(new(-2.4f)).InRealTime();
        else spirit.Node.LocalPosition += new Vector3(0, 0.3f, 0);
    }
}
