using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Something a routine can wait for: another routine or a request to the server.</summary>
public interface IWaitable { bool Done { get; } }

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum WaitType : byte { Frame, FrameEnd, Game, Real, Item, Until, Work }
    internal readonly WaitType Type;
    internal readonly float Length;
    internal readonly object? Item;

    Wait(WaitType what, float length = 0, object? item = null)
    {
        Type = what;
        Length = length;
        Item = item;
    }

    public static Wait Frame => new(WaitType.Frame);
    /// <summary>Until this frame has been drawn.</summary>
    public static Wait FrameEnd => new(WaitType.FrameEnd);
    /// <summary>Seconds of game time, which stands still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new(WaitType.Game, seconds);
    public static Wait RealSeconds(float seconds) => new(WaitType.Real, seconds);
    public static Wait Until(Func<bool> condition) => new(WaitType.Until, 0, condition);
    public static Wait For(IWaitable? item) => new(WaitType.Item, 0, item);
    /// <summary>Waits for a background task, such as a download.</summary>
    public static Wait For(Task work) => new(WaitType.Work, 0, work);
    public static implicit operator Wait(Routine? routine) => For(routine);
}

/// <summary>
/// A running coroutine of a component. It runs to its first wait inside the start call. After that it resumes at most
/// once a frame, in start order over all components, and once more after drawing if it then waits for
/// <see cref="Wait.FrameEnd"/>. It ends with its component, and when the node is deactivated.
/// </summary>
public sealed class Routine : IWaitable
{
    static readonly List<Routine> running = [];

    readonly Component host;
    readonly IEnumerator<Wait> steps;
    readonly string method;
    Wait wait;
    double due;
    int frame;
    bool stepping;

    internal static int Count => running.Count;

    public bool Done { get; private set; }
    /// <summary>It ended with an exception.</summary>
    public bool Failed { get; private set; }

    Routine(Component host, IEnumerator<Wait> steps)
    {
        this.host = host;
        this.steps = steps;
        method = RoutineNames.Of(steps);
    }

    internal static Routine? Start(Component host, IEnumerator<Wait> steps)
    {
        if (host.IsDestroyed || !host.Node.ActiveInTree) return null;
        var routine = new Routine(host, steps);
        running.Add(routine);
        routine.Resume(now: true);
        return routine;
    }

    /// <param name="now">Resumes it even if what it waits for has not happened yet.</param>
    void Resume(bool now = false)
    {
        if (Done || stepping) return;
        stepping = true;
        var caller = Component.Executing;
        Component.Executing ??= host;
        try
        {
            if (!now && !IsDue) return;
            if (!steps.MoveNext()) Done = true;
            else
            {
                wait = steps.Current;
                frame = Clock.Frame;
                due = wait.Type == Wait.WaitType.Real ? Clock.RealTime + wait.Length : Clock.Time + wait.Length;
            }
        }
        catch (Exception error)
        {
            Done = Failed = true;
            Stage.Fail($"{host}.{method}", error);
        }
        finally
        {
            stepping = false;
            Component.Executing = caller;
            if (Done) DisposeSteps();
        }
    }

    /// <summary>Runs the finally blocks of the iterator.</summary>
    void DisposeSteps()
    {
        try { steps.Dispose(); }
        catch (Exception error) { Stage.Fail($"{host}.{method}", error); }
    }

    bool IsDue => frame < Clock.Frame && wait.Type switch
    {
        Wait.WaitType.Frame => true,
        Wait.WaitType.Game => Clock.Time >= due,
        Wait.WaitType.Real => Clock.RealTime >= due,
        Wait.WaitType.Item => wait.Item is not IWaitable item || item.Done,
        Wait.WaitType.Until => ((Func<bool>)wait.Item!)(),
        Wait.WaitType.Work => ((Task)wait.Item!).IsCompleted,
        _ => false,
    };

    /// <summary>Blocks until the tasks that routines wait for are done. For tests and tools.</summary>
    public static void AwaitWork()
    {
        // WaitAny does not throw when a task has failed
        for (int i = 0; i < running.Count; i++)
            if (running[i] is { Done: false, wait: { Type: Wait.WaitType.Work, Item: Task work } }) Task.WaitAny(work);
    }

    internal static void ResumeDue()
    {
        int count = running.Count;
        for (int i = 0; i < count && i < running.Count; i++) running[i].Resume();
        running.RemoveAll(static r => r.Done);
    }

    internal static void ResumeAtFrameEnd()
    {
        int count = running.Count;
        for (int i = 0; i < count && i < running.Count; i++)
            if (running[i].wait.Type == Wait.WaitType.FrameEnd) running[i].Resume(now: true);
    }

    public void Stop()
    {
        if (Done) return;
        Done = true;
        if (!stepping) DisposeSteps(); // otherwise Resume does it after the current step
    }

    internal static void Stop(Component host, string? method)
    {
        for (int i = 0; i < running.Count; i++)
            if (ReferenceEquals(running[i].host, host) && (method is null || running[i].method == method))
                running[i].Stop();
    }

    internal static void StopOn(Node node)
    {
        for (int i = 0; i < running.Count; i++)
            if (ReferenceEquals(running[i].host.Node, node)) running[i].Stop();
    }

    internal static void Clear()
    {
        for (int i = 0; i < running.Count; i++) running[i].Stop();
        running.Clear();
    }
}

/// <summary>Finds the routine methods of a component by name: those that return IEnumerator&lt;Wait&gt;.</summary>
static class RoutineNames
{
    static readonly ConcurrentDictionary<Type, Dictionary<string, MethodInfo>> methods = new();
    static readonly ConcurrentDictionary<Type, string> names = new();

    public static IEnumerator<Wait>? Create(Component host, string name, object? argument)
    {
        if (!methods.GetOrAdd(host.GetType(), Collect).TryGetValue(name, out var method))
        {
            Logger.Error($"{host.GetType().Name} has no routine {name}");
            return null;
        }
        return (IEnumerator<Wait>)method.Invoke(host, method.GetParameters().Length == 0 ? null : [argument])!;
    }

    /// <summary>The compiler names the iterator class after its method: "&lt;Method&gt;d__7".</summary>
    public static string Of(IEnumerator<Wait> steps) => names.GetOrAdd(steps.GetType(), static type =>
    {
        int end = type.Name.IndexOf('>');
        return type.Name.StartsWith('<') && end > 1 ? type.Name[1..end] : type.Name;
    });

    static Dictionary<string, MethodInfo> Collect(Type type)
    {
        var found = new Dictionary<string, MethodInfo>();
        for (var level = type; level != typeof(Component) && level is not null; level = level.BaseType)
            foreach (var method in level.GetMethods(BindingFlags.Instance | BindingFlags.Public
                | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (method.ReturnType == typeof(IEnumerator<Wait>) && method.GetParameters().Length <= 1)
                    found.TryAdd(method.Name, method);
            }
        return found;
    }
}
