using Engine;

namespace Game;

/// <summary>Where a popup opens in a wide window.</summary>
public enum EOpening
{
    /// <summary>A wide popup opens beside its opener, a narrow one in the middle.</summary>
    ByWidth,
    Beside, Middle,
    /// <summary>
    /// Opens on the side opposite the player's tap. While it is the only leaf, everything behind it stays bright and
    /// usable.
    /// </summary>
    OffItsTap,
}

/// <summary>
/// Arranges pages in a wide window like the leaves of an open book: a page opens beside its opener, not over it. The
/// latest leaf is on the right, the others are stacked on the left. A popup that is not a leaf stays in the middle, on
/// top of both.
/// </summary>
public sealed class OpenBook : Component
{
    const float MinSpreadWidth = 2300, MinLeafWidth = 880, LeafOffset = 580;
    /// <summary>Speed of sliding leaves, about 0.4 s per slide, and the distance at which they snap.</summary>
    const float SlideSpeed = 18, SnapDistance = 1;

    static readonly Comparison<UIBase> byRank = static (one, other) => Rank(one).CompareTo(Rank(other));

    [Linked] Node pages = null!;
    /// <summary>The dark background of a closed popup. It stays for a moment while it fades out.</summary>
    [Linked] Panel dusk = null!;

    List<UIBase> openPages = [], previousOpenPages = [];
    readonly List<UIBase> leaves = [];
    /// <summary>The popup that darkens everything behind it; null if there is none.</summary>
    UIBase? dimmingPopup;
    /// <summary>The x position of the latest leaf, from which the next one slides in.</summary>
    float latestX;
    /// <summary>The x position of a leaf that has opened on the side opposite the player's tap.</summary>
    float offTapX;
    bool isSpread, isMoving;
    /// <summary>Number of the frame in which the dusk behind a closed popup began to fade.</summary>
    int duskFadeStart;

    static UIManager Screens => UIManager.Instance;
    static bool IsRequestPending => Screens.IsOpen(EUIPage.UIConnectServer);
    /// <summary>True if a popup has opened since a frame. The waiting sign and other overlays do not count.</summary>
    static bool HasPopupOpenedSince(int frame) => Screens.Pages.Any(page =>
        page is { Stands: not EUILayer.Page } and ({ Dim: not null } or { Stays: false }) && page.LastShownFrame >= frame);

    /// <summary>
    /// True if pages open side by side: in a wide window, in the lobby or on the map, and outside tutorials. Otherwise
    /// they cover each other in the order of their numbers.
    /// </summary>
    public static bool IsSpread => Camera.ScreenWidth >= MinSpreadWidth && !Screens.m_bTutorial && Screens.IsAtHome;

    public static bool IsLeaf(UIBase page) => page.Stands switch
    {
        EUILayer.Page => !page.Stays && page.Node.GetInChildren<Cover>(inactive: true) != null,
        EUILayer.Above when page.Opens == EOpening.ByWidth =>
            page.Dim?.Node.Parent?.GetInParents<Widget>()?.Width >= MinLeafWidth, // the width of its card
        EUILayer.Above => page.Opens != EOpening.Middle,
        _ => false,
    };

    /// <summary>
    /// Sort key for the order of pages, the lowest first. Overlays are on top, then the page that opened later. Of
    /// pages that opened in the same frame, the higher layer wins, then the one that is not a leaf, then the higher
    /// depth.
    /// </summary>
    static (bool, int, EUILayer, bool, int?) Rank(UIBase page) => (page.Stands == EUILayer.Top,
        page.Stays ? int.MaxValue : page.LastShownFrame, page.Stands, !page.IsLeaf, page.Get<Panel>()?.Depth);

    /// <summary>Returns the topmost page: the latest one, but a popup in the middle is always above pages.</summary>
    public static UIBase? FindTopmost(IEnumerable<UIBase> pages)
    {
        var order = Comparer<UIBase>.Create(byRank);
        var latest = pages.Max(order);
        if (latest is not { Stands: EUILayer.Page }) return latest;
        return pages.Where(static page => page is { IsLeaf: false, Stands: not EUILayer.Page }).Max(order) ?? latest;
    }

    /// <summary>Deactivates the dusk once it has faded out, because an invisible panel would still be drawn.</summary>
    protected override void OnCreate() =>
        dusk.Node.GetInChildren<Motion>(inactive: true)!.Finished += () => dusk.Node.SetActive(false);

    protected override void OnEnabled() => Pointer.TakingEffect += CloseNewerLeaves;
    protected override void OnDisabled() => Pointer.TakingEffect -= CloseNewerLeaves;

    /// <summary>Closes all newer leaves when the player uses a button, text field or stage on an older one.</summary>
    void CloseNewerLeaves(Widget pressed)
    {
        if (!isSpread
            || !pressed.Node.Components.Any(static one => one is Button or TextInput or AdventureSlot)) return;
        if (pressed.Node.GetInParents<UIBase>() is not { } page
            || page is { IsLeaf: false, Stands: not EUILayer.Page }) return;
        // a limited number of times, because the back button does not close every page
        for (int remaining = leaves.Count; remaining > 0; remaining--)
        {
            if (Screens.TopPage is not { IsLeaf: true } latest || NodeOf(latest) == NodeOf(page)) return;
            if (page.Stands == EUILayer.Page) Screens.m_cSceneReturn = null; // the player continues here instead
            Screens.Close(latest);
        }
    }

    protected override void OnLateUpdate()
    {
        if (Screens.Pages.Count == 0) return; // the scene ends
        // while a request is pending, restart the fade in each frame, so that the dusk stays: the reply may open
        // another popup. But it must not cover a popup that is open already.
        bool hasFadeJustBegun = dusk.Node.Active && Clock.Frame <= duskFadeStart + 1;
        if (IsRequestPending && hasFadeJustBegun && !HasPopupOpenedSince(duskFadeStart)) FadeDusk();
        bool wasSpread = isSpread;
        isSpread = IsSpread;
        if (!isSpread && !wasSpread && !isMoving) return;
        UpdateLeaves();
        SlideLeaves();
        DimBackground();
        if (wasSpread && !isSpread) UncoverCards();
    }

    void UpdateLeaves()
    {
        (openPages, previousOpenPages) = (previousOpenPages, openPages);
        openPages.Clear();
        leaves.Clear();
        foreach (var page in Screens.Pages)
            if (page != null && page.IsActivate && (page.IsLeaf || page.Stands == EUILayer.Above)) openPages.Add(page);
        openPages.Sort(byRank);
        foreach (var page in openPages)
        {
            if (page.IsLeaf) leaves.Add(page);
            if (page.Stands == EUILayer.Above)
                page.Get<Panel>()!.SortingOrder = isSpread ? openPages.IndexOf(page) : 0;
        }
        foreach (var page in previousOpenPages)
            if (page != null && page.Stands == EUILayer.Above && !openPages.Contains(page)) ResetPopup(page);
    }

    /// <summary>Restores the position and brightness with which a popup opens in any window.</summary>
    static void ResetPopup(UIBase popup)
    {
        var panel = popup.Get<Panel>()!;
        panel.SortingOrder = 0;
        panel.Alpha = 1;
        popup.Node.LocalPosition = default;
        if (popup.Dim != null) popup.Dim.Touch = true;
    }

    /// <summary>Returns the node that moves for a leaf. Pages share a frame, which moves with them.</summary>
    Node NodeOf(UIBase page) => page.Stands == EUILayer.Page ? pages : page.Node;

    void SlideLeaves()
    {
        if (!leaves.Exists(static leaf => leaf.Stands == EUILayer.Page)) pages.LocalPosition = default;
        // wait for the reply: it may open a popup in the free place, and the others would move to the middle and back
        if (isSpread && IsRequestPending && !isMoving && leaves.Count > 0 && !leaves.Exists(IsNew)) return;
        isMoving = false;
        for (int i = 0; i < leaves.Count; i++)
        {
            var leaf = leaves[i];
            var node = NodeOf(leaf);
            if (leaf.Opens == EOpening.OffItsTap && IsNew(leaf))
            {
                offTapX = Pointer.LastPress.X > 0 ? -LeafOffset : LeafOffset;
                latestX = offTapX;
            }
            float singleTarget = leaf.Opens == EOpening.OffItsTap ? offTapX : 0;
            float target = !isSpread ? 0
                : leaves.Count == 1 ? singleTarget
                : i == leaves.Count - 1 ? LeafOffset
                : -LeafOffset;
            bool isOpening = leaf.Stands == EUILayer.Above && !previousOpenPages.Contains(leaf);
            Slide(node, isOpening ? latestX : node.LocalPosition.X, target);
        }
        latestX = leaves.Count > 0 ? NodeOf(leaves[^1]).LocalPosition.X : 0;
    }

    bool IsNew(UIBase leaf) => leaf.LastShownFrame == Clock.Frame || !previousOpenPages.Contains(leaf);

    void Slide(Node node, float from, float target)
    {
        float x = target + (from - target) * MathF.Exp(-SlideSpeed * Clock.RealDelta);
        if (Math.Abs(x - target) < SnapDistance) x = target;
        else isMoving = true;
        if (node.LocalPosition.X != x) node.LocalPosition = new(x, 0, 0);
    }

    /// <summary>Darkens only what is behind the opener of the latest leaf, so that both of them stay bright.</summary>
    void DimBackground()
    {
        int last = leaves.Count - 1;
        // True if the popup below has just been hidden. The next one then darkens the screen without a fade.
        bool wasPreviousHidden = false;
        var previousDimmingPopup = dimmingPopup;
        dimmingPopup = null;
        for (int i = 0; i <= last; i++)
        {
            if (leaves[i] is not { Stands: EUILayer.Above, Dim: { } dim } popup) continue;
            var panel = popup.Get<Panel>()!;
            bool wasVisible = panel.Alpha > 0;
            panel.Alpha = isSpread && i < last - 1 ? 0 : 1;
            bool isDark = !isSpread || (last == 0 ? popup.Opens != EOpening.OffItsTap
                : i < last && leaves[last].Stands == EUILayer.Above);
            dim.Touch = isDark || isMoving; // a double click must not hit what has just slid under the pointer
            if (isDark) dimmingPopup = popup;
            else if (popup == previousDimmingPopup && dimmingPopup == null)
                UpdateDusk(popup, opens: false); // another popup may follow
            if (!isDark) dim.Alpha = 0;
            else if (dim.Alpha == 0 && wasPreviousHidden) dim.Alpha = 1;
            else if (dim.Alpha == 0) dim.Get<Motion>()!.Play();
            else if (!wasVisible && panel.Alpha > 0) dusk.Node.SetActive(false); // the popup darkens the screen itself
            wasPreviousHidden = wasVisible && panel.Alpha == 0;
        }
    }

    /// <summary>
    /// Must be called when a popup opens or closes. Fades out the dusk of a closed popup slowly, below the next popup.
    /// Otherwise the screen would flash between a popup and the one that follows it.
    /// </summary>
    public void UpdateDusk(UIBase popup, bool opens)
    {
        var panel = popup.Get<Panel>()!;
        if (opens) dusk.Depth = Math.Min(dusk.Depth, panel.Depth);
        if (opens || popup.Dim!.Alpha == 0) return;
        dusk.Depth = panel.Depth;
        dusk.SortingOrder = panel.SortingOrder;
        dusk.Node.SetActive(true);
        FadeDusk();
    }

    void FadeDusk()
    {
        duskFadeStart = Clock.Frame;
        dusk.Node.GetInChildren<Motion>()!.Play();
    }

    /// <summary>Hides the monster popup, which would cover the cards opened from it in a narrow window.</summary>
    void UncoverCards()
    {
        if (leaves.Find(static leaf => leaf is UIPopupRorazInfo) is not { } monsterPopup) return;
        bool coversLaterPopup = leaves.Exists(leaf =>
            leaf.Stands == EUILayer.Above
            && leaf.LastShownFrame > monsterPopup.LastShownFrame
            && leaf.Number < monsterPopup.Number);
        if (coversLaterPopup) UIPopupRorazInfo.HideForPopup();
    }
}
