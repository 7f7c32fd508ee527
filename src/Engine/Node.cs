/*
 * Holds the scene tree. A node without a parent sits in Stage.Roots and any other in its parent's
 * child list, and SetParent moves it between them. Two facts flow down from parents and are cached
 * per node: whether it is active in the tree, which UpdateActive pushes down at once, and its
 * world matrix, which is marked stale on a change and recomputed when next read. Components are
 * attached to a node, registered with Stage and refreshed when the node's activity in the tree
 * flips.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// An object of the scene: a name, a place in the tree, a transform and components.
/// Coordinates are left-handed: x right, y up, z into the screen. Widgets use them as interface units.
/// </summary>
public sealed class Node : EngineObject
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Vector3 position, scale = Vector3.One;
    Quaternion rotation = Quaternion.Identity;
    Matrix4x4 world = Matrix4x4.Identity;
    /// <summary>
    /// A node whose matrix is up to date has ancestors that are up to date too, because computing
    /// it reads the parent's. So below a stale node everything is stale, and MarkStale relies on
    /// this to stop early.
    /// </summary>
    bool stale = true;

    /// <summary>
    /// A node created under a destroyed parent keeps a null Parent, enters neither list and stays
    /// inactive. The layer is copied once here; a later change of the parent's Layer does not reach
    /// the child unless SetLayer is used.
    /// </summary>
    public Node(string name, Node? parent = null)
    {
        Name = name;
        if (parent is null) { ActiveInTree = true; Stage.Roots.Add(this); }
        else if (parent.IsDestroyed) IsDestroyed = true; // a child of a destroyed node counts as destroyed too
        else
        {
            Parent = parent;
            parent.children.Add(this);
            Layer = parent.Layer;
            ActiveInTree = parent.ActiveInTree;
        }
    }

    public string Name;
    public string Tag = "";
    public int Layer;
    /// <summary>Per axis: -1 or 1 if positioned from an edge of the enclosing widget, 0 if from its centre.</summary>
    internal Vector2 Edge;

    public Node? Parent { get; private set; }
    /// <summary>
    /// A live view, not a copy: a foreach over it throws if children are added or removed
    /// meanwhile.
    /// </summary>
    public IReadOnlyList<Node> Children => children;
    internal List<Node> ChildList => children;
    public IReadOnlyList<Component> Components => components;
    internal List<Component> ComponentList => components;

    /// <summary>The node's own switch; <see cref="ActiveInTree"/> tells whether its parents are active too.</summary>
    public bool Active { get; private set; } = true;
    public bool ActiveInTree { get; internal set; }
    /// <summary>Survives scene changes, with everything below it. Attaching it to a parent ends this.</summary>
    public bool KeptAcrossScenes { get; private set; }

    /// <summary>Moves the node to the top level and lets it survive scene changes.</summary>
    public void KeepAcrossScenes() { SetParent(null); KeptAcrossScenes = true; }

    /// <summary>
    /// Under an inactive parent this changes Active but not ActiveInTree, so no component is
    /// refreshed until the parent becomes active.
    /// </summary>
    public void SetActive(bool active)
    {
        if (Active == active) return;
        Active = active;
        UpdateActive(Parent is null || Parent.ActiveInTree);
    }

    void UpdateActive(bool parentActive)
    {
        bool now = parentActive && Active && !IsDestroyed;
        // An unchanged state ends the walk here, since nothing below can change either.
        if (now == ActiveInTree) return;
        // Stored before any hook runs, so that a hook which switches the node again is compared
        // with the new state.
        ActiveInTree = now;
        if (!now) Routine.StopOn(this);
        // a hook may remove components or children: then start over; those already notified ignore the second call
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            // Components that a template has attached but not yet created are skipped.
            if (component.Created) component.Refresh();
            if (i >= components.Count || !ReferenceEquals(components[i], component)) i = -1;
        }
        // If a hook has flipped the node back, the nested call has already updated the children,
        // so this outdated pass stops.
        for (int i = 0; i < children.Count && ActiveInTree == now; i++)
        {
            var child = children[i];
            child.UpdateActive(now);
            if (i >= children.Count || !ReferenceEquals(children[i], child)) i = -1;
        }
    }

    // ---- components

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        Attach(component);
        component.RunCreate();
        return component;
    }

    /// <summary>Adds a component without calling OnCreate: templates link all fields first.</summary>
    internal void Attach(Component component)
    {
        component.Node = this;
        component.Hooks = HookTable.Of(component.GetType());
        components.Add(component);
        // On a destroyed node the component is born destroyed and Stage never hears of it.
        if (IsDestroyed) component.IsDestroyed = true;
        else Stage.Register(component);
    }

    /// <summary>
    /// T may be an interface. The component added first wins, and destroyed ones still in the list
    /// are passed over.
    /// </summary>
    public T? Get<T>() where T : class
    {
        for (int i = 0; i < components.Count; i++)
            if (components[i] is T found && !components[i].IsDestroyed) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public Component? Get(Type type)
    {
        foreach (var component in components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed) return component;
        return null;
    }

    /// <summary>The first on this node or below it, parents before children.</summary>
    public T? GetInChildren<T>(bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInTree) return null;
        if (Get<T>() is { } own) return own;
        for (int i = 0; i < children.Count; i++)
            if (children[i].GetInChildren<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>
    /// Results are appended to the given list without clearing it, which lets the recursion share
    /// one list.
    /// </summary>
    public List<T> GetAllInChildren<T>(bool inactive = false, List<T>? into = null) where T : class
    {
        into ??= [];
        if (!inactive && !ActiveInTree) return into;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is T found && !components[i].IsDestroyed) into.Add(found);
        for (int i = 0; i < children.Count; i++) children[i].GetAllInChildren(inactive, into);
        return into;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    // ---- tree

    public void SetParent(Node? parent, bool keepWorld = false)
    {
        // Moving a node below itself would close a loop in which every walk up the parents runs
        // forever, so such a call is ignored.
        if (IsDestroyed || ReferenceEquals(Parent, parent)) return;
        if (parent is { IsDestroyed: true }) { Destroy(); return; }
        for (var above = parent; above is not null; above = above.Parent)
            if (ReferenceEquals(above, this)) return;
        // Must be read before Detach, while the old parent still counts.
        var oldWorld = keepWorld ? WorldMatrix : default;
        Detach();
        Parent = parent;
        if (parent is null) Stage.Roots.Add(this); else { parent.children.Add(this); KeptAcrossScenes = false; }
        if (keepWorld) SetWorld(oldWorld); else MarkStale();
        UpdateActive(parent is null || parent.ActiveInTree);
    }

    /// <summary>
    /// Leaves the node in no list; the caller must place it and update its activity and matrix.
    /// </summary>
    internal void Detach()
    {
        if (Parent is null) Stage.Roots.Remove(this); else Parent.children.Remove(this);
        Parent = null;
    }

    public int SiblingIndex
    {
        get => (Parent is null ? Stage.Roots : Parent.children).IndexOf(this);
        set
        {
            var list = Parent is null ? Stage.Roots : Parent.children;
            if (!list.Remove(this)) return;
            // The index counts in the list without this node: for the first of three, 5 is clamped
            // to 2, which makes it the last.
            list.Insert(Math.Clamp(value, 0, list.Count), this);
        }
    }

    /// <summary>A direct child by name, or further down by a path with slashes; inactive ones included.</summary>
    public Node? Child(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            Node? next = null;
            foreach (var child in node.children) if (child.Name == name) { next = child; break; }
            if (next is null) return null;
            node = next;
        }
        return node;
    }

    /// <summary>This node or the first below it with that name, depth first.</summary>
    public Node? FindBelow(string name, bool inactive = true)
    {
        if (!inactive && !ActiveInTree) return null;
        if (Name == name) return this;
        for (int i = 0; i < children.Count; i++)
            if (children[i].FindBelow(name, inactive) is { } found) return found;
        return null;
    }

    /// <summary>Sets the layer of this node and of everything below it.</summary>
    public void SetLayer(int layer)
    {
        Layer = layer;
        for (int i = 0; i < children.Count; i++) children[i].SetLayer(layer);
    }

    public void Destroy() => Stage.Destroy(this);
    public void DestroyNow() => Stage.DestroyNow(this);
    public void DestroyAfter(float seconds) => DelayedCalls.Add(null, seconds, 0, Destroy);

    public void DestroyChildren()
    {
        // Runs backward so that a child leaving the list does not shift those still to come.
        for (int i = children.Count - 1; i >= 0; i--) children[i].Destroy();
    }

    // ---- transform

    public Vector3 LocalPosition { get => position; set { if (position != value) { position = value; MarkStale(); } } }
    public Quaternion LocalRotation
    {
        get => rotation;
        set { if (rotation != value) { rotation = value; MarkStale(); } }
    }
    public Vector3 LocalScale { get => scale; set { if (scale != value) { scale = value; MarkStale(); } } }
    public Vector3 LocalEuler
    {
        get => Rotations.ToEuler(rotation);
        set => LocalRotation = Rotations.FromEuler(value);
    }

    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (!stale) return world;
            stale = false;
            // Scale applies first, then rotation, position and the parent: a child at x 1 under an
            // unrotated parent at x 10 with scale 2 ends up at x 12.
            world = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation);
            world.Translation = position;
            if (Parent is not null) world *= Parent.WorldMatrix;
            return world;
        }
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = Parent is null ? value : Vector3.Transform(value, Inverse(Parent.WorldMatrix));
    }

    public Quaternion Rotation
    {
        // The right-hand factor turns first, so the local rotation applies before the parent's.
        get => Parent is null ? rotation : Parent.Rotation * rotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 Euler { get => Rotations.ToEuler(Rotation); set => Rotation = Rotations.FromEuler(value); }
    public Vector3 WorldScale
    {
        // A plain product per axis; rotations between the levels are not considered.
        get => Parent is null ? scale : scale * Parent.WorldScale;
    }
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, WorldMatrix);
    public Vector3 ToLocal(Vector3 point) => Vector3.Transform(point, Inverse(WorldMatrix));

    /// <summary>Turns +z toward a point.</summary>
    public void LookAt(Vector3 point)
    {
        var direction = point - Position;
        // Closer than 0.00001 units there is no usable direction, so the rotation stays.
        if (direction.LengthSquared() < 1e-10f) return;
        Rotation = Rotations.Facing(direction);
    }

    void SetWorld(Matrix4x4 matrix)
    {
        if (Parent is not null) matrix *= Inverse(Parent.WorldMatrix);
        // Writes the fields directly and marks them stale once. If the matrix cannot be split,
        // only its position is taken, and scale and rotation stay as they were.
        if (Matrix4x4.Decompose(matrix, out var s, out var r, out var t)) { scale = s; rotation = r; position = t; }
        else position = matrix.Translation;
        MarkStale();
    }

    /// <summary>
    /// A matrix flattened by a zero scale has no inverse; identity then leaves the value
    /// unconverted.
    /// </summary>
    static Matrix4x4 Inverse(in Matrix4x4 m) => Matrix4x4.Invert(m, out var inverse) ? inverse : Matrix4x4.Identity;

    void MarkStale()
    {
        if (stale) return; // then everything below it is stale too
        stale = true;
        for (int i = 0; i < children.Count; i++) children[i].MarkStale();
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";
}
