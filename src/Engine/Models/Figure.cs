using System.Numerics;

namespace Engine.Models;

/// <summary>One mesh of the world, drawn at its node.</summary>
public sealed class MeshShape : Component
{
    static readonly List<MeshShape> all = [];
    public static IReadOnlyList<MeshShape> All => all;

    public Mesh? Mesh;
    public Colour Tint = Colour.White;
    /// <summary>Mixed over the lit surface by its alpha, to make the model flash when it is hit.</summary>
    public Colour Flash = new(255, 255, 255, 0);
    public bool Outline;
    public Figure? Figure { get; internal set; }

    protected override void OnCreate() => all.Add(this);
    protected override void OnDestroy() => all.Remove(this);
}

/// <summary>Shows a model by name. Each part gets a child node, which can be animated and carry other nodes.</summary>
public sealed class Figure : Component
{
    static readonly List<Figure> all = [];
    public static IReadOnlyList<Figure> All => all;
    /// <summary>Finds a model by name. Returns a placeholder or null if there is none.</summary>
    public static Func<string, Model?> Find = static _ => null;

    string name = "";
    Node[] parts = [];
    MeshShape[] shapes = [];

    public Model? Model { get; private set; }
    public IReadOnlyList<Node> Parts => parts;
    /// <summary>Size of the round shadow on the ground, relative to the model; 0 for no shadow.</summary>
    public float Shadow = 1;
    /// <summary>The part whose shadow is drawn on the ground; the figure's own node if null.</summary>
    public Node? ShadowCaster;
    /// <summary>Fraction of its colour that light does not affect. Default: 0.55 with a shadow, 0 without.</summary>
    public float Glow { get => field < 0 ? Shadow > 0 ? 0.55f : 0 : field; set; } = -1;

    public string ModelName
    {
        get => name;
        set
        {
            if (name == value) return;
            name = value;
            Build();
        }
    }

    void Build()
    {
        foreach (var part in parts) if (ReferenceEquals(part.Parent, Node)) part.Destroy();
        Model = Find(name);
        if (Model is null)
        {
            parts = [];
            shapes = [];
            return;
        }
        parts = new Node[Model.Parts.Length];
        var made = new List<MeshShape>();
        for (int i = 0; i < parts.Length; i++)
        {
            var part = Model.Parts[i];
            parts[i] = new Node(part.Name, part.Parent < 0 ? Node : parts[part.Parent]) { LocalPosition = part.Rest };
            if (part.Mesh is null) continue;
            var shape = parts[i].Add<MeshShape>();
            shape.Figure = this;
            shape.Mesh = part.Mesh;
            // eyes are flat: their outline would show from behind, as black tufts on the head
            shape.Outline = !part.Mesh.Matte && part.Name is not ("eye_r" or "eye_l");
            made.Add(shape);
        }
        shapes = [.. made];
    }

    protected override void OnCreate() => all.Add(this);
    protected override void OnDestroy() => all.Remove(this);

    public void SetTint(Colour tint) { foreach (var shape in shapes) shape.Tint = tint; }
    public void SetFlash(Colour flash) { foreach (var shape in shapes) shape.Flash = flash; }

    /// <summary>
    /// Shrinks it if it would be wider or taller than this. On the right it is mirrored, so that its tail points
    /// outward.
    /// </summary>
    public void FitInto(float width, float height, bool onTheRight)
    {
        if (Model is null) return;
        float scale = Math.Min(1, Math.Min(width / Model.Bounds.Size.X, height / Model.Bounds.Size.Y));
        Node.LocalScale = new(onTheRight ? -scale : scale, scale, scale);
    }

    /// <summary>Size of the model's bounding box in its rest pose, in world units.</summary>
    public Vector3 Size => Model is null ? Vector3.One : Model.Bounds.Size * Vector3.Abs(Node.WorldScale);

    /// <summary>Height of the model's highest point above its node, in world units.</summary>
    public float Top => Model is null ? 1 : Model.Bounds.High.Y * Math.Abs(Node.WorldScale.Y);
}
