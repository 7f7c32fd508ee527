namespace Engine;

/// <summary>
/// Keeps its widget as wide as the window, up to a maximum. Its children stay in place or follow the edge from which
/// they were positioned.
/// </summary>
public sealed class Wide : Component
{
    static readonly List<Wide> all = [];

    /// <summary>The maximum width, and by how much it stays narrower than the window, in interface units.</summary>
    public float Most = float.MaxValue, Less;

    protected override void OnEnabled()
    {
        all.Add(this);
        Fit();
    }

    protected override void OnDisabled() => all.Remove(this);

    void Fit()
    {
        if (Get<Widget>() is { } widget)
            widget.Resize(widget.Size with { X = Math.Min(Most, Camera.ScreenWidth - Less) });
    }

    internal static void FitAll()
    {
        foreach (var wide in all.ToArray()) wide.Fit();
    }
}
