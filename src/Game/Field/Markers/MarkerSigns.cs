using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Signs below the avatar that point to what the camera's narrow view does not show: the player's own tree or tower,
/// and the nearest markers.
/// </summary>
public sealed class MarkerSigns : Component
{
    const float Range = 90;
    /// <summary>Half the size of the area between the HUD's buttons, as a fraction of the screen.</summary>
    static readonly Vector2 visibleArea = new(0.42f, 0.44f);

    readonly List<UIGPSItem> offScreen = [];
    List<MarkerSign> signs = [];

    protected override void OnStart() => signs = Node.GetAllInChildren<MarkerSign>(inactive: true);

    protected override void OnLateUpdate()
    {
        offScreen.Clear();
        var page = BrakkaAttackContainer.Instance is { TakesTaps: true, isBuildCamMode: false }
            ? UIAttackField.Existing
            : null;
        if (page is not null && Camera.Main is { } camera)
            foreach (var marker in page.mGPSItemBox.Markers)
                if (marker.scriptMarker is { Distance: <= Range } item
                    && marker.data.type != DeployVO.eType.Attack
                    && !IsVisible(item, camera))
                    offScreen.Add(item);
        offScreen.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        // the first sign is for the player's own tree or tower, if that is off-screen
        var seat = page?.SeatOffScreen;
        if (seat is not null) signs[0].Show(seat);
        int first = seat is null ? 0 : 1;
        for (int i = first; i < signs.Count; i++) signs[i].KeepTarget(offScreen);
        // signs without a marker take the nearest of the others
        for (int i = first, next = 0; i < signs.Count && next < offScreen.Count; i++)
            if (!signs[i].Node.Active) signs[i].Show(offScreen[next++]);
    }

    static bool IsVisible(UIGPSItem item, Camera camera) =>
        camera.WorldToViewport(item.Node.Position) is { Z: > 0 } viewportPosition
            && Math.Abs(viewportPosition.X - 0.5f) < visibleArea.X
            && Math.Abs(viewportPosition.Y - 0.5f) < visibleArea.Y;
}

/// <summary>A sign that points to a marker, gold while that is within reach. A tap turns the camera there.</summary>
public sealed class MarkerSign : Component
{
    [Linked] Sprite back = null!, icon = null!;
    [Linked] Picture portrait = null!;
    [Linked] Node arrow = null!;

    Component? currentTarget;

    /// <summary>
    /// Keeps pointing to its marker if that is in the list, and removes it from the list; otherwise hides. Therefore
    /// no sign switches to another marker under the player's finger.
    /// </summary>
    public void KeepTarget(List<UIGPSItem> offScreen) =>
        Show(currentTarget is UIGPSItem item && offScreen.Remove(item) ? item : null);

    public void Show(UIGPSItem? item)
    {
        if (PointTo(item, item is not null && item.IsTouchOn())) ShowIcon(item!);
    }

    /// <summary>Points to the player's own tree or tower.</summary>
    public void Show(ZoneObject seat)
    {
        if (PointTo(seat, inReach: false)) ShowIcon("Icon_King_Me");
    }

    /// <summary>Points to a target; null hides the sign. Returns true if a new target needs another icon.</summary>
    bool PointTo(Component? target, bool inReach)
    {
        Node.SetActive(target is not null);
        if (target is null) return false;
        bool isNew = !ReferenceEquals(target, currentTarget);
        currentTarget = target;
        back.Image = inReach ? "round-gold" : "round-grey";
        arrow.LocalEuler = new(0, 0, -Bearing - UIAttackField.Existing!.mCameraControl.degree);
        return isNew;
    }

    /// <summary>Direction from the player to the target, in degrees clockwise from north.</summary>
    float Bearing
    {
        get
        {
            var offset = currentTarget!.Node.Position - BrakkaAttackContainer.Instance.transformAvatar!.Position;
            return MathF.Atan2(offset.X, offset.Z) * Rotations.ToDegrees;
        }
    }

    void ShowIcon(UIGPSItem item)
    {
        ShowIcon(item.GetMarkerType() == DeployVO.eType.Trap ? "icon-egg" : "icon-chest");
        if (!item.isRoraz()) return;
        portrait.Image = CommonUtil.GetPortrait(TableManager.GetRoraz(item.GetRorazKey())!._icon);
        portrait.Node.SetActive(true);
        icon.Node.SetActive(false);
    }

    void ShowIcon(string image)
    {
        icon.Image = image;
        icon.Node.SetActive(true);
        portrait.Node.SetActive(false);
    }

    public void OnClick()
    {
        if (currentTarget != null) UIAttackField.Existing!.mCameraControl.TurnTo(-Bearing);
    }
}
