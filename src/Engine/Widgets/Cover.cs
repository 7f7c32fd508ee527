namespace Engine;

/// <summary>Says that its page fills the screen: neither the world nor the widgets that lie behind it are drawn or touched.</summary>
public sealed class Cover : Panel
{
    static int shown;

    public static bool IsUp => shown > 0;

    // also beside its column
    public Cover() => (Touch, TouchSize) = (true, new(1e5f));

    protected override void OnEnabled() => shown++;
    protected override void OnDisabled() => shown--;
}
