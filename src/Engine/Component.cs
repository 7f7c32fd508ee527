using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// A piece of behaviour on a node. Hooks run in this order: OnCreate (inside Node.Add or Template.Instantiate),
/// OnEnabled, OnStart (before the first update, once active), then in every frame OnFixedUpdate (as often as game time
/// requires), OnUpdate and OnLateUpdate, and finally OnDisabled and OnDestroy (at the end of the frame in which the
/// object was destroyed).
/// </summary>
public abstract class Component : EngineObject
{
    internal bool Started, Created;
    internal Hooks Hooks;
    bool enabled = true, wasActive;

    public Node Node { get; internal set; } = null!;
    public string Name => Node.Name;

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (Created) Refresh();
        }
    }

    /// <summary>Enabled and not destroyed, on a node that is active with all its parents.</summary>
    public bool IsActiveAndEnabled => enabled && !IsDestroyed && Node.ActiveInTree;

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

    /// <summary>Starts a routine (coroutine) and runs it to its first wait. Null on an inactive node.</summary>
    public Routine? StartRoutine(IEnumerator<Wait> steps) => Routine.Start(this, steps);

    /// <summary>Starts the routine method of that name, with at most one argument.</summary>
    public Routine? StartRoutine(string method, object? argument = null) =>
        RoutineNames.Create(this, method, argument) is { } steps ? Routine.Start(this, steps) : null;

    public void StopRoutine(Routine? routine) => routine?.Stop();
    /// <summary>Stops every run of that routine method on this component.</summary>
    public void StopRoutine(string method) => Routine.Stop(this, method);
    public void StopAllRoutines() => Routine.Stop(this, null);

    /// <summary>Calls once after some game time, even on an inactive node, but not on a destroyed one.</summary>
    public void CallAfter(float seconds, Action call) => DelayedCalls.Add(this, seconds, 0, call);
    public void CallEvery(float first, float repeat, Action call) => DelayedCalls.Add(this, first, repeat, call);
    public void CancelCall(Action call) => DelayedCalls.Cancel(this, call);
    public void CancelCalls() => DelayedCalls.Cancel(this, null);

    public void Destroy() => Stage.Destroy(this);

    internal void RunCreate()
    {
        if (Created) return;
        Created = true;
        Run(static c => c.OnCreate());
        // OnDestroy has to undo what OnCreate did
        if (IsDestroyed) Stage.QueueDestroyHooks(this); else Refresh();
    }

    /// <summary>Calls the enable or disable hook when the effective state has changed.</summary>
    internal void Refresh()
    {
        bool now = IsActiveAndEnabled;
        if (now == wasActive) return;
        wasActive = now;
        if (!now) { Run(static c => c.OnDisabled()); return; }
        Run(static c => c.OnEnabled());
        if (!Started && !IsDestroyed) Stage.QueueStart(this);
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
        if (wasActive) { wasActive = false; Run(static c => c.OnDisabled()); }
        if (!Created) return;
        Created = false;
        Run(static c => c.OnDestroy());
    }

    /// <summary>
    /// The component whose hook or routine is running, including everything that it calls. Null in callbacks of the
    /// pointer, of overlaps, of tweens and of delayed calls.
    /// </summary>
    public static Component? Executing { get; internal set; }

    /// <summary>Runs a hook. An exception is logged and does not stop the other hooks.</summary>
    internal void Run(Action<Component> hook)
    {
        var caller = Executing;
        Executing ??= this;
        try { hook(this); }
        catch (Exception error) { Stage.Fail(this, error); }
        finally { Executing = caller; }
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
