using System.Numerics;

namespace Game;

// What a tap on a tree or a building means.
public partial class UIAttackField
{
    [Text] const int TooFar = 81375, NotYourTree = 81025, AskTakeTower = 81050, NotTheTower = 81052, NoFightNow = 81033;
    public const float TapReach = 32;

    void TapGrounds(FieldTap tap)
    {
        if (Field.isBuildCamMode) ChooseCell(tap.Point);
        else if (tap.Hit != null && tap.Hit.GetInParents<GroundThing>() is { } thing) Tap(thing);
    }

    /// <summary>Walks there, or shows it to who stands before it.</summary>
    internal void Tap(GroundThing thing)
    {
        if (mAvatar.IsSteered && Vector3.Distance(mOurFavor.Position, thing.Node.Position) > TapReach) Approach(thing);
        else NetAttack.AskAgain(EAreaCall.Refresh)?.Then(thing, _ => LookAt(thing)); // somebody may have changed it
    }

    void LookAt(GroundThing thing)
    {
        if (thing is KolvaTree) KolvaTreePopupType(thing.Sid);
        else if (Field.Record(thing.Sid) is not { } record) return;
        else if (!Owner.IsPrivate) TapLandmark(record);
        else if (record.account_sid == m_DataManager.GetAccount().nSid)
            m_UIManager.GetUI<UIPopupBrakkaObject>()!.Open(record, OnEventRotation);
        else m_UIManager.GetUI<UIPopupBrakkaObjectM>()!.Open(record, thing.Top);
    }

    void Approach(GroundThing thing)
    {
        Field.AddToast(TableManager.GetString(TooFar));
        mAvatar.WalkTo(thing.Node.Position + Vector3.Normalize(mOurFavor.Position - thing.Node.Position) * TapReach * 0.7f);
    }

    void KolvaTreePopupType(long sid)
    {
        if (sid == ZoneObjects.DarkTree) UIPopupBrakkaKingKolvaTree.Page.Init(null);
        else if (sid == Owner.Seat && !Owner.IsMe) m_NetManager.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, sid);
        else if (Array.IndexOf(Field.ZoneTrees, sid) is >= 0 and var index) UIPopupBrakkaKolvaTree.Page.Init(index);
        else Field.Tell(NotYourTree);
    }

    void TapLandmark(AccountZoneObjVO record)
    {
        if (Owner.IsNobody ? record.deploy_key < Building.FirstTower : record.sid != Owner.Seat)
        {
            if (!Owner.IsMe) Field.Tell(NotTheTower);
        }
        else if (Owner.IsMe) UIPopupBrakkaKolvaTree.Page.Init_Tower();
        else if (IsMyTurnToPlant) Field.Ask(AskTakeTower, ButtonWords.Take, () => WithGuards(deck =>
            m_NetManager.RequestKingRandmarkPlant(record.sid, record.king_area_x, record.king_area_y, deck)));
        else if (isGuardTreeFlantTime) Field.Tell(NoFightNow);
        else if (Owner.IsNobody) UIPopupBrakkaKingKolvaTree.Page.Init(null);
        else m_NetManager.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, record.sid);
    }

    /// <summary>The deck that has won stays to guard. When the game no longer knows which that was, the player chooses.</summary>
    void WithGuards(Action<int> take)
    {
        bool isKnown = Field.battleZone == Field.ZoneArea;
        if (isKnown && m_DataManager.GetBrakkaDeck() is { bGuard: false } deck && !deck.IsEmptyLeader()) take(deck.nIndex);
        else UIPopupBrakkaDeckList.Page.Open((nDeck, _) =>
        {
            m_DataManager.SetBrakkaDeckIndex(nDeck);
            Field.battleZone = Field.ZoneArea;
            take(nDeck);
        }, challengeCost: false, showSelect: true, toGuard: true);
    }
}
