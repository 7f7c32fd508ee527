using System.Numerics;

namespace Game;

// Reactions to taps on trees and buildings.
public partial class UIAttackField
{
    [Text] const int TooFar = 81375, TreeChangedHands = 81025, AskTakeTower = 81050, NotTheTower = 81052;
    [Text] const int ComeBackLater = 81033;
    /// <summary>Metres up to which a tap on a tree or building opens its popup.</summary>
    public const float MaxTapDistance = 32;
    /// <summary>Metres from a tree or building at which a walk towards it ends, well within reach of a tap.</summary>
    const float WalkUpDistance = 0.7f * MaxTapDistance;

    void HandleGroundTap(FieldTap tap)
    {
        if (Field.isBuildCamMode) ChooseCell(tap.Point);
        else if (tap.Hit != null && tap.Hit.GetInParents<ZoneObject>() is { } zoneObject) Tap(zoneObject);
    }

    /// <summary>Opens the popup of a tree or building. From afar, walks closer instead (not in GPS mode).</summary>
    internal void Tap(ZoneObject zoneObject)
    {
        if (mAvatar.IsSteered && Vector3.Distance(mOurFavor.Position, zoneObject.Node.Position) > MaxTapDistance)
            WalkTowards(zoneObject);
        else // another player may have changed it
            NetAttack.RequestArea(EAreaRequestReason.Refresh)?.Then(zoneObject, _ => OpenPopup(zoneObject));
    }

    void OpenPopup(ZoneObject zoneObject)
    {
        if (zoneObject is KolvaTree) KolvaTreePopupType(zoneObject.Sid);
        else if (Field.FindObject(zoneObject.Sid) is not { } record) return;
        else if (!Owner.IsPrivate) TapLandmark(record);
        else if (record.account_sid == m_DataManager.GetAccount().nSid)
            m_UIManager.GetUI<UIPopupBrakkaObject>()!.Open(record, OnEventRotation);
        else m_UIManager.GetUI<UIPopupBrakkaObjectM>()!.Open(record, zoneObject.Top);
    }

    void WalkTowards(ZoneObject zoneObject)
    {
        Field.AddToast(TableManager.GetString(TooFar));
        mAvatar.WalkTo(zoneObject.Node.Position
            + Vector3.Normalize(mOurFavor.Position - zoneObject.Node.Position) * WalkUpDistance);
    }

    void KolvaTreePopupType(long sid)
    {
        if (sid == ZoneObjects.DarkTree) UIPopupBrakkaKingKolvaTree.Page.Init(null);
        else if (sid == Owner.Seat && !Owner.IsMe)
            m_NetManager.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, sid);
        else if (Array.IndexOf(Field.ZoneTrees, sid) is >= 0 and var index) UIPopupBrakkaKolvaTree.Page.Init(index);
        else Field.Notice(TreeChangedHands);
    }

    void TapLandmark(AccountZoneObjVO record)
    {
        bool isSeat = Owner.IsNobody ? record.deploy_key >= Building.FirstTower : record.sid == Owner.Seat;
        if (!isSeat)
        {
            if (!Owner.IsMe) Field.Notice(NotTheTower);
        }
        else if (Owner.IsMe) UIPopupBrakkaKolvaTree.Page.Init_Tower();
        else if (Owner.IsMineToTake) Field.Confirm(AskTakeTower, ButtonWords.Take, () => ChooseGuardDeck(deck =>
            m_NetManager.RequestKingRandmarkPlant(record.sid, record.king_area_x, record.king_area_y, deck)));
        else if (isGuardTreeFlantTime) Field.Notice(ComeBackLater);
        else if (Owner.IsNobody) UIPopupBrakkaKingKolvaTree.Page.Init(null);
        else m_NetManager.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, record.sid);
    }

    /// <summary>
    /// Calls back with the deck that will guard the zone: the one that has won here if it is known and free, otherwise
    /// one that the player chooses.
    /// </summary>
    void ChooseGuardDeck(Action<int> onChosen)
    {
        bool isKnown = Field.battleZone == Field.ZoneArea;
        if (isKnown && m_DataManager.GetBrakkaDeck() is { bGuard: false } deck && !deck.IsEmptyLeader())
            onChosen(deck.nIndex);
        else UIPopupBrakkaDeckList.Page.Open((nDeck, _) =>
        {
            m_DataManager.SetBrakkaDeckIndex(nDeck);
            Field.battleZone = Field.ZoneArea;
            onChosen(nDeck);
        }, challengeCost: false, showSelect: true, toGuard: true);
    }
}
