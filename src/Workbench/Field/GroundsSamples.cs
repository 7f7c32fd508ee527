/*
 * Registers samples of the player's own area in the field: a ripe tree, a growing one, a building
 * being placed and a guide's search. Each starts with EnterOwnArea, which enters the field, builds
 * zone records around the player's position, hands them to the shared attack container and has the
 * page build the objects. The returned page is then used for any further steps.
 */
using System.Numerics;
using EventSystem;
using EventSystem.Msg;
using Game;
using QZO.TBL;

namespace Workbench;

sealed class GroundsSamples : Samples
{
    [KeyOf<table_decoopt>] const int Cottage = 1032, Windmill = 1033;
    [KeyOf<table_roraz>] const int Guide = 1221141;
    const long TreeSid = 1, CottageSid = 2;

    public GroundsSamples()
    {
        Add(nameof(UIBuildingName), static () => EnterOwnArea(EAreaRequestReason.Refresh), "ripe", seconds: 1.5f);
        Add(nameof(UIBuildingName), static () => EnterOwnArea(EAreaRequestReason.OwnTree, treeNorth: 4),
            "growing", seconds: 4.2f);
        Add(nameof(UIBuildingName), static () =>
        {
            var page = EnterOwnArea(EAreaRequestReason.Refresh);
            // The event announces the building to be placed, so it comes before a cell is chosen,
            // 20 units west and 10 north of the player.
            Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.buildObject, Windmill));
            page.ChooseCell(page.mOurFavor.Position + new Vector3(-20, 0, 10));
        }, "placing", seconds: 1.5f);
        Add(nameof(UIBuildingName), static () =>
        {
            var page = EnterOwnArea(EAreaRequestReason.Refresh, treeNorth: 150);
            var search = page.Objects.Node.GetOrAdd<GuideSearch>();
            // A delegate, not a fixed value, so the seat is looked up whenever the search asks for
            // its target.
            search.Target = () => page.Seat;
            search.PlayAniUseItemRoraz(Guide, page.mOurFavor, GameSoundManager.GameSound.ef_zz6);
        }, "guide", seconds: 7);
    }

    /// <summary>
    /// Enters the player's own area, with a tree and a cottage. The fruit is ripe unless the reason is OwnTree. With
    /// maximum values, a rival is about to take over the area.
    /// </summary>
    /// <param name="treeNorth">How far the tree is north of the player.</param>
    static UIAttackField EnterOwnArea(EAreaRequestReason reason, float treeNorth = 20)
    {
        Player.EnterField();
        Screens.HideAllPopup();
        // Existing is read only after EnterField, which the page's presence depends on.
        var page = UIAttackField.Existing!;
        var field = BrakkaAttackContainer.Instance;
        var me = Data.GetAccount();
        var now = CommonUtil.GetNowDate();
        // Takes offsets in world units from the player and turns them into latitude and longitude,
        // since the zone records hold map coordinates.
        AccountZoneObjVO CreateObject(long sid, int kind, float east, float north)
        {
            var position = Coordinates.FromWorld(page.mOurFavor.Position + new Vector3(east, 0, north));
            return new()
            {
                sid = sid, deploy_type = kind, account_sid = me.nSid, deploy_lat = position.latitude,
                deploy_lon = position.longitude,
            };
        }
        // The tree stands a fifth as far east as north: 20 north gives 4 east, 150 north gives 30
        // east.
        var tree = CreateObject(TreeSid, ZoneObjects.Tree, treeNorth / 5, treeNorth);
        var house = CreateObject(CottageSid, ZoneObjects.Decoration, -9, 42);
        house.deploy_key = Cottage;
        house.deploy_name = TerritoryDialogSamples.AreaName;
        tree.hidden_flag = UsesMaxValues ? 1 : 0;
        // Harvest time is the present moment for OwnTree and a day ago for other reasons, written
        // as text because the record holds it so.
        tree.harvest_time = $"{now.AddDays(reason == EAreaRequestReason.OwnTree ? 0 : -1):yyyy-MM-dd HH:mm:ss}";
        var area = new KingAreaVO
        {
            owner_account_sid = me.nSid, owner_account_name = me.strNickname, owner_tree_sid = TreeSid,
        };
        if (UsesMaxValues)
        {
            area.owner_status = (int)EAreaStatus.OwnerChange;
            // Puts the end of the guard 20 hours ahead, so the takeover is still pending when the
            // area is shown.
            area.guard_end_time = $"{now.AddHours(20):yyyy-MM-dd HH:mm:ss}";
        }
        field.SetZone((int)EAreaType.Private, area, null, [tree, house], [], []);
        // The zone is set first, because TreeSid refers to the tree handed over there.
        page.BuildKingObject(reason, TreeSid);
        return page;
    }
}
