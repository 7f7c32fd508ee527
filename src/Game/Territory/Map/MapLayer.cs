using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>Items of one template on the map, placed again every frame. Unused ones are hidden and reused.</summary>
public abstract class MapLayer<T> : Component where T : Component
{
    /// <summary>The name of the template for the items.</summary>
    public string Cell = "";

    readonly List<T> items = [];
    int usedCount;

    protected MapView View { get; private set; } = null!;
    protected TilePainter Painter => field ??= View.Get<TilePainter>()!;
    protected OwnerLayer Owners => field ??= View.Node.GetInChildren<OwnerLayer>(inactive: true)!;

    protected override void OnCreate() => View = Node.GetInParents<MapView>()!;

    /// <summary>Calls <see cref="PlaceItem"/> for everything that is visible.</summary>
    protected abstract void PlaceItems();

    protected T PlaceItem(Vector2 position)
    {
        if (usedCount == items.Count) items.Add(Templates.Find(Cell)!.Instantiate(Node).Get<T>()!);
        var item = items[usedCount++];
        item.Node.LocalPosition = new(position, 0);
        item.Node.SetActive(true);
        return item;
    }

    protected sealed override void OnLateUpdate()
    {
        usedCount = 0;
        PlaceItems();
        for (int i = usedCount; i < items.Count; i++) items[i].Node.SetActive(false);
    }
}
