using Engine;
using Game.Country;

namespace Game;

/// <summary>Keeps its node on a place of the map. It is not seen while it has none.</summary>
public sealed class MapMarker : Component
{
    MapView view = null!;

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
        Place = null;
    }

    protected override void OnLateUpdate() { if (Place is { } place) Node.LocalPosition = new(view.ToScreen(place), 0); }
}
