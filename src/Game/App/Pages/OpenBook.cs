using Engine;

namespace Game;

/// <summary>Where a popup stands in an open book.</summary>
public enum EOpening
{
    /// <summary>A wide card is a leaf of the book, a small one lies over its middle.</summary>
    ByWidth,
    Beside, Middle,
    /// <summary>On the side on which the player has not tapped; while it is alone, what lies below stays bright and alive.</summary>
    OffItsTap,
}

/// <summary>
/// In a wide window pages lie like those of an open book: what one of them opens stands beside it, not over it. The latest
/// leaf stands right, its opener left, and older ones lie under that. What is no leaf stays in the middle, over both.
/// </summary>
public sealed class OpenBook : Component
{
    const float LeastWidth = 2300, LeastCard = 880, Apart = 580;
    /// <summary>Leaves come to rest within some 0.3 s.</summary>
    const float Pace = 18, Still = 1;

    static readonly Comparison<UIBase> byOpening = static (one, other) => Rank(one).CompareTo(Rank(other));

    [Linked] Node pages = null!;
    [Linked] Panel dusk = null!;

    List<UIBase> open = [], openBefore = [];
    readonly List<UIBase> leaves = [];
    /// <summary>The leaf behind which all is dark.</summary>
    UIBase? shading;
    /// <summary>Where a new leaf begins its way.</summary>
    float latestPlace;
    float offTap;
    bool isSpread, isMoving;
    /// <summary>The frame in which the dark behind a closed popup has begun to lift.</summary>
    int liftingSince;

    static UIManager Screens => UIManager.Instance;
    static bool IsAsked => Screens.IsOpen(EUIPage.UIConnectServer);
    /// <summary>The sign of waiting and other overlays are none: they stay, and have no dark of their own.</summary>
    static bool HasPopupSince(int frame) => Screens.Pages.Any(page =>
        page is { Stands: not EUILayer.Page } and ({ Dim: not null } or { Stays: false }) && page.Opened >= frame);

    /// <summary>In all other windows, and while a lesson speaks, pages lie over each other in the order of their numbers.</summary>
    public static bool IsSpread => Camera.ScreenWidth >= LeastWidth && !Screens.m_bTutorial && Screens.IsAtHome;

    public static bool IsLeaf(UIBase page) => page.Stands switch
    {
        EUILayer.Page => !page.Stays && page.Node.GetInChildren<Cover>(inactive: true) != null,
        EUILayer.Above when page.Opens == EOpening.ByWidth =>
            page.Dim?.Node.Parent?.GetInParents<Widget>()?.Width >= LeastCard,
        EUILayer.Above => page.Opens != EOpening.Middle,
        _ => false,
    };

    /// <summary>
    /// The later one lies above, and overlays above all. Of those that open together it is the one which is no leaf,
    /// else the one that also lies above in an upright window.
    /// </summary>
    static (bool, int, EUILayer, bool, int?) Rank(UIBase page) => (page.Stands == EUILayer.Top,
        page.Stays ? int.MaxValue : page.Opened, page.Stands, !page.IsLeaf, page.Get<Panel>()?.Depth);

    /// <summary>The latest; but a page never lies above what stands in the middle.</summary>
    public static UIBase? Uppermost(IEnumerable<UIBase> pages)
    {
        var order = Comparer<UIBase>.Create(byOpening);
        var latest = pages.Max(order);
        if (latest is not { Stands: EUILayer.Page }) return latest;
        return pages.Where(static page => page is { IsLeaf: false, Stands: not EUILayer.Page }).Max(order) ?? latest;
    }

    /// <summary>A dark that can no longer be seen would still be drawn.</summary>
    protected override void OnCreate() =>
        dusk.Node.GetInChildren<Motion>(inactive: true)!.Finished += () => dusk.Node.SetActive(false);

    protected override void OnEnabled() => Pointer.TakingEffect += CloseWhatStandsBeside;
    protected override void OnDisabled() => Pointer.TakingEffect -= CloseWhatStandsBeside;

    /// <summary>A button, text field or stage of an older leaf counts as if nothing had been opened after that.</summary>
    void CloseWhatStandsBeside(Widget pressed)
    {
        if (!isSpread || !pressed.Node.Components.Any(static one => one is Button or TextInput or AdventureSlot)) return;
        if (pressed.Node.GetInParents<UIBase>() is not { } page || page is { IsLeaf: false, Stands: not EUILayer.Page }) return;
        for (int left = leaves.Count; left > 0; left--)
        {
            if (Screens.Uppermost is not { IsLeaf: true } latest || NodeOf(latest) == NodeOf(page)) return;
            if (page.Stands == EUILayer.Page) Screens.m_cSceneReturn = null; // who goes on here is not led back
            Screens.Close(latest);
        }
    }

    protected override void OnLateUpdate()
    {
        if (Screens.Pages.Count == 0) return; // the scene ends
        // the answer may need the dark again that has only begun to lift; over a popup that is there it must not stay
        if (IsAsked && dusk.Node.Active && Clock.Frame <= liftingSince + 1 && !HasPopupSince(liftingSince)) LiftDusk();
        bool wasSpread = isSpread;
        isSpread = IsSpread;
        if (!isSpread && !wasSpread && !isMoving) return;
        List();
        Place();
        Shade();
        if (wasSpread && !isSpread) UncoverCards();
    }

    void List()
    {
        (open, openBefore) = (openBefore, open);
        open.Clear();
        leaves.Clear();
        foreach (var page in Screens.Pages)
            if (page != null && page.IsActivate && (page.IsLeaf || page.Stands == EUILayer.Above)) open.Add(page);
        open.Sort(byOpening);
        foreach (var page in open)
        {
            if (page.IsLeaf) leaves.Add(page);
            if (page.Stands == EUILayer.Above) page.Get<Panel>()!.SortingOrder = isSpread ? open.IndexOf(page) : 0;
        }
        foreach (var page in openBefore)
            if (page != null && page.Stands == EUILayer.Above && !open.Contains(page)) LayBack(page);
    }

    /// <summary>As it will open again in any window.</summary>
    static void LayBack(UIBase popup)
    {
        var panel = popup.Get<Panel>()!;
        panel.SortingOrder = 0;
        panel.Alpha = 1;
        popup.Node.LocalPosition = default;
        if (popup.Dim != null) popup.Dim.Touch = true;
    }

    /// <summary>All pages share the frame around them, which goes with them.</summary>
    Node NodeOf(UIBase page) => page.Stands == EUILayer.Page ? pages : page.Node;

    void Place()
    {
        if (!leaves.Exists(static leaf => leaf.Stands == EUILayer.Page)) Slide(pages, 0, 0);
        // what has closed may make room for the answer: the others would set off for the middle and come back
        if (isSpread && IsAsked && !isMoving && leaves.Count > 0 && !leaves.Exists(IsNew)) return;
        isMoving = false;
        for (int i = 0; i < leaves.Count; i++)
        {
            var leaf = leaves[i];
            var node = NodeOf(leaf);
            if (leaf.Opens == EOpening.OffItsTap && IsNew(leaf))
            {
                offTap = Pointer.LastPress.X > 0 ? -Apart : Apart;
                latestPlace = offTap;
            }
            float alone = leaf.Opens == EOpening.OffItsTap ? offTap : 0;
            float goal = !isSpread ? 0 : leaves.Count == 1 ? alone : i == leaves.Count - 1 ? Apart : -Apart;
            bool comesOut = leaf.Stands == EUILayer.Above && !openBefore.Contains(leaf);
            Slide(node, comesOut ? latestPlace : node.LocalPosition.X, goal);
        }
        latestPlace = leaves.Count > 0 ? NodeOf(leaves[^1]).LocalPosition.X : 0;
    }

    bool IsNew(UIBase leaf) => leaf.Opened == Clock.Frame || !openBefore.Contains(leaf);

    void Slide(Node node, float from, float goal)
    {
        float place = goal + (from - goal) * MathF.Exp(-Pace * Clock.RealDelta);
        if (Math.Abs(place - goal) < Still) place = goal;
        else isMoving = true;
        if (node.LocalPosition.X != place) node.LocalPosition = new(place, 0, 0);
    }

    /// <summary>What a leaf has opened leaves it bright; only what lies below the opener is dark, once.</summary>
    void Shade()
    {
        int last = leaves.Count - 1;
        bool isPassedOn = false; // the dark of a leaf that hides now
        var shadingBefore = shading;
        shading = null;
        for (int i = 0; i <= last; i++)
        {
            if (leaves[i] is not { Stands: EUILayer.Above, Dim: { } dim } popup) continue;
            var panel = popup.Get<Panel>()!;
            bool wasSeen = panel.Alpha > 0;
            panel.Alpha = isSpread && i < last - 1 ? 0 : 1;
            bool isDark = !isSpread || (last == 0 ? popup.Opens != EOpening.OffItsTap
                : i < last && leaves[last].Stands == EUILayer.Above);
            dim.Touch = isDark || isMoving; // a double click must not reach what has slid under it
            if (isDark) shading = popup;
            if (!isDark)
            {
                if (popup == shadingBefore && shading == null) MoveDusk(popup, opens: false); // an answer may follow
                dim.Alpha = 0;
            }
            else if (dim.Alpha == 0 && isPassedOn) dim.Alpha = 1;
            else if (dim.Alpha == 0) dim.Get<Motion>()!.Play();
            else if (!wasSeen && panel.Alpha > 0) dusk.Node.SetActive(false); // it comes back with a dark of its own
            isPassedOn = wasSeen && panel.Alpha == 0;
        }
    }

    /// <summary>
    /// What darkens the screen behind a popup goes as slowly as it comes, and lies beneath the next one: between a popup
    /// and its answer all would else light up.
    /// </summary>
    public void MoveDusk(UIBase popup, bool opens)
    {
        var panel = popup.Get<Panel>()!;
        if (opens) dusk.Depth = Math.Min(dusk.Depth, panel.Depth);
        if (opens || popup.Dim!.Alpha == 0) return;
        dusk.Depth = panel.Depth;
        dusk.SortingOrder = panel.SortingOrder;
        dusk.Node.SetActive(true);
        LiftDusk();
    }

    void LiftDusk()
    {
        liftingSince = Clock.Frame;
        dusk.Node.GetInChildren<Motion>()!.Play();
    }

    /// <summary>By its number a creature would hide the cards that it has opened.</summary>
    void UncoverCards()
    {
        if (leaves.Find(static leaf => leaf is UIPopupRorazInfo) is not { } creature) return;
        if (leaves.Exists(leaf => leaf.Stands == EUILayer.Above && leaf.Opened > creature.Opened && leaf.Number < creature.Number))
            UIPopupRorazInfo.StepAside();
    }
}
