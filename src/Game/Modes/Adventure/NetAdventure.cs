namespace Game;

/// <summary>Handles the replies of adventure stages and maha clans.</summary>
public class NetAdventure() : NetBase(ENetAPI_ID.ADVENTURE)
{
    [KeyOf<QZO.TBL.table_world>] const int FirstStage = 10010101;

    protected override void Handlers()
    {
        On<CResAdventureGetStageList>(OnRecvStageList);
        On<CResAdventureGetHelperList>(OnRecvHelperList);
        On<CResAdventureStageStart>(OnRecvStageStart);
        On<CResAdventureStageFinish>(OnRecvStageEnd);
        On<CResMahaList>(OnRecvMahaList);
        On<CResMahaStart>(OnRecvMahaStart);
        On<CResMahaFinish>(OnRecvMahaFinish);
    }

    void OnRecvStageList(CResAdventureGetStageList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.InitStageList();
        int nFurthest = 0;
        foreach (var vo in cEvent.data.stage_list)
        {
            if (vo.clear_flag != 1 || Data.GetStageData((int)vo.stage_key) is not { } stage) continue;
            if (!stage.IsClear) stage.SetDeplay_R();
            stage.UpdateClear(vo.star, (int)vo.score);
            nFurthest = Math.Max(nFurthest, stage.nKey);
        }
        if (nFurthest != 0) Data.GetAccount().SetClearAdventure(nFurthest);
        else Data.GetStageData(FirstStage)?.SetEnable(true);
        Data.GetAccount().bRecvMissionStar = cEvent.data.is_receive_star_reward;
        Data.Changed(EData.Stages);
    }

    void OnRecvHelperList(CResAdventureGetHelperList cEvent)
    {
        if (Succeeded(cEvent.data)) Data.InitHelperList(cEvent.data.friendList, cEvent.data.noFriendList);
    }

    void OnRecvStageStart(CResAdventureStageStart cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.GetAccount().nSelectStageKey = (int)cEvent.request.stage_key;
        Scene_Game.Enter(EBattleType.Adventure);
    }

    void OnRecvStageEnd(CResAdventureStageFinish cEvent)
    {
        var data = cEvent.data;
        if (Succeeded(data)) Book(data.receive_exp, data.update_item_list, data.update_roraz_list, data.upgrade_roraz_list);
    }

    void OnRecvMahaStart(CResMahaStart cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        cEvent.data.use_item_list.Store();
        Scene_Game.Enter(EBattleType.MahaClan);
    }

    void OnRecvMahaFinish(CResMahaFinish cEvent)
    {
        var data = cEvent.data;
        if (Succeeded(data)) Book((int)data.receive_exp, data.update_item_list, data.resReward.roraz_list, data.upgrade_roraz_list);
    }

    /// <summary>What a battle has brought beyond the goods of its envelope.</summary>
    static void Book(int nExp, List<AccountInventoryAddItemVO> items, List<AccountInventoryRorazVO> won, List<ResInvenUpgradeRorazExp> grown)
    {
        foreach (var item in items) item.update_list_item.Store();
        foreach (var roraz in won.Concat(grown.Select(static one => one.rorazVo))) Data.AddInvenRoraz(roraz);
        Data.GetAccount().UpdateGainExp(nExp);
        Data.Changed(EData.Account);
    }

    void OnRecvMahaList(CResMahaList cEvent)
    {
        var data = cEvent.data;
        if (Succeeded(data)) Data.InitMahaClanList(data.list, data.account_open_list, data.account_daily_list);
    }
}
