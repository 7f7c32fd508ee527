using EventSystem;

namespace Game;

// What the camera shows. The close-up is part of the battle logic too: it stops the clips of all other units, and all
// shots.
public sealed partial class BattleManager
{
    const float WholeFieldTime = 2;

    static readonly EventSystem.Msg.Base fadeOut = new EventSystem.Msg.FadeOut();
    static readonly EventSystem.Msg.Base animPlay = new EventSystem.Msg.AnimPlay();

    double wholeFieldUntil;

    /// <summary>The unit in close-up, or null.</summary>
    public Roraz? CloseUpUnit { get; private set; }

    /// <summary>True while the camera should show the whole field: as teams enter, or as a helper appears.</summary>
    public bool ShowsWholeField => Engine.Clock.Time < wholeFieldUntil || SkillUse.Caster is { IsFriend: true };

    internal void ResetCameraControl() => wholeFieldUntil = Engine.Clock.Time + WholeFieldTime;

    /// <summary>Starts the close-up on a unit, or ends it if null.</summary>
    public void FocusOnSkillTarget(Roraz? target)
    {
        if (ReferenceEquals(CloseUpUnit, target)) return;
        CloseUpUnit = target;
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
