using System.Numerics;
using Engine;

namespace Game;

// Where the player is, and what happens when they come into another zone.
public partial class UIAttackField
{
    [Text] const int NoFix = 101000, WhoseLand = 81209;
    const float FixPatience = 5, OwnerMessagePause = 10, Rest = 0.5f, LookPause = 30;
    /// <summary>In metres: a fix further away is not walked to; and far from its origin the flat world no longer fits the earth.</summary>
    const float LongestGlide = 200, WorldRadius = 8000;

    Coordinates? fix;
    Routine? listing;
    bool isPlaced;
    double ownerMessageDue, keepDue, lookDue;

    public void GetCurrPos(out float lat, out float lon)
    {
        var place = mLocationMgr.Place.Rounded;
        lat = (float)place.latitude;
        lon = (float)place.longitude;
    }

    public void StopMove() => mAvatar.Stop();

    /// <summary>The avatar follows the device or the stick, as the settings say.</summary>
    public void UpdateGPSMode()
    {
        mAvatar.IsSteered = !Settings.IsAttackGPS;
        StopMove();
    }

    IEnumerator<Wait> Begin()
    {
        var start = SensorManager.LastPlace;
        if (Field.IsStartPos)
        {
            start = new(Field.sStartPos.nLat, Field.sStartPos.nLon);
            Field.IsStartPos = false;
            Settings.IsAttackGPS = false;
        }
        for (double end = Clock.Time + FixPatience; Settings.IsAttackGPS && fix is null && Clock.Time < end;) yield return Wait.Frame;
        if (Settings.IsAttackGPS && fix is null) DoWithoutFix();
        UpdateGPSMode();
        PlaceAt(Settings.IsAttackGPS ? fix!.Value : start);
        if (mAvatar.IsSteered) mAvatar.Jump(mLocationMgr.RoomNear(Vector3.Zero, 1));
        if (Field.battleZone != mLocationMgr.Zone)
        {
            // a win is left here when the session ends with the battle, and counts only where it was won
            Field.isDeckBatteStart = false;
            Field._isBattleWin = false;
            Field.isDiriBattleWin = false;
        }
        AskForList();
        KeepPlace(); // who has paid for the way here finds the field here again, whatever happens now
        yield return StartRoutine(Enter());
        while (true)
        {
            if (!Field.isRorazFightMode && !Field.isBuildCamMode) Travel();
            yield return Wait.Frame;
        }
    }

    void DoWithoutFix()
    {
        Settings.IsAttackGPS = false;
        CommonUtil.SaveSettingFile();
        Field.OnEventInventory(eAttackInvenEventType.UpdateAll);
        m_UIManager.ShowActionMessage(TableManager.GetString(NoFix));
    }

    /// <summary>Begins the world anew around a place.</summary>
    void PlaceAt(Coordinates place)
    {
        LocationManager.ResetOrigin();
        mLocationMgr.MoveTo(place);
        mAvatar.Jump(Vector3.Zero);
        mGPSItemBox.SetMarkerList([]);
        isPlaced = true;
    }

    void Travel()
    {
        if (!mAvatar.IsSteered && fix is { } goal && !mAvatar.IsUnderWay)
        {
            if (goal.DistanceTo(mLocationMgr.Place) <= LongestGlide) mAvatar.GlideTo(goal.ToWorld());
            else
            {
                PlaceAt(goal);
                EnterZone();
            }
        }
        var before = mLocationMgr.Place;
        mLocationMgr.MoveTo(Coordinates.FromWorld(mOurFavor.Position));
        LookAround();
        if (mLocationMgr.Place != before) keepDue = Clock.RealTime + Rest;
        else if (Clock.RealTime > keepDue) KeepPlace();
        if (mLocationMgr.IsCheckFieldZone(mOurFavor.Position) || !mAvatar.IsSteered && mAvatar.IsUnderWay) return;

        if (mAvatar.IsSteered) mAvatar.Hop(); // well over the border, so as not to dither on it
        var place = Coordinates.FromWorld(mOurFavor.Position);
        if (mOurFavor.Position.Length() > WorldRadius) PlaceAt(place); else mLocationMgr.MoveTo(place);
        EnterZone();
    }

    /// <summary>The player hears now and then what others have done to the land, also while standing still.</summary>
    void LookAround()
    {
        if (Clock.RealTime < lookDue || !Field.TakesTaps) return;
        lookDue = Clock.RealTime + LookPause;
        NetAttack.AskAgain(EAreaCall.Refresh, covered: false);
    }

    void EnterZone()
    {
        m_UIManager.HideAllPopup();
        Field.ResetPopupCnt();
        LeaveGrounds();
        GuideErrand.Forget();
        Field.isDiriBattleWin = false;
        mLocationMgr.UpdateFieldZonePos();
        AskForList();
        if (mAvatar.IsSteered) StartRoutine(TellOwner(listing));
    }

    /// <summary>Asks what there is in the zone. An earlier question no longer counts.</summary>
    void AskForList()
    {
        lookDue = Clock.RealTime + LookPause;
        GetCurrPos(out float lat, out float lon);
        StopRoutine(listing);
        listing = StartRoutine(Stage.Find<Scene_BrakkaAttack>()!.LoadList(() => m_NetManager.requestGettAttackList(lat, lon)));
    }

    IEnumerator<Wait> TellOwner(Routine? list)
    {
        yield return list;
        if (list != listing || Clock.RealTime < ownerMessageDue) yield break;
        ownerMessageDue = Clock.RealTime + OwnerMessagePause;
        NameOwner();
    }

    public void NameOwner()
    {
        string text = Field.IsOwnZone
            ? UIPopupFieldWelcome.Greeting
            : CommonUtil.Format(WhoseLand, Field.fieldZoneNickName);
        m_UIManager.ShowActionMessage(text, isBrakkaKing: true);
    }

    /// <summary>Has the markers scattered anew; the server charges for it while the clock runs.</summary>
    void ResetField()
    {
        m_NetManager.requestResetAttackList(mLocationMgr.Place.latitude, mLocationMgr.Place.longitude).Then(this, _ =>
        {
            Field.curRemainFieldResetTime = SystemValues.FieldResetSeconds; // until the list tells it
            AskForList();
        });
    }

    /// <summary>Saves where the player is, when they rest or leave: then nobody sees the file being written.</summary>
    void KeepPlace()
    {
        keepDue = double.MaxValue;
        if (isPlaced) SensorManager.LastPlace = mLocationMgr.Place;
    }
}
