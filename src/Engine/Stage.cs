namespace Engine;

/// <summary>
/// The running scene and its main loop. A frame consists of: input, fixed steps with their overlaps, start hooks,
/// updates, routines, delayed calls, tweens, animators, late updates, layouts, drawing, end-of-frame routines,
/// destruction hooks, scene change. Everything runs on one thread.
/// </summary>
public static class Stage
{
    internal static readonly List<Node> Roots = [];
    static readonly List<Component> fixedSteps = [], updates = [], animators = [], lateUpdates = [];
    static readonly List<Layout> layouts = [];
    static readonly List<EngineObject> destroyQueue = [];
    static Queue<Component> starts = new(), startingNow = new();
    static string? nextScene;
    static float fixedAccumulator;
    static int idleFrame = -1;

    public static string SceneName { get; private set; } = "";
    public static IReadOnlyList<Node> TopNodes => Roots;
    /// <summary>Builds the nodes of a scene by its name.</summary>
    public static Action<string> BuildScene = name =>
    {
        if (Templates.Find("Scenes/" + name) is { } scene) scene.Instantiate();
        else Logger.Error($"no scene \"{name}\"");
    };
    public static bool Quitting { get; private set; }

    /// <summary>Runs one frame of this many real seconds, and draws it if <paramref name="draw"/> is given.</summary>
    public static void Step(float seconds, Action? draw = null)
    {
        Clock.Advance(seconds);
        Pointer.Dispatch();

        fixedAccumulator = Math.Min(fixedAccumulator + Clock.Delta, 0.25f);
        for (; fixedAccumulator >= Clock.FixedStep; fixedAccumulator -= Clock.FixedStep)
        {
            Each(fixedSteps, Component.FixedUpdate);
            Overlaps.Step();
        }

        RunStarts();
        Each(updates, Component.Update);
        Routine.ResumeDue();
        DelayedCalls.RunDue();
        Tween.Advance();
        Each(animators, Component.LateUpdate); // so that late updates find all figures in their new poses
        RunStarts(); // components that were created in this frame start before it is drawn
        Each(lateUpdates, Component.LateUpdate);
        LayOut();
        if (nextScene is null) draw?.Invoke();
        Routine.ResumeAtFrameEnd();
        RunDestroyQueue();
        if (nextScene is not null) ChangeScene();
        Keys.EndFrame();
    }

    static void Each(List<Component> list, Action<Component> hook)
    {
        int count = list.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var component = list[i];
            if (component.IsDestroyed) continue;
            list[kept++] = component;
            if (component.Started && component.IsActiveAndEnabled) component.Run(hook);
        }
        if (kept < count) list.RemoveRange(kept, count - kept);
    }

    /// <summary>
    /// Updates all layouts: sizes from the innermost one outward, then positions from the outermost one inward. Every
    /// frame does this before it is drawn.
    /// </summary>
    public static void LayOut()
    {
        layouts.RemoveAll(static layout => layout.IsDestroyed);
        // the list is in the order of creation: outer layouts come before inner ones
        for (int i = layouts.Count - 1; i >= 0; i--) if (layouts[i].IsActiveAndEnabled) layouts[i].Measure();
        for (int i = 0; i < layouts.Count; i++) if (layouts[i].IsActiveAndEnabled) layouts[i].Reposition();
    }

    internal static void Fail(object source, Exception error)
    {
        if (Rethrow) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(error);
        Logger.Error($"{source}: {error}");
    }

    /// <summary>For tests: exceptions of components reach the caller of Step instead of the log.</summary>
    public static bool Rethrow;

    static void RunStarts()
    {
        // components that a start hook adds start in the same frame
        for (int rounds = 0; starts.Count > 0 && rounds < 100; rounds++)
        {
            (starts, startingNow) = (startingNow, starts);
            while (startingNow.TryDequeue(out var component)) component.RunStart();
        }
    }

    internal static void QueueStart(Component component) => starts.Enqueue(component);

    internal static void Register(Component component)
    {
        if (component is Layout layout) layouts.Add(layout);
        if ((component.Hooks & Hooks.Fixed) != 0) fixedSteps.Add(component);
        if ((component.Hooks & Hooks.Update) != 0) updates.Add(component);
        if ((component.Hooks & Hooks.Late) != 0)
            (component is Models.Animator ? animators : lateUpdates).Add(component);
    }

    // ---- destroying

    public static void Destroy(EngineObject? item)
    {
        if (item is null || item.IsDestroyed) return;
        MarkDestroyed(item);
        QueueDestroyHooks(item);
    }

    /// <summary>Its destruction hooks run at the end of the frame.</summary>
    internal static void QueueDestroyHooks(EngineObject item) => destroyQueue.Add(item);

    /// <summary>Destroys an object and runs its destruction hooks before this call returns.</summary>
    public static void DestroyNow(EngineObject? item)
    {
        if (item is null || item.IsDestroyed) return;
        MarkDestroyed(item);
        RunDestroyHooks(item);
    }

    static void MarkDestroyed(EngineObject item)
    {
        if (item is Node node)
        {
            node.Detach();
            MarkTree(node);
        }
        else
        {
            var component = (Component)item;
            component.IsDestroyed = true;
            Routine.Stop(component, null);
        }
    }

    static void MarkTree(Node node)
    {
        node.IsDestroyed = true;
        node.ActiveInTree = false;
        Routine.StopOn(node);
        foreach (var component in node.ComponentList) component.IsDestroyed = true;
        foreach (var child in node.ChildList) MarkTree(child);
    }

    static void RunDestroyHooks(EngineObject item)
    {
        if (item is Component single)
        {
            single.RunDestroy();
            single.Node.ComponentList.Remove(single);
            return;
        }
        var node = (Node)item;
        for (int i = 0; i < node.ComponentList.Count; i++) node.ComponentList[i].RunDestroy();
        for (int i = 0; i < node.ChildList.Count; i++) RunDestroyHooks(node.ChildList[i]);
    }

    static void RunDestroyQueue()
    {
        for (int i = 0; i < destroyQueue.Count; i++) RunDestroyHooks(destroyQueue[i]);
        destroyQueue.Clear();
    }

    // ---- scenes

    /// <summary>
    /// Returns immediately. The scene changes after this frame, which is not drawn: the last image stays on screen.
    /// Only nodes kept by <see cref="Node.KeepAcrossScenes"/> survive, and the game returns to normal speed.
    /// </summary>
    public static void LoadScene(string name) => nextScene = name;

    static void ChangeScene()
    {
        var name = nextScene!;
        nextScene = null;
        var ended = Roots.FindAll(static root => !root.KeptAcrossScenes);
        ended.ForEach(Destroy);
        RunDestroyQueue();
        ended.ForEach(TakeApart);
        Clock.ReleaseAll(); // a pause of the old scene must not freeze the new one
        SceneName = name;
        BuildScene(name);
    }

    /// <summary>Prevents a memory leak: a reference to one node must not keep the whole old scene alive.</summary>
    static void TakeApart(Node node)
    {
        node.ChildList.ForEach(TakeApart);
        node.ChildList.Clear();
        node.ComponentList.Clear();
    }

    // ---- searching the whole scene

    /// <summary>The first active node with that name.</summary>
    public static Node? Find(string name)
    {
        for (int i = 0; i < Roots.Count; i++)
            if (Roots[i].FindBelow(name, inactive: false) is { } found) return found;
        return null;
    }

    public static T? Find<T>(bool inactive = false) where T : class
    {
        for (int i = 0; i < Roots.Count; i++)
            if (Roots[i].GetInChildren<T>(inactive) is { } found) return found;
        return null;
    }

    public static List<T> FindAll<T>(bool inactive = false) where T : class
    {
        var all = new List<T>();
        for (int i = 0; i < Roots.Count; i++) Roots[i].GetAllInChildren(inactive, all);
        return all;
    }

    // ---- the process

    public static void Focus(bool focused)
    {
        foreach (var component in FindAll<Component>(inactive: true))
            component.Run(focused ? Component.FocusGained : Component.FocusLost);
    }

    /// <summary>
    /// To be called in each frame in which nothing important moves, as during a pause. The window may then lower its
    /// frame rate until there is input.
    /// </summary>
    public static void MarkIdle() => idleFrame = Clock.Frame;

    public static bool IsIdle => idleFrame == Clock.Frame;

    /// <summary>Asks the program to end after this frame.</summary>
    public static void Quit() => Quitting = true;

    /// <summary>Runs the quit hooks, then destroys everything.</summary>
    public static void Shutdown()
    {
        Quitting = true;
        foreach (var component in FindAll<Component>(inactive: true)) component.Run(Component.Quit);
        Reset();
    }

    /// <summary>An empty stage at time zero, as at the start of the program.</summary>
    public static void Reset()
    {
        foreach (var root in Roots.ToArray()) Destroy(root);
        RunDestroyQueue();
        Routine.Clear();
        DelayedCalls.Clear();
        Tween.Clear();
        Overlaps.Clear();
        Clock.Reset();
        Pointer.Reset();
        Keys.Reset();
        fixedSteps.Clear(); updates.Clear(); animators.Clear(); lateUpdates.Clear(); layouts.Clear(); starts.Clear();
        nextScene = null;
        fixedAccumulator = 0;
        idleFrame = -1;
        SceneName = "";
        Quitting = false;
    }
}
