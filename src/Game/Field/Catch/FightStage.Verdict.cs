using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

// The end of a fight: the friends step back, the creature's heart beats, and it joins, stays or runs away.
public partial class FightStage
{
    const float PauseSeconds = 0.36f, BeatInterval = 0.32f, LateBeatInterval = 0.8f, StepBackSeconds = 0.45f,
        CloseUpSeconds = 0.7f, BeatScale = 1.07f;
    /// <summary>Minimum number of heartbeats before the creature decides. It is dazed until the last one.</summary>
    const int MinBeats = 3;
    const float JoySeconds = 0.16f, LeapSeconds = 0.3f, ShudderSeconds = 0.26f, FlightSeconds = 0.36f;

    /// <summary>Positions behind the creature from which the friends watch.</summary>
    static readonly Vector3[] watchPositions =
        [new(-1.5f, 0, 2.3f), new(1.5f, 0, 2.3f), new(-2.3f, 0, 3.7f), new(2.3f, 0, 3.7f)];

    /// <summary>How the camera moves in on the creature: offset, tilt, and its new size if orthographic.</summary>
    (Vector3 Offset, float Tilt, float Size) closeUp;

    /// <param name="joins">Whether it joins; null until the server answers. Its heart beats until then.</param>
    /// <param name="runsAway">True if it runs away when it does not join.</param>
    public IEnumerator<Wait> Decide(Func<bool?> joins, bool runsAway)
    {
        CancelCalls();
        ShowEffect("Catch#last", blows, 1);
        foreach (var (friend, position) in friends.Zip(watchPositions)) LeapTo(friend, position);
        MoveIn();
        wild?.Animator.SetTrigger("stun");
        yield return Wait.Seconds(PauseSeconds);
        for (int beat = 0; beat < MinBeats; beat++)
        {
            ShowHeartbeat(wakes: beat == MinBeats - 1, pitch: 1 + 0.13f * beat);
            yield return Wait.Seconds(BeatInterval);
        }
        for (double next = Clock.Time + LateBeatInterval - BeatInterval; joins() is null;)
        {
            yield return Wait.Frame;
            if (Clock.Time < next) continue;
            next += LateBeatInterval;
            ShowHeartbeat(wakes: false, pitch: 1.26f);
        }
        yield return StartRoutine(joins() == true ? Join() : Refuse(runsAway));
    }

    void LeapTo(Fighter friend, Vector3 position)
    {
        var from = Node.ToLocal(friend.Body.Position);
        friend.Animator.SetTrigger("move");
        Tween.Value(friend.Body, 0, 1, StepBackSeconds, Fly).With(Ease.Linear).Then(Watch);

        void Fly(float t) => friend.Body.Position = Node.ToWorld(Gesture.Arc(from, position, 1.6f, t));

        void Watch()
        {
            friend.Body.LookAt(objEnemyRorazBox.Position);
            friend.Animator.SetTrigger("idle");
        }
    }

    void MoveIn()
    {
        var camera = shake.Get<Camera>()!;
        var rig = shake.Node.Parent!;
        float tilt = shake.Node.LocalEuler.X;
        float size = camera.Size;
        Tween.Move(rig, rig.LocalPosition + closeUp.Offset, CloseUpSeconds).With(Ease.InOutQuad);
        Tween.Value(rig, 0, 1, CloseUpSeconds, t =>
        {
            shake.Node.LocalEuler = new(float.Lerp(tilt, closeUp.Tilt, t), 0, 0);
            camera.Size = float.Lerp(size, closeUp.Size, t);
        }).With(Ease.InOutQuad);
    }

    void ShowHeartbeat(bool wakes, float pitch)
    {
        if (wakes)
        {
            IsDazed = false;
            wild?.Animator.SetTrigger("idle");
        }
        ShowEffect("Catch#beat", objEnemyRorazBox, 1);
        squash?.Stop();
        squash = Tween.Scale(objEnemyRorazBox, wildScale, 0.28f).From(wildScale * BeatScale);
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_heart, pitch: pitch);
    }

    /// <summary>Shows the creature joining the player: it leaps towards the camera.</summary>
    IEnumerator<Wait> Join()
    {
        ShowEffect("Catch#hearts", objEnemyRorazBox, 2);
        if (wild is not null) PlaySound(wild.Row._roraz_sound, isAlone: true);
        yield return Wait.Seconds(JoySeconds);
        var camera = shake.Get<Camera>()!;
        var leapTarget = Node.ToLocal(camera.Node.Position) * 0.62f; // most of the distance to the camera
        float faceHeight = 0.6f * (wild?.Body.Get<Figure>()?.Top ?? 0);
        if (camera.Orthographic) Tween.Value(objEnemyRorazBox, 1, 2.4f, LeapSeconds, Grow).With(Ease.InQuad);
        else
            Tween.Move(objEnemyRorazBox, leapTarget with { Y = leapTarget.Y * 0.4f }, LeapSeconds).With(Ease.InQuad);
        yield return Wait.Seconds(LeapSeconds);

        // an orthographic camera cannot show the leap, so the creature grows instead, while its face stays in place
        void Grow(float size)
        {
            objEnemyRorazBox.LocalScale = wildScale * size;
            objEnemyRorazBox.LocalPosition =
                Vector3.UnitZ * (faceHeight * (1 - size) / MathF.Tan(closeUp.Tilt * Rotations.ToRadians));
        }
    }

    /// <summary>Shows the creature refusing: it shakes itself, then jumps for joy on the spot or runs away.</summary>
    IEnumerator<Wait> Refuse(bool runsAway)
    {
        var box = objEnemyRorazBox;
        var rotation = box.LocalEuler;
        bool isOrthographic = shake.Get<Camera>()!.Orthographic; // distance does not make it smaller then
        Tween.Value(box, 0, 1, ShudderSeconds,
            t => box.LocalEuler = rotation + new Vector3(0, 18 * MathF.Sin(t * 25), 0))
            .With(Ease.Linear);
        yield return Wait.Seconds(ShudderSeconds);
        if (runsAway)
        {
            blows.LocalPosition = new(0, 0.2f, -0.4f);
            ShowEffect("ef_battle_gone", blows, 1);
            box.LocalEuler = new(0, 22, 0);
            wild?.Animator.SetTrigger("move");
        }
        else if (wild is not null) PlaySound(wild.Row._roraz_sound, isAlone: true);
        if (runsAway && isOrthographic) Tween.Scale(box, wildScale * 0.05f, FlightSeconds).With(Ease.Linear);
        var (target, height) = runsAway ? (new Vector3(3.2f, 0, isOrthographic ? 4 : 9), 0.8f) : (default, 0.5f);
        Tween.Value(box, 0, 1, FlightSeconds, t => box.LocalPosition = Gesture.Arc(default, target, height, t))
            .With(Ease.Linear);
        yield return Wait.Seconds(FlightSeconds);
    }
}
