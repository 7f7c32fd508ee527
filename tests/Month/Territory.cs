using Game;
using QZO.TBL;
using Server;

namespace Tests.Month;

// The player challenges the owners of areas while there are free guards, and joins a family where they lose. Tax and
// fruit are collected from the lobby.
public partial class MonthOfPlay
{
    const int BuildingsPerVisit = 2;

    /// <summary>How much stronger a monster must be to replace a guard, since the recall costs coins.</summary>
    const double MinStrengthRatio = 1.25;

    /// <summary>Cottage, Flower Bed, Picket Fence, Street Lamp, Forge, Windmill.</summary>
    static readonly int[] Buildings = [1032, 1001, 1002, 1004, 1036, 1033];

    static List<CRorazDeckData> GuardDecks => Data.GetBrakkaDeckList().FindAll(static deck => deck.bGuard);

    static IEnumerable<CRorazData> Guards => GuardDecks.SelectMany(static deck => deck.Members);

    static List<CBrakkaArea> OwnAreas => Data.GetBrakkaAreaList().FindAll(static area => area.IsMine);

    int familyTrees;

    void PlantTree(float lat, float lon)
    {
        var owner = ZoneOwner.Here;
        var cell = AreaTile.CellAt(lat, lon);
        if (owner.IsMe || !owner.IsPrivate || owner.TakeoverSeconds > 0 || Owned(Seed) == 0
            || Field.zoneObjList.Exists(thing =>
                thing.account_sid == Account.nSid || AreaTile.CellAt(thing.deploy_lat, thing.deploy_lon) == cell)) return;
        if (OwnAreas.Count < profile.Areas && Owned(EGoodsType.Coin) >= SystemValues.ChallengeCoins
            && FillGuardDeck() is { } deckIndex && ChallengeOwner(owner, deckIndex))
            Do(Net.RequestKingTreePlant(lat, lon, deckIndex, 0));
        else if (familyTrees < SystemValues.MaxFamilyTrees && !owner.IsNobody && Field.kingFieldZoneInfo is { use_family: true })
        {
            Do(Net.RequestKingNormalTreePlant(lat, lon, owner.Seat));
            familyTrees++;
        }
    }

    /// <summary>Builds up to two missing buildings in an own area, if the player can easily pay them.</summary>
    void Build(AreaTile tile)
    {
        for (int built = 0; built < BuildingsPerVisit && ZoneOwner.Here.IsMe; built++)
        {
            var standing = Field.zoneObjList.FindAll(static thing =>
                thing.account_sid == Account.nSid && Buildings.Contains(thing.deploy_key));
            if (Buildings.Except(standing.Select(static thing => thing.deploy_key)).Select(table_decoopt.Data.GetItem)
                .FirstOrDefault(static row =>
                    row!._price_value * 3 <= Owned(CommonUtil.GetRewardGoods(row._price_type))) is not { } plan)
            {
                return;
            }
            var (lat, lon) = tile.PointAt(0.1 + 0.05 * Array.IndexOf(Buildings, plan._key), 0.2);
            long sid = Do(Net.RequestPlantObject(plan._key, 0, 0, (float)lat, (float)lon, 0)).Reply.data.object_sid;
            Await(() => Field.zoneObjList.Exists(thing => thing.sid == sid), Frame, timeout: 30);
        }
    }

    /// <summary>
    /// Fills a free deck with the best free monsters, and returns its index. Buys a deck if there is none; null if
    /// that fails.
    /// </summary>
    int? FillGuardDeck()
    {
        if (Data.GetBrakkaDeckList().TrueForAll(static deck => deck.bGuard)
            && !Buy(SavingsGoal.HillDeck, reserve: CoinReserve)) return null;
        Do(Net.RequestKingDeckList());
        var deck = Data.GetBrakkaDeckList().Find(static deck => !deck.bGuard)!;
        foreach (var (slot, sid) in deck.listRorazSid.Index().Where(static place => place.Item != 0).ToList())
            Do(Net.RequestKingDeckReleaseRoraz(deck.nIndex, sid, slot));
        var guards = Strongest(static one => !Data.IsCheckGuardian(one.m_nSID), deck.CostLimit);
        foreach (var (slot, guard) in guards.Index()) Do(Net.RequestKingDeckUpdate(deck.nIndex, guard.m_nSID, slot));
        return guards.Count > 0 ? deck.nIndex : null;
    }

    bool ChallengeOwner(ZoneOwner owner, int deckIndex)
    {
        if (!owner.IsNobody) Do(Net.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, owner.Seat));
        bool won = Fight(() => Challenge.OnEventDeckSelect(deckIndex, 0), EUIPage.UIBrakkaResult);
        if (Scene_Game.Instance is { } scene) scene.Leave();
        Player.Until(static () =>
            Screens.m_eCurScene == eSCENE_TYPE.ATTACK
                && Field.fieldState == BrakkaAttackContainer.FieldState.Area_Enter);
        return won;
    }

    void Estate()
    {
        if (profile.Areas == 0) return;
        Do(Net.RequestManagementReward(getReward: true));
        Do(Net.RequestKingTreeAllHarvest());
        Do(Net.RequestKingAreaList());
    }

    /// <summary>Replaces at most one guard a day by a stronger monster. Leaders cannot be replaced.</summary>
    void ReplaceGuard()
    {
        Do(Net.RequestKingDeckList());
        var slots = GuardDecks.SelectMany(static deck =>
            Enumerable.Range(1, TeamSize - 1).Select(slot => new DeckSlot(deck, slot)));
        foreach (var slot in slots)
        {
            if (Owned(EGoodsType.Coin) < CoinReserve + SystemValues.RecallGuardCoins) return;
            var guard = slot.Member;
            var replacement = ByStrength.FirstOrDefault(one =>
                !Data.IsCheckGuardian(one.m_nSID) && slot.Admits(one) && slot.CanAfford(one));
            if (replacement is null || guard is not null
                && StrengthOf(replacement) < MinStrengthRatio * StrengthOf(guard)) continue;
            if (guard is not null) Do(Net.RequestKingDeckReleaseRoraz(slot.Deck.nIndex, guard.m_nSID, slot.Index));
            Do(Net.RequestKingDeckUpdate(slot.Deck.nIndex, replacement.m_nSID, slot.Index));
            if (guard is not null) return;
        }
    }
}
