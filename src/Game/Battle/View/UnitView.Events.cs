using Engine;
using static Game.BattleEventKind;

namespace Game;

// Delays a unit's events until they can be shown, and lets the unit appear and disappear.
public sealed partial class UnitView
{
    const float LyingTime = 1.5f, BeamTime = 0.25f, ArrivalInterval = 0.24f, OffFieldY = -50;

    /// <summary>Events not shown yet, with the unit's health then and the skill whose hit they wait for.</summary>
    readonly Queue<(BattleEvent Event, int Health, SkillCast? Cast)> pendingEvents = [];
    float hitDelay, lyingTimeLeft, untilArrival;
    /// <summary>How far it has appeared, from 0 to 1.</summary>
    float visibility;

    /// <summary>The unit's health as shown, which may lag behind the battle logic.</summary>
    public int Health { get; private set; }
    public float HealthFraction => Math.Clamp(Health / Math.Max(1, Unit.fCurrMaxHealth), 0, 1);
    public bool IsVisible => Node.Active;
    /// <summary>True once its fall has been shown.</summary>
    public bool HasFallen { get; private set; }
    /// <summary>True if it is visible and has not fallen. A helper never counts as standing.</summary>
    public bool IsStanding => IsVisible && !HasFallen && !Unit.IsFriend;
    /// <summary>True while it waits for a hit and delays its unit's events.</summary>
    public bool IsDelayingEvents =>
        hitDelay > 0 || pendingEvents.TryPeek(out var next) && next.Cast is { HasReachedHit: false };

    /// <summary>
    /// Delays all events of its unit, pending and new, for the given seconds. Those of a skill that still winds up
    /// also wait for that skill's hit.
    /// </summary>
    public void DelayEvents(float seconds) => hitDelay = seconds;

    /// <summary>Takes over an event, to show it in time. Returns false if the battle view has to show it.</summary>
    internal bool TryTakeOver(in BattleEvent e)
    {
        // raised by the view, when the unit does appear or disappear
        if (e.Kind is Arrives or Leaves or Gone) return true;
        if (e.Kind is not (SkillHits or Damage or Dodge or BattleEventKind.Heal or Resisted or BuffOn or BuffOff
            or Cries or Fall or Revive))
        {
            return false;
        }
        bool isAhead = view.Cast is { HasReachedHit: false } cast && cast.Targets.Contains(this);
        pendingEvents.Enqueue((e, Unit.Hp, isAhead ? view.Cast : null));
        return true;
    }

    internal void ShowPendingEvents(float seconds)
    {
        hitDelay = Unit == null ? 0 : Math.Max(0, hitDelay - seconds);
        while ((!IsDelayingEvents || Unit == null) && pendingEvents.TryDequeue(out var item))
        {
            Health = item.Health;
            if (item.Event.Kind == Fall) FallDown();
            if (item.Event.Kind == Revive) GetUp();
            view.RaiseShown(item.Event, this);
        }
        if (!IsDelayingEvents) Health = Unit!.Hp;
    }

    void FallDown()
    {
        HasFallen = true;
        lyingTimeLeft = LyingTime;
        PlayOwnClip(RorazAnimationType.dam2, seconds: float.PositiveInfinity);
    }

    void GetUp()
    {
        HasFallen = false;
        StopOwnClip();
    }

    /// <summary>Updates its visibility. Only the player's units are beamed in, one after another.</summary>
    void UpdateVisibility(float seconds)
    {
        if (HasFallen) UpdateFallen(seconds);
        else if (Unit.IsFriend) SetVisible(PositionOverride is not null);
        else if (VisibleOverride is { } isVisible) SetVisible(isVisible);
        else if (!IsOnField) BeamOut(seconds);
        else if (!Unit.IsMyTeam) SetVisible(true);
        else if (BattleManager.Instance.CurrentStateID == eFSM_Battle_State.ReadyToGame)
            untilArrival = Unit.orderByClass * ArrivalInterval;
        else
        {
            untilArrival -= seconds;
            if (untilArrival <= 0) BeamIn(seconds);
        }
        if (Unit == null && !IsVisible) Node.Destroy();
    }

    /// <summary>True if the battle logic has its unit on the field, or its leaving has yet to be shown.</summary>
    internal bool IsOnField => Unit != null && (IsDelayingEvents && IsVisible
        || Unit.IsActiveAndEnabled && Unit.Position.Y > OffFieldY && (Unit.IsCompleteTeleport || !Unit.IsMyTeam));

    void UpdateFallen(float seconds)
    {
        if (!IsVisible) return;
        lyingTimeLeft -= seconds;
        if (lyingTimeLeft > 0 && Unit != null) return;
        view.RaiseShown(new(Gone, Unit), this);
        SetVisible(false);
    }

    void BeamIn(float seconds)
    {
        if (!IsVisible)
        {
            SetVisible(true);
            visibility = 0;
            view.RaiseShown(new(Arrives, Unit), this);
        }
        visibility = Math.Min(1, visibility + seconds / BeamTime);
    }

    void BeamOut(float seconds)
    {
        if (!IsVisible || seconds == 0) return; // otherwise a pause would raise Leaves in every frame
        if (visibility == 1) view.RaiseShown(new(Leaves, Unit), this);
        visibility -= seconds / BeamTime;
        if (visibility <= 0) SetVisible(false);
    }

    void SetVisible(bool isVisible)
    {
        if (isVisible && !IsVisible) ResetPosition();
        if (!isVisible && IsVisible) StopOwnClip();
        Node.SetActive(isVisible);
        visibility = isVisible ? 1 : 0;
    }
}
