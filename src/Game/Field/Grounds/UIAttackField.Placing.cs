using System.Numerics;

namespace Game;

// Choosing the cell for a tree or a building, and turning a building.
public partial class UIAttackField
{
    [Text] const int OnlyOneTree = 81021, NoTreeThere = 81022, AskPlantHere = 81023, AskBecomeOwner = 81024;
    [Text] const int CannotStandHere = 81056;
    [Text] const int BeatTreeFirst = 81311, TooFarToBuild = 105004, InTheWater = 105018, Taken = 81020;
    [Text] const int GateIsClosed = 105062;
    const float BuildReach = 28, GridHeight = 0.15f;

    ZoneObjectType _objectBuildType;
    long _rotObjSid;

    BuildingPlan Plan => Objects.Node.GetOrAdd<BuildingPlan>();
    GridMesh Grid => (Objects.Node.Child("GridMap") ?? new("GridMap", Objects.Node)).GetOrAdd<GridMesh>();

    /// <summary>What stands against a tree of one's own on this land; null when it may be planted.</summary>
    string? WhyNoTree
    {
        get
        {
            if (IsMyTurnToPlant) return null;
            if (Owner.IsNobody) return TableManager.GetString(BeatTreeFirst);
            if (Field.OwnTree is not null) return TableManager.GetString(OnlyOneTree);
            bool isOpen = Field.kingFieldZoneInfo is { use_family: true };
            if (isOpen && Field.ZoneTrees.Contains(0)) return null;
            return TableManager.GetString(NoTreeThere) + (isOpen ? "" : " " + TableManager.GetString(GateIsClosed));
        }
    }

    void BeginBuild(ZoneObjectType type, int key)
    {
        _objectBuildType = type;
        Plan.DecoKey = key;
        StopMove();
        m_UIManager.HideUI(EUIPage.UIPopupBrakkaObjectM);
        Hud.UIBuildingBuild(false);
        Hud.UIFieldShow(false, hide_stick: false); // it moves the view
        mCameraControl.SetBuildCameraMode(true);
        if (type == ZoneObjectType.eRotation) return;
        var here = mLocationMgr.Place;
        float size = mLocationMgr.BuildTileSize(here.longitude, here.latitude);
        Grid.ShowGrid(CellAt(mOurFavor.Position) + new Vector3(-4.5f * size, GridHeight, -5.5f * size), size, TakenCells());
    }

    /// <summary>The middles of the cells in which something stands. Who plants as the winner finds no other tree there.</summary>
    IEnumerable<Vector3> TakenCells()
    {
        bool cleared = _objectBuildType == ZoneObjectType.eTree && IsMyTurnToPlant;
        var things = Field.zoneObjList
            .Where(thing => !(cleared && thing.deploy_type == ZoneObjects.Tree))
            .Select(static thing => new Coordinates(thing.deploy_lat, thing.deploy_lon).ToWorld());
        return (Objects[ZoneObjects.DarkTree] is { } dark ? things.Append(dark.Node.Position) : things).Select(CellAt);
    }

    public void OnEventRotation(long sid)
    {
        if (Field.Record(sid) is not { } record || Objects[sid] is not { } building) return;
        BeginBuild(ZoneObjectType.eRotation, record.deploy_key);
        _rotObjSid = sid;
        building.Node.SetActive(false);
        ShowPlan(building.Node.Position);
    }

    void TurnBuilding(int state) => Plan.Turning = state;

    void ShowPlan(Vector3 place)
    {
        mCameraControl.BuildCameraRound(place);
        if (Plan.MoveTo(place)) Hud.UIBuildingBuild(true);
    }

    Vector3 CellAt(Vector3 point)
    {
        var place = Coordinates.FromWorld(point);
        return mLocationMgr.BuildTileMidPoint(place.longitude, place.latitude);
    }

    public void ChooseCell(Vector3 point)
    {
        if (_objectBuildType == ZoneObjectType.eRotation) return;
        var cell = CellAt(point);
        bool inside = mLocationMgr.IsCheckFieldZone(cell);
        bool isTree = _objectBuildType == ZoneObjectType.eTree;
        if (Vector3.Distance(mOurFavor.Position, point) > BuildReach) Field.Tell(TooFarToBuild);
        else if (!mLocationMgr.Ground.IsDry(cell)) Field.Tell(InTheWater);
        else if (TakenCells().Any(taken => Vector3.Distance(taken, cell) < 1)) Field.Tell(Taken);
        else if (!isTree)
        {
            if (inside) ShowPlan(cell);
            else
                Field.ShowMessage(UIPopupAttackDialog.MessageType.OK, null,
                    CommonUtil.Format(CannotStandHere, Decorations.Name(Plan.DecoKey)));
        }
        else if (!inside) Field.Tell(NoTreeThere, ObjectPlantFinish);
        else
        {
            var place = Coordinates.FromWorld(cell).Rounded;
            if (WhyNoTree is null) TreePlantPopup(place);
            else // the gate may be open by now
                NetAttack.AskAgain(EAreaCall.Refresh)?.Then(this, _ => TreePlantPopup(place));
        }
    }

    void TreePlantPopup(Coordinates cell)
    {
        var lat = (float)cell.latitude;
        var lon = (float)cell.longitude;
        void Plant() => WithGuards(deck => m_NetManager.RequestKingTreePlant(lat, lon, deck, Field.OwnTree?.sid ?? 0));

        if (WhyNoTree is { } reason)
            Field.ShowMessage(UIPopupAttackDialog.MessageType.OK, null, reason, null, ObjectPlantFinish);
        else if (IsMyTurnToPlant) AskToPlant(Owner.IsNobody ? AskBecomeOwner : AskPlantHere, Plant);
        else AskToPlant(AskPlantHere, () => m_NetManager.RequestKingNormalTreePlant(lat, lon, Owner.Seat));
    }

    void AskToPlant(int question, Action plant) =>
        Field.ShowMessage(UIPopupAttackDialog.MessageType.YESNO, null, TableManager.GetString(question), null,
            ObjectPlantFinish + plant, ObjectPlantFinish, TableManager.GetString(ButtonWords.Plant));

    public void RequestBuilding()
    {
        if (Plan.Preview == null) return;
        if (_objectBuildType == ZoneObjectType.eBuilding)
        {
            var place = Coordinates.FromWorld(Plan.Preview.Node.Position).Rounded;
            m_NetManager.RequestPlantObject(Plan.DecoKey, 0, 0, (float)place.latitude, (float)place.longitude, Plan.Angle);
        }
        else m_NetManager.RequestKingObjectUpdate(_rotObjSid, Plan.Angle);
        ObjectPlantFinish();
    }

    public void ObjectPlantFinish()
    {
        if (_objectBuildType == ZoneObjectType.eRotation && Objects[_rotObjSid] is { } turned) turned.Node.SetActive(true);
        mCameraControl.SetBuildCameraMode(false);
        Hud.UIBuildingBuild(false);
        Hud.UIFieldShow(true, false);
        Grid.ShowGrid(default, 0);
        Plan.Clear();
    }
}
