using System.Numerics;

namespace Engine.Models;

/// <summary>Hears the events of the clips that play on its node.</summary>
public interface IClipListener { void OnClipEvent(string name, int value); }

/// <summary>
/// Moves the parts of the figure on its node by clips, one state a clip. A state stays until another is asked for:
/// a finished clip holds its last pose and its time runs on past 1. Switched off, the pose stands still.
/// </summary>
public sealed class Animator : Component
{
    const float Blend = 0.1f;

    sealed record Bound(Clip Clip, Track?[] Tracks);

    Figure? figure;
    Model? model;
    readonly Dictionary<string, Bound?> states = [];
    readonly Dictionary<string, Clip> replaced = [];
    Bound? current, next;
    string? trigger;
    float currentTime, nextTime, blend, blendLength = Blend;
    /// <summary>The moment at which the clip that fades out was left: it holds still there.</summary>
    float left;

    /// <summary>The state in which it begins.</summary>
    public string First = "idle";
    public float Speed = 1;
    /// <summary>Runs on while the game is paused or slow.</summary>
    public bool RealTime;

    /// <summary>Clips for an animator without a figure, which only keeps their time and tells their events.</summary>
    public ClipSet? OwnClips
    {
        get;
        set
        {
            field = value;
            foreach (var clip in value?.Clips ?? []) Find(clip.Name);
        }
    }

    /// <summary>Name of the state that plays; during a change the one it comes from.</summary>
    public string Current => current?.Clip.Name ?? "";
    public string Next => next?.Clip.Name ?? "";
    /// <summary>The state that was begun last, and the seconds of it that have been played.</summary>
    public string Latest => (next ?? current)?.Clip.Name ?? "";
    public float LatestTime => next is null ? currentTime : nextTime;
    /// <summary>1 is the end of the clip; goes on beyond.</summary>
    public float NormalizedTime => current is null ? 0 : currentTime / current.Clip.Length;

    ClipSet? Clips => OwnClips ?? (figure ??= Node.Get<Figure>())?.Model?.Clips;
    public float Length(string state) => Clip(state)?.Length ?? 0;
    public Clip? Clip(string state) => replaced.GetValueOrDefault(state) ?? Clips?.Find(state);
    /// <summary>The state that plays or is being changed to.</summary>
    public bool IsPlaying(string state) => (trigger ?? (next ?? current)?.Clip.Name) == state;

    /// <summary>Gives a state another clip, on this animator only.</summary>
    public void Replace(string state, Clip clip)
    {
        replaced[state] = new(state, clip.Length, clip.Loop, clip.Tracks, clip.Events);
        states.Remove(state);
    }

    /// <summary>Asks for a state; the change begins with the next update.</summary>
    public void SetTrigger(string state) => trigger = state;

    /// <summary>Shows a state from its beginning at once.</summary>
    public void Play(string state)
    {
        if (Find(state) is not { } found) return;
        current = found;
        currentTime = 0;
        next = null;
        trigger = null;
        Pose();
    }

    public void CrossFade(string state, float seconds = Blend)
    {
        if (Find(state) is not { } found || ReferenceEquals(found, next)) return;
        if (current is null || seconds <= 0) { Play(state); return; }
        if (next is not null)
        {
            current = next;
            currentTime = nextTime;
        }
        left = Phase(current, currentTime);
        next = found;
        nextTime = 0;
        blend = 0;
        blendLength = seconds;
    }

    Bound? Find(string state)
    {
        Follow();
        if (Clips is null) return null;
        if (states.TryGetValue(state, out var known)) return known;
        if (Clip(state) is not { } clip) return states[state] = null;
        var tracks = new Track?[model?.Parts.Length ?? 0];
        foreach (var track in clip.Tracks)
            if (model?.IndexOf(track.Part) is >= 0 and var part) tracks[part] = track;
        return states[state] = new(clip, tracks);
    }

    /// <summary>Begins anew when the figure shows another model.</summary>
    void Follow()
    {
        if (OwnClips is not null) return;
        var shown = (figure ??= Node.Get<Figure>())?.Model;
        if (ReferenceEquals(model, shown)) return;
        model = shown;
        states.Clear();
        current = null;
        next = null;
    }

    protected override void OnLateUpdate() => Advance(RealTime ? Clock.RealDelta : Clock.Delta);

    /// <summary>Moves the clips on; by hand it also works while the animator is off.</summary>
    public void Advance(float seconds)
    {
        Follow();
        if (trigger is { } wanted)
        {
            trigger = null;
            CrossFade(wanted);
        }
        if (current is null) { Play(First); if (current is null) return; }
        seconds *= Speed;
        Run(current, ref currentTime, seconds);
        if (next is not null) Run(next, ref nextTime, seconds);
        if (next is not null) // an event may have played another clip
        {
            blend += seconds;
            if (blend >= blendLength)
            {
                current = next;
                currentTime = nextTime;
                next = null;
            }
        }
        Pose();
    }

    void Run(Bound state, ref float time, float seconds)
    {
        float length = state.Clip.Length;
        float from = time / length;
        time += seconds;
        float to = time / length;
        if (state.Clip.Events.Count == 0 || to <= from) return;
        for (int i = 0; i < state.Clip.Events.Count; i++)
        {
            var happening = state.Clip.Events[i];
            float at = happening.Time + (state.Clip.Loop ? MathF.Floor(from) : 0);
            if (at < from) at += state.Clip.Loop ? 1 : 0;
            if (at >= from && at < to) Tell(happening);
        }
    }

    void Tell(ClipEvent happening)
    {
        var components = Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is IClipListener listener && !components[i].Gone) listener.OnClipEvent(happening.Name, happening.Value);
    }

    void Pose()
    {
        if (model is null || figure is null || figure.Parts.Count != model.Parts.Length) return;
        float share = next is null ? 0 : Math.Clamp(blend / blendLength, 0, 1);
        float time = next is null ? Phase(current!, currentTime) : left;
        float later = next is null ? 0 : Phase(next, nextTime);
        for (int i = 0; i < model.Parts.Length; i++)
        {
            var track = current!.Tracks[i];
            var following = next?.Tracks[i];
            var pose = track?.At(time) ?? rest;
            if (next is not null)
            {
                var other = following?.At(later) ?? rest;
                var turn = other.Turn - pose.Turn;
                turn -= 360 * Vector3.Round(turn / 360); // who has spun about does not whip round backwards
                pose = new(Vector3.Lerp(pose.Offset, other.Offset, share), pose.Turn + turn * share,
                    Vector3.Lerp(pose.Scale, other.Scale, share));
            }
            var part = figure.Parts[i];
            part.LocalPosition = model.Parts[i].Rest + pose.Offset;
            part.LocalRotation = Turns.FromEuler(pose.Turn);
            part.LocalScale = pose.Scale;
        }
    }

    static readonly PartPose rest = new(Vector3.Zero, Vector3.Zero, Vector3.One);

    static float Phase(Bound state, float time)
    {
        float t = time / state.Clip.Length;
        return state.Clip.Loop ? t - MathF.Floor(t) : Math.Min(t, 1);
    }
}
