namespace Engine;

/// <summary>Says that its page fills the screen: neither the world nor the widgets that lie behind it are drawn or touched.</summary>
public sealed class Cover : Panel
{
    static int shown;

    public static bool IsUp => shown > 0;

    public Cover() => Touch = true;

    protected override void OnEnabled() => shown++;
    protected override void OnDisabled() => shown--;
}
