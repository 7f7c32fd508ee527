using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>Why the field asks for its area again. The number travels with the request, and comes back.</summary>
public enum EAreaCall { List = -1, Refresh, OwnTree, FamilyTree, Harvest, Hidden, Built, KolvaButton, Destroyed, Released, Landmark }

// The trees and buildings of the zone, and what is shown when one of them comes or goes.
public partial class UIAttackField
{
    public enum ZoneObjectType { eTree = 1, eBuilding, eRotation }

    [Text] const int TreeIsHidden = 81028, TreeJoinedFamily = 81171, TreeGuideSetsOff = 81042;
    [Text] const int TowerGuideSetsOff = 81047;

    /// <summary>In metres: who stands nearer to what rises steps back; and Diri's tree keeps so far from water and houses.</summary>
    const float Elbowroom = 12, DarkTreeRoom = 6;

    [Linked] UIBuildingNameSpawner buildingNames = null!;
    [Linked] SeatSign seatSign = null!;

    readonly FieldLock growing = new();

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

    /// <summary>What is fought for: the holder's tree or Diri's, and on a square its tower.</summary>
    public GroundThing? Seat => Objects[Owner.Seat > 0 ? Owner.Seat : Owner.IsPrivate ? ZoneObjects.DarkTree : Field.Tower?.sid ?? 0];

    public GroundThing? SeatOffScreen => seatSign.OffScreen;

    /// <summary>Shows the zone as the last reply told it, and then what has just happened in it.</summary>
    /// <param name="objectSid">What has been planted or built.</param>
    public void BuildKingObject(EAreaCall call, long objectSid = 0)
    {
        bool dark = Owner is { IsPrivate: true, Seat: <= 0, IsMineToTake: false };
        Objects.Show(Field.zoneObjList,
            dark ? mLocationMgr.RoomBesideRoads(mLocationMgr.zoneCenterPos, DarkTreeRoom) : null);
        seatSign.Target = Seat;
        WatchGuardTime();
        WatchHarvest();
        Hud.UpdateKingNickName();
        if (call is EAreaCall.OwnTree or EAreaCall.FamilyTree or EAreaCall.Landmark) Hud.KingNickNameEffect();
        switch (call)
        {
            case EAreaCall.OwnTree or EAreaCall.FamilyTree:
                StartRoutine(BuildKolvaTreeProgress(objectSid, call == EAreaCall.FamilyTree));
                break;
            case EAreaCall.Hidden: Announce(TreeIsHidden); break;
            case EAreaCall.Built: Raise(objectSid); break;
            case EAreaCall.KolvaButton:
                if (Field.OwnTree is not null) m_UIManager.OpenPopup(EUIPage.UIPopupFieldKolvaHarvest);
                break;
            case EAreaCall.Landmark: Congratulate(); break;
        }
    }

    void Announce(int text) => m_UIManager.ShowActionMessage(TableManager.GetString(text), isBrakkaKing: true);

    IEnumerator<Wait> BuildKolvaTreeProgress(long treeSid, bool isFamily)
    {
        if (!isFamily) growing.Take();
        yield return Raise(treeSid);
        if (isFamily)
        {
            Announce(TreeJoinedFamily);
            yield break;
        }
        yield return Wait.Seconds(1);
        growing.Release();
        Congratulate();
    }

    /// <summary>Lets a thing rise where the player can see it.</summary>
    Routine? Raise(long sid)
    {
        if (Objects[sid] is not { } thing) return null;
        Face(thing);
        if (mAvatar.IsSteered) mAvatar.MakeRoomFor(thing.Node.Position, Elbowroom);
        return thing.Rise();
    }

    void Face(GroundThing thing) => mCameraControl.LookAlong(thing.Node.Position - mOurFavor.Position);

    void Congratulate()
    {
        UIPopupBrakkaKingKolvaTree.Page.Init_Own();
        m_SoundManager.PlaySFX(GameSound.ef_zz4);
    }

    /// <summary>The server has taken a thing away: it sinks into the ground.</summary>
    public void DestroyObject(long sid)
    {
        if (Objects.Release(sid) is { } thing) thing.Sink();
    }

    /// <summary>The server has accepted a guide, which leaves the player for good.</summary>
    public void SpecificRorazItemEffect(CRorazData guide)
    {
        Announce(Owner.IsPrivate ? TreeGuideSetsOff : TowerGuideSetsOff);
        if (guide.WearsCards) Announce(UIPopupBrakkaSpecifiedRoraz.CardsComeBack);
        ShowTheWay(guide.m_nKey);
    }

    /// <param name="guide">0 when it has left already: only its arrow is there.</param>
    void ShowTheWay(int guide)
    {
        if (Seat is { } seat) Face(seat);
        Guide.Target = () => Seat;
        Guide.PlayAniUseItemRoraz(guide, mOurFavor, Owner.IsPrivate ? GameSound.ef_zz6 : GameSound.ef_zz7);
    }

    /// <summary>A guide has left for good, so its arrow is there again for who comes back to the same zone.</summary>
    void ResumeGuide()
    {
        if (!GuideErrand.WasHere) GuideErrand.Forget();
        else if (Owner is { IsMe: false, IsMineToTake: false, GuardSeconds: 0 }) ShowTheWay(0);
    }

    /// <summary>Nothing of a zone follows the player into the next.</summary>
    void LeaveGrounds()
    {
        StopRoutine(nameof(BuildKolvaTreeProgress));
        growing.Release();
        StopWatching();
        Guide.End();
        Objects.Clear();
    }

    void ShowLabels(bool show)
    {
        buildingNames.Node.SetActive(show);
        seatSign.Node.SetActive(show);
    }

    /// <summary>Back from the bag: a challenge is taken up again at its choice of a deck.</summary>
    void ReturnToPages()
    {
        if (m_UIManager.ResumeTerritoryPage()) return;
        bool hasWon = Owner.IsMe || Owner.IsMineToTake; // and was choosing guards, not fighters
        if (hasWon || m_UIManager.m_cSceneReturn is not { eUIpage: EUIPage.UIPopupBrakkaDeckList }) m_UIManager.m_cSceneReturn = null;
        else if (Owner.Seat > 0) m_NetManager.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, Owner.Seat);
        else Challenge.Resume();
    }
}
