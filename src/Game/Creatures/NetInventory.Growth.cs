/*
 * Applies the server's replies about growing, locking and releasing monsters, and about boosters,
 * to the player's data and then updates the screen. RegisterGrowthHandlers, called from
 * RegisterHandlers, ties each reply type to its handler. A handler first leaves if the reply did
 * not succeed, so a failure changes nothing here. Handlers for awakening levels, grades, skills
 * and the mango share StoreRorazChange, which stores the used items and the monster together.
 * Those that a lesson waits for end with ReportLessonStep.
 */
namespace Game;

// Handles the replies about growing, locking and releasing monsters, and about boosters.
public partial class NetInventory
{
    /// <summary>
    /// The message shown when a boost of each type starts. A type without an entry starts without a
    /// message.
    /// </summary>
    [Text]
    static readonly Dictionary<EBoostType, int> boostStartTexts = new()
    {
        [EBoostType.Exp] = 138, [EBoostType.Making] = 140, [EBoostType.Banana] = 142, [EBoostType.Altar] = 144, [EBoostType.Battle] = 146,
    };

    void RegisterGrowthHandlers()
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
        // The monster is found by the sid in the request, while the lock state comes from the
        // reply. If the monster is no longer in the bag, nothing is set.
        Data.GetInvenRoraz(reply.request.inven_roraz_sid)?.SetLocked(reply.data.locked);
        Data.Changed(EData.Creatures);
    }

    void OnRecvRorazReturn(CResInvenReturnRoraz reply)
    {
        if (!Succeeded(reply.data)) return;
        // The reply lists only items and coins, so the released monsters are taken from the
        // request.
        foreach (long sid in reply.request.inven_roraz_sid_list) Data.RemoveRorazEverywhere(sid);
        reply.data.use_item_list.Store();

        // Items whose key is not in the table are left out, because they would have no icon.
        UIPopupItemRecv.Open(
            from vo in reply.data.item_list
            let item = TableManager.GetItem(vo.item_key)
            where item is not null
            select new CItemIcon(EItemIconType.Item, item._icon, vo.count, item._key), reply.data.coin);
    }

    void OnRecvResetAwakening(CResInvenReplayAwakeningRoraz reply)
    {
        if (!Succeeded(reply.data) || Data.GetInvenRoraz(reply.data.rorazVO.sid) is not { } roraz) return;
        // The old steps must be read before the update below. ToList runs the query now; a lazy
        // one would read the new values later. OfType drops levels for which the monster has no
        // step.
        var before = reply.request.awakening_list.Select(roraz.GetAwakeningStep).OfType<AwakeningStep>().ToList();
        Data.UpdateInvenRoraz(roraz, reply.data.rorazVO);
        Screens.GetUI<UIPopupResetAwakeningComplete>()!.SetData(before, roraz);
        ReportLessonStep(EGrowthLesson.RollAgain);
    }

    void OnRecvDownAwakening(CResInvenDownAwakeningRoraz reply)
    {
        if (Succeeded(reply.data)) StoreRorazChange(reply.data.use_item_list, reply.data.rorazVO, ERorazLevelMsg.Down);
    }

    void OnRecvUpAwakening(CResInvenUpgradeRorazExpWithItem reply)
    {
        if (!Succeeded(reply.data)) return;
        var gain = reply.data.resInvenUpgrade;
        // Feeding need not complete an awakening. If it does not, the message is null and the
        // change is stored without a popup, but the lesson step still counts.
        StoreRorazChange(reply.data.use_item_list, gain.rorazVo, gain.awakeningUpgrade ? ERorazLevelMsg.Up : null);
        ReportLessonStep(EGrowthLesson.Awakening);
    }

    void OnRecvRorazUpgrade(CResInvenUpgradeGradeRoraz reply)
    {
        if (!Succeeded(reply.data)) return;
        StoreRorazChange(reply.data.use_item_list, reply.data.rorazVo, ERorazLevelMsg.Upgrade);
        ReportLessonStep(EGrowthLesson.Grade);
    }

    void OnRecvRorazSkillUpgrade(CResInvenUpgradeRorazSkill reply)
    {
        if (!Succeeded(reply.data)) return;
        // No message is passed, so no popup opens. UIPopupRorazInfo celebrates a raised skill with
        // a sound and a sparkle.
        StoreRorazChange(reply.data.use_item_list, reply.data.rorazVo);
        // The request carries the number of an ESkillKind: 2 reports Skill, which is step 9; any
        // other number reports LeaderSkill, step 10.
        ReportLessonStep((ESkillKind)reply.request.skill_gubun == ESkillKind.Active
            ? EGrowthLesson.Skill
            : EGrowthLesson.LeaderSkill);
    }

    void OnRecvSuperMango(CResSuperMango reply)
    {
        if (!Succeeded(reply.data)) return;
        StoreRorazChange(reply.data.use_item_list, reply.data.update_roraz, ERorazLevelMsg.Grown);
        // Opens the popup for the first used stack; with an empty list none opens.
        if (reply.data.use_item_list is [var mango, ..])
            UIPopupItemInfo.OpenRemaining(EItemCategory.Item, mango.sid);
    }

    /// <summary>Stores nothing: the used stacks and the boost were stored when the reply was read.</summary>
    void OnRecvUseBooster(CResAccountUseBooster reply)
    {
        // The first used stack tells which booster it was, so an empty list ends here.
        if (!Succeeded(reply.data) || reply.data.use_item_list is not [var used, ..]) return;
        if (Screens.FindUI(EUIPage.UIMyInfo) is UIMyInfo { IsActivate: true } bar) bar.SetEffectBuff();
        // An unknown item counts as MAX, which has no text in the table above, so no message
        // appears.
        var type = Data.GetBaseItem(used.item_key)?.eBoostType ?? EBoostType.MAX;
        if (boostStartTexts.TryGetValue(type, out int text)) Screens.ShowActionMessage(TableManager.GetString(text));
        if (type == EBoostType.Making) Net.RequestCraftItemList();
        ReportLessonStep(EGrowthLesson.Booster);
    }

    /// <summary>Stores the used stacks and the changed monster, and shows the change if it has a message.</summary>
    internal static void StoreRorazChange(
        List<AccountInventoryVO> used, AccountInventoryRorazVO vo, ERorazLevelMsg? msg = null)
    {
        used.Store();
        // The snapshot must be taken before the new data is stored, or the popup would compare the
        // monster with itself. If the monster is not in the bag, only the used stacks are stored.
        if (Data.GetInvenRoraz(vo.sid)?.Snapshot() is not { } before) return;
        Data.AddInvenRoraz(vo);
        Data.Changed(EData.Decks); // the cost of decks and their leader skills may have changed
        NetKingOfBrakka.ReloadHoldChance(Data.GetInvenRoraz(vo.sid)!.m_nBrakkaDeckIndex);
        if (msg is { } message)
            Screens.GetUI<UIPopupRorazNoticeStat>()!.Open(message, before, Data.GetInvenRoraz(vo.sid)!);
    }

    /// <summary>Reports a step of the lobby's lesson. Does nothing if no lesson is running.</summary>
    internal static void ReportLessonStep(EGrowthLesson step)
    {
        // The server gets the number of the step, such as 6 for Grade, so the values of
        // EGrowthLesson must not change.
        if (Screens.m_bTutorial) NetLogin.Report(ETutorialType.NewRenew, (int)step);
    }
}
