using Engine;

namespace Game;

// The two clocks of a zone: until the player's fruit are ripe, and until a winner's time to plant is over.
public partial class UIAttackField
{
    [Text] const int TimeIsUp = 81035, TimeToPlant = 105000, TimeToTakeTower = 105001, TimeToDefend = 105002;
    [Text] const int TimeToWait = 105003, TimeToLose = 105072;
    const float Tick = 0.25f;

    /// <summary>The zone's guards have been beaten, and the winner may still take it.</summary>
    public bool isGuardTreeFlantTime => Owner.GuardSeconds > 0;

    bool IsMyTurnToPlant => Owner.IsMineToTake;

    /// <summary>The guards of the player's own land get another chance. Against a friend they do not.</summary>
    bool MayBeHeld => Owner.IsMe && m_DataManager.GetArea(Field.ZoneArea.X, Field.ZoneArea.Y) is { nHoldPercent: > 0 };

    void StopWatching()
    {
        StopRoutine(nameof(GuardTreeFlantTime));
        StopRoutine(nameof(KolvaHarvestTime));
        Hud.m_goTimeBar.SetActive(false);
        Hud.m_goKolvaBtn.SetActive(false);
    }

    void WatchHarvest()
    {
        StopRoutine(nameof(KolvaHarvestTime));
        Hud.m_goKolvaBtn.SetActive(Field.OwnTree is not null);
        if (Field.OwnTree is { } tree) StartRoutine(KolvaHarvestTime(tree));
    }

    IEnumerator<Wait> KolvaHarvestTime(AccountZoneObjVO record)
    {
        bool IsRipe() => KolvaTree.SecondsToRipen(record) <= 0;
        if (!IsRipe()) ShowKolvaHarvest(record, false);
        while (!IsRipe()) yield return Wait.RealSeconds(Tick);
        ShowKolvaHarvest(record, true);
    }

    void ShowKolvaHarvest(AccountZoneObjVO record, bool isRipe)
    {
        Hud.eventKolvaHarvest = isRipe ? () => m_NetManager.RequestKingTreeHarvest(record.deploy_lat, record.deploy_lon) : null;
        Hud.KolvaHarvestEffect(isRipe);
        Hud.m_goKolvaBtn.Get<UICustomButton>()!.SetColour(isRipe ? "gold" : "paper");
        if (Objects[record.sid] is not KolvaTree tree) return;
        if (isRipe) tree.ShowFruit(true); else tree.Harvest();
    }

    /// <summary>Shows how long the winner may still plant. Until then only the holder sees the beaten tree.</summary>
    void WatchGuardTime()
    {
        StopRoutine(nameof(GuardTreeFlantTime));
        Hud.m_goTimeBar.SetActive(isGuardTreeFlantTime);
        if (Seat is { } seat) seat.Node.SetActive(Owner.IsMe || !isGuardTreeFlantTime || seat is not KolvaTree);
        if (isGuardTreeFlantTime) StartRoutine(GuardTreeFlantTime());
    }

    IEnumerator<Wait> GuardTreeFlantTime()
    {
        bool myTurn = IsMyTurnToPlant;
        Hud.timeBarIcon.Image = Owner.IsPrivate ? "seed_kolva" : "icon-castle";
        Hud.m_txtTimeBarTitle.Text = TableManager.GetString(
            myTurn ? Owner.IsPrivate ? TimeToPlant : TimeToTakeTower
            : MayBeHeld ? TimeToDefend
            : Owner.IsMe ? TimeToLose : TimeToWait);
        while (TimeSpan.FromSeconds(Owner.GuardSeconds) is { Ticks: > 0 } left)
        {
            Hud.m_txtKolvTreePlantLimitTime.Text = (left.TotalHours >= 1 ? $"{(int)left.TotalHours}:" : "")
                + $"{left.Minutes:D2}:{left.Seconds:D2}";
            yield return Wait.RealSeconds(Tick);
        }
        Hud.m_goTimeBar.SetActive(false);
        Announce(TimeIsUp);
        if (myTurn && Field.isBuildCamMode && _objectBuildType == ZoneObjectType.eTree) ObjectPlantFinish();
        yield return Wait.RealSeconds(1); // the server tells its times in whole seconds
        NetAttack.AskAgain(EAreaCall.Refresh);
        m_NetManager.RequestKingDeckList();
    }
}
