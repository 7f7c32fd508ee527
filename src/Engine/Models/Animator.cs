using System.Numerics;

namespace Engine.Models;

/// <summary>Receives the events of the clips that play on its node.</summary>
public interface IClipListener { void OnClipEvent(string name, int value); }

/// <summary>
/// Animates the parts of its node's figure. Each state plays one clip, and stays until another state is requested: a
/// finished clip holds its last pose while its time runs on past 1. Disabling the animator freezes the pose.
/// </summary>
public sealed class Animator : Component
{
    const float CrossFadeSeconds = 0.1f;

    sealed record State(Clip Clip, Track?[] Tracks);

    Figure? figure;
    Model? model;
    readonly Dictionary<string, State?> states = [];
    readonly Dictionary<string, Clip> replaced = [];
    State? current, next;
    string? trigger;
    float currentTime, nextTime, blend, blendLength = CrossFadeSeconds;
    /// <summary>
    /// Where in its clip (0 to 1) the outgoing state's pose is frozen during a cross-fade. Its time and events run on.
    /// </summary>
    float frozenPhase;

    /// <summary>The initial state.</summary>
    public string First = "idle";
    public float Speed = 1;
    /// <summary>Ignores pauses and slow motion.</summary>
    public bool RealTime;

    /// <summary>Clips for an animator without a figure. It only advances their time and raises their events.</summary>
    public ClipSet? OwnClips
    {
        get;
        set
        {
            field = value;
            // creates all states now, so that playing a clip allocates nothing
            foreach (var clip in value?.Clips ?? []) Find(clip.Name);
        }
    }

    /// <summary>Name of the state that plays; during a cross-fade, of the outgoing one.</summary>
    public string Current => current?.Clip.Name ?? "";
    public string Next => next?.Clip.Name ?? "";
    /// <summary>The state that started last, and how far it has played, in seconds of the clip.</summary>
    public string Latest => (next ?? current)?.Clip.Name ?? "";
    public float LatestTime => next is null ? currentTime : nextTime;
    /// <summary>1 is the end of the clip; it keeps growing after that.</summary>
    public float NormalizedTime => current is null ? 0 : currentTime / current.Clip.Length;

    ClipSet? Clips => OwnClips ?? (figure ??= Node.Get<Figure>())?.Model?.Clips;
    public float Length(string state) => Clip(state)?.Length ?? 0;
    public Clip? Clip(string state) => replaced.GetValueOrDefault(state) ?? Clips?.Find(state);
    /// <summary>True for the newest state, even if it has only been requested or is still fading in.</summary>
    public bool IsPlaying(string state) => (trigger ?? (next ?? current)?.Clip.Name) == state;

    /// <summary>Gives a state another clip, on this animator only.</summary>
    public void Replace(string state, Clip clip)
    {
        replaced[state] = new(state, clip.Length, clip.Loop, clip.Tracks, clip.Events);
        states.Remove(state);
    }

    /// <summary>Requests a state; the cross-fade to it begins with the next update.</summary>
    public void SetTrigger(string state) => trigger = state;

    /// <summary>Starts a state immediately, without a cross-fade.</summary>
    public void Play(string state)
    {
        if (Find(state) is not { } found) return;
        current = found;
        currentTime = 0;
        next = null;
        trigger = null;
        ApplyPose();
    }

    public void CrossFade(string state, float seconds = CrossFadeSeconds)
    {
        if (Find(state) is not { } found || ReferenceEquals(found, next)) return;
        if (current is null || seconds <= 0) { Play(state); return; }
        if (next is not null)
        {
            current = next;
            currentTime = nextTime;
        }
        frozenPhase = Phase(current, currentTime);
        next = found;
        nextTime = 0;
        blend = 0;
        blendLength = seconds;
    }

    State? Find(string state)
    {
        CheckModel();
        if (Clips is null) return null;
        if (states.TryGetValue(state, out var known)) return known;
        if (Clip(state) is not { } clip) return states[state] = null;
        var tracks = new Track?[model?.Parts.Length ?? 0];
        foreach (var track in clip.Tracks)
            if (model?.IndexOf(track.Part) is >= 0 and var part) tracks[part] = track;
        return states[state] = new(clip, tracks);
    }

    /// <summary>Starts over when the figure shows another model.</summary>
    void CheckModel()
    {
        if (OwnClips is not null) return;
        var newModel = (figure ??= Node.Get<Figure>())?.Model;
        if (ReferenceEquals(model, newModel)) return;
        model = newModel;
        states.Clear();
        current = null;
        next = null;
    }

    protected override void OnLateUpdate() => Advance(RealTime ? Clock.RealDelta : Clock.Delta);

    /// <summary>Advances the clips, in every frame. Other code may call it while the animator is disabled.</summary>
    public void Advance(float seconds)
    {
        CheckModel();
        if (trigger is { } requested)
        {
            trigger = null;
            CrossFade(requested);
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
        ApplyPose();
    }

    void Run(State state, ref float time, float seconds)
    {
        float length = state.Clip.Length;
        float from = time / length;
        time += seconds;
        float to = time / length;
        if (state.Clip.Events.Count == 0 || to <= from) return;
        for (int i = 0; i < state.Clip.Events.Count; i++)
        {
            var clipEvent = state.Clip.Events[i];
            float eventTime = clipEvent.Time + (state.Clip.Loop ? MathF.Floor(from) : 0);
            if (state.Clip.Loop && eventTime < from) eventTime++; // in the next round
            if (eventTime >= from && eventTime < to) RaiseEvent(clipEvent);
        }
    }

    void RaiseEvent(ClipEvent clipEvent)
    {
        var components = Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not IClipListener listener || components[i].IsDestroyed) continue;
            listener.OnClipEvent(clipEvent.Name, clipEvent.Value);
        }
    }

    void ApplyPose()
    {
        if (model is null || figure is null || figure.Parts.Count != model.Parts.Length) return;
        float weight = next is null ? 0 : Math.Clamp(blend / blendLength, 0, 1);
        float phase = next is null ? Phase(current!, currentTime) : frozenPhase;
        float nextPhase = next is null ? 0 : Phase(next, nextTime);
        for (int i = 0; i < model.Parts.Length; i++)
        {
            var pose = current!.Tracks[i]?.At(phase) ?? rest;
            if (next is not null)
            {
                var other = next.Tracks[i]?.At(nextPhase) ?? rest;
                var turn = other.Turn - pose.Turn;
                turn -= 360 * Vector3.Round(turn / 360); // the shorter way, so that a full spin is not undone
                pose = new(Vector3.Lerp(pose.Offset, other.Offset, weight), pose.Turn + turn * weight,
                    Vector3.Lerp(pose.Scale, other.Scale, weight));
            }
            var part = figure.Parts[i];
            part.LocalPosition = model.Parts[i].Rest + pose.Offset;
            part.LocalRotation = Rotations.FromEuler(pose.Turn);
            part.LocalScale = pose.Scale;
        }
    }

    static readonly PartPose rest = new(Vector3.Zero, Vector3.Zero, Vector3.One);

    static float Phase(State state, float time)
    {
        float t = time / state.Clip.Length;
        return state.Clip.Loop ? t - MathF.Floor(t) : Math.Min(t, 1);
    }
}
