using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// A piece of behaviour on a node. Hooks run in this order: OnCreate (inside "add" or "instantiate"), OnEnabled,
/// OnStart (before the first update, once active), then every frame OnUpdate and OnLateUpdate, at last OnDisabled
/// and OnDestroy (at the end of the frame in which the object was destroyed).
/// </summary>
public abstract class Component : EngineObject
{
    internal bool Started, Awake;
    internal Hooks Hooks;
    bool enabled = true, live;

    public Node Node { get; internal set; } = null!;
    public string Name => Node.Name;

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (Awake) Refresh();
        }
    }

    /// <summary>Switched on, on a node that is active with all its parents, and not destroyed.</summary>
    public bool IsActiveAndEnabled => enabled && !Gone && Node.ActiveInTree;

    protected virtual void OnCreate() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStart() { }
    protected virtual void OnFixedUpdate() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroy() { }
    protected virtual void OnFocus(bool focused) { }
    protected virtual void OnQuit() { }

    public T Add<T>() where T : Component, new() => Node.Add<T>();
    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>Starts a routine; it runs to its first wait before this call returns. Nothing starts on an inactive node.</summary>
    public Routine? StartRoutine(IEnumerator<Wait> steps) => Routine.Start(this, steps);

    /// <summary>Starts the routine method of that name, with at most one argument.</summary>
    public Routine? StartRoutine(string method, object? argument = null) =>
        RoutineNames.Create(this, method, argument) is { } steps ? Routine.Start(this, steps) : null;

    public void StopRoutine(Routine? routine) => routine?.Stop();
    /// <summary>Stops every run of that routine method on this component.</summary>
    public void StopRoutine(string method) => Routine.Stop(this, method);
    public void StopAllRoutines() => Routine.Stop(this, null);

    /// <summary>Calls once after some game time, whether the node is active then or not; not once it is destroyed.</summary>
    public void CallAfter(float seconds, Action call) => DelayedCalls.Add(this, seconds, 0, call);
    public void CallEvery(float first, float repeat, Action call) => DelayedCalls.Add(this, first, repeat, call);
    public void CancelCall(Action call) => DelayedCalls.Cancel(this, call);
    public void CancelCalls() => DelayedCalls.Cancel(this, null);

    public void Destroy() => Stage.Destroy(this);

    internal void Wake()
    {
        if (Awake) return;
        Awake = true;
        Run(static c => c.OnCreate());
        if (Gone) Stage.Doom(this); else Refresh();
    }

    /// <summary>Calls the enable or disable hook when the effective state has changed.</summary>
    internal void Refresh()
    {
        bool now = IsActiveAndEnabled;
        if (now == live) return;
        live = now;
        if (!now) { Run(static c => c.OnDisabled()); return; }
        Run(static c => c.OnEnabled());
        if (!Started && !Gone) Stage.QueueStart(this);
    }

    internal void RunStart()
    {
        if (Started || !IsActiveAndEnabled) return;
        Started = true;
        Run(static c => c.OnStart());
    }

    internal static readonly Action<Component> FixedUpdate = static c => c.OnFixedUpdate();
    internal static readonly Action<Component> Update = static c => c.OnUpdate();
    internal static readonly Action<Component> LateUpdate = static c => c.OnLateUpdate();
    internal static readonly Action<Component> FocusGained = static c => c.OnFocus(true);
    internal static readonly Action<Component> FocusLost = static c => c.OnFocus(false);
    internal static readonly Action<Component> Quit = static c => c.OnQuit();

    internal void RunDestroy()
    {
        if (live) { live = false; Run(static c => c.OnDisabled()); }
        if (!Awake) return;
        Awake = false;
        Run(static c => c.OnDestroy());
    }

    /// <summary>Whose hook or routine the stage runs now, with all that it calls; nobody's while the pointer or the program acts.</summary>
    public static Component? Acting { get; internal set; }

    /// <summary>A fault in one hook is logged and does not stop the others.</summary>
    internal void Run(Action<Component> hook)
    {
        var caller = Acting;
        Acting ??= this;
        try { hook(this); }
        catch (Exception error) { Stage.Fail(this, error); }
        finally { Acting = caller; }
    }

    public override string ToString() => $"{Node} {GetType().Name}";
}

[Flags]
internal enum Hooks { None = 0, Fixed = 1, Update = 2, Late = 4 }

/// <summary>Which per-frame hooks a component type overrides, so that the others cost nothing.</summary>
internal static class HookTable
{
    static readonly ConcurrentDictionary<Type, Hooks> known = new();

    public static Hooks Of(Type type) => known.GetOrAdd(type, static t =>
        (Overrides(t, "OnFixedUpdate") ? Hooks.Fixed : 0) |
        (Overrides(t, "OnUpdate") ? Hooks.Update : 0) |
        (Overrides(t, "OnLateUpdate") ? Hooks.Late : 0));

    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
