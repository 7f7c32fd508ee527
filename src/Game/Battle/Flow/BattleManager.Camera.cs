using EventSystem;

namespace Game;

// What the camera is to show. The close-up is a rule too: it holds all other units and every shot.
public sealed partial class BattleManager
{
    const float WholeFieldTime = 2;

    static readonly EventSystem.Msg.Base fadeOut = new EventSystem.Msg.FadeOut();
    static readonly EventSystem.Msg.Base animPlay = new EventSystem.Msg.AnimPlay();

    double wholeFieldUntil;

    /// <summary>The unit of the close-up.</summary>
    public Roraz? SkillTarget { get; private set; }

    /// <summary>From edge to edge: while the teams enter, or a friend's helper comes.</summary>
    public bool ShowsWholeField => Engine.Clock.Time < wholeFieldUntil || SkillUse.Caster is { IsFriend: true };

    internal void ResetCameraControl() => wholeFieldUntil = Engine.Clock.Time + WholeFieldTime;

    /// <summary>Begins the close-up on a unit, or ends it.</summary>
    public void FocusOnSkillTarget(Roraz? target)
    {
        if (ReferenceEquals(SkillTarget, target)) return;
        SkillTarget = target;
        if (target is null)
        {
            Handler.Broadcast(fadeOut);
            Handler.Broadcast(animPlay);
            return;
        }
        Handler.Broadcast(new EventSystem.Msg.FadeIn(target.Node));
        Handler.BroadcastIgnore(target.OnEvent, new EventSystem.Msg.AnimStop());
    }
}
