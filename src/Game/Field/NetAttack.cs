/*
 * Applies the server's replies to the shared state in BrakkaAttackContainer and to the field page,
 * if there is one. HandlesReplyTo picks the replies that belong here, and RegisterHandlers maps
 * their events to the handlers. A handler usually checks the result, takes over the server's
 * totals for water and mileage, and only then updates popups and markers. Refused items, catches
 * and boxes go through ShowRefusal, other failures through Succeeded.
 */
using static Game.eAttackInvenEventType;

namespace Game;

/// <summary>Handles the replies to requests that were sent from the field, not from another scene.</summary>
public partial class NetAttack : NetBase
{
    [Text] const int MissionDone = 81335, NoLongerThere = 101001, WaterIsFull = 101004, AllMissionsDone = 101010;
    [Text]
    static readonly Dictionary<DeployVO.eType, int> lastOfTheDay = new()
    {
        [DeployVO.eType.Trap] = 101005, [DeployVO.eType.ItemHeart] = 101006, [DeployVO.eType.ItemRecovery] = 101007,
    };

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    /// <summary>
    /// May be null, as a deck battle can keep the handlers registered after the scene has closed.
    /// Code that uses it has to allow for that.
    /// </summary>
    static UIAttackField? Page => UIAttackField.Existing;

    /// <summary>
    /// The two battle requests go out through Send, not SendFromField, so they are recognized by
    /// their type.
    /// </summary>
    protected override bool HandlesReplyTo(ReqBase? request) =>
        request is { IsFromField: true } or ReqAttackBattleStart or ReqAttackBattleFinish;

    protected override void RegisterHandlers()
    {
        On<CResAttackGetList>(OnResponseGettAttackList);
        On<CResAttackUseItem>(OnResponseUseItem);
        On<CResAttackCaptureRoraz>(OnResponseCapture);
        // Boxes and traps share a handler because their replies have the same type. It needs the
        // request's data, which NetManager.Open sets before sending.
        On<CResAttackCaptureItem>(static reply => OnBoxOrTrapOpened(reply.request.data!, reply.data));
        On<CResAttackCaptureTrap>(static reply => OnBoxOrTrapOpened(reply.request.data!, reply.data));
        On<CResAttackTodayMissionResult>(OnResponseAttackTodayMissionResult);
        On<CResAttackBattleStart>(OnRecvBattleStart);
        On<CResAttackBattleFinish>(OnRecvBattleFinish);
        RegisterTerritoryHandlers();
    }

    static void OnResponseGettAttackList(CResAttackGetList reply)
    {
        var data = reply.data;
        var zone = LocationManager.ZoneOf(new(reply.request.user_latitude, reply.request.user_longitude));
        if (Page is not { ListRequest: { } latest } page) return;
        // A late reply must not overwrite the current zone. If the player went from zone A to B
        // and the reply for A comes now, it is not shown, but B is requested again to correct the
        // server's idea of the position.
        if (reply.request != latest)
        {
            // The request sent below is not stored as ListRequest, so its own reply also lands
            // here. It ends at this check if the player is still in that zone, which prevents an
            // endless exchange.
            if (zone == page.mLocationMgr.Zone) return;
            // if the server has processed this request last, it believes that the player is still there
            var (lat, lon) = Coordinates.FromWorld(page.mLocationMgr.zoneCenterPos);
            Net.requestGettAttackList((float)lat, (float)lon);
            return;
        }
        if (!Succeeded(data)) return;
        Field.SetZone(data.area_condition, data.kingArea, data.king_area_join, data.accountAreaZoneObj, data.userRoraz,
            data.aiRoraz);
        Field.NameZone(data.area_name);
        Field.remainingToday = data.info_list;
        Field.InitAttackVO(data.power, data.max_power);
        Field.WaterCountChange(data.stamina);
        Field.curMillieage = (int)data.mileage;
        Field.todayMissionInfo = data.todayMissionInfo ?? new();
        Field.arrAttackDeck = data.roraz;

        page.UpdateUserRoraz();
        page.UpdateFightField();
        page.BuildKingObject(EAreaRequestReason.List);
        List<DeployVO> markers = [.. Scatter.GenerateMarkers(zone, data), .. Scatter.PreparePlaced(data.deployVoList)];
        // The page sets Area_Enter only after its first list has arrived, so a marker is moved
        // ahead of the player while the field is still loading, not at later zone changes.
        if (Field.fieldState != BrakkaAttackContainer.FieldState.Area_Enter)
            Scatter.MoveOneAhead(markers, page.mOurFavor.Position, zone);
        page.mGPSItemBox.SetMarkerList(markers);
        Field.OnEventInventory(UpdateAll);
        Field.curRemainFieldResetTime = data.remain_reset_time;
        Field.ResetRemainFieldResetTime();
        Net.RequestKingDeckList();
    }

    static void OnResponseUseItem(CResAttackUseItem reply)
    {
        if (reply.data.result != eResult.Success)
        {
            ShowRefusal(reply.data, null);
            return;
        }
        Field.WaterCountChange(reply.data.stamina);
        // The heal state, cooldown and effect belong to water alone. Another item only brings the
        // new stamina.
        if (reply.data.use_item_key != Attack_Item.Water) return;
        Field.OnEventInventory(UpdateHealState);
        Field.StartItemCooltime(Attack_Item.Water);
        Page?.PlayItemRecoveryEffect();
    }

    static void OnResponseCapture(CResAttackCaptureRoraz reply)
    {
        var data = reply.data;
        var wild = reply.request.data!;
        var marker = Page?.mGPSItemBox.GetItem(wild.uuid);
        // A failed catch is a regular outcome that still brings new stamina and mileage, so it
        // passes this check along with success. Other results are refusals, after which the field
        // is shown again.
        if (data.result is not (eResult.Success or eResult.AttackFailCaptureRoraz))
        {
            Page?.OnEvent(eFieldEventType.Field_Show);
            ShowRefusal(data, marker);
            return;
        }
        Field.WaterCountChange(data.stamina);
        Field.curMillieage = (int)data.mileage;
        Field.OnEventInventory(UpdateMileageFightPoint);
        if (data.result == eResult.AttackFailCaptureRoraz)
        {
            // A creature of type Attack flees after a failed catch and its marker goes. For
            // another type the marker is not dismissed here.
            bool hasEscaped = wild.type == DeployVO.eType.Attack;
            Field.AddResultPopup(hasEscaped ? CatchResultType.ESCAPE : CatchResultType.FAIL_DEFEAT_BATTLE);
            if (hasEscaped) Page?.mGPSItemBox.Dismiss(marker);
            return;
        }
        if (data.add_roraz is { } caught) UnseenMonsters.MarkUnseenFrom(caught.sid);
        Field.AddResultPopup(CatchResultType.SUCCESS, data.reward_catch_point, data.reward_mileage,
            data.reward_heart_point, data.add_roraz?.sid ?? 0);
        if (data.reward_mileage_key > 0)
        {
            Field.AddResultPopup(CatchResultType.MILLEAGE, data.reward_mileage_key);
            Field.OnEventInventory(UpdateKolvaTree);
        }
        Page?.mGPSItemBox.UpdateMarkerList(data.deployVO);
        Page?.mGPSItemBox.RemoveMarkerData(marker);
    }

    /// <summary>Handles the reply to opening a box or a trap.</summary>
    static void OnBoxOrTrapOpened(DeployVO opened, ResAttackCaptureItem data)
    {
        var marker = Page?.mGPSItemBox.GetItem(opened.uuid);
        // Removed before the result is checked, so a refused box or trap disappears as well. That
        // is why ShowRefusal gets no marker below.
        Page?.mGPSItemBox.RemoveMarkerDelay(marker);
        if (data.result != eResult.Success)
        {
            ShowRefusal(data, null);
            return;
        }
        Field.WaterCountChange(data.stamina);
        // A recovery box shows energy if add_item is null, otherwise water. A trap shows its egg
        // only if the first reward has at least one updated item; with an empty list there is no
        // popup.
        if (opened.type == DeployVO.eType.ItemHeart)
            Field.AddResultPopup(CatchResultType.GET_HEART, data.reward_heart_point);
        else if (opened.type == DeployVO.eType.ItemRecovery)
            Field.AddResultPopup(
                data.add_item is null ? CatchResultType.GET_ENERGY : CatchResultType.GET_BRAKKA_WATER, 1);
        else if (data.resReward?.item_list is [{ update_list_item: [var egg, ..] }, ..])
            Field.AddResultPopup(CatchResultType.GET_TRAP_EGG, egg.item_key);
        Field.OnEventInventory(UpdateHealState);
        Field.OnEventInventory(UpdateNabauBless);
        Field.remainingToday = data.info_list;
        // Goes on only if the entry for this type exists and has reached 0. With 0 traps left, for
        // example, the remaining trap markers are removed and text 101005 is shown. A type that
        // gets this far needs an entry in lastOfTheDay, as a missing key throws.
        if (Scatter.FindRemaining(Field.remainingToday, opened.type) is not { deploy_count: 0 }) return;
        Page?.mGPSItemBox.RemoveAll(opened.type);
        Screens.ShowActionMessage(TableManager.GetString(lastOfTheDay[opened.type]));
    }

    /// <summary>
    /// Turns the expected refusals into notices. A null marker means that the caller has none to
    /// dismiss.
    /// </summary>
    static void ShowRefusal(ResBase data, Attack_Marker? marker)
    {
        switch (data.result)
        {
            case eResult.NotExist:
                Page?.mGPSItemBox.Dismiss(marker);
                Field.Notice(NoLongerThere);
                break;
            case eResult.AttackMaxStamina: Field.Notice(WaterIsFull); break;
            case eResult.AttackNoRoom: Field.Notice(BrakkaAttackContainer.NoRoom); break;
            case eResult.AttackNoStamina:
                // The server has found no water left, so the count shown is corrected to match.
                Field.WaterCountChange(0);
                Field.Notice(BrakkaAttackContainer.NoWater);
                break;
            default: Succeeded(data); break; // shows the error
        }
    }

    static void OnResponseAttackTodayMissionResult(CResAttackTodayMissionResult reply)
    {
        if (!Succeeded(reply.data)) return;
        Field.todayMissionInfo = reply.data;
        // The mission state above is replaced in any case, but only a mission completed by this
        // very request is announced. RESULT_ALREADY_COMPLETE stays silent.
        if (reply.data.result_type == ResAttackTodayMissionInfo.RESULT_COMPLETE)
            Screens.ShowActionMessage(
                TableManager.GetString(reply.data.today_mission_complete ? AllMissionsDone : MissionDone));
    }
}
