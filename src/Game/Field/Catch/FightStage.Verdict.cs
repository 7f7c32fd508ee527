using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

// After the last effort: the friends step back and watch, its heart beats, and it comes, stands firm or bounds off.
public partial class FightStage
{
    const float Pause = 0.36f, BeatsApart = 0.32f, LateBeat = 0.8f, StepBack = 0.45f, Approach = 0.7f, Swell = 1.07f;
    /// <summary>How often its heart beats before the answer may come. It wakes at the last of them.</summary>
    const int Beats = 3;
    const float Joy = 0.16f, Leap = 0.3f, Shudder = 0.26f, Flight = 0.36f;

    /// <summary>Where the friends stand and watch, behind the creature.</summary>
    static readonly Vector3[] audience = [new(-1.5f, 0, 2.3f), new(1.5f, 0, 2.3f), new(-2.3f, 0, 3.7f), new(2.3f, 0, 3.7f)];

    /// <summary>
    /// How the camera closes in on its eyes: by its way and tilt, or without perspective by the size of the picture.
    /// </summary>
    (Vector3 By, float Tilt, float Size) closer;

    /// <param name="comes">Not known before the answer is there: until then its heart goes on beating.</param>
    /// <param name="isShy">If it does not come, it runs away.</param>
    public IEnumerator<Wait> Decide(Func<bool?> comes, bool isShy)
    {
        CancelCalls();
        Show("Catch#last", blows, 1);
        foreach (var (friend, place) in friends.Zip(audience)) LeapTo(friend, place);
        ComeCloser();
        wild?.Animator.SetTrigger("stun");
        yield return Wait.Seconds(Pause);
        for (int beat = 0; beat < Beats; beat++)
        {
            Beat(wakes: beat == Beats - 1, pitch: 1 + 0.13f * beat);
            yield return Wait.Seconds(BeatsApart);
        }
        for (double next = Clock.Time + LateBeat - BeatsApart; comes() is null;)
        {
            yield return Wait.Frame;
            if (Clock.Time < next) continue;
            next += LateBeat;
            Beat(wakes: false, pitch: 1.26f);
        }
        yield return StartRoutine(comes() == true ? Come() : Refuse(isShy));
    }

    void LeapTo(Fighter friend, Vector3 place)
    {
        var from = Node.ToLocal(friend.Body.Position);
        friend.Animator.SetTrigger("move");
        Tween.Value(friend.Body, 0, 1, StepBack, Fly).With(Ease.Linear).Then(Watch);

        void Fly(float share) => friend.Body.Position = Node.ToWorld(Gesture.Arc(from, place, 1.6f, share));

        void Watch()
        {
            friend.Body.LookAt(objEnemyRorazBox.Position);
            friend.Animator.SetTrigger("idle");
        }
    }

    void ComeCloser()
    {
        var camera = shake.Get<Camera>()!;
        var rig = shake.Node.Parent!;
        float tilt = shake.Node.LocalEuler.X;
        float size = camera.Size;
        Tween.Move(rig, rig.LocalPosition + closer.By, Approach).With(Ease.InOutQuad);
        Tween.Value(rig, 0, 1, Approach, near =>
        {
            shake.Node.LocalEuler = new(float.Lerp(tilt, closer.Tilt, near), 0, 0);
            camera.Size = float.Lerp(size, closer.Size, near);
        }).With(Ease.InOutQuad);
    }

    void Beat(bool wakes, float pitch)
    {
        if (wakes)
        {
            IsDazed = false;
            wild?.Animator.SetTrigger("idle");
        }
        Show("Catch#beat", objEnemyRorazBox, 1);
        squash?.Stop();
        squash = Tween.Scale(objEnemyRorazBox, wildScale, 0.28f).From(wildScale * Swell);
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_heart, pitch: pitch);
    }

    /// <summary>It leaps at the player.</summary>
    IEnumerator<Wait> Come()
    {
        Show("Catch#hearts", objEnemyRorazBox, 2);
        if (wild is not null) Sound(wild.Row._roraz_sound, isAlone: true);
        yield return Wait.Seconds(Joy);
        var camera = shake.Get<Camera>()!;
        var eye = Node.ToLocal(camera.Node.Position) * 0.62f;
        float face = 0.6f * (wild?.Body.Get<Figure>()?.Top ?? 0);
        if (camera.Orthographic) Tween.Value(objEnemyRorazBox, 1, 2.4f, Leap, Grow).With(Ease.InQuad);
        else Tween.Move(objEnemyRorazBox, eye with { Y = eye.Y * 0.4f }, Leap).With(Ease.InQuad);
        yield return Wait.Seconds(Leap);

        // without perspective it grows while it comes nearer, so that its face stays where it is
        void Grow(float size)
        {
            objEnemyRorazBox.LocalScale = wildScale * size;
            objEnemyRorazBox.LocalPosition = Vector3.UnitZ * (face * (1 - size) / MathF.Tan(closer.Tilt * Turns.ToRadians));
        }
    }

    /// <summary>It shakes itself. Then it jumps for joy where it stands, or turns and is gone in a puff.</summary>
    IEnumerator<Wait> Refuse(bool isShy)
    {
        var box = objEnemyRorazBox;
        var turn = box.LocalEuler;
        bool isPainted = shake.Get<Camera>()!.Orthographic; // there distance makes nobody smaller
        Tween.Value(box, 0, 1, Shudder, share => box.LocalEuler = turn + new Vector3(0, 18 * MathF.Sin(share * 25), 0)).With(Ease.Linear);
        yield return Wait.Seconds(Shudder);
        if (isShy)
        {
            blows.LocalPosition = new(0, 0.2f, -0.4f);
            Show("ef_battle_gone", blows, 1);
            box.LocalEuler = new(0, 22, 0);
            wild?.Animator.SetTrigger("move");
        }
        else if (wild is not null) Sound(wild.Row._roraz_sound, isAlone: true);
        if (isShy && isPainted) Tween.Scale(box, wildScale * 0.05f, Flight).With(Ease.Linear);
        var (goal, height) = isShy ? (new Vector3(3.2f, 0, isPainted ? 4 : 9), 0.8f) : (default, 0.5f);
        Tween.Value(box, 0, 1, Flight, share => box.LocalPosition = Gesture.Arc(default, goal, height, share))
            .With(Ease.Linear);
        yield return Wait.Seconds(Flight);
    }
}
