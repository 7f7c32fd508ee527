using Engine;
using Game.Country;

namespace Game;

/// <summary>Keeps its node at a position on the map. On an owner's label, the node is smaller.</summary>
public sealed class MapMarker : Component
{
    const float ScaleOnLabel = 0.55f;

    /// <summary>True to stay exactly at the position, even if that covers an owner's label.</summary>
    public bool Exact;

    MapView view = null!;
    OwnerLayer owners = null!;

    /// <summary>The position on the map; null to hide the node.</summary>
    public Geo? Position
    {
        get;
        set
        {
            field = value;
            Node.SetActive(value is not null);
        }
    }

    protected override void OnCreate()
    {
        view = Node.GetInParents<MapView>()!;
        owners = view.Node.GetInChildren<OwnerLayer>(inactive: true)!;
        Position = null;
    }

    protected override void OnLateUpdate()
    {
        if (Position is not { } mapPosition) return;
        var position = view.ToScreen(mapPosition);
        Node.LocalScale = new(owners.CoversLabel(position, 0) ? ScaleOnLabel : 1);
        Node.LocalPosition = new(Exact ? position : owners.AvoidText(position), 0);
    }
}
