using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// Sends a guide: a creature that finds the way to a tree or tower. It looks around, runs off in that direction, and
/// leaves an arrow above the player, which keeps pointing there.
/// </summary>
public class GuideSearch : Component
{
    /// <summary>Seconds before the guide appears. Meanwhile its target glows.</summary>
    const float DefaultPause = 3;
    const float GuideScale = 3.4f, StartDistance = 13, RunSeconds = 1.2f, RunSpeed = 30, GrowSeconds = 0.3f;
    const float ArrowTurnRate = 1.5f, ArrowBobSeconds = 0.35f;

    Node? glow, guide;

    public Node? Arrow { get; private set; }

    /// <summary>True from the start of a search until its end.</summary>
    public bool IsOn { get; private set; }

    /// <summary>Returns the tree or tower to point at. The search ends when this returns null.</summary>
    public Func<ZoneObject?> Target = static () => null;

    /// <summary>Starts a search, and ends the previous one.</summary>
    /// <param name="rorazKey">Key of the guide; 0 if it has left already, so that only its arrow is shown.</param>
    /// <param name="voice">The sound that the guide makes when it appears.</param>
    public void PlayAniUseItemRoraz(int rorazKey, Node player, GameSoundManager.GameSound voice,
        float pause = DefaultPause)
    {
        End();
        IsOn = true;
        StartRoutine(Searching(rorazKey, player, voice, pause));
    }

    public void End()
    {
        StopAllRoutines();
        foreach (var node in (ReadOnlySpan<Node?>)[glow, guide, Arrow]) if (node != null) node.Destroy();
        Arrow = null;
        IsOn = false;
    }

    protected override void OnDestroy() => End(); // the arrow is a child of the player, who may stay

    IEnumerator<Wait> Searching(int rorazKey, Node player, GameSoundManager.GameSound voice, float pause)
    {
        if (Target() is { } found) glow = found.ShowEffect("ef_shi_tree");
        yield return Wait.Seconds(pause);
        if (rorazKey != 0
            && Target() is { } target
            && (guide = ResourceManager.LoadRoraz(rorazKey, Node, shadow: true)) != null)
        {
            var direction = DirectionTo(player, target);
            guide.Position = player.Position + direction * StartDistance;
            guide.Rotation = Rotations.Facing(direction);
            Tween.Scale(guide, new(GuideScale), GrowSeconds).From(new(0.01f)).With(Ease.OutBack);
            GameSoundManager.Instance.PlaySFX(voice);
            yield return Wait.Seconds(Play(guide, "find"));
            Play(guide, "move");
            Tween.Move(guide, guide.LocalPosition + direction * RunSpeed * RunSeconds, RunSeconds).With(Ease.InQuad);
            Tween.Scale(guide, new(0.01f), GrowSeconds).After(RunSeconds - GrowSeconds);
            yield return Wait.Seconds(RunSeconds);
            guide.Destroy();
        }
        Arrow = new("Navi", player); // hidden together with the player
        var model = ResourceManager.LoadAttackOfBrakkaResources("guide_arrow", Arrow)!;
        Tween.MoveY(model, 0.5f, ArrowBobSeconds).PingPong();
        while (Target() is { } destination)
        {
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
