using Engine;

namespace Game;

/// <summary>A marker: its record and the object in the field.</summary>
public sealed class Attack_Marker(DeployVO data, UIGPSItem scriptMarker)
{
    public DeployVO data = data;
    public UIGPSItem scriptMarker { get; } = scriptMarker;
    public Node objMarker => scriptMarker.Node;

    /// <summary>Time at which it was opened; null if it is closed.</summary>
    public double? Opened { get; private set; }

    public bool IsTouchOn() => scriptMarker != null && scriptMarker.IsTouchOn();

    public void OpenMarker()
    {
        Opened ??= Clock.Time;
        if (scriptMarker != null) scriptMarker.OpenMarker();
    }
}

/// <summary>Creates, stores and removes the markers of a zone. They are children of its node.</summary>
public sealed class UIGPSItemPackage : Component
{
    /// <summary>Free space around a marker, in metres.</summary>
    public const float MarkerSpacing = 3;
    const int MarkersPerFrame = 2;

    readonly Dictionary<string, Attack_Marker> mMapMarkers = [];
    Action<Attack_Marker, bool>? mCallbackGPSItemClick;

    public Dictionary<string, Attack_Marker>.ValueCollection Markers => mMapMarkers.Values;

    public Attack_Marker? GetItem(string uuid) => mMapMarkers.GetValueOrDefault(uuid);

    /// <summary>Sets the callback for markers that are tapped or walked into; true means within reach.</summary>
    public void SetClickListener(Action<Attack_Marker, bool>? callback) => mCallbackGPSItemClick = callback;

    public void Click_Item(string uuid, bool isTouchOn)
    {
        if (GetItem(uuid) is { } marker) mCallbackGPSItemClick?.Invoke(marker, isTouchOn);
    }

    /// <summary>Replaces all markers. The new ones are created over several frames, the nearest first.</summary>
    public void SetMarkerList(List<DeployVO> list)
    {
        StopAllRoutines();
        Node.DestroyChildren();
        mMapMarkers.Clear();
        StartRoutine(CreateMarkers(list));
    }

    IEnumerator<Wait> CreateMarkers(List<DeployVO> list)
    {
        BrakkaAttackContainer.Instance._isResLoading = true;
        var here = Stage.Find<LocationManager>()!.Position;
        foreach (var batch in list.OrderBy(data => here.DistanceTo(new(data.latitude, data.longitude)))
            .Chunk(MarkersPerFrame))
        {
            Array.ForEach(batch, AddMarkerData);
            yield return Wait.Frame;
        }
        BrakkaAttackContainer.Instance._isResLoading = false;
    }

    /// <summary>Adds a marker, replacing one with the same id. Skips creatures that are not in the tables.</summary>
    public void AddMarkerData(DeployVO data)
    {
        if (data is { type: DeployVO.eType.Roraz or DeployVO.eType.Attack, table_values: null }) return;
        RemoveMarkerData(GetItem(data.uuid));
        var item = ResourceManager.LoadAttackOfBrakkaResources(TemplateOf(data.type), Node)!.Get<UIGPSItem>()!;
        var point = new Coordinates(data.latitude, data.longitude).ToWorld();
        item.Init(data, this, Stage.Find<LocationManager>()!.NearestMarkerPoint(point, MarkerSpacing));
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

    public void SetGallery(string picture, Coordinates position)
    {
        var gallery = ResourceManager.LoadAttackOfBrakkaResources("attack_marker_gallery", Node)!;
        gallery.Position = position.ToWorld();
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
        if (Unregister(marker)) marker!.objMarker.Destroy();
    }

    /// <summary>Removes an opened marker, which stays visible for a moment.</summary>
    public void RemoveMarkerDelay(Attack_Marker? marker)
    {
        if (Unregister(marker)) marker!.scriptMarker.Vanish(BrakkaAttackContainer.Instance.MARKER_REMOVE_DELAY_TIME);
    }

    public void RemoveAll(DeployVO.eType kind)
    {
        foreach (var marker in Markers.Where(marker => marker.data.type == kind).ToList()) RemoveMarkerDelay(marker);
    }

    /// <summary>Removes a marker whose creature can no longer be caught. The creature runs away.</summary>
    public void Dismiss(Attack_Marker? marker)
    {
        if (Unregister(marker)) marker!.scriptMarker.Flee();
    }

    bool Unregister(Attack_Marker? marker) =>
        marker is not null && GetItem(marker.data.uuid) == marker && mMapMarkers.Remove(marker.data.uuid);
}
