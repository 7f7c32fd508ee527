using System.Numerics;
using Engine;

namespace Game;

// What the scenes of Wayside are made of.
public sealed partial class Way
{
    /// <summary>The x beyond which no member of the team stands during a fight.</summary>
    const float RearmostX = -11;

    /// <summary>Effects on the ground, each with the node that it follows.</summary>
    readonly List<(BattleEffect Effect, Node Node)> groundEffects = [];

    /// <summary>The opponents at the end of the walk; empty until they are known.</summary>
    public List<UnitView> Opponents { get; set; } = [];

    public Walker First => team[0];
    public Walker Last => team[^1];
    public Walker Smallest => team.MinBy(static walker => walker.UnitView.Height)!;
    public Walker Tallest => team.MaxBy(static walker => walker.UnitView.Height)!;

    public Wait Hop(UnitView unitView, float height = 1, float seconds = 0.36f) =>
        this.Animate(seconds, progress => unitView.Offset.Y = height * Gesture.Hop(progress));

    /// <summary>Moves a member of the team to an offset from its position, in a leap if there is a height.</summary>
    public Wait MoveToOffset(Walker walker, Vector3 offset, float seconds, float height = 0)
    {
        var from = walker.Offset;
        return this.Animate(seconds, progress =>
        {
            walker.Offset = Vector3.Lerp(from, offset, Ease.InOutSine.At(progress));
            if (height > 0) walker.UnitView.Offset.Y = height * Gesture.Hop(progress);
        });
    }

    public static void PlayVoice(UnitView unitView) => BattleSounds.Play(unitView.Unit.TableInfo._roraz_sound);

    /// <summary>Creates a node beyond the right edge of the view, which scrolls in with the ground.</summary>
    /// <param name="model">The model shown there; empty for none.</param>
    public Node PlaceAhead(float lane, string model = "", float size = 1)
    {
        var node = new Node(model, Roadside)
        {
            Position = new(View.Camera.Edge + size, 0, lane),
            LocalScale = new(size),
        };
        if (model != "") ResourceManager.LoadRoraz(model, node, shadow: true);
        return node;
    }

    /// <summary>Waits until a node has scrolled to within a distance of a walking unit.</summary>
    public static Wait WaitUntilNear(Node node, Walker walker, float distance) =>
        Wait.Until(() => node == null || node.Position.X - walker.UnitView.Feet.X < distance);

    public static BattleEffect? Show(string name, Vector3 position, float size = 1) =>
        View.Effects.Play("Way#" + name, position, size);

    /// <summary>Shows an effect that scrolls with a node, until the node is destroyed.</summary>
    public void ShowOnGround(string name, Node node)
    {
        if (Show(name, node.Position) is { } effect) groundEffects.Add((effect, node));
    }

    /// <summary>True if something that enters the view now will be behind the team at the end of the walk.</summary>
    public bool IsLongEnough => View.Camera.Edge - RemainingDistance < RearmostX;

    void MoveGroundEffects()
    {
        foreach (var (effect, node) in groundEffects)
            if (node == null) effect.Stop(); else effect.Position = node.Position;
        groundEffects.RemoveAll(static one => one.Node == null);
    }

    void RemovePassed()
    {
        for (int i = Roadside.Children.Count - 1; i >= 0; i--)
        {
            var child = Roadside.Children[i];
            if (child.Position.X + child.LocalScale.X < View.Camera.LeftEdge) child.Destroy();
        }
    }
}
