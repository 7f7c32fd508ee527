using Engine;
using Game.Country;

namespace Game;

/// <summary>Keeps its node on a place of the map. It is not seen while it has none, and small on the label of an owner.</summary>
public sealed class MapMarker : Component
{
    const float OverLabel = 0.55f;

    /// <summary>It stands exactly on its place, even if it covers words there.</summary>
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
        var spot = view.ToScreen(place);
        Node.LocalScale = new(owners.Hides(spot, 0) ? OverLabel : 1);
        Node.LocalPosition = new(Exact ? spot : owners.KeepOffWords(spot), 0);
    }
}
