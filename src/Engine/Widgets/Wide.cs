namespace Engine;

/// <summary>
/// Keeps its widget as wide as the window, or as wide as it may be; what stands on it stays in its place or leans on
/// its edges.
/// </summary>
public sealed class Wide : Component
{
    static readonly List<Wide> all = [];

    /// <summary>In interface units: how wide it becomes at the most, and what it leaves free of the window.</summary>
    public float Most = float.MaxValue, Less;

    protected override void OnEnabled()
    {
        all.Add(this);
        Fit();
    }

    protected override void OnDisabled() => all.Remove(this);

    void Fit()
    {
        if (Get<Widget>() is { } widget) widget.Resize(widget.Size with { X = Math.Min(Most, Camera.ScreenWidth - Less) });
    }

    internal static void FitAll()
    {
        foreach (var wide in all.ToArray()) wide.Fit();
    }
}
