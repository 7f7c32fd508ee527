namespace Game;

// The replies about one monster, and boosters.
public partial class NetInventory
{
    [Text]
    static readonly Dictionary<EBoostType, int> boostBegins = new()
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

    void OnRecvRorazLocked(CResInvenToggleLockRoraz reply)
    {
        if (!Succeeded(reply.data)) return;
        Data.GetInvenRoraz(reply.request.inven_roraz_sid)?.SetLocked(reply.data.locked);
        Data.Changed(EData.Creatures);
    }

    void OnRecvRorazReturn(CResInvenReturnRoraz reply)
    {
        if (!Succeeded(reply.data)) return;
        foreach (long sid in reply.request.inven_roraz_sid_list) Data.PartWithRoraz(sid);
        reply.data.use_item_list.Store();

        UIPopupItemRecv.Open(
            from vo in reply.data.item_list
            let item = TableManager.GetItem(vo.item_key)
            where item is not null
            select new CItemIcon(EItemIconType.Item, item._icon, vo.count, item._key), reply.data.coin);
    }

    void OnRecvResetAwakening(CResInvenReplayAwakeningRoraz reply)
    {
        if (!Succeeded(reply.data) || Data.GetInvenRoraz(reply.data.rorazVO.sid) is not { } roraz) return;
        var before = reply.request.awakening_list.Select(roraz.GetAwakeningStep).OfType<AwakeningStep>().ToList();
        Data.UpdateInvenRoraz(roraz, reply.data.rorazVO);
        Screens.GetUI<UIPopupResetAwakeningComplete>()!.SetData(before, roraz);
        Learnt(EGrowthLesson.RollAgain);
    }

    void OnRecvDownAwakening(CResInvenDownAwakeningRoraz reply)
    {
        if (Succeeded(reply.data)) Take(reply.data.use_item_list, reply.data.rorazVO, ERorazLevelMsg.Down);
    }

    void OnRecvUpAwakening(CResInvenUpgradeRorazExpWithItem reply)
    {
        if (!Succeeded(reply.data)) return;
        var gain = reply.data.resInvenUpgrade;
        Take(reply.data.use_item_list, gain.rorazVo, gain.awakeningUpgrade ? ERorazLevelMsg.Up : null);
        Learnt(EGrowthLesson.Awakening);
    }

    void OnRecvRorazUpgrade(CResInvenUpgradeGradeRoraz reply)
    {
        if (!Succeeded(reply.data)) return;
        Take(reply.data.use_item_list, reply.data.rorazVo, ERorazLevelMsg.Upgrade);
        Learnt(EGrowthLesson.Grade);
    }

    void OnRecvRorazSkillUpgrade(CResInvenUpgradeRorazSkill reply)
    {
        if (!Succeeded(reply.data)) return;
        Take(reply.data.use_item_list, reply.data.rorazVo);
        Learnt((ESkillKind)reply.request.skill_gubun == ESkillKind.Active ? EGrowthLesson.Skill : EGrowthLesson.LeaderSkill);
    }

    void OnRecvSuperMango(CResSuperMango reply)
    {
        if (!Succeeded(reply.data)) return;
        Take(reply.data.use_item_list, reply.data.update_roraz, ERorazLevelMsg.Grown);
        if (reply.data.use_item_list is [var mango, ..] && Data.GetInvenItem(EItemCategory.Item, mango.sid) is { } left)
            Screens.GetUI<UIPopupItemInfo>()!.Open(left);
    }

    /// <summary>The reply has stored its stacks itself, and the envelope has brought the boost.</summary>
    void OnRecvUseBooster(CResAccountUseBooster reply)
    {
        if (!Succeeded(reply.data) || reply.data.use_item_list is not [var used, ..]) return;
        if (Screens.FindUI(EUIPage.UIMyInfo) is UIMyInfo { IsActivate: true } bar) bar.SetEffectBuff();
        var type = Data.GetBaseItem(used.item_key)?.eBoostType ?? EBoostType.MAX;
        if (boostBegins.TryGetValue(type, out int text)) Screens.ShowActionMessage(TableManager.GetString(text));
        if (type == EBoostType.Making) Net.RequestCraftItemList();
        Learnt(EGrowthLesson.Booster);
    }

    /// <summary>Takes over what was used up and what has become of a monster, and shows the change if it has a message.</summary>
    internal static void Take(List<AccountInventoryVO> used, AccountInventoryRorazVO vo, ERorazLevelMsg? msg = null)
    {
        used.Store();
        if (Data.GetInvenRoraz(vo.sid)?.Snapshot() is not { } before) return;
        Data.AddInvenRoraz(vo);
        Data.Changed(EData.Decks); // their cost and leader
        NetKingOfBrakka.AskForTheirChance(Data.GetInvenRoraz(vo.sid)!.m_nBrakkaDeckIndex);
        if (msg is { } shown)
            Screens.GetUI<UIPopupRorazNoticeStat>()!.Open(shown, before, Data.GetInvenRoraz(vo.sid)!);
    }

    /// <summary>Counts only while a lesson asks for it.</summary>
    internal static void Learnt(EGrowthLesson step)
    {
        if (Screens.m_bTutorial) NetLogin.Report(ETutorialType.NewRenew, (int)step);
    }
}
