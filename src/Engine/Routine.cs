using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Something a routine can wait for: another routine, an exchange, a download.</summary>
public interface IWaitable { bool Done { get; } }

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, FrameEnd, Game, Real, Item, Until, Work }
    internal readonly Kind What;
    internal readonly float Length;
    internal readonly object? Item;

    Wait(Kind what, float length = 0, object? item = null)
    {
        What = what;
        Length = length;
        Item = item;
    }

    public static Wait Frame => new(Kind.Frame);
    public static Wait FrameEnd => new(Kind.FrameEnd);
    /// <summary>Seconds of game time: stand still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Game, seconds);
    public static Wait RealSeconds(float seconds) => new(Kind.Real, seconds);
    public static Wait Until(Func<bool> condition) => new(Kind.Until, 0, condition);
    public static Wait For(IWaitable? item) => new(Kind.Item, 0, item);
    /// <summary>Work that runs beside the game, such as a transfer.</summary>
    public static Wait For(Task work) => new(Kind.Work, 0, work);
    public static implicit operator Wait(Routine? routine) => For(routine);
}

/// <summary>
/// A running iterator of a component. It runs to its first wait inside the start call, then resumes at most once a
/// frame, in start order over all components. It ends with its component, and when the node is switched off.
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
    /// <summary>It ended by an exception.</summary>
    public bool Failed { get; private set; }

    Routine(Component host, IEnumerator<Wait> steps)
    {
        this.host = host;
        this.steps = steps;
        method = RoutineNames.Of(steps);
    }

    internal static Routine? Start(Component host, IEnumerator<Wait> steps)
    {
        if (host.Gone || !host.Node.ActiveInTree) return null;
        var routine = new Routine(host, steps);
        running.Add(routine);
        routine.Resume(now: true);
        return routine;
    }

    /// <param name="now">Goes on whatever it waits for.</param>
    void Resume(bool now = false)
    {
        if (Done || stepping) return;
        stepping = true;
        var caller = Component.Acting;
        Component.Acting ??= host;
        try
        {
            if (!now && !IsDue) return;
            if (!steps.MoveNext()) Done = true;
            else
            {
                wait = steps.Current;
                frame = Clock.Frame;
                due = wait.What == Wait.Kind.Real ? Clock.RealTime + wait.Length : Clock.Time + wait.Length;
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
            Component.Acting = caller;
            if (Done) Leave();
        }
    }

    /// <summary>Runs what its steps do at the end in any case.</summary>
    void Leave()
    {
        try { steps.Dispose(); }
        catch (Exception error) { Stage.Fail($"{host}.{method}", error); }
    }

    bool IsDue => frame < Clock.Frame && wait.What switch
    {
        Wait.Kind.Frame => true,
        Wait.Kind.Game => Clock.Time >= due,
        Wait.Kind.Real => Clock.RealTime >= due,
        Wait.Kind.Item => wait.Item is not IWaitable item || item.Done,
        Wait.Kind.Until => ((Func<bool>)wait.Item!)(),
        Wait.Kind.Work => ((Task)wait.Item!).IsCompleted,
        _ => false,
    };

    /// <summary>Holds the thread until the work that routines wait for is over. For those who step the stage by hand.</summary>
    public static void AwaitWork()
    {
        for (int i = 0; i < running.Count; i++)
            if (running[i] is { Done: false, wait: { What: Wait.Kind.Work, Item: Task work } }) Task.WaitAny(work);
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
            if (running[i].wait.What == Wait.Kind.FrameEnd) running[i].Resume(now: true);
    }

    public void Stop()
    {
        if (Done) return;
        Done = true;
        if (!stepping) Leave(); // else as soon as the present step is over
    }

    internal static void Stop(Component host, string? method)
    {
        for (int i = 0; i < running.Count; i++)
            if (ReferenceEquals(running[i].host, host) && (method is null || running[i].method == method)) running[i].Stop();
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

/// <summary>The routine methods of each component type, by name. Only methods that return routine steps are in it.</summary>
static class RoutineNames
{
    static readonly ConcurrentDictionary<Type, Dictionary<string, MethodInfo>> methods = new();
    static readonly ConcurrentDictionary<Type, string> names = new();

    public static IEnumerator<Wait>? Create(Component host, string name, object? argument)
    {
        if (!methods.GetOrAdd(host.GetType(), Collect).TryGetValue(name, out var method))
        {
            Journal.Error($"{host.GetType().Name} has no routine {name}");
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
                if (method.ReturnType == typeof(IEnumerator<Wait>) && method.GetParameters().Length <= 1) found.TryAdd(method.Name, method);
            }
        return found;
    }
}
