namespace Game;

// The replies about one monster, and boosters.
public partial class NetInventory
{
    [Text] static readonly Dictionary<EBoostType, int> boostBegins = new()
    {
        [EBoostType.Exp] = 138, [EBoostType.Making] = 140, [EBoostType.Banana] = 142, [EBoostType.Altar] = 144, [EBoostType.Battle] = 146,
    };

    void GrowthHandlers()
    {
        On<CResInvenToggleLockRoraz>(OnRecvRorazLocked);
        On<CResInvenReturnRoraz>(OnRecvRorazReturn);
        On<CResInvenReplayAwakeningRoraz>(OnRecvResetAwakening);
        On<CResInvenDownAwakeningRoraz>(OnRecvDownAwakening);
        On<CResInvenUpgradeRorazExpWithItem>(OnRecvUpAwakening);
        On<CResInvenUpgradeGradeRoraz>(OnRecvRorazUpgrade);
        On<CResInvenUpgradeRorazSkill>(OnRecvRorazSkillUpgrade);
        On<CResAccountUseBooster>(OnRecvUseBooster);
        On<CResSuperMango>(OnRecvSuperMango);
    }

    void OnRecvRorazLocked(CResInvenToggleLockRoraz cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.GetInvenRoraz(cEvent.request.inven_roraz_sid)?.SetLocked(cEvent.data.locked);
        Data.Changed(EData.Creatures);
    }

    void OnRecvRorazReturn(CResInvenReturnRoraz cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var (gone, account) = (cEvent.request.inven_roraz_sid_list, Data.GetAccount());
        if (Data.GetDeck(ERorazDeckType.Croud, 0) is { } castle)
            castle.Update(castle.listRorazSid.ConvertAll(nSid => gone.Contains(nSid) ? 0 : nSid));
        if (gone.Contains(account.nAgentRorazSID)) account.nAgentRorazSID = 0;
        foreach (long nSid in gone) Data.RemoveInvenRoraz(nSid);
        cEvent.data.use_item_list.Store();
        Data.Changed(EData.Decks | EData.Friends);

        UIPopupItemRecv.Open(
            from vo in cEvent.data.item_list
            let item = TableManager.GetItem(vo.item_key)
            where item is not null
            select new CItemIcon(EItemIconType.Item, item._icon, vo.count, item._key), cEvent.data.coin);
    }

    void OnRecvResetAwakening(CResInvenReplayAwakeningRoraz cEvent)
    {
        if (!Succeeded(cEvent.data) || Data.GetInvenRoraz(cEvent.data.rorazVO.sid) is not { } roraz) return;
        var before = cEvent.request.awakening_list.Select(roraz.GetAwakeningStep).OfType<AwakeningStep>().ToList();
        Data.UpdateInvenRoraz(roraz, cEvent.data.rorazVO);
        Screens.GetUI<UIPopupResetAwakeningComplete>(EUIPage.UIPopupResetAwakeningComplete)!.SetData(before, roraz);
        Learnt(EGrowthLesson.RollAgain);
    }

    void OnRecvDownAwakening(CResInvenDownAwakeningRoraz cEvent)
    {
        if (Succeeded(cEvent.data)) Take(cEvent.data.use_item_list, cEvent.data.rorazVO, ERorazLevelMsg.Down);
    }

    void OnRecvUpAwakening(CResInvenUpgradeRorazExpWithItem cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var gain = cEvent.data.resInvenUpgrade;
        Take(cEvent.data.use_item_list, gain.rorazVo, gain.awakeningUpgrade ? ERorazLevelMsg.Up : null);
        Learnt(EGrowthLesson.Awakening);
    }

    void OnRecvRorazUpgrade(CResInvenUpgradeGradeRoraz cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Take(cEvent.data.use_item_list, cEvent.data.rorazVo, ERorazLevelMsg.Upgrade);
        Learnt(EGrowthLesson.Grade);
    }

    void OnRecvRorazSkillUpgrade(CResInvenUpgradeRorazSkill cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Take(cEvent.data.use_item_list, cEvent.data.rorazVo);
        Learnt((ESkillKind)cEvent.request.skill_gubun == ESkillKind.Active ? EGrowthLesson.Skill : EGrowthLesson.LeaderSkill);
    }

    void OnRecvSuperMango(CResSuperMango cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Take(cEvent.data.use_item_list, cEvent.data.update_roraz, ERorazLevelMsg.Grown);
        if (cEvent.data.use_item_list is [var mango, ..] && Data.GetInvenItem(EItemCategory.Item, mango.sid) is { } left)
            Screens.GetUI<UIPopupItemInfo>(EUIPage.UIPopupItemInfo)!.Open(left);
    }

    /// <summary>The reply has stored its stacks itself, and the envelope has brought the boost.</summary>
    void OnRecvUseBooster(CResAccountUseBooster cEvent)
    {
        if (!Succeeded(cEvent.data) || cEvent.data.use_item_list is not [var used, ..]) return;
        if (Screens.FindUI(EUIPage.UIMyInfo) is UIMyInfo { IsActivate: true } bar) bar.SetEffectBuff();
        var eType = Data.GetBaseItem(used.item_key)?.eBoostType ?? EBoostType.MAX;
        if (boostBegins.TryGetValue(eType, out int nText)) Screens.ShowActionMessage(TableManager.GetString(nText));
        if (eType == EBoostType.Making) Net.RequestCraftItemList();
        Learnt(EGrowthLesson.Booster);
    }

    /// <summary>Takes over what was used up and what has become of a monster, and shows the change if it has a message.</summary>
    internal static void Take(List<AccountInventoryVO> used, AccountInventoryRorazVO vo, ERorazLevelMsg? eMsg = null)
    {
        used.Store();
        if (Data.GetInvenRoraz(vo.sid)?.Snapshot() is not { } before) return;
        Data.AddInvenRoraz(vo);
        Data.Changed(EData.Decks); // their cost and leader
        if (eMsg is { } eShown)
            Screens.GetUI<UIPopupRorazNoticeStat>(EUIPage.UIPopupRorazNoticeStat)!.Open(eShown, before, Data.GetInvenRoraz(vo.sid)!);
    }

    internal static void Learnt(EGrowthLesson eStep)
    {
        if (Screens.m_bTutorial) NetLogin.Report(ETutorialType.NewRenew, (int)eStep);
    }
}
