/*
 * Lets the player pick a cell for a tree or building, or turn a building that stands already.
 * BeginBuild has to come first: it stores the type that the other methods branch on and switches
 * HUD and camera to build mode. ChooseCell then checks a tapped point; a building gets a preview
 * that RequestBuilding sends, while a tree goes through the questions of TreePlantPopup.
 * ObjectPlantFinish leaves build mode, whether the player goes ahead or declines.
 */
using System.Numerics;

namespace Game;

// Choosing the cell for a tree or building, and rotating a building.
public partial class UIAttackField
{
    [Text] const int OnlyOneTree = 81021, NoTreeThere = 81022, AskPlantHere = 81023, AskBecomeOwner = 81024;
    [Text] const int CannotStandHere = 81056;
    [Text] const int BeatTreeFirst = 81311, TooFarToBuild = 105004, InTheWater = 105018, Taken = 81020;
    [Text] const int GateIsClosed = 105062;
    const float MaxBuildDistance = 28, GridHeight = 0.15f;

    ZoneObjectType _objectBuildType;
    /// <summary>
    /// Sid of the building being turned; it has a meaning only while the type is eRotation.
    /// </summary>
    long _rotObjSid;

    BuildingPlan Plan => Objects.Node.GetOrAdd<BuildingPlan>();
    GridMesh Grid => (Objects.Node.Child("GridMap") ?? new("GridMap", Objects.Node)).GetOrAdd<GridMesh>();

    /// <summary>The reason why the player cannot plant a tree on this land; null if they can.</summary>
    string? PlantingObstacle
    {
        // The order matters: a winner may plant whatever the other conditions say. Anyone else
        // needs an owned zone, no tree of their own, use_family set and a 0 among the zone's
        // trees. If only the 0 is missing, the text is NoTreeThere; if use_family is off or the
        // zone info is null, GateIsClosed is added.
        get
        {
            if (Owner.IsMineToTake) return null;
            if (Owner.IsNobody) return TableManager.GetString(BeatTreeFirst);
            if (Field.OwnTree is not null) return TableManager.GetString(OnlyOneTree);
            bool isOpen = Field.kingFieldZoneInfo is { use_family: true };
            if (isOpen && Field.ZoneTrees.Contains(0)) return null;
            return TableManager.GetString(NoTreeThere) + (isOpen ? "" : " " + TableManager.GetString(GateIsClosed));
        }
    }

    void BeginBuild(ZoneObjectType type, int key)
    {
        // Set before the grid is drawn, because OccupiedCells reads it to decide whether trees
        // count.
        _objectBuildType = type;
        Plan.DecoKey = key;
        StopMove();
        m_UIManager.HideUI(EUIPage.UIPopupBrakkaObjectM);
        Hud.UIBuildingBuild(false);
        Hud.UIFieldShow(false, hide_stick: false); // the stick moves the camera now
        mCameraControl.SetBuildCameraMode(true);
        // A building turns where it stands, so no grid is needed.
        if (type == ZoneObjectType.eRotation) return;
        var here = mLocationMgr.Position;
        float size = mLocationMgr.BuildTileSize(here.longitude, here.latitude);
        // the player's cell is one of the four in the middle
        Grid.ShowGrid(CellAt(mOurFavor.Position) + new Vector3(-4.5f * size, GridHeight, -5.5f * size), size,
            OccupiedCells());
    }

    /// <summary>
    /// Returns the centres of occupied cells. Trees do not count if a winner plants one, which replaces all others.
    /// </summary>
    IEnumerable<Vector3> OccupiedCells()
    {
        bool ignoresTrees = _objectBuildType == ZoneObjectType.eTree && Owner.IsMineToTake;
        var positions = Field.zoneObjList
            .Where(record => !(ignoresTrees && record.deploy_type == ZoneObjects.Tree))
            .Select(static record => new Coordinates(record.deploy_lat, record.deploy_lon).ToWorld());
        // The dark tree is placed by the device and has no record in zoneObjList, so its cell is
        // added from its node.
        if (Objects[ZoneObjects.DarkTree] is { } darkTree) positions = positions.Append(darkTree.Node.Position);
        return positions.Select(CellAt);
    }

    /// <summary>
    /// Hides the real building while the preview stands in its place; ObjectPlantFinish shows it
    /// again. Does nothing if the record or the shown object is missing.
    /// </summary>
    public void OnEventRotation(long sid)
    {
        if (Field.FindObject(sid) is not { } record || Objects[sid] is not { } building) return;
        BeginBuild(ZoneObjectType.eRotation, record.deploy_key);
        _rotObjSid = sid;
        building.Node.SetActive(false);
        ShowPreview(building.Node.Position);
    }

    void TurnBuilding(int state) => Plan.Turning = state;

    void ShowPreview(Vector3 position)
    {
        mCameraControl.BuildCameraRound(position);
        // The build controls appear only once the plan has accepted the position.
        if (Plan.MoveTo(position)) Hud.UIBuildingBuild(true);
    }

    /// <summary>
    /// Snaps a point to the middle of its tile, so that points within one tile give the same cell
    /// and can be compared.
    /// </summary>
    Vector3 CellAt(Vector3 point)
    {
        var position = Coordinates.FromWorld(point);
        return mLocationMgr.BuildTileMidPoint(position.longitude, position.latitude);
    }

    public void ChooseCell(Vector3 point)
    {
        if (_objectBuildType == ZoneObjectType.eRotation) return;
        var cell = CellAt(point);
        bool inside = mLocationMgr.IsCheckFieldZone(cell);
        bool isTree = _objectBuildType == ZoneObjectType.eTree;
        // The first failed check decides the message. Distance is measured to the tapped point,
        // the rest to its cell; centres less than 1 apart count as the same cell, which tolerates
        // rounding. A building outside the zone leaves build mode on for another try, whereas a
        // tree there passes ObjectPlantFinish to the notice.
        if (Vector3.Distance(mOurFavor.Position, point) > MaxBuildDistance) Field.Notice(TooFarToBuild);
        else if (!mLocationMgr.Ground.IsDry(cell)) Field.Notice(InTheWater);
        else if (OccupiedCells().Any(taken => Vector3.Distance(taken, cell) < 1)) Field.Notice(Taken);
        else if (!isTree)
        {
            if (inside) ShowPreview(cell);
            else
                Field.ShowMessage(UIPopupAttackDialog.MessageType.OK, null,
                    CommonUtil.Format(CannotStandHere, Decorations.Name(Plan.DecoKey)));
        }
        else if (!inside) Field.Notice(NoTreeThere, ObjectPlantFinish);
        else
        {
            var position = Coordinates.FromWorld(cell).Rounded;
            // TreePlantPopup checks the obstacle again, so after a refresh it decides by the new
            // data. Without a field page RequestArea returns null and no popup opens.
            if (PlantingObstacle is null) TreePlantPopup(position);
            else // the owner may have allowed family trees since
                NetAttack.RequestArea(EAreaRequestReason.Refresh)?.Then(this, _ => TreePlantPopup(position));
        }
    }

    void TreePlantPopup(Coordinates cell)
    {
        var lat = (float)cell.latitude;
        var lon = (float)cell.longitude;
        // Only a winner chooses guards; the sid of their existing tree is sent along, or 0 if they
        // have none.
        void Plant() =>
            ChooseGuardDeck(deck => m_NetManager.RequestKingTreePlant(lat, lon, deck, Field.OwnTree?.sid ?? 0));

        if (PlantingObstacle is { } reason)
            Field.ShowMessage(UIPopupAttackDialog.MessageType.OK, null, reason, null, ObjectPlantFinish);
        else if (Owner.IsMineToTake) AskToPlant(Owner.IsNobody ? AskBecomeOwner : AskPlantHere, Plant);
        else AskToPlant(AskPlantHere, () => m_NetManager.RequestKingNormalTreePlant(lat, lon, Owner.Seat));
    }

    /// <summary>
    /// On yes, ObjectPlantFinish runs before the planting action, so build mode is over when the
    /// deck choice opens. The coordinates were captured earlier and survive the cleared plan.
    /// </summary>
    void AskToPlant(int question, Action plant) =>
        Field.ShowMessage(UIPopupAttackDialog.MessageType.YESNO, null, TableManager.GetString(question), null,
            ObjectPlantFinish + plant, ObjectPlantFinish, TableManager.GetString(ButtonWords.Plant));

    /// <summary>
    /// Needs a preview, which trees never get here, so the other branch is a rotation. Position and
    /// angle must be read before ObjectPlantFinish clears the plan.
    /// </summary>
    public void RequestBuilding()
    {
        if (Plan.Preview == null) return;
        if (_objectBuildType == ZoneObjectType.eBuilding)
        {
            var position = Coordinates.FromWorld(Plan.Preview.Node.Position).Rounded;
            m_NetManager.RequestPlantObject(Plan.DecoKey, 0, 0, (float)position.latitude, (float)position.longitude,
                Plan.Angle);
        }
        else m_NetManager.RequestKingObjectUpdate(_rotObjSid, Plan.Angle);
        ObjectPlantFinish();
    }

    /// <summary>
    /// The type and _rotObjSid are kept, so a second call just repeats the same steps. The lookup
    /// allows for a building that was removed while it was being turned.
    /// </summary>
    public void ObjectPlantFinish()
    {
        if (_objectBuildType == ZoneObjectType.eRotation && Objects[_rotObjSid] is { } turned)
            turned.Node.SetActive(true);
        mCameraControl.SetBuildCameraMode(false);
        Hud.UIBuildingBuild(false);
        Hud.UIFieldShow(true, hide_stick: false);
        Grid.ShowGrid(default, 0);
        Plan.Clear();
    }
}
