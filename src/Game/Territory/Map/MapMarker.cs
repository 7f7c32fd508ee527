using Engine;
using Game.Country;

namespace Game;

/// <summary>Keeps its node at a position on the map, hidden if it is null and smaller on an owner's label.</summary>
public sealed class MapMarker : Component
{
    const float ScaleOnLabel = 0.55f;

    /// <summary>True to stay exactly at the position, even if that covers an owner's label.</summary>
    public bool Exact;

    MapView view = null!;
    OwnerLayer owners = null!;

    public Geo? Place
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
        Place = null;
    }

    protected override void OnLateUpdate()
    {
        if (Place is not { } place) return;
        var position = view.ToScreen(place);
        Node.LocalScale = new(owners.CoversLabel(position, 0) ? ScaleOnLabel : 1);
        Node.LocalPosition = new(Exact ? position : owners.AvoidText(position), 0);
    }
}
