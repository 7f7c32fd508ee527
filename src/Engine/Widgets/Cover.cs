namespace Engine;

/// <summary>Says that its page fills the screen: neither the world nor the widgets that lie behind it are drawn or touched.</summary>
public sealed class Cover : Panel
{
    static readonly List<Cover> shown = [];

    public static bool IsUp => shown.Count > 0;

    /// <summary>Whether one stands on these layers.</summary>
    public static bool IsUpOn(ulong mask)
    {
        for (int i = 0; i < shown.Count; i++) if ((mask >> shown[i].Node.Layer & 1) != 0) return true;
        return false;
    }

    // also beside its column
    public Cover()
    {
        Touch = true;
        TouchSize = new(1e5f);
    }

    protected override void OnEnabled() => shown.Add(this);
    protected override void OnDisabled() => shown.Remove(this);
}
