using System.Numerics;

namespace Engine;

/// <summary>An object pool: keeps copies of templates for reuse. Pools are found by name.</summary>
public sealed class Pool
{
    static readonly Dictionary<string, Pool> pools = [];
    readonly Dictionary<Template, Stack<Node>> idle = [];
    readonly Dictionary<Node, Template> spawned = [];

    public Node Group { get; }

    Pool(Node group) => Group = group;

    public static Pool? Find(string name) => pools.TryGetValue(name, out var pool) && pool.Group != null ? pool : null;

    /// <summary>Finds or creates the pool of that name. Its unused copies are kept below the group node.</summary>
    public static Pool Create(string name, Node group)
    {
        if (Find(name) is { } existing) return existing;
        return pools[name] = new Pool(group);
    }

    public bool IsSpawned(Node node) => spawned.ContainsKey(node);

    public void Preload(Template template, int count)
    {
        for (int i = 0; i < count; i++) Store(template, template.Instantiate(Group));
    }

    public Node Spawn(Template template, Vector3 position, Quaternion rotation, Node? parent = null)
    {
        if (parent == null) parent = Group;
        Node? node = null;
        if (idle.TryGetValue(template, out var waiting))
            while (node == null && waiting.TryPop(out var candidate)) node = candidate;
        if (node == null)
        {
            // forget copies that were destroyed instead of returned: they equal null
            foreach (var lost in spawned.Keys.Where(static copy => copy == null).ToArray()) spawned.Remove(lost);
            node = template.Instantiate(parent);
        }
        else node.SetParent(parent);
        node.Position = position;
        node.Rotation = rotation;
        node.SetActive(true);
        spawned[node] = template;
        return node;
    }

    /// <summary>Returns a copy to the pool; false if it does not belong to this pool.</summary>
    public bool Despawn(Node node)
    {
        if (!spawned.Remove(node, out var template)) return false;
        if (node == null) return true;
        Store(template, node);
        return true;
    }

    public void DespawnAll()
    {
        foreach (var node in spawned.Keys.ToArray()) Despawn(node);
    }

    void Store(Template template, Node node)
    {
        node.SetActive(false);
        node.SetParent(Group);
        if (!idle.TryGetValue(template, out var waiting)) idle[template] = waiting = new();
        waiting.Push(node);
    }
}
