using System.Numerics;
using Engine;

namespace Game;

// What a scene by the way may ask for.
public sealed partial class Way
{
    /// <summary>The x behind which nobody of the team stands while it fights.</summary>
    const float BehindAll = -11;

    /// <summary>Effects that lie on the ground, each at its node.</summary>
    readonly List<(BattleEffect Effect, Node Place)> lying = [];

    /// <summary>Who is met at its end, once that is known.</summary>
    public List<UnitPicture> Foes { get; set; } = [];

    public Walker First => team[0];
    public Walker Last => team[^1];
    public Walker Smallest => team.MinBy(static walker => walker.Picture.Height)!;
    public Walker Tallest => team.MaxBy(static walker => walker.Picture.Height)!;

    public Wait Hop(UnitPicture who, float height = 1, float seconds = 0.36f) =>
        this.Over(seconds, share => who.Offset.Y = height * Gesture.Hop(share));

    /// <summary>Leads one away from its place, or back to it; with a height in a leap.</summary>
    public Wait Go(Walker who, Vector3 away, float seconds, float height = 0)
    {
        var from = who.Away;
        return this.Over(seconds, share =>
        {
            who.Away = Vector3.Lerp(from, away, Ease.InOutSine.At(share));
            if (height > 0) who.Picture.Offset.Y = height * Gesture.Hop(share);
        });
    }

    public static void Call(UnitPicture who) => BattleSounds.Play(who.Unit.TableInfo._roraz_sound);

    /// <summary>A place beyond the edge of the picture, which comes with the ground.</summary>
    /// <param name="model">What stands there, if anything does.</param>
    public Node Place(float lane, string model = "", float size = 1)
    {
        var node = new Node(model, Roadside) { Position = new(View.Camera.Edge + size, 0, lane), LocalScale = new(size) };
        if (model != "") ResourceManager.LoadRoraz(model, node, shadow: true);
        return node;
    }

    /// <summary>Waits until a place has come so near to one who walks.</summary>
    public static Wait Meet(Node place, Walker who, float apart) =>
        Wait.Until(() => place == null || place.Position.X - who.Picture.Feet.X < apart);

    public static BattleEffect? Show(string name, Vector3 at, float size = 1) => View.Effects.Play("Way#" + name, at, size);

    /// <summary>Shows an effect that passes with its place, for as long as that is there.</summary>
    public void Lay(string name, Node place)
    {
        if (Show(name, place.Position) is { } effect) lying.Add((effect, place));
    }

    /// <summary>Whether what comes into the picture now will be behind the team when that arrives.</summary>
    public bool IsLongEnough => View.Camera.Edge - (1 - Gone(share)) * length < BehindAll;

    void Carry()
    {
        foreach (var (effect, place) in lying)
            if (place == null) effect.Stop(); else effect.Place = place.Position;
        lying.RemoveAll(static one => one.Place == null);
    }

    void DropPassed()
    {
        for (int i = Roadside.Children.Count - 1; i >= 0; i--)
            if (Roadside.Children[i] is var thing && thing.Position.X + thing.LocalScale.X < View.Camera.LeftEdge) thing.Destroy();
    }
}
