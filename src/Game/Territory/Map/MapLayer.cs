using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>
/// Things of one template on the map. They are laid out anew in every frame, and as many are kept as were ever seen at
/// once.
/// </summary>
public abstract class MapLayer<T> : Component where T : Component
{
    /// <summary>The name of the template that is made for each thing.</summary>
    public string Cell = "";

    readonly List<T> things = [];
    int laid;

    protected MapView View { get; private set; } = null!;
    protected TilePainter Painter => field ??= View.Get<TilePainter>()!;
    protected OwnerLayer Owners => field ??= View.Node.GetInChildren<OwnerLayer>(inactive: true)!;

    protected override void OnCreate() => View = Node.GetInParents<MapView>()!;

    /// <summary>Calls <see cref="Put"/> for everything that is to be seen.</summary>
    protected abstract void Lay();

    protected T Put(Vector2 place)
    {
        if (laid == things.Count) things.Add(Templates.Find(Cell)!.Instantiate(Node).Get<T>()!);
        var thing = things[laid++];
        thing.Node.LocalPosition = new(place, 0);
        thing.Node.SetActive(true);
        return thing;
    }

    protected sealed override void OnLateUpdate()
    {
        laid = 0;
        Lay();
        for (int i = laid; i < things.Count; i++) things[i].Node.SetActive(false);
    }
}
