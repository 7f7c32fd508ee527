using Engine;

namespace Game;

/// <summary>A marker: its record, and what stands for it in the field.</summary>
public sealed class Attack_Marker(DeployVO data, UIGPSItem scriptMarker)
{
    public DeployVO data = data;
    public UIGPSItem scriptMarker { get; } = scriptMarker;
    public Node objMarker => scriptMarker.Node;

    /// <summary>When it was opened.</summary>
    public double? Opened { get; private set; }

    public bool IsTouchOn() => scriptMarker != null && scriptMarker.IsTouchOn();

    public void OpenMarker()
    {
        Opened ??= Clock.Time;
        if (scriptMarker != null) scriptMarker.OpenMarker();
    }
}

/// <summary>Makes, knows and removes the markers of a zone; they stand below its node.</summary>
public sealed class UIGPSItemPackage : Component
{
    /// <summary>The metres around a marker in which nothing stands.</summary>
    public const float Room = 3;
    const int MadeAFrame = 2;

    readonly Dictionary<string, Attack_Marker> mMapMarkers = [];
    Action<Attack_Marker, bool>? mCallbackGPSItemClick;

    public Dictionary<string, Attack_Marker>.ValueCollection Markers => mMapMarkers.Values;

    public Attack_Marker? GetItem(string uuid) => mMapMarkers.GetValueOrDefault(uuid);

    /// <summary>Hears of every marker that is tapped or walked into, and whether it was in reach.</summary>
    public void SetClickListener(Action<Attack_Marker, bool>? callback) => mCallbackGPSItemClick = callback;

    public void Click_Item(string uuid, bool isTouchOn)
    {
        if (GetItem(uuid) is { } marker) mCallbackGPSItemClick?.Invoke(marker, isTouchOn);
    }

    /// <summary>Replaces all markers. The new ones come a few a frame, the nearest first.</summary>
    public void SetMarkerList(List<DeployVO> list)
    {
        StopAllRoutines();
        Node.DestroyChildren();
        mMapMarkers.Clear();
        StartRoutine(Make(list));
    }

    IEnumerator<Wait> Make(List<DeployVO> list)
    {
        BrakkaAttackContainer.Instance._isResLoading = true;
        var here = Stage.Find<LocationManager>()!.Place;
        foreach (var few in list.OrderBy(data => here.DistanceTo(new(data.latitude, data.longitude))).Chunk(MadeAFrame))
        {
            Array.ForEach(few, AddMarkerData);
            yield return Wait.Frame;
        }
        BrakkaAttackContainer.Instance._isResLoading = false;
    }

    /// <summary>Takes the place of one with the same id. A creature that the tables lack gets no marker.</summary>
    public void AddMarkerData(DeployVO data)
    {
        if (data is { type: DeployVO.eType.Roraz or DeployVO.eType.Attack, table_values: null }) return;
        RemoveMarkerData(GetItem(data.uuid));
        var item = ResourceManager.LoadAttackOfBrakkaResources(TemplateOf(data.type), Node)!.Get<UIGPSItem>()!;
        item.Init(data, this, Stage.Find<LocationManager>()!.RoomNear(new Coordinates(data.latitude, data.longitude).ToWorld(), Room));
        mMapMarkers[data.uuid] = new(data, item);
    }

    static string TemplateOf(DeployVO.eType kind) => kind switch
    {
        DeployVO.eType.Roraz => "attack_marker_roraz",
        DeployVO.eType.Attack => "attack_marker_hidden",
        DeployVO.eType.Trap => "attack_marker_trap",
        DeployVO.eType.DeckBattle => "attack_marker_deck",
        _ => "attack_marker_item",
    };

    public void SetGallery(string picture, Coordinates place)
    {
        var gallery = ResourceManager.LoadAttackOfBrakkaResources("attack_marker_gallery", Node)!;
        gallery.Position = place.ToWorld();
        gallery.Get<UIGPSGallery>()!.Init(picture);
    }

    public void UpdateMarkerList(List<DeployVO> list)
    {
        list.Finish();
        foreach (var data in list)
            if (GetItem(data.uuid) is { } marker) marker.data = data;
    }

    public void RemoveMarkerData(Attack_Marker? marker)
    {
        if (Forget(marker)) marker!.objMarker.Destroy();
    }

    /// <summary>What has been opened is seen for a moment longer.</summary>
    public void RemoveMarkerDelay(Attack_Marker? marker)
    {
        if (Forget(marker)) marker!.scriptMarker.Vanish(BrakkaAttackContainer.Instance.MARKER_REMOVE_DELAY_TIME);
    }

    public void RemoveAll(DeployVO.eType kind)
    {
        foreach (var marker in Markers.Where(marker => marker.data.type == kind).ToList()) RemoveMarkerDelay(marker);
    }

    /// <summary>A creature that is not to be had runs away.</summary>
    public void Dismiss(Attack_Marker? marker)
    {
        if (Forget(marker)) marker!.scriptMarker.Flee();
    }

    bool Forget(Attack_Marker? marker) =>
        marker is not null && GetItem(marker.data.uuid) == marker && mMapMarkers.Remove(marker.data.uuid);
}
