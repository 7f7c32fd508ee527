using Engine;

namespace Game;

/// <summary>
/// The ground of a battle. The backdrop camera draws it; the main camera draws its moving particles, and also the sun
/// or moon (the node "Sky").
/// </summary>
public sealed class Scenery : Component
{
    static readonly string[] defaultMaps = ["Fieldmap_Dark", "Fieldmap_Sun", "Fieldmap_Tree"];

    const string CloudMap = "Fieldmap_Altar";
    const string WaterMap = "Fieldmap_Moon";

    List<Particles> movingParticles = [];

    public string Map { get; private set; } = "";
    /// <summary>True if the backdrop continues beyond its edge, so that a team can come in from there.</summary>
    public bool IsContinuous => Map != CloudMap;
    /// <summary>True if each clearing is an island, and a team hops from one to the next.</summary>
    public bool IsIsland => Map is WaterMap or CloudMap;
    /// <summary>The distance from the centre of one clearing to the centre of the next.</summary>
    public float ClearingDistance => BattleView.Instance.Camera.GroundWidth;

    /// <summary>Scrolls the ground and its particles to the left.</summary>
    internal void Scroll(float distance)
    {
        BattleView.Instance.Camera.BackdropScroll += distance;
        foreach (var particles in movingParticles) particles.Shift(distance);
    }

    /// <summary>Loads the ground of a map, or of a random map if the name is empty.</summary>
    internal void Show(string map)
    {
        Node.DestroyChildren();
        BattleView.Instance.Camera.BackdropScroll = 0;
        BattleView.Instance.Camera.FitGround(ahead: 0);
        Map = map == "" ? defaultMaps[Dice.Roll(0, defaultMaps.Length)] : map;
        var ground = ResourceManager.LoadMap(Map, Node);
        ground?.FindBelow("Sky")?.SetLayer(Layers.Of("Sky"));
        foreach (var particles in movingParticles = Node.GetAllInChildren<Particles>())
        {
            particles.Node.Layer = Layers.Default;
            for (int second = 0; second < particles.Life; second++) particles.Advance(1);
        }
    }
}
