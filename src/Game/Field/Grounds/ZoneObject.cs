using System.Numerics;
using Engine;
using Engine.Models;
using Game.Country;
using static Game.GameSoundManager;

namespace Game;

/// <summary>A tree or building in the field. It can rise and sink, and the scenery makes room for it.</summary>
public abstract class ZoneObject : Component
{
    const string Dust = "ef_building001";
    const float DustSeconds = 2.5f, RiseSeconds = 1.5f, StretchSeconds = 0.12f, DustFadeSeconds = 1.3f;

    /// <summary>Sid of its server record; -1 for Diri's tree, 0 for other objects without a record.</summary>
    public long Sid;

    protected Figure figure = null!;
    readonly List<Shape> shapes = [];

    protected abstract GameSound RisenSound { get; }

    public float Height => figure.Size.Y;
    public float Width => Math.Max(figure.Size.X, figure.Size.Z);
    public Vector3 Top => Node.Position + Vector3.UnitY * Height;

    /// <summary>True if taps can hit it.</summary>
    public bool IsPickable { get => shapes[0].Enabled; set => shapes.ForEach(shape => shape.Enabled = value); }

    protected static T Create<T>(Node? parent, Vector3 position, string model, float scale)
        where T : ZoneObject, new()
    {
        var node = new Node(typeof(T).Name, parent) { Position = position with { Y = 0 } };
        var zoneObject = node.Add<T>();
        var body = ResourceManager.LoadAttackOfBrakkaResources(model, new Node("Body", node), shadow: true)!;
        zoneObject.figure = body.Get<Figure>()!;
        body.LocalScale = new(scale);
        float width = zoneObject.Width;
        zoneObject.figure.Shadow = 1.6f; // large enough to be visible on all sides
        zoneObject.AddShapes(width * 0.8f);
        node.Add<Clearing>().Radius = width / 2 + 5;
        body.Parent!.Add<ShrinkingOccluder>().Radius = width / 4;
        return zoneObject;
    }

    protected virtual void AddShapes(float width) => AddBox(width, 0, Height);

    /// <summary>
    /// Adds a box collider, on the node that shrinks when it would hide the player: the collider must not stay larger
    /// than the model.
    /// </summary>
    protected void AddBox(float width, float bottom, float top)
    {
        var box = new BoxShape { Size = new(width, top - bottom, width), Centre = new(0, (bottom + top) / 2, 0) };
        shapes.Add((Shape)figure.Node.Parent!.Add(box));
    }

    /// <summary>Lets it rise out of the ground in a cloud of dust.</summary>
    public Routine? Rise() => StartRoutine(Rising());

    /// <summary>Lets it sink into the ground, then destroys it.</summary>
    public Routine? Sink() => StartRoutine(Sinking());

    protected virtual void OnRisen() { }

    IEnumerator<Wait> Rising()
    {
        var body = figure.Node;
        var scale = figure.Node.LocalScale;
        var shadow = figure.Shadow;
        IsPickable = false;
        figure.Shadow = 0;
        body.LocalPosition = new(0, -Height - 1, 0);
        var dust = ShowEffect(Dust);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_zz5);
        yield return Wait.Seconds(DustSeconds);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_zz5);
        Tween.MoveY(body, 0, RiseSeconds).With(Ease.OutQuad);
        yield return Wait.Seconds(RiseSeconds);
        GameSoundManager.Instance.PlaySFX(RisenSound);
        figure.Shadow = shadow;
        OnRisen();
        Tween.Scale(body, scale * new Vector3(0.94f, 1.12f, 0.94f), StretchSeconds).With(Ease.OutQuad);
        yield return Wait.Seconds(StretchSeconds);
        Tween.Scale(body, scale, 3 * StretchSeconds).With(Ease.OutBack);
        dust.DestroyAfter(1);
        IsPickable = true;
    }

    IEnumerator<Wait> Sinking()
    {
        IsPickable = false;
        yield return Wait.Seconds(1);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_zz5);
        figure.Shadow = 0;
        Tween.MoveY(figure.Node, -Height - 1, RiseSeconds).With(Ease.InQuad);
        var dust = ShowEffect(Dust);
        yield return Wait.Seconds(RiseSeconds);
        foreach (var particles in dust.GetAllInChildren<Particles>()) particles.Stop();
        yield return Wait.Seconds(DustFadeSeconds);
        Node.Destroy();
    }

    /// <summary>Shows an effect at its base, in the scale of its model. The effect cannot outlive it.</summary>
    public Node ShowEffect(string effect)
    {
        var node = ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab(effect), Node) ?? new(effect, Node);
        node.LocalScale *= figure.Node.LocalScale.X / 2;
        return node;
    }
}
