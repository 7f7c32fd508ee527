using Engine;

namespace Game;

/// <summary>The ground of a battle. It stands on a layer that only the painter sees; what flies about above it is seen as it moves.</summary>
public sealed class Scenery : Component
{
    static readonly string[] anyMap = ["Fieldmap_Dark", "Fieldmap_Sun", "Fieldmap_Tree"];

    /// <summary>Without a name, any.</summary>
    internal void Show(string map)
    {
        Node.DestroyChildren();
        ResourceManager.LoadMap(map == "" ? anyMap[Dice.Roll(0, anyMap.Length)] : map, Node);
        foreach (var particles in Node.GetAllInChildren<Particles>())
        {
            particles.Node.Layer = Layers.Default;
            for (int second = 0; second < particles.Life; second++) particles.Advance(1);
        }
    }
}
