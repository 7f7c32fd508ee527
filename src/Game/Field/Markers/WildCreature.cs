using System.Numerics;
using Engine;
using Engine.Models;
using QZO.TBL;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>
/// How a creature lives around its marker: it potters about, looks up when the player comes near, greets them once they are
/// in reach, and gets out from under their feet.
/// </summary>
public sealed class WildCreature : Component
{
    /// <summary>In metres, and metres a second.</summary>
    const float Yard = 2, NoticeRange = 48, Shyness = 4.5f, Stroll = 2.2f, Dash = 16;
    const float VICTORY_PLAY_TIME = 10;

    RorazAnimator animator = null!;
    string voice = "";
    bool hasGreeted, isFleeing;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static Vector3 Player => Field.transformAvatar != null ? Field.transformAvatar.Position : default;

    Vector3 Home => Node.Parent!.Position;
    bool InReach => Vector3.Distance(Player, Home) <= Field.TOUCH_IN_METER;
    bool HasNoticed => Vector3.Distance(Player, Home) <= NoticeRange;

    public static WildCreature Of(table_roraz.Data.Values row, Node home)
    {
        var model = ResourceManager.LoadRoraz(row._key, home, shadow: true)!;
        model.Get<Figure>()!.FitInto(1.9f, 1.7f, onTheRight: false);
        var creature = new WildCreature { animator = model.Add<RorazAnimator>(), voice = row._gps_sound };
        return (WildCreature)model.Add(creature);
    }

    protected override void OnEnabled()
    {
        if (!isFleeing) StartRoutine(Live());
    }

    IEnumerator<Wait> Live()
    {
        for (double bored = Clock.Time + Dice.Roll(1, VICTORY_PLAY_TIME); ;)
        {
            animator.KeepPlaying(idle);
            yield return Wait.Frame;
            hasGreeted &= InReach;
            if (HasNoticed) Node.TurnTowards(Player - Node.Position);
            if (InReach && !hasGreeted) yield return StartRoutine(FindCharacter());
            else if (Vector3.Distance(Player, Node.Position) < Shyness) yield return StartRoutine(Go(Aside(Shyness + 2), Dash));
            else if (Clock.Time > bored)
            {
                var spot = Home + new Vector3(Dice.Roll(-Yard, Yard), 0, Dice.Roll(-Yard, Yard));
                yield return StartRoutine(HasNoticed || Dice.Roll(0, 3) == 0 ? Play(win) : Go(spot, Stroll));
                bored = Clock.Time + (HasNoticed ? VICTORY_PLAY_TIME : Dice.Roll(2f, 5));
            }
        }
    }

    /// <summary>A place near home at that distance from the player.</summary>
    Vector3 Aside(float distance) => Player + distance * Vector3.Normalize(Home - Player + Node.Right * 0.5f);

    IEnumerator<Wait> FindCharacter()
    {
        hasGreeted = true;
        if (voice is not ("" or "0")) GameSoundManager.Instance.PlaySFX(voice, isAlone: true);
        var mark = ResourceManager.LoadAttackOfBrakkaResources("pr_exmark", Node)!;
        mark.LocalPosition = new(0, Get<Figure>()!.Model?.Bounds.Size.Y + 0.15f ?? 1, 0);
        Tween.Scale(mark, new(0.7f), 0.3f).From(new(0.01f)).With(Ease.OutBack);
        mark.DestroyAfter(1.2f);
        return Play(win);
    }

    IEnumerator<Wait> Play(RorazAnimationType clip)
    {
        animator.PlayAnimation(clip);
        for (double end = Clock.Time + animator.GetAnimLength(clip) - 0.1f; Clock.Time < end;)
        {
            if (HasNoticed) Node.TurnTowards(Player - Node.Position);
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> Go(Vector3 goal, float speed)
    {
        animator.PlayAnimation(move, speed > Stroll ? 1.6f : 0.8f);
        for (var way = goal - Node.Position; way.Length() > speed * Clock.Delta; way = goal - Node.Position)
        {
            Node.TurnTowards(way);
            Node.Position += Vector3.Normalize(way) * speed * Clock.Delta;
            yield return Wait.Frame;
        }
    }

    public void RunAway(Action then)
    {
        isFleeing = true;
        StopAllRoutines();
        StartRoutine(Escape(then));
    }

    /// <summary>Not before the player can see it.</summary>
    IEnumerator<Wait> Escape(Action then)
    {
        yield return Wait.Until(static () => Field.TakesTaps);
        yield return StartRoutine(Go(Aside(Vector3.Distance(Player, Home) + 25), Dash));
        then();
    }

    protected override void OnDisabled()
    {
        if (isFleeing && this != null) Node.GetInParents<UIGPSItem>()?.Vanish(0.3f);
    }
}
