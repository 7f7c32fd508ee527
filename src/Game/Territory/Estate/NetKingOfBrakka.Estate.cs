/*
 * Applies the server's replies about the player's areas to the client's data and refreshes what
 * depends on them. RegisterManagementHandlers ties each reply to its handler, and the handlers
 * change data only after the reply is accepted. Those about a single area get it through
 * AreaChanged, which looks it up by the coordinates in the request. Both ways of giving up an area
 * end in OnGivenUp, and both ways of losing families in OnFamilyLeft.
 */
namespace Game;

// Tax and harvest of the player's areas, their families, and giving them up.
public partial class NetKingOfBrakka
{
    [Text] const int CoinsCollected = 81130, KolvaPicked = 81101, NothingRipe = 81359, TreeHasLeft = 81089;

    void RegisterManagementHandlers()
    {
        On<CResKingGetTax>(OnRecvGetRewardCoin);
        On<CResKingTreeAllHarvest>(OnRecvKingTreeAllHarvest);
        On<CResKingChangeFamilyAgree>(OnRecvBrakkaFamilyAgree);
        On<CResKingChangeFamilyRelease>(OnRecvBrakkaFamilyRelease);
        On<CResKingDestroy>(OnRecvBrakkaAreaRelease);
        On<CResKingRandmarkDestroy>(OnResponseKingRandmarkDestroy);
    }

    void OnRecvGetRewardCoin(CResKingGetTax reply)
    {
        bool wasCollected = reply.request.request_flag != 0; // otherwise only the amounts were requested
        // Accepted is evaluated first, so it also gets the replies to requests for the amounts
        // alone.
        if (!Accepted(reply.data) || !wasCollected) return;
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_coin);
        Screens.ShowActionMessage(CommonUtil.Format(CoinsCollected, reply.data.getTaxCoin), isBrakkaKing: true);
        Net.RequestKingAreaList(); // the coins that each area has earned have changed
    }

    void OnRecvKingTreeAllHarvest(CResKingTreeAllHarvest reply)
    {
        if (!Accepted(reply.data)) return;
        // The counts are set to 0 here without requesting the list again, even if the reply says
        // that nothing was picked.
        foreach (var area in Data.GetBrakkaAreaList()) area.nHarvestableKolva = 0;
        Data.Changed(EData.Areas);
        if (reply.data.harvestKolvaCount <= 0) UIPopupBrakkaMsg.Open(NothingRipe);
        else Screens.ShowActionMessage(CommonUtil.Format(KolvaPicked, reply.data.harvestKolvaCount),
            isBrakkaKing: true);
    }

    void OnRecvBrakkaFamilyAgree(CResKingChangeFamilyAgree reply)
    {
        if (AreaChanged(reply.data, reply.request.king_area_x, reply.request.king_area_y) is not { } area) return;
        area.bAllowFamily = reply.request.agree;
        GoogleMap_BrakkaKing.ReloadArea(area.AREA_X, area.AREA_Y);
        // Allowing families removes none, so only a ban empties the slots and requests the areas
        // again.
        if (area.bAllowFamily) return;
        Array.Clear(area.aFamily);
        OnFamilyLeft();
    }

    void OnRecvBrakkaFamilyRelease(CResKingChangeFamilyRelease reply)
    {
        int slot = reply.request.family_index;
        if (AreaChanged(reply.data, reply.request.king_area_x, reply.request.king_area_y) is not { } area) return;
        // The name has to be read before the slot is emptied. An empty slot, or one with an nSID
        // of 0, gives no message but is still cleared.
        if (area.aFamily[slot] is { nSID: not 0 } family)
            Screens.ShowActionMessage(CommonUtil.Format(TreeHasLeft, family.strName));
        area.aFamily[slot] = null;
        GoogleMap_BrakkaKing.ReloadArea(area.AREA_X, area.AREA_Y);
        OnFamilyLeft();
    }

    static void OnFamilyLeft()
    {
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
        Net.RequestKingAreaList(); // the server has also collected the area's tax
    }

    void OnRecvBrakkaAreaRelease(CResKingDestroy reply)
    {
        if (AreaChanged(reply.data, reply.request.king_area_x, reply.request.king_area_y) is { } area) OnGivenUp(area);
    }

    void OnResponseKingRandmarkDestroy(CResKingRandmarkDestroy reply)
    {
        if (AreaChanged(reply.data, reply.request.Tile.nX, reply.request.Tile.nY) is { } area) OnGivenUp(area);
    }

    /// <summary>Returns the area that a request has changed; null if it has failed or the area is unknown.</summary>
    static CBrakkaArea? AreaChanged(ResBase reply, int areaX, int areaY)
    {
        // Runs before the check, so a refused reply announces a change too.
        Data.Changed(EData.Areas);
        return Accepted(reply, (areaX, areaY)) ? Data.GetArea(areaX, areaY) : null;
    }

    static void OnGivenUp(CBrakkaArea area)
    {
        Screens.HideUI(EUIPage.UIPopupBrakkaManagement); // otherwise it would report the area as lost
        Screens.HideUI(EUIPage.UIPopupBrakkaIntegratedManagement);
        // The steps below still take the coordinates, type and tree from this object, so the
        // reference is needed after the release.
        Data.ReleaseBrakkaArea(area);
        if (GoogleMap_BrakkaKing.Inst is { } map) map.ReturnToMyPosition();
        GoogleMap_BrakkaKing.ReloadArea(area.AREA_X, area.AREA_Y);
        // The owner's tree is removed only for a private area, and only while a field exists.
        if (area.eType == EAreaType.Private && UIAttackField.Existing is { } field)
            field.DestroyObject(area.nOwnerTreeSID);
        NetAttack.RequestArea(
            area.eType == EAreaType.Private ? EAreaRequestReason.Released : EAreaRequestReason.Refresh);
    }
}
