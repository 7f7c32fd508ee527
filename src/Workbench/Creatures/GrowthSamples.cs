/*
 * Registers samples of the popups in which a creature is inspected, upgraded, rewound and fitted
 * with cards. The constructor hands each sample over as a delegate, often through AddInfo or
 * AddPopup, which fetch the popup and pass it to the delegate. The usual subject is
 * RaisedCreature(), which writes a creature into the shared Data inventory and reads it back, so
 * running a sample changes the player's data. UsesMaxValues switches between ordinary content and
 * long texts with high numbers. Samples that change the deck cost limit leave a delegate in
 * CleanUp that restores it.
 */
using Game;
using QZO.TBL;

namespace Workbench;

sealed class GrowthSamples : Samples
{
    [KeyOf<table_roraz>] const int YoungCreature = 1041232;
    /// <summary>
    /// RaisedCreature() adds its creature under this sid and finds it again by it, so no other
    /// creature in the inventory may have the same one.
    /// </summary>
    const long Sid = 900_000_000;

    /// <summary>
    /// Looked up again at each use, so samples see the deck as it is in Data at that moment.
    /// </summary>
    static CRorazDeckData Deck => Data.GetDeck(ERorazDeckType.Stage, 0)!;

    public GrowthSamples()
    {
        AddInfo("", static _ => { });
        AddInfo("details", static page => page.OnClickDetailInfo());
        AddInfo("growing", static page =>
        {
            // AddInfo has already opened the popup with the raised creature. The deck data is set
            // before the click, so the toggle acts on a page that has it.
            page.SetDeckData(new(Deck, 1));
            page.OnClickToggleGrowth();
        });
        Add(nameof(UIPopupRorazInfo), static () => new DeckSlot(Deck, 0).Open(), "member");
        // Does not go through AddInfo, because that passes hideButton: false.
        Add(nameof(UIPopupRorazInfo), static () =>
            UIPopupRorazInfo.Open(RaisedCreature(), hideButton: true).ShowHelperEntry(),
            "helper");
        AddInfo("skills", static page => page.OnClickToggleSkill());
        AddInfo("rewind", static page => page.OnClickDownAwakeningLevel());
        AddInfo("no-potion", static page =>
        {
            // FindAll returns a new list, so the inventory can shrink inside the loop without
            // disturbing the enumeration. The click below then happens with no rewind potion left.
            foreach (var potion in Data.GetInvenItemList(EItemCategory.Item).FindAll(static item => item.nKey == CRorazData.RewindPotion))
                Data.RemoveInvenItem(new() { sid = potion.nSID, item_type = AccountInventoryVO.INVENTORY_ITEM_TYPE_ITEM });
            page.OnClickDownAwakeningLevel();
        });

        AddPopup<UIPopupRorazUpgrade>(static page => page.SetData(RaisedCreature(), static () => { }));
        AddPopup<UIPopupRorazUpgrade>(static page =>
        {
            // The old limit must be read before it is overwritten, since CleanUp restores this
            // captured value. With the limit equal to the deck's own cost, a deck that costs 40
            // gets a limit of 40 and has nothing to spare for a dearer member.
            int limit = Data.GetAccount().nMaxDeckCost;
            Data.GetAccount().nMaxDeckCost = Deck.Cost;
            CleanUp = () => Data.GetAccount().nMaxDeckCost = limit;
            // Needs a member below its maximum grade; First throws if the deck has none.
            page.SetData(Deck.Members.First(static one => one.m_nGrade < one.m_nMaxGrade), static () => { });
        }, "dear");
        AddPopup<UIPopupRorazSkillUp>(static page =>
            page.OpenSkillUp(RaisedCreature(), ESkillKind.Active, static () => { }));
        AddPopup<UIPopupRorazSkillUp>(static page =>
            page.OpenSkillUp(UsesMaxValues ? RaisedCreature() : Deck.Slots[0]!, ESkillKind.Leader, static () => { }),
            "leader");
        AddPopup<UIPopupRorazSkillUp>(static page =>
            page.OpenSkillUp(CreatureWithSharedBlocks(), ESkillKind.Active, static () => { }),
            "shared");
        // The three samples run the same action and differ only in variant name and seconds. The
        // empty variant is the plain sample of this popup.
        foreach (var (variant, seconds) in new[] { ("whirl", 0.7f), ("burst", 1.15f), ("", 1.9f) })
            AddPopup<UIPopupRorazNoticeStat>(static page =>
                page.Open(ERorazLevelMsg.Upgrade, RaisedCreature().Snapshot(), RaisedCreature().AtNextGrade()),
                variant, seconds);
        // The state after the step down is a newly made creature of the same key, compared with
        // the snapshot of the raised one.
        AddPopup<UIPopupRorazNoticeStat>(static page =>
            page.Open(ERorazLevelMsg.Down, RaisedCreature().Snapshot(), new(RaisedCreature().m_nKey, 0)), "down");
        AddPopup<UIPopupResetAwakening>(static page =>
        {
            page.SetData(RaisedCreature());
            page.OnClickTabAwakening(1);
        });
        AddPopup<UIPopupResetAwakening>(static page => page.SetData(new(YoungCreature, 0)), "empty");
        AddPopup<UIPopupResetAwakeningComplete>(static page =>
        {
            // Makes one step for each awakening: a count of 5 gives steps 1 to 5, and a count of 0
            // an empty list.
            var steps = Enumerable.Range(1, RaisedCreature().m_nAwakeningCount);
            page.SetData([.. steps.Select(static step => new AwakeningStep(step, 50, new(4, 4, 40)))],
                RaisedCreature());
        });

        AddPopup<UIPopupOptCardList>(static page => page.SetInfo(new(RaisedCreature(), 3)));
        AddPopup<UIPopupOptCardList>(static page =>
        {
            var slot = new CardSlot(RaisedCreature(), 2);
            // Taking the slot's candidates out of the inventory leaves the list nothing to offer.
            // With maximum values they stay.
            if (!UsesMaxValues) slot.Candidates().ForEach(static card =>
                Data.RemoveInvenItem(new() { sid = card.nSID, item_type = AccountInventoryVO.INVENTORY_ITEM_TYPE_OPT }));
            page.SetInfo(slot);
        }, "empty");
        AddPopup<UIPopupItemInfo>(static page => page.ShowCardChange(new(RaisedCreature(), 0)), "worn");
        AddPopup<UIPopupItemInfo>(static page =>
        {
            var slot = new CardSlot(RaisedCreature(), 3);
            // MaxBy yields null when no card fits the slot, so the inventory must hold at least
            // one candidate.
            page.ShowCardEquip(slot.Candidates().MaxBy(static card => card.strDesc.Length)!, slot);
        }, "equip");
        Add(nameof(UIPopupBasicOptionCard), static () => UIPopupBasicOptionCard.Open(
            UsesMaxValues
                ? table_item.Data._list.MaxBy(static row => TableManager.GetString(row._desc_key).Length)!._key
                : RaisedCreature().BlockKey,
            UsesMaxValues ? 9_999 : 0));
        // The boost has to run before the page opens and is set back to 0 afterwards, so that it
        // does not reach other samples. 5999 minutes are 99 hours and 59 minutes.
        AddPage<UIPopupBuff>(before: static _ => Boost(TimeSpan.FromMinutes(UsesMaxValues ? 5999 : 42)),
            after: static _ => Data.GetAccount().arrRemainBoost[0] = 0);
    }

    /// <summary>
    /// Stores the end of the boost as a point in time on the server's clock, not as a duration: 42
    /// minutes become the current milliseconds plus 2,520,000.
    /// </summary>
    static void Boost(TimeSpan time) =>
        Data.GetAccount().arrRemainBoost[0] = (Player.ServerClock.Now + time).ToUnixTimeMilliseconds();

    void AddInfo(string variant, Action<UIPopupRorazInfo> then) =>
        Add(nameof(UIPopupRorazInfo), () => then(UIPopupRorazInfo.Open(RaisedCreature(), hideButton: false)), variant);

    /// <summary>Adds a popup that shows itself when it is filled.</summary>
    void AddPopup<T>(Action<T> open, string variant = "", float seconds = 0.8f) where T : UIBase =>
        Add(typeof(T).Name, () => open(Screens.GetUI<T>()!), variant, seconds);

    /// <summary>Returns a creature that grows with another one's blocks: the pair with the longest names.</summary>
    static CRorazData CreatureWithSharedBlocks()
    {
        // A creature counts as sharing blocks when the name of its block item does not contain its
        // own name. This compares displayed texts, so the result depends on the loaded language
        // table.
        static string Block(CRorazData one) => Data.GetBaseItem(one.BlockKey)!.strName;
        return table_roraz.Data._list.Select(static row => new CRorazData(row._key, 0))
            .Where(static one => !Block(one).Contains(one.m_strName))
            .MaxBy(static one => one.m_strName.Length + Block(one).Length)!;
    }

    /// <summary>
    /// Returns a partly raised creature of the player's. With maximum values, the one with the longest texts, one
    /// grade below its maximum and with all card slots filled.
    /// </summary>
    static CRorazData RaisedCreature()
    {
        var cards = table_item.Data._list.FindAll(static row => CommonUtil.GetItemCategory(row._item_type) == EItemCategory.Card);
        // Takes the last row of the card type that lies this many places after RedCard, so "best"
        // rests on the order of the table. A type without rows fails here.
        int Best(int type) => cards.FindLast(row => row._item_type == (int)EItemSubType.RedCard + type)!._key;
        var vo = new AccountInventoryRorazVO
        {
            sid = Sid, roraz_key = YoungCreature, awakening = 1, exp = 180, skill_level = 3, leader_skill_level = 1,
            option_1 = cards[2]._key,
            awakening_point_att_1 = 7, awakening_point_def_1 = 3, awakening_point_hp_1 = 9,
        };
        if (UsesMaxValues)
        {
            // Grade 5 of 6 leaves exactly one upgrade, which the samples that call AtNextGrade
            // need. If no row passes the filter, MaxBy gives null and reading the key fails.
            vo.roraz_key = table_roraz.Data._list.Select(static row => new CRorazData(row._key, 0))
                .Where(static one => one is { m_nGrade: 5, m_nMaxGrade: 6, m_nMaxLeaderBuffLevel: > 1 })
                .MaxBy(static one => one.m_strSkillDesc.Length + one.m_strLeaderSkillDesc.Length + one.m_strSkillName.Length)!.m_nKey;
            // Only the fields set from here on differ from the ordinary creature. The sid and the
            // first group of awakening points, 7, 3 and 9, stay as they are above.
            vo.awakening = 5;
            vo.exp = 0;
            vo.skill_level = 9;
            vo.leader_skill_level = 9;
            vo.lock_flag = 1;
            vo.awakening_point_att_2 = 10;
            vo.awakening_point_def_2 = 10;
            vo.awakening_point_hp_2 = 10;
            vo.option_1 = cards[5]._key;
            vo.option_2 = Best(1);
            vo.option_3 = Best(2);
            vo.option_4 = Best(3);
        }
        // Some samples call this method twice, so the sid may already be in the inventory here.
        // Callers get the inventory's own entry, not the record filled above.
        Data.AddInvenRoraz(vo);
        return Data.GetInvenRoraz(Sid)!;
    }
}
