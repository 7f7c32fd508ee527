using System.Numerics;
using Engine;
using Engine.Models;
using Game.Country;
using static Game.GameSoundManager;

namespace Game;

/// <summary>A tree or a building in the field. It rises out of the ground and sinks into it, and the scenery leaves it room.</summary>
public abstract class GroundThing : Component
{
    const string Dust = "ef_building001";
    const float Rumble = 2.5f, Way = 1.5f, Stretch = 0.12f, Thinning = 1.3f;

    /// <summary>The number of its record; 0 for what the server does not know.</summary>
    public long Sid;

    protected Figure figure = null!;
    readonly List<Shape> shapes = [];

    protected abstract GameSound Arrival { get; }

    public float Height => figure.Size.Y;
    public float Across => Math.Max(figure.Size.X, figure.Size.Z);
    public Vector3 Top => Node.Position + Vector3.UnitY * Height;

    /// <summary>Taps find it.</summary>
    public bool IsPickable { get => shapes[0].Enabled; set => shapes.ForEach(shape => shape.Enabled = value); }

    protected static T Create<T>(Node? parent, Vector3 place, string model, float scale) where T : GroundThing, new()
    {
        var node = new Node(typeof(T).Name, parent) { Position = place with { Y = 0 } };
        var thing = node.Add<T>();
        var body = ResourceManager.LoadAttackOfBrakkaResources(model, new Node("Body", node), shadow: true)!;
        thing.figure = body.Get<Figure>()!;
        body.LocalScale = new(scale);
        float across = thing.Across;
        thing.figure.Shadow = 1.6f; // shows on all sides
        thing.AddShapes(across * 0.8f);
        node.Add<Clearing>().Radius = across / 2 + 5;
        body.Parent!.Add<GivesWay>().Radius = across / 4;
        return thing;
    }

    protected virtual void AddShapes(float across) => AddBox(across, 0, Height);

    /// <summary>It shrinks with the body that gives way, or taps would hit what nobody sees.</summary>
    protected void AddBox(float across, float bottom, float top)
    {
        var box = new BoxShape { Size = new(across, top - bottom, across), Centre = new(0, (bottom + top) / 2, 0) };
        shapes.Add((Shape)figure.Node.Parent!.Add(box));
    }

    /// <summary>The ground smokes, then it comes up and stretches.</summary>
    public Routine? Rise() => StartRoutine(Rising());

    /// <summary>It goes down, and is gone.</summary>
    public Routine? Sink() => StartRoutine(Sinking());

    protected virtual void Arrived() { }

    IEnumerator<Wait> Rising()
    {
        var body = figure.Node;
        var scale = figure.Node.LocalScale;
        var shadow = figure.Shadow;
        IsPickable = false;
        figure.Shadow = 0;
        body.LocalPosition = new(0, -Height - 1, 0);
        var dust = Show(Dust);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_zz5);
        yield return Wait.Seconds(Rumble);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_zz5);
        Tween.MoveY(body, 0, Way).With(Ease.OutQuad);
        yield return Wait.Seconds(Way);
        GameSoundManager.Instance.PlaySFX(Arrival);
        figure.Shadow = shadow;
        Arrived();
        Tween.Scale(body, scale * new Vector3(0.94f, 1.12f, 0.94f), Stretch).With(Ease.OutQuad);
        yield return Wait.Seconds(Stretch);
        Tween.Scale(body, scale, 3 * Stretch).With(Ease.OutBack);
        dust.DestroyAfter(1);
        IsPickable = true;
    }

    IEnumerator<Wait> Sinking()
    {
        IsPickable = false;
        yield return Wait.Seconds(1);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_zz5);
        figure.Shadow = 0;
        Tween.MoveY(figure.Node, -Height - 1, Way).With(Ease.InQuad);
        var dust = Show(Dust);
        yield return Wait.Seconds(Way);
        foreach (var clouds in dust.GetAllInChildren<Particles>()) clouds.Stop();
        yield return Wait.Seconds(Thinning);
        Node.Destroy();
    }

    /// <summary>An effect at its foot, in the measure of its model. It ends with the thing at the latest.</summary>
    public Node Show(string effect)
    {
        var node = ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab(effect), Node) ?? new(effect, Node);
        node.LocalScale *= figure.Node.LocalScale.X / 2;
        return node;
    }
}
