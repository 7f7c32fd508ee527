namespace Engine;

/// <summary>Says that its page fills the screen: neither the world nor the widgets that lie behind it are drawn or touched.</summary>
public sealed class Cover : Panel
{
    static readonly List<Cover> shown = [];

    /// <summary>Something hides the world.</summary>
    public static bool IsUp => shown.Exists(static cover => !cover.LeavesWorld);

    /// <summary>Only the widgets behind it are hidden.</summary>
    public bool LeavesWorld;

    /// <summary>Its page goes on beside the column.</summary>
    public bool FillsWindow;

    /// <summary>Nothing of what lies behind the latest one is seen, not even in a wide window.</summary>
    public static bool IsWindowFilled => shown is [.., { FillsWindow: true }];

    /// <summary>How far right of the window's middle the latest one stands.</summary>
    public static float Middle => shown is [.., var latest] ? latest.Node.Position.X : 0;

    /// <summary>Whether a page that fills the screen is shown on these layers.</summary>
    public static bool IsUpOn(ulong mask)
    {
        for (int i = 0; i < shown.Count; i++) if ((mask >> shown[i].Node.Layer & 1) != 0) return true;
        return false;
    }

    // takes touches in the whole window, also beside the column
    public Cover()
    {
        Touch = true;
        TouchSize = new(1e5f);
    }

    protected override void OnEnabled() => shown.Add(this);
    protected override void OnDisabled() => shown.Remove(this);
}
