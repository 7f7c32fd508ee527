using Engine;

namespace Game;

/// <summary>
/// The ground of a battle. It stands on a layer that only the painter sees; what flies about above it is seen as it
/// moves.
/// </summary>
public sealed class Scenery : Component
{
    static readonly string[] anyMap = ["Fieldmap_Dark", "Fieldmap_Sun", "Fieldmap_Tree"];

    const string AmongClouds = "Fieldmap_Altar";
    const string InTheWater = "Fieldmap_Moon";

    List<Particles> drifting = [];

    public string Map { get; private set; } = "";
    /// <summary>Whether the ground goes on beyond its edge, so that a team can walk to the next clearing.</summary>
    public bool GoesOn => Map != AmongClouds;
    /// <summary>Whether each clearing is an island, from which a team hops to the next.</summary>
    public bool IsIsland => Map is InTheWater or AmongClouds;
    /// <summary>From the middle of a clearing to that of the next.</summary>
    public float Width => BattleView.Instance.Camera.GroundWidth;

    /// <summary>Moves the ground to the left, with what drifts above it.</summary>
    internal void Pass(float way)
    {
        BattleView.Instance.Camera.Passed += way;
        foreach (var particles in drifting) particles.Shift(way);
    }

    /// <summary>Loads the ground of a map; any, when the name is empty.</summary>
    internal void Show(string map)
    {
        Node.DestroyChildren();
        BattleView.Instance.Camera.Passed = 0;
        BattleView.Instance.Camera.FitGround(ahead: 0);
        var ground = ResourceManager.LoadMap(Map = map == "" ? anyMap[Dice.Roll(0, anyMap.Length)] : map, Node);
        ground?.FindBelow("Sky")?.SetLayer(Layers.Of("Sky"));
        foreach (var particles in drifting = Node.GetAllInChildren<Particles>())
        {
            particles.Node.Layer = Layers.Default;
            for (int second = 0; second < particles.Life; second++) particles.Advance(1);
        }
    }
}
