using System.Numerics;
using Engine;

namespace Game;

// Follows the player's position, and handles the change to another zone.
public partial class UIAttackField
{
    [Text] const int NoFix = 101000, WhoseLand = 81209;
    const float FixTimeout = 5, OwnerMessageInterval = 10, SaveDelay = 0.5f, RefreshInterval = 30;
    /// <summary>Metres to a new GPS position beyond which the world restarts there, instead of a walk.</summary>
    const float MaxGlideDistance = 200;
    /// <summary>
    /// Metres from its origin at which the world restarts. Farther away, the flat world does not fit the round earth.
    /// </summary>
    const float WorldRadius = 8000;

    Coordinates? fix;
    Routine? listRoutine;
    bool isPlaced;
    double ownerMessageDue, saveDue, refreshDue;

    /// <summary>The latest request for what there is in the zone. Replies to others are not shown.</summary>
    public ReqAttackGetList? ListRequest { get; private set; }

    public void GetCurrPos(out float lat, out float lon)
    {
        var position = mLocationMgr.Position.Rounded;
        lat = (float)position.latitude;
        lon = (float)position.longitude;
    }

    public void StopMove() => mAvatar.Stop();

    /// <summary>Lets the avatar follow the device's position or the stick, as set in the settings.</summary>
    public void UpdateGPSMode()
    {
        mAvatar.IsSteered = !Settings.IsAttackGPS;
        StopMove();
    }

    IEnumerator<Wait> Begin()
    {
        var start = SensorManager.LastPosition;
        if (Field.IsStartPos)
        {
            start = new(Field.sStartPos.nLat, Field.sStartPos.nLon);
            Field.IsStartPos = false;
            Settings.IsAttackGPS = false;
        }
        for (double end = Clock.Time + FixTimeout; Settings.IsAttackGPS && fix is null && Clock.Time < end;)
            yield return Wait.Frame;
        if (Settings.IsAttackGPS && fix is null) DisableGps();
        UpdateGPSMode();
        RestartWorldAt(Settings.IsAttackGPS ? fix!.Value : start);
        if (mAvatar.IsSteered) mAvatar.Teleport(mLocationMgr.NearestFreePoint(Vector3.Zero, 1));
        if (Field.battleZone != mLocationMgr.Zone)
        {
            // a win may be left over if the session ended with the battle; it only counts where it was won
            Field.isDeckBatteStart = false;
            Field._isBattleWin = false;
            Field.isDiriBattleWin = false;
        }
        RequestList();
        SavePosition(); // the player may have paid to get here, so this position must survive if the game ends now
        yield return StartRoutine(Enter());
        while (true)
        {
            if (!Field.isRorazFightMode && !Field.isBuildCamMode) Travel();
            yield return Wait.Frame;
        }
    }

    void DisableGps()
    {
        Settings.IsAttackGPS = false;
        CommonUtil.SaveSettingFile();
        Field.OnEventInventory(eAttackInvenEventType.UpdateAll);
        m_UIManager.ShowActionMessage(TableManager.GetString(NoFix));
    }

    /// <summary>Restarts the world with its origin at this position, and moves the player there.</summary>
    void RestartWorldAt(Coordinates position)
    {
        LocationManager.ResetOrigin();
        mLocationMgr.MoveTo(position);
        mAvatar.Teleport(Vector3.Zero);
        isPlaced = true;
    }

    /// <summary>
    /// Updates the position every frame, in GPS mode to that of the device. Enters the next zone when the player has
    /// left the old one; after a move to a new GPS position, not before its end.
    /// </summary>
    void Travel()
    {
        if (!mAvatar.IsSteered && fix is { } target && !mAvatar.IsUnderWay)
        {
            if (target.DistanceTo(mLocationMgr.Position) <= MaxGlideDistance) mAvatar.GlideTo(target.ToWorld());
            else
            {
                RestartWorldAt(target);
                EnterZone();
            }
        }
        var previousPosition = mLocationMgr.Position;
        mLocationMgr.MoveTo(Coordinates.FromWorld(mOurFavor.Position));
        RefreshArea();
        if (mLocationMgr.Position != previousPosition) saveDue = Clock.RealTime + SaveDelay;
        else if (Clock.RealTime > saveDue) SavePosition();
        if (mLocationMgr.IsCheckFieldZone(mOurFavor.Position) || !mAvatar.IsSteered && mAvatar.IsUnderWay) return;

        if (mAvatar.IsSteered) mAvatar.Hop(); // well over the border, so that the zone does not flip back and forth
        var position = Coordinates.FromWorld(mOurFavor.Position);
        if (mOurFavor.Position.Length() > WorldRadius) RestartWorldAt(position); else mLocationMgr.MoveTo(position);
        EnterZone();
    }

    /// <summary>Refreshes the area at intervals, as others may change it while the player stands still.</summary>
    void RefreshArea()
    {
        if (Clock.RealTime < refreshDue || !Field.TakesTaps) return;
        refreshDue = Clock.RealTime + RefreshInterval;
        NetAttack.RequestArea(EAreaRequestReason.Refresh, blocksInput: false);
    }

    void EnterZone()
    {
        m_UIManager.HideAllPopup();
        Field.ResetPopupCnt();
        ClearZone();
        SentGuide.Clear();
        Field.isDiriBattleWin = false;
        mLocationMgr.UpdateFieldZonePos();
        RequestList();
        StopRoutine(nameof(AnnounceOwnerLater));
        if (mAvatar.IsSteered) StartRoutine(AnnounceOwnerLater());
    }

    /// <summary>Requests what there is in the zone. The reply to an earlier request is no longer awaited.</summary>
    void RequestList()
    {
        refreshDue = Clock.RealTime + RefreshInterval;
        GetCurrPos(out float lat, out float lon);
        StopRoutine(listRoutine);
        listRoutine = StartRoutine(Stage.Find<Scene_BrakkaAttack>()!
            .LoadList(() => ListRequest = m_NetManager.requestGettAttackList(lat, lon)));
    }

    /// <summary>Names the owner once the list has arrived, but not during a catch or twice within seconds.</summary>
    IEnumerator<Wait> AnnounceOwnerLater()
    {
        yield return Wait.Until(() =>
            listRoutine is { Done: true } && Clock.RealTime >= ownerMessageDue && Field.TakesTaps);
        ownerMessageDue = Clock.RealTime + OwnerMessageInterval;
        AnnounceOwner();
    }

    public void AnnounceOwner()
    {
        string text = Field.IsOwnZone
            ? UIPopupFieldWelcome.Greeting
            : CommonUtil.Format(WhoseLand, Field.fieldZoneNickName);
        m_UIManager.ShowActionMessage(text, isBrakkaKing: true);
    }

    /// <summary>Requests new markers. The server charges for it until the next free reset.</summary>
    void ResetField()
    {
        m_NetManager.requestResetAttackList(mLocationMgr.Position.latitude, mLocationMgr.Position.longitude)
            .Then(this, _ =>
        {
            Field.curRemainFieldResetTime = SystemValues.FieldResetSeconds; // until the list brings the exact time
            RequestList();
        });
    }

    /// <summary>Saves the player's position. Called when they rest or leave, as writing may cause a stutter.</summary>
    void SavePosition()
    {
        saveDue = double.MaxValue;
        if (isPlaced) SensorManager.LastPosition = mLocationMgr.Position;
    }
}
