using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>A guide to a tree or tower. It looks around, runs off, and leaves an arrow above the player.</summary>
public class GuideSearch : Component
{
    const float DefaultPause = 3, GuideScale = 3.4f, StartDistance = 13, RunSeconds = 1.2f, RunSpeed = 30,
        ArrowTurnRate = 1.5f, PulseSeconds = 0.35f, GrowSeconds = 0.3f;

    Node? glow, guide;

    public Node? Arrow { get; private set; }

    /// <summary>True from the start of a search until its end.</summary>
    public bool IsOn { get; private set; }

    /// <summary>Returns the tree or tower to point at. The search ends when this returns null.</summary>
    public Func<ZoneObject?> Target = static () => null;

    /// <param name="rorazKey">Key of the guide; 0 if it has left already, so that only its arrow is shown.</param>
    public void PlayAniUseItemRoraz(int rorazKey, Node player, GameSoundManager.GameSound call,
        float pause = DefaultPause)
    {
        End();
        IsOn = true;
        StartRoutine(Searching(rorazKey, player, call, pause));
    }

    public void End()
    {
        StopAllRoutines();
        foreach (var node in (ReadOnlySpan<Node?>)[glow, guide, Arrow]) if (node != null) node.Destroy();
        Arrow = null;
        IsOn = false;
    }

    IEnumerator<Wait> Searching(int rorazKey, Node player, GameSoundManager.GameSound call, float pause)
    {
        if (Target() is { } found) glow = found.Show("ef_shi_tree");
        yield return Wait.Seconds(pause);
        if (rorazKey != 0
            && Target() is { } target
            && (guide = ResourceManager.LoadRoraz(rorazKey, Node, shadow: true)) != null)
        {
            var direction = DirectionTo(player, target);
            guide.Position = player.Position + direction * StartDistance;
            guide.Rotation = Rotations.Facing(direction);
            Tween.Scale(guide, new(GuideScale), GrowSeconds).From(new(0.01f)).With(Ease.OutBack);
            GameSoundManager.Instance.PlaySFX(call);
            yield return Wait.Seconds(Play(guide, "find"));
            Play(guide, "move");
            Tween.Move(guide, guide.LocalPosition + direction * RunSpeed * RunSeconds, RunSeconds).With(Ease.InQuad);
            Tween.Scale(guide, new(0.01f), GrowSeconds).After(RunSeconds - GrowSeconds);
            yield return Wait.Seconds(RunSeconds);
            guide.Destroy();
        }
        Arrow = new("Navi", Node);
        var model = ResourceManager.LoadAttackOfBrakkaResources("guide_arrow", Arrow)!;
        Tween.MoveY(model, 0.5f, PulseSeconds).PingPong();
        while (Target() is { } destination)
        {
            Arrow.Position = player.Position;
            Arrow.Rotation = Quaternion.Slerp(Arrow.Rotation, Rotations.Facing(DirectionTo(player, destination)),
                Math.Min(1, Clock.Delta * ArrowTurnRate));
            yield return Wait.Frame;
        }
        End();
    }

    /// <summary>Plays a clip and returns its length in seconds.</summary>
    static float Play(Node creature, string clip)
    {
        if (creature.Get<Animator>() is not { } animator) return 0;
        animator.SetTrigger(clip);
        return animator.Length(clip);
    }

    static Vector3 DirectionTo(Node from, ZoneObject to) =>
        (to.Node.Position - from.Position) with { Y = 0 } is var offset && offset != default
            ? Vector3.Normalize(offset)
            : Vector3.UnitZ;
}
