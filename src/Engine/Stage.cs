namespace Engine;

/// <summary>
/// The running scene and its frame. One frame: input, fixed steps with their overlaps, start hooks, updates,
/// routines, delayed calls, tweens, animators, late updates, layouts, drawing, end-of-frame routines, destruction hooks, scene change.
/// Everything runs on one thread.
/// </summary>
public static class Stage
{
    internal static readonly List<Node> Roots = [];
    static readonly List<Component> fixedSteps = [], updates = [], animators = [], lateUpdates = [];
    static readonly List<Layout> layouts = [];
    static readonly List<EngineObject> doomed = [];
    static Queue<Component> starts = new(), laterStarts = new();
    static string? nextScene;
    static float fixedDebt;
    static int restedIn = -1;

    public static string SceneName { get; private set; } = "";
    public static IReadOnlyList<Node> TopNodes => Roots;
    /// <summary>Builds the nodes of a scene by its name.</summary>
    public static Action<string> BuildScene = name =>
    {
        if (Templates.Find("Scenes/" + name) is { } scene) scene.Instantiate();
        else Journal.Error($"no scene \"{name}\"");
    };
    public static bool Quitting { get; private set; }

    /// <summary>Runs one frame of so many real seconds. Drawing happens inside, when a drawer is given.</summary>
    public static void Step(float seconds, Action? draw = null)
    {
        Clock.Advance(seconds);
        Pointer.Dispatch();

        fixedDebt = Math.Min(fixedDebt + Clock.Delta, 0.25f);
        for (; fixedDebt >= Clock.FixedStep; fixedDebt -= Clock.FixedStep)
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
        RunStarts(); // what came up in this frame is set up before it is seen
        Each(lateUpdates, Component.LateUpdate);
        LayOut();
        if (nextScene is null) draw?.Invoke();
        Routine.ResumeAtFrameEnd();
        Bury();
        if (nextScene is not null) ChangeScene();
        Keys.EndFrame();
    }

    static void Each(List<Component> list, Action<Component> hook)
    {
        int count = list.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var component = list[i];
            if (component.Gone) continue;
            list[kept++] = component;
            if (component.Started && component.IsActiveAndEnabled) component.Run(hook);
        }
        if (kept < count) list.RemoveRange(kept, count - kept);
    }

    /// <summary>Sizes go from the inside out, places from the outside in. Every frame does so before it is drawn.</summary>
    public static void LayOut()
    {
        layouts.RemoveAll(static layout => layout.Gone);
        for (int i = layouts.Count - 1; i >= 0; i--) if (layouts[i].IsActiveAndEnabled) layouts[i].Measure();
        for (int i = 0; i < layouts.Count; i++) if (layouts[i].IsActiveAndEnabled) layouts[i].Reposition();
    }

    internal static void Fail(object where, Exception error)
    {
        if (Rethrow) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(error);
        Journal.Error($"{where}: {error}");
    }

    /// <summary>Lets faults through to the caller of Step; tests want them.</summary>
    public static bool Rethrow;

    static void RunStarts()
    {
        // what a start hook adds starts in the same frame
        for (int rounds = 0; starts.Count > 0 && rounds < 100; rounds++)
        {
            (starts, laterStarts) = (laterStarts, starts);
            while (laterStarts.TryDequeue(out var component)) component.RunStart();
        }
    }

    internal static void QueueStart(Component component) => starts.Enqueue(component);

    internal static void Register(Component component)
    {
        if (component is Layout layout) layouts.Add(layout);
        if ((component.Hooks & Hooks.Fixed) != 0) fixedSteps.Add(component);
        if ((component.Hooks & Hooks.Update) != 0) updates.Add(component);
        if ((component.Hooks & Hooks.Late) != 0) (component is Models.Animator ? animators : lateUpdates).Add(component);
    }

    // ---- destroying

    public static void Destroy(EngineObject? item)
    {
        if (item is null || item.Gone) return;
        Condemn(item);
        Doom(item);
    }

    /// <summary>Its destruction hooks run at the end of the frame.</summary>
    internal static void Doom(EngineObject item) => doomed.Add(item);

    /// <summary>Destroys and runs the destruction hooks inside this call.</summary>
    public static void DestroyNow(EngineObject? item)
    {
        if (item is null || item.Gone) return;
        Condemn(item);
        RunDestroyHooks(item);
    }

    static void Condemn(EngineObject item)
    {
        if (item is Node node)
        {
            node.Detach();
            MarkGone(node);
        }
        else
        {
            var component = (Component)item;
            component.Gone = true;
            Routine.Stop(component, null);
        }
    }

    static void MarkGone(Node node)
    {
        node.Gone = true;
        node.ActiveInTree = false;
        Routine.StopOn(node);
        foreach (var component in node.ComponentList) component.Gone = true;
        foreach (var child in node.ChildList) MarkGone(child);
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

    static void Bury()
    {
        for (int i = 0; i < doomed.Count; i++) RunDestroyHooks(doomed[i]);
        doomed.Clear();
    }

    // ---- scenes

    /// <summary>
    /// Returns at once; the scene changes after this frame, which is not drawn: the last picture stays. Only kept nodes
    /// survive, and time runs as usual again.
    /// </summary>
    public static void LoadScene(string name) => nextScene = name;

    static void ChangeScene()
    {
        var name = nextScene!;
        nextScene = null;
        var ended = Roots.FindAll(static root => !root.Kept);
        ended.ForEach(Destroy);
        Bury();
        ended.ForEach(TakeApart);
        Clock.ReleaseAll(); // a pause of the old scene must not freeze the new one
        SceneName = name;
        BuildScene(name);
    }

    /// <summary>Who still holds one node of an old scene must not keep all of it in memory.</summary>
    static void TakeApart(Node node)
    {
        node.ChildList.ForEach(TakeApart);
        node.ChildList.Clear();
        node.ComponentList.Clear();
    }

    // ---- finding, in the whole scene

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
        foreach (var component in FindAll<Component>(inactive: true)) component.Run(focused ? Component.FocusGained : Component.FocusLost);
    }

    /// <summary>
    /// Nothing moves in this frame that the player would miss, as in a pause: the window may draw fewer until it is touched.
    /// </summary>
    public static void Rest() => restedIn = Clock.Frame;

    public static bool IsResting => restedIn == Clock.Frame;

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
        Bury();
        Routine.Clear();
        DelayedCalls.Clear();
        Tween.Clear();
        Overlaps.Clear();
        Clock.Reset();
        Pointer.Reset();
        Keys.Reset();
        fixedSteps.Clear(); updates.Clear(); animators.Clear(); lateUpdates.Clear(); layouts.Clear(); starts.Clear();
        nextScene = null;
        fixedDebt = 0;
        restedIn = -1;
        SceneName = "";
        Quitting = false;
    }
}
