namespace Engine;

/// <summary>
/// Marks a page that fills the screen: the world and the widgets behind it are not drawn and receive no input.
/// </summary>
public sealed class Cover : Panel
{
    static readonly List<Cover> shown = [];

    /// <summary>True while a cover hides the world.</summary>
    public static bool IsUp => shown.Exists(static cover => !cover.LeavesWorld);

    /// <summary>Hides only the widgets behind it, not the world.</summary>
    public bool LeavesWorld;

    /// <summary>In a wide window, its page also fills the space beside the column.</summary>
    public bool FillsWindow;

    /// <summary>True if the latest cover hides everything behind it, even in a wide window.</summary>
    public static bool IsWindowFilled => shown is [.., { FillsWindow: true }];

    /// <summary>How far the latest cover is to the right of the window's centre.</summary>
    public static float Middle => shown is [.., var latest] ? latest.Node.Position.X : 0;

    /// <summary>True if a page that fills the screen is shown on these layers.</summary>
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
