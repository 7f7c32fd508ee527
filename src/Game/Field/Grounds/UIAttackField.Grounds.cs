using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>Why the field requests its area. The server returns the number with the reply.</summary>
public enum EAreaRequestReason
{
    List = -1, Refresh, OwnTree, FamilyTree, Harvest, Hidden, Built, KolvaButton, Destroyed, Released, Landmark,
}

// Shows the trees and buildings of the zone, and reacts when one of them is added or removed.
public partial class UIAttackField
{
    public enum ZoneObjectType { eTree = 1, eBuilding, eRotation }

    [Text] const int TreeIsHidden = 81028, TreeJoinedFamily = 81171, TreeGuideSetsOff = 81042;
    [Text] const int TowerGuideSetsOff = 81047;

    /// <summary>Metres that the player keeps from a tree or building that rises.</summary>
    const float RisingDistance = 12;
    /// <summary>Metres around Diri's tree that are free of houses, trees and water.</summary>
    const float DarkTreeClearance = 6;

    [Linked] UIBuildingNameSpawner buildingNames = null!;
    [Linked] SeatSign seatSign = null!;

    readonly FieldLock growthLock = new();

    public ZoneObjects Objects
    {
        get
        {
            if (field == null) (field = new Node("Grounds").Add<ZoneObjects>()).Names = buildingNames;
            return field;
        }
    }

    GuideSearch Guide => Objects.Node.GetOrAdd<GuideSearch>();

    public bool IsGuideOut => Guide.IsOn;

    static ZoneOwner Owner => ZoneOwner.Here;

    UIAttackInven Hud => m_UIManager.GetUI<UIAttackInven>()!;

    /// <summary>The tree or tower that the zone is fought for; null if there is none.</summary>
    public ZoneObject? Seat
    {
        get
        {
            if (Owner.Seat > 0) return Objects[Owner.Seat];
            return Objects[Owner.IsPrivate ? ZoneObjects.DarkTree : Field.Tower?.sid ?? 0];
        }
    }

    public ZoneObject? SeatOffScreen => seatSign.OffScreen;

    /// <summary>Shows the zone as of the last reply, and reacts to what has just happened in it.</summary>
    /// <param name="objectSid">Sid of the tree or building that was just added; 0 if there is none.</param>
    public void BuildKingObject(EAreaRequestReason reason, long objectSid = 0)
    {
        bool hasDarkTree = Owner is { IsPrivate: true, Seat: <= 0, IsMineToTake: false };
        Objects.Show(Field.zoneObjList,
            hasDarkTree ? mLocationMgr.NearestFreePointOffRoad(mLocationMgr.zoneCenterPos, DarkTreeClearance) : null);
        seatSign.Target = Seat;
        StartGuardTimer();
        StartHarvestTimer();
        Hud.UpdateKingNickName();
        if (reason is EAreaRequestReason.OwnTree or EAreaRequestReason.FamilyTree or EAreaRequestReason.Landmark)
            Hud.KingNickNameEffect();
        switch (reason)
        {
            case EAreaRequestReason.OwnTree or EAreaRequestReason.FamilyTree:
                StartRoutine(BuildKolvaTreeProgress(objectSid, reason == EAreaRequestReason.FamilyTree));
                break;
            case EAreaRequestReason.Hidden: Announce(TreeIsHidden); break;
            case EAreaRequestReason.Built: ShowRising(objectSid); break;
            case EAreaRequestReason.KolvaButton:
                if (Field.OwnTree is not null) m_UIManager.OpenPopup(EUIPage.UIPopupFieldKolvaHarvest);
                break;
            case EAreaRequestReason.Landmark: Congratulate(); break;
        }
    }

    void Announce(int text) => m_UIManager.ShowActionMessage(TableManager.GetString(text), isBrakkaKing: true);

    IEnumerator<Wait> BuildKolvaTreeProgress(long treeSid, bool isFamily)
    {
        if (!isFamily) growthLock.Take();
        yield return ShowRising(treeSid);
        if (isFamily)
        {
            Announce(TreeJoinedFamily);
            yield break;
        }
        yield return Wait.Seconds(1);
        growthLock.Release();
        Congratulate();
    }

    /// <summary>Lets a tree or building rise. The player turns to it and steps back, to see it.</summary>
    Routine? ShowRising(long sid)
    {
        if (Objects[sid] is not { } zoneObject) return null;
        TurnCameraTo(zoneObject);
        if (mAvatar.IsSteered) mAvatar.StepBackFrom(zoneObject.Node.Position, RisingDistance);
        return zoneObject.Rise();
    }

    void TurnCameraTo(ZoneObject zoneObject) =>
        mCameraControl.LookAlong(zoneObject.Node.Position - mOurFavor.Position);

    void Congratulate()
    {
        UIPopupBrakkaKingKolvaTree.Page.Init_Own();
        m_SoundManager.PlaySFX(GameSound.ef_zz4);
    }

    /// <summary>Lets a tree or building that the server has removed sink into the ground.</summary>
    public void DestroyObject(long sid)
    {
        if (Objects.Release(sid) is { } zoneObject) zoneObject.Sink();
    }

    /// <summary>Shows a guide that the server has accepted. It has left the player for good.</summary>
    public void SpecificRorazItemEffect(CRorazData guide)
    {
        Announce(Owner.IsPrivate ? TreeGuideSetsOff : TowerGuideSetsOff);
        if (guide.HasCards) Announce(UIPopupBrakkaSpecifiedRoraz.CardsComeBack);
        ShowTheWay(guide.m_nKey);
    }

    /// <param name="guide">Key of the guide; 0 if it has left already, so that only its arrow is shown.</param>
    void ShowTheWay(int guide)
    {
        if (Seat is { } seat) TurnCameraTo(seat);
        Guide.Target = () => Seat;
        Guide.PlayAniUseItemRoraz(guide, mOurFavor, Owner.IsPrivate ? GameSound.ef_zz6 : GameSound.ef_zz7);
    }

    /// <summary>Shows the arrow of a guide that was sent here earlier. The guide itself does not come back.</summary>
    void ResumeGuide()
    {
        if (!SentGuide.IsForThisZone) SentGuide.Clear();
        else if (Owner is { IsMe: false, IsMineToTake: false, TakeoverSeconds: 0 }) ShowTheWay(0);
    }

    /// <summary>Removes the markers, objects, timers and guide of the zone that the player leaves.</summary>
    void ClearZone()
    {
        mGPSItemBox.SetMarkerList([]);
        StopRoutine(nameof(BuildKolvaTreeProgress));
        growthLock.Release();
        StopTimers();
        Guide.End();
        Objects.Clear();
    }

    void ShowLabels(bool show)
    {
        buildingNames.Node.SetActive(show);
        seatSign.Node.SetActive(show);
    }

    /// <summary>Reopens the page that was left for the bag. Challenges continue at the choice of a deck.</summary>
    void ReturnToPages()
    {
        if (m_UIManager.ResumeTerritoryPage()) return;
        bool hasWon = Owner.IsMe || Owner.IsMineToTake; // then the player was choosing guards, not fighters
        if (hasWon || m_UIManager.m_cSceneReturn is not { eUIpage: EUIPage.UIPopupBrakkaDeckList })
            m_UIManager.m_cSceneReturn = null;
        // the reply resumes the challenge
        else if (Owner.Seat > 0) m_NetManager.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, Owner.Seat);
        else Challenge.Resume();
    }
}
