using Game;
using QZO.TBL;
using Server;

namespace Tests.Month;

// Land is fought for while there are guards to spare, and a family is joined where it is not won. Tax and fruit are fetched from afar.
public partial class MonthOfPlay
{
    const int BuildingsAVisit = 2;

    /// <summary>By so much somebody must be stronger to relieve a guard, who is called back for coins.</summary>
    const double WorthARecall = 1.25;

    /// <summary>Cottage, Flower Bed, Picket Fence, Street Lamp, Forge, Windmill.</summary>
    static readonly int[] Buildings = [1032, 1001, 1002, 1004, 1036, 1033];

    static List<CRorazDeckData> GuardDecks => Data.GetBrakkaDeckList().FindAll(static deck => deck.bGuard);

    static IEnumerable<CRorazData> Guards => GuardDecks.SelectMany(static deck => deck.Members);

    static List<CBrakkaArea> OwnAreas => Data.GetBrakkaAreaList().FindAll(static area => area.IsMine);

    int familyTrees;

    void Settle(float lat, float lon)
    {
        var owner = ZoneOwner.Here;
        var place = AreaTile.CellAt(lat, lon);
        if (owner.IsMe || !owner.IsPrivate || owner.GuardSeconds > 0 || Held(Seed) == 0
            || Field.zoneObjList.Exists(thing =>
                thing.account_sid == Account.nSid || AreaTile.CellAt(thing.deploy_lat, thing.deploy_lon) == place)) return;
        if (OwnAreas.Count < temper.Areas && Held(EGoodsType.Coin) >= SystemValues.ChallengeCoins && FreeGuards() is { } guards
            && Conquer(owner, guards))
            Do(Net.RequestKingTreePlant(lat, lon, guards, 0));
        else if (familyTrees < SystemValues.MaxFamilyTrees && !owner.IsNobody && Field.kingFieldZoneInfo is { use_family: true })
        {
            Do(Net.RequestKingNormalTreePlant(lat, lon, owner.Seat));
            familyTrees++;
        }
    }

    /// <summary>In an area of one's own, two on each visit: the next that are missing and can be spared.</summary>
    void Build(AreaTile tile)
    {
        for (int built = 0; built < BuildingsAVisit && ZoneOwner.Here.IsMe; built++)
        {
            var standing = Field.zoneObjList.FindAll(static thing =>
                thing.account_sid == Account.nSid && Buildings.Contains(thing.deploy_key));
            if (Buildings.Except(standing.Select(static thing => thing.deploy_key)).Select(table_decoopt.Data.GetItem)
                .FirstOrDefault(static row =>
                    row!._price_value * 3 <= Held(CommonUtil.GetRewardGoods(row._price_type))) is not { } plan)
            {
                return;
            }
            var (lat, lon) = tile.PointAt(0.1 + 0.05 * Array.IndexOf(Buildings, plan._key), 0.2);
            long sid = Do(Net.RequestPlantObject(plan._key, 0, 0, (float)lat, (float)lon, 0)).Reply.data.object_sid;
            Await(() => Field.zoneObjList.Exists(thing => thing.sid == sid), Frame, patience: 30);
        }
    }

    /// <summary>The index of a deck that guards nothing, bought if need be, and filled with the best who are free.</summary>
    int? FreeGuards()
    {
        if (Data.GetBrakkaDeckList().TrueForAll(static deck => deck.bGuard) && !Buy(Wish.HillDeck, keeping: SpareCoins)) return null;
        Do(Net.RequestKingDeckList());
        var deck = Data.GetBrakkaDeckList().Find(static deck => !deck.bGuard)!;
        foreach (var (slot, sid) in deck.listRorazSid.Index().Where(static place => place.Item != 0).ToList())
            Do(Net.RequestKingDeckReleaseRoraz(deck.nIndex, sid, slot));
        var guards = Strongest(static one => !Data.IsCheckGuardian(one.m_nSID), deck.CostLimit);
        foreach (var (slot, guard) in guards.Index()) Do(Net.RequestKingDeckUpdate(deck.nIndex, guard.m_nSID, slot));
        return guards.Count > 0 ? deck.nIndex : null;
    }

    bool Conquer(ZoneOwner owner, int guards)
    {
        if (!owner.IsNobody) Do(Net.RequestKingInfo(Field.ZoneArea.X, Field.ZoneArea.Y, owner.Seat));
        bool won = Fight(() => Challenge.OnEventDeckSelect(guards, 0), EUIPage.UIBrakkaResult);
        if (Scene_Game.Instance is { } scene) scene.Leave();
        Player.Until(static () =>
            Screens.m_eCurScene == eSCENE_TYPE.ATTACK
                && Field.fieldState == BrakkaAttackContainer.FieldState.Area_Enter);
        return won;
    }

    void Estate()
    {
        if (temper.Areas == 0) return;
        Do(Net.RequestManagementReward(getReward: true));
        Do(Net.RequestKingTreeAllHarvest());
        Do(Net.RequestKingAreaList());
    }

    /// <summary>One each day, from the field. Their leaders cannot be called back: those are only raised and dressed.</summary>
    void RelieveGuards()
    {
        Do(Net.RequestKingDeckList());
        var slots = GuardDecks.SelectMany(static deck =>
            Enumerable.Range(1, TeamSize - 1).Select(slot => new DeckSlot(deck, slot)));
        foreach (var slot in slots)
        {
            if (Held(EGoodsType.Coin) < SpareCoins + SystemValues.RecallGuardCoins) return;
            var guard = slot.Holder;
            var relief = ByMight.FirstOrDefault(one =>
                !Data.IsCheckGuardian(one.m_nSID) && slot.Admits(one) && slot.CanAfford(one));
            if (relief is null || guard is not null && Might(relief) < WorthARecall * Might(guard)) continue;
            if (guard is not null) Do(Net.RequestKingDeckReleaseRoraz(slot.Deck.nIndex, guard.m_nSID, slot.Slot));
            Do(Net.RequestKingDeckUpdate(slot.Deck.nIndex, relief.m_nSID, slot.Slot));
            if (guard is not null) return;
        }
    }
}
