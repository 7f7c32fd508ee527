namespace Engine;

/// <summary>
/// A round glow that fades toward its edge: a sun, its rays, the air around a lantern. It lies in the x-y plane of its
/// node and is one unit wide. It has no texture, so it may fill the screen where a particle would cost too much.
/// </summary>
public sealed class GlowDisc : Component
{
    static readonly List<GlowDisc> all = [];
    public static IReadOnlyList<GlowDisc> All => all;

    public Colour Colour = Colour.White;
    /// <summary>Fraction of the radius that is drawn in the full colour.</summary>
    public float Core;
    /// <summary>Number of rays to show instead of the whole disc; 0 shows the disc.</summary>
    public int Rays;

    protected override void OnCreate() => all.Add(this);
    protected override void OnDestroy() => all.Remove(this);
}
