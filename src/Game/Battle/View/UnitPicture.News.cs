using Engine;
using static Game.BattleEventKind;

namespace Game;

// What has happened to the unit, and when the picture lets that be seen.
public sealed partial class UnitPicture
{
    const float LyingTime = 1.5f, BeamTime = 0.25f, ArrivalsApart = 0.24f, BelowTheField = -50;

    /// <summary>Each with the skill that it belongs to, if that had yet to break out.</summary>
    readonly Queue<(BattleEvent Event, int Health, SkillCast? Cast)> news = [];
    float untilLanding, lyingLeft, untilArrival;
    /// <summary>From 0 to 1 as it is beamed in.</summary>
    float presence;

    /// <summary>The unit's health as far as the picture has shown it.</summary>
    public int Health { get; private set; }
    public float HealthShare => Math.Clamp(Health / Math.Max(1, Unit.fCurrMaxHealth), 0, 1);
    public bool IsSeen => Node.Active;
    /// <summary>It has been seen to fall.</summary>
    public bool HasFallen { get; private set; }
    /// <summary>On the field and on its feet: who has a bar, and whom the camera keeps in view.</summary>
    public bool IsStanding => IsSeen && !HasFallen && !Unit.IsFriend;
    /// <summary>It waits for a blow, and until then shows nothing of what happens to its unit.</summary>
    public bool KeepsBack => untilLanding > 0 || news.TryPeek(out var next) && next.Cast is { HasBrokenOut: false };

    /// <summary>
    /// What it has yet to show, and all that happens to its unit meanwhile, is shown after so many seconds. What
    /// belongs to a skill that still winds up waits for that instead.
    /// </summary>
    public void LandIn(float seconds) => untilLanding = seconds;

    /// <summary>Keeps news of what is done to its unit until it can be shown; false for all other news.</summary>
    internal bool Takes(in BattleEvent e)
    {
        if (e.Kind is Arrives or Leaves or Gone) return true; // it tells these itself, when it does come or go
        if (e.Kind is not (SkillHits or Blow or Dodge or BattleEventKind.Heal or Resisted or BuffOn or BuffOff or Cries
            or Fall or Revive))
        {
            return false;
        }
        bool isAhead = view.Cast is { HasBrokenOut: false } cast && cast.Targets.Contains(this);
        news.Enqueue((e, Unit.Hp, isAhead ? view.Cast : null));
        return true;
    }

    internal void TellNews(float seconds)
    {
        untilLanding = Unit == null ? 0 : Math.Max(0, untilLanding - seconds);
        while ((!KeepsBack || Unit == null) && news.TryDequeue(out var item))
        {
            Health = item.Health;
            if (item.Event.Kind == Fall) FallDown();
            if (item.Event.Kind == Revive) GetUp();
            view.Show(item.Event, this);
        }
        if (!KeepsBack) Health = Unit!.Hp;
    }

    void FallDown()
    {
        HasFallen = true;
        lyingLeft = LyingTime;
        Act(RorazAnimationType.dam2, seconds: float.PositiveInfinity);
    }

    void GetUp()
    {
        HasFallen = false;
        StopActing();
    }

    /// <summary>The player's units are beamed in one after another once the battle is open; opponents simply walk in.</summary>
    void Appear(float seconds)
    {
        if (HasFallen) Lie(seconds);
        else if (Unit.IsFriend) Show(Spot is not null);
        else if (Seen is { } seen) Show(seen);
        else if (!IsOnField) Leave(seconds);
        else if (!Unit.IsMyTeam) Show(true);
        else if (BattleManager.Instance.CurrentStateID == eFSM_Battle_State.ReadyToGame) untilArrival = Unit.orderByClass * ArrivalsApart;
        else if ((untilArrival -= seconds) <= 0) Arrive(seconds);
        if (Unit == null && !IsSeen) Node.Destroy();
    }

    /// <summary>The rules have its unit on the field, or its leaving has yet to be shown.</summary>
    internal bool IsOnField => Unit != null && (KeepsBack && IsSeen
        || Unit.IsActiveAndEnabled && Unit.Position.Y > BelowTheField && (Unit.IsCompleteTeleport || !Unit.IsMyTeam));

    void Lie(float seconds)
    {
        if (!IsSeen || (lyingLeft -= seconds) > 0 && Unit != null) return;
        view.Show(new(Gone, Unit), this);
        Show(false);
    }

    void Arrive(float seconds)
    {
        if (!IsSeen)
        {
            Show(true);
            presence = 0;
            view.Show(new(Arrives, Unit), this);
        }
        presence = Math.Min(1, presence + seconds / BeamTime);
    }

    void Leave(float seconds)
    {
        if (!IsSeen || seconds == 0) return;
        if (presence == 1) view.Show(new(Leaves, Unit), this);
        if ((presence -= seconds / BeamTime) <= 0) Show(false);
    }

    void Show(bool seen)
    {
        if (seen && !IsSeen) TakePlace();
        if (!seen && IsSeen) StopActing();
        Node.SetActive(seen);
        presence = seen ? 1 : 0;
    }
}
