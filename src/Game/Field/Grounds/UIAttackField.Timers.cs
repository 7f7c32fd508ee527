using Engine;

namespace Game;

// The two timers of a zone: until the player's fruit are ripe, and until a winner can no longer take the zone.
public partial class UIAttackField
{
    [Text] const int TimeIsUp = 81035, TimeToPlant = 105000, TimeToTakeTower = 105001, TimeToDefend = 105002;
    [Text] const int TimeToWait = 105003, TimeToLose = 105072;
    const float PollInterval = 0.25f;

    /// <summary>True if the zone's guards have been beaten and the winner can still take it.</summary>
    public bool isGuardTreeFlantTime => Owner.TakeoverSeconds > 0;

    /// <summary>True if the player's beaten guards get a rematch, which they do only against a rival.</summary>
    bool HasRematch =>
        Owner.IsMe && m_DataManager.GetArea(Field.ZoneArea.X, Field.ZoneArea.Y) is { nHoldPercent: > 0 };

    void StopTimers()
    {
        StopRoutine(nameof(GuardTreeFlantTime));
        StopRoutine(nameof(KolvaHarvestTime));
        Hud.m_goTimeBar.SetActive(false);
        Hud.m_goKolvaBtn.SetActive(false);
    }

    void StartHarvestTimer()
    {
        StopRoutine(nameof(KolvaHarvestTime));
        Hud.m_goKolvaBtn.SetActive(Field.OwnTree is not null);
        if (Field.OwnTree is { } tree) StartRoutine(KolvaHarvestTime(tree));
    }

    IEnumerator<Wait> KolvaHarvestTime(AccountZoneObjVO record)
    {
        bool IsRipe() => KolvaTree.SecondsToRipen(record) <= 0;
        if (!IsRipe()) ShowKolvaHarvest(record, false);
        while (!IsRipe()) yield return Wait.RealSeconds(PollInterval);
        ShowKolvaHarvest(record, true);
    }

    void ShowKolvaHarvest(AccountZoneObjVO record, bool isRipe)
    {
        Hud.eventKolvaHarvest = isRipe
            ? () => m_NetManager.RequestKingTreeHarvest(record.deploy_lat, record.deploy_lon)
            : null;
        Hud.KolvaHarvestEffect(isRipe);
        if (Objects[record.sid] is not KolvaTree tree) return;
        if (isRipe) tree.ShowFruit(true); else tree.Harvest();
    }

    /// <summary>
    /// Shows how long the winner can still take the zone. During this time, only the owner sees the beaten tree.
    /// </summary>
    void StartGuardTimer()
    {
        StopRoutine(nameof(GuardTreeFlantTime));
        Hud.m_goTimeBar.SetActive(isGuardTreeFlantTime);
        if (Seat is { } seat) seat.Node.SetActive(Owner.IsMe || !isGuardTreeFlantTime || seat is not KolvaTree);
        if (isGuardTreeFlantTime) StartRoutine(GuardTreeFlantTime());
    }

    IEnumerator<Wait> GuardTreeFlantTime()
    {
        bool isMineToTake = Owner.IsMineToTake;
        Hud.timeBarIcon.Image = Owner.IsPrivate ? "seed_kolva" : "icon-castle";
        Hud.m_txtTimeBarTitle.Text = TableManager.GetString(
            isMineToTake ? Owner.IsPrivate ? TimeToPlant : TimeToTakeTower
            : HasRematch ? TimeToDefend
            : Owner.IsMe ? TimeToLose : TimeToWait);
        while (TimeSpan.FromSeconds(Owner.TakeoverSeconds) is { Ticks: > 0 } remaining)
        {
            Hud.m_txtKolvTreePlantLimitTime.Text = (remaining.TotalHours >= 1 ? $"{(int)remaining.TotalHours}:" : "")
                + $"{remaining.Minutes:D2}:{remaining.Seconds:D2}";
            yield return Wait.RealSeconds(PollInterval);
        }
        Hud.m_goTimeBar.SetActive(false);
        Announce(TimeIsUp);
        if (isMineToTake && Field.isBuildCamMode && _objectBuildType == ZoneObjectType.eTree) ObjectPlantFinish();
        yield return Wait.RealSeconds(1); // the server's times are in whole seconds
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        m_NetManager.RequestKingDeckList();
    }
}
