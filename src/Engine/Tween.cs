/*
 * Runs timed changes of a node's transform, widget alpha or a callback value. Each factory method
 * puts a tween into the shared running list at once, and the chained calls then only set fields on
 * it. Advance steps the whole list once per call; Step counts down the delay, fixes the start
 * value, and writes the eased value through Current. Stopping only sets a flag, and Advance
 * removes flagged tweens after its loop.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Animates a property of a node from code: Tween.Scale(node, Vector3.One, 0.4f).With(Ease.OutBack).Then(Done).
/// </summary>
public sealed class Tween
{
    enum Kind { Position, X, Y, Scale, Turn, Alpha, Value }
    static readonly List<Tween> running = new(1024);

    Node node = null!;
    Kind kind;
    /// <summary>
    /// Kinds that animate a single number hold it in all three components, and Current reads back
    /// X.
    /// </summary>
    Vector3 from, to;
    float length, wait, age;
    bool begun, ended, realTime, pingPong;
    Ease ease = Ease.OutQuad;
    Action? done;
    Action<float>? apply;

    static Tween Start(Node node, Kind kind, Vector3 to, float seconds)
    {
        var tween = new Tween { node = node, kind = kind, to = to, length = seconds };
        running.Add(tween);
        return tween;
    }

    public static Tween Move(Node node, Vector3 to, float seconds) => Start(node, Kind.Position, to, seconds);
    public static Tween MoveX(Node node, float x, float seconds) => Start(node, Kind.X, new(x), seconds);
    public static Tween MoveY(Node node, float y, float seconds) => Start(node, Kind.Y, new(y), seconds);
    public static Tween Scale(Node node, Vector3 to, float seconds) => Start(node, Kind.Scale, to, seconds);
    /// <summary>Rotates in the shorter direction, unless From sets the start.</summary>
    public static Tween Rotate(Node node, Vector3 euler, float seconds) => Start(node, Kind.Turn, euler, seconds);
    public static Tween Alpha(Node node, float to, float seconds) => Start(node, Kind.Alpha, new(to), seconds);
    /// <summary>Calls <paramref name="apply"/> in each frame with a value between the two.</summary>
    public static Tween Value(Node node, float from, float to, float seconds, Action<float> apply)
    {
        var tween = Start(node, Kind.Value, new(to), seconds);
        tween.from = new(from);
        tween.apply = apply;
        // Marks the start value as set, so that Step does not replace it with Current.
        tween.begun = true;
        return tween;
    }

    /// <summary>Sets the start value and applies it immediately, even if the tween is delayed.</summary>
    public Tween From(Vector3 value)
    {
        from = value;
        begun = true;
        Current = value;
        return this;
    }

    public Tween With(Ease ease) { this.ease = ease; return this; }
    public Tween After(float seconds) { wait = seconds; return this; }
    public Tween InRealTime() { realTime = true; return this; }
    public Tween Then(Action? call) { done = call; return this; }
    /// <summary>Runs back and forth until it is stopped.</summary>
    public Tween PingPong() { pingPong = true; return this; }

    /// <summary>
    /// Leaves the property at its present value and does not call the Then action.
    /// </summary>
    public void Stop() => ended = true;
    public static void Stop(Node node)
    {
        foreach (var tween in running) if (ReferenceEquals(tween.node, node)) tween.ended = true;
    }

    internal static void Advance()
    {
        // Tweens started by a callback during this pass lie beyond count and wait for the next
        // one. The second test in the loop covers a callback that calls Clear and shrinks the
        // list.
        int count = running.Count;
        for (int i = 0; i < count && i < running.Count; i++)
        {
            var tween = running[i];
            try { tween.Step(); }
            catch (Exception error)
            {
                // A tween that throws is ended, so it cannot fail again in the next pass.
                tween.Stop();
                Stage.Fail(tween.node, error);
            }
        }
        running.RemoveAll(static t => t.ended);
    }

    internal static void Clear() => running.Clear();

    void Step()
    {
        if (ended) return;
        // A destroyed node ends its tween without the Then action.
        if (node.IsDestroyed) { ended = true; return; }
        float delta = realTime ? Clock.RealDelta : Clock.Delta;
        if (wait > 0 && (wait -= delta) > 0) return;
        if (!begun)
        {
            // The start is read only after the delay, so it includes changes made to the node
            // meanwhile.
            begun = true;
            from = Current;
            // Shifts the start by whole turns on each axis, to within half a turn of the target:
            // from 350 to 10, the start becomes -10 and the node turns by 20 degrees.
            if (kind == Kind.Turn) from += 360 * Vector3.Round((to - from) / 360);
        }
        age += delta;
        // A length of 0 jumps to the end in the first step and avoids a division by zero.
        float t = length <= 0 ? 1 : Math.Min(age / length, 1);
        Current = Vector3.Lerp(from, to, ease.At(t));
        if (t < 1) return;
        // Swaps the ends and starts over, so the Then action is never reached.
        if (pingPong)
        {
            (from, to) = (to, from);
            age = 0;
            return;
        }
        ended = true;
        done?.Invoke();
    }

    Vector3 Current
    {
        // A node without a widget counts as having alpha 1.
        get => kind switch
        {
            Kind.Position => node.LocalPosition,
            Kind.X => new(node.LocalPosition.X),
            Kind.Y => new(node.LocalPosition.Y),
            Kind.Scale => node.LocalScale,
            Kind.Turn => node.LocalEuler,
            _ => new(node.Get<Widget>()?.Alpha ?? 1),
        };
        set
        {
            switch (kind)
            {
                case Kind.Position: node.LocalPosition = value; break;
                case Kind.X: node.LocalPosition = node.LocalPosition with { X = value.X }; break;
                // The target height was spread over all components, so X holds it here too.
                case Kind.Y: node.LocalPosition = node.LocalPosition with { Y = value.X }; break;
                case Kind.Scale: node.LocalScale = value; break;
                case Kind.Turn: node.LocalEuler = value; break;
                case Kind.Alpha when node.Get<Widget>() is { } widget: widget.Alpha = value.X; break;
                case Kind.Value: apply!(value.X); break;
            }
        }
    }
}
