namespace Engine;

/// <summary>
/// A round light in the world that fades toward its edge: a sun, its rays, the air about a lantern. It stands upright in its
/// node's x and y, one unit across. Having no picture, it may fill the screen where a particle would cost too much.
/// </summary>
public sealed class Shine : Component
{
    static readonly List<Shine> all = [];
    public static IReadOnlyList<Shine> All => all;

    public Colour Colour = Colour.White;
    /// <summary>Share of the radius that has its full colour.</summary>
    public float Core;
    /// <summary>Only so many beams of it show; 0 is all of it.</summary>
    public int Rays;

    protected override void OnCreate() => all.Add(this);
    protected override void OnDestroy() => all.Remove(this);
}
