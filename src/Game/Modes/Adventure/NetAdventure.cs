/*
 * Applies server replies to the game data, then signals the change, opens a page or enters a
 * battle. RegisterHandlers binds reply types to methods, which often read the request too, because
 * it tells which stage, clan or deck the reply is about. The stage list reply has to come first,
 * as it creates the stages that later lookups need. A battle begins in one of the two start
 * handlers; both finish handlers build a BattleResult and share Finish and StoreRewards.
 */
namespace Game;

/// <summary>Handles the replies of adventure stages and Maha clans.</summary>
public class NetAdventure() : NetBase(ENetAPI_ID.ADVENTURE)
{
    /// <summary>
    /// Enabled when the reply contains no cleared stage, so that a new account has a stage to
    /// enter.
    /// </summary>
    [KeyOf<QZO.TBL.table_world>] const int FirstStage = 10010101;
    [Text] const int HelperHasLeft = 7021, Refunded = 7053;

    protected override void RegisterHandlers()
    {
        On<CResAdventureGetStageList>(OnRecvStageList);
        On<CResAdventureGetHelperList>(OnRecvHelperList);
        On<CResAdventureStageStart>(OnRecvStageStart);
        On<CResAdventureStageFinish>(OnRecvStageEnd);
        On<CResAdventureReceiveReward>(OnRecvReward);
        On<CResMahaList>(OnRecvMahaList);
        On<CResMahaOpen>(OnRecvMahaOpen);
        On<CResMahaStart>(OnRecvMahaStart);
        On<CResMahaFinish>(OnRecvMahaFinish);
    }

    void OnRecvStageList(CResAdventureGetStageList reply)
    {
        if (!Succeeded(reply.data)) return;
        // Has to run before the loop, because GetStageData finds nothing until the stages exist.
        // On later replies it returns at once and the same stage objects are updated.
        Data.InitStageList();
        int furthest = 0;
        foreach (var vo in reply.data.stage_list)
        {
            // Skips stages that are not cleared and keys that the world table does not contain.
            if (vo.clear_flag != 1 || Data.GetStageData((int)vo.stage_key) is not { } stage) continue;
            // Checked before UpdateClear records the victory, so a stage that an earlier reply has
            // already cleared keeps its enemies.
            if (!stage.IsClear) stage.SetDeplay_R(); // draws new enemies, once per login
            stage.UpdateClear(vo.star, (int)vo.score);
            // Keeps the highest key, whatever the order of the reply: 10010103 followed by
            // 10010101 leaves 10010103.
            furthest = Math.Max(furthest, stage.nKey);
        }
        // Still 0 if the loop accepted no stage.
        if (furthest != 0) Data.GetAccount().SetClearAdventure(furthest);
        else Data.GetStageData(FirstStage)?.SetEnable(true);
        Data.GetAccount().bRecvMissionStar = reply.data.is_receive_star_reward;
        Data.Changed(EData.Stages);
        if (reply.data.given_back is { } refund) StoreRefund(refund);
    }

    /// <summary>Stores the refund for what was not used when the game was closed, and tells the player.</summary>
    static void StoreRefund(ResReward refund)
    {
        Data.AddReward(refund);
        // Makes one line for each icon: the name, then the amount with grouped digits, such as
        // +1,500 for 1500 where the comma is the separator.
        var lines = CItemIcon.Of(refund).Select(static icon => $"{icon.Name} +{icon.nValue:N0}");
        Screens.ShowReport(CommonUtil.Format(Refunded, string.Join('\n', lines)));
    }

    void OnRecvHelperList(CResAdventureGetHelperList reply)
    {
        if (Succeeded(reply.data)) Data.InitHelperList(reply.data.friendList, reply.data.noFriendList);
    }

    void OnRecvReward(CResAdventureReceiveReward reply)
    {
        if (!Succeeded(reply.data)) return;
        Data.GetAccount().bRecvMissionStar = true;
        // The reward comes as a mail. Looking up its sid first keeps a mail that is already in the
        // mailbox from appearing twice.
        if (Data.FindMailbox(reply.data.mailboxVo.sid) is null) Data.AddMailbox(new(reply.data.mailboxVo));
        Data.Changed(EData.Stages);
    }

    void OnRecvMahaOpen(CResMahaOpen reply)
    {
        if (!Succeeded(reply.data)) return;
        // The clan is found by the id in the request and compared with m_nSID, not with the table
        // key that OnRecvMahaStart uses. If no clan matches, nothing is set.
        Data.GetMahaClanList().Find(clan => clan.m_nSID == reply.request.maha_id)?.m_bOpen = true;
        Data.Changed(EData.Modes);
    }

    void OnRecvMahaList(CResMahaList reply)
    {
        var data = reply.data;
        if (Arrived(reply)) Data.InitMahaClanList(data.list, data.account_open_list, data.account_daily_list);
    }

    // ---- start

    void OnRecvStageStart(CResAdventureStageStart reply)
    {
        // The helper check comes first: when it has told the player, the || stops there and
        // Succeeded does not see the reply.
        if (ReportMissingHelper(reply.request.friend_sid, reply.data) || !Succeeded(reply.data)) return;
        // AdventureStage and GetCurrStageData read this key, so it is set before the battle scene
        // is entered.
        Data.GetAccount().nSelectStageKey = (int)reply.request.stage_key;
        Scene_Game.Enter(EBattleType.Adventure);
    }

    void OnRecvMahaStart(CResMahaStart reply)
    {
        if (ReportMissingHelper(reply.request.friend_sid, reply.data) || !Succeeded(reply.data)) return;
        reply.data.use_item_list.Store();
        var clan = Data.GetMahaClanList().Find(one => one.m_nTableKey == reply.request.maha_key);
        // No new count is read from the reply, so the local one is lowered here, for example from
        // 3 to 2.
        if (clan is not null) clan.m_nCount--;
        Scene_Game.Enter(EBattleType.MahaClan);
    }

    /// <summary>True if a reply says that the helper is gone. Then tells the player and reloads the list.</summary>
    public static bool ReportMissingHelper(long helperSid, ResBase reply)
    {
        if (reply.result is not (eResult.NotExist or eResult.NotExistRoraz)) return false;
        // A helper that is not in the local list cannot be the cause, so the reply goes back to
        // the caller as an ordinary failure.
        if (Data.GetHelper(helperSid) is null) return false;
        Screens.Notice(TableManager.GetString(HelperHasLeft));
        // Without the reload, the player could choose the same missing helper again.
        Net.RequestHelperList();
        return true;
    }

    // ---- result

    void OnRecvStageEnd(CResAdventureStageFinish reply)
    {
        var data = reply.data;
        // Victory and deck come from the request, the gains from the reply. Kolva arrives as a
        // bare number, so it is wrapped in a ResReward and put first, to become an icon like the
        // other rewards.
        var result = new BattleResult(reply.request.win, data.receive_star, data.receive_coin, data.receive_exp)
        {
            Team = BattleResult.TeamOf(Data.GetDeck(reply.request.deck_sid)),
            Found =
            [
                .. data.receive_reward_list
                    .Prepend(new() { kolva = data.receive_kolva })
                    .SelectMany(CItemIcon.Of),
            ],
            EndsDifficulty = data.ends_road,
            Bonus = [.. data.receive_roulette_reward_list.SelectMany(CItemIcon.Of)],
        };
        // Storing is passed as an action, because Finish decides whether it runs.
        Finish(data, result, EUIPage.UIAdventureResult,
            () => StoreRewards(data.receive_exp, data.update_item_list, data.update_roraz_list,
                data.upgrade_roraz_list));
    }

    void OnRecvMahaFinish(CResMahaFinish reply)
    {
        var data = reply.data;
        var result = new BattleResult(reply.request.win, data.star, (int)data.receive_coin, (int)data.receive_exp)
        {
            Team = BattleResult.TeamOf(Data.GetDeck(reply.request.deck_sid)),
            Found = [.. CItemIcon.Of(data.resReward)],
        };
        // The monsters won come from resReward here, whereas an adventure reply has a separate
        // list for them.
        Finish(data, result, EUIPage.UIMahaClanResult,
            () => StoreRewards(result.Exp, data.update_item_list, data.resReward.roraz_list, data.upgrade_roraz_list));
    }

    /// <summary>
    /// Stores the rewards of a battle and opens its result page. If no battle is on the screen, this is the reply to a
    /// report that was sent again, and <see cref="PendingBattleReport"/> tells the player instead.
    /// </summary>
    static void Finish(ResBase reply, BattleResult result, EUIPage page, Action storeRewards)
    {
        // Storing does not depend on a battle scene, so a report that was sent again still brings
        // its rewards. While IsBooked is true, storing is skipped, but the result page can still
        // open.
        if (Succeeded(reply) && !PendingBattleReport.IsBooked) storeRewards();
        if (reply.result == eResult.Success && Scene_Game.Instance is { } scene)
            Screens.GetUI<StageResultPage>(page)!.SetResult(result, scene.Battle.Setup.Stage);
    }

    /// <summary>Stores all rewards except goods, which every reply stores itself.</summary>
    /// <param name="wonMonsters">The monsters that the battle has brought.</param>
    /// <param name="team">The monsters that fought, with their new experience.</param>
    static void StoreRewards(int exp, List<AccountInventoryAddItemVO> items, List<AccountInventoryRorazVO> wonMonsters,
        List<ResInvenUpgradeRorazExp> team)
    {
        foreach (var item in items) item.update_list_item.Store();
        // The monsters won and the team go through the same call, the ones won first.
        foreach (var roraz in wonMonsters.Concat(team.Select(static one => one.rorazVo))) Data.AddInvenRoraz(roraz);
        Data.GetAccount().UpdateGainExp(exp);
        // Signalled last, so that whoever reacts to it reads the items, monsters and experience
        // already stored.
        Data.Changed(EData.Account);
    }
}
