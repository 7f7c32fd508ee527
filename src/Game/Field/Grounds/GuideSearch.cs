using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>A guide shows the way to a tree or a tower: it looks around, runs off, and leaves an arrow over the player's head.</summary>
public class GuideSearch : Component
{
    const float Pause = 3, GuideScale = 3.4f, Ahead = 13, Run = 1.2f, RunSpeed = 30, Turning = 1.5f, Pulse = 0.35f, Grow = 0.3f;

    Node? glow, guide;

    public Node? Arrow { get; private set; }

    /// <summary>It has been sent and not been ended.</summary>
    public bool IsOn { get; private set; }

    /// <summary>What it points at; nothing ends the search.</summary>
    public Func<GroundThing?> Target = static () => null;

    /// <param name="rorazKey">0 when the guide has already left.</param>
    public void PlayAniUseItemRoraz(int rorazKey, Node player, GameSoundManager.GameSound call, float pause = Pause)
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
        if (rorazKey != 0 && Target() is { } target && (guide = ResourceManager.LoadRoraz(rorazKey, Node, shadow: true)) != null)
        {
            var way = Way(player, target);
            guide.Position = player.Position + way * Ahead;
            guide.Rotation = Turns.Look(way);
            Tween.Scale(guide, new(GuideScale), Grow).From(new(0.01f)).With(Ease.OutBack);
            GameSoundManager.Instance.PlaySFX(call);
            yield return Wait.Seconds(Play(guide, "find"));
            Play(guide, "move");
            Tween.Move(guide, guide.LocalPosition + way * RunSpeed * Run, Run).With(Ease.InQuad);
            Tween.Scale(guide, new(0.01f), Grow).After(Run - Grow);
            yield return Wait.Seconds(Run);
            guide.Destroy();
        }
        Arrow = new("Navi", Node);
        var model = ResourceManager.LoadAttackOfBrakkaResources("guide_arrow", Arrow)!;
        Tween.MoveY(model, 0.5f, Pulse).PingPong();
        while (Target() is { } aim)
        {
            Arrow.Position = player.Position;
            Arrow.Rotation = Quaternion.Slerp(Arrow.Rotation, Turns.Look(Way(player, aim)), Math.Min(1, Clock.Delta * Turning));
            yield return Wait.Frame;
        }
        End();
    }

    /// <summary>Tells how long the clip lasts.</summary>
    static float Play(Node creature, string clip)
    {
        if (creature.Get<Animator>() is not { } animator) return 0;
        animator.SetTrigger(clip);
        return animator.Length(clip);
    }

    static Vector3 Way(Node from, GroundThing to) =>
        (to.Node.Position - from.Position) with { Y = 0 } is var way && way != default ? Vector3.Normalize(way) : Vector3.UnitZ;
}
