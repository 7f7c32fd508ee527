using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The camera sees a narrow strip. Signs below the avatar point to the player's own tree or tower and to the nearest
/// markers beside and behind it.
/// </summary>
public sealed class MarkerSigns : Component
{
    const float Range = 90;
    /// <summary>Half of the screen's width and height between the HUD's buttons, in shares of the whole.</summary>
    static readonly Vector2 view = new(0.42f, 0.44f);

    readonly List<UIGPSItem> unseen = [];
    List<MarkerSign> signs = [];

    protected override void OnStart() => signs = Node.GetAllInChildren<MarkerSign>(inactive: true);

    protected override void OnLateUpdate()
    {
        unseen.Clear();
        var field = BrakkaAttackContainer.Instance;
        if (field is { TakesTaps: true, isBuildCamMode: false } && UIAttackField.Existing is { } page && Camera.Main is { } eye)
            foreach (var marker in page.mGPSItemBox.Markers)
                if (marker.scriptMarker is { Distance: <= Range } item && marker.data.type != DeployVO.eType.Attack && !IsSeen(item, eye))
                    unseen.Add(item);
        unseen.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        var seat = field is { TakesTaps: true, isBuildCamMode: false } ? UIAttackField.Existing?.SeatOffScreen : null;
        if (seat is not null) signs[0].Show(seat);
        int first = seat is null ? 0 : 1;
        for (int i = first; i < signs.Count; i++) signs[i].Keep(unseen);
        for (int i = first, next = 0; i < signs.Count && next < unseen.Count; i++)
            if (!signs[i].Node.Active) signs[i].Show(unseen[next++]);
    }

    static bool IsSeen(UIGPSItem item, Camera eye) =>
        eye.WorldToViewport(item.Node.Position) is { Z: > 0 } at && Math.Abs(at.X - 0.5f) < view.X && Math.Abs(at.Y - 0.5f) < view.Y;
}

/// <summary>Gold while its marker is in reach. A tap turns the camera there.</summary>
public sealed class MarkerSign : Component
{
    [Linked] Sprite back = null!, icon = null!;
    [Linked] Picture portrait = null!;
    [Linked] Node arrow = null!;

    Component? shown;

    /// <summary>Goes on with its marker if that is among them, and takes it out; else it is free. So none changes places under a finger.</summary>
    public void Keep(List<UIGPSItem> unseen) => Show(shown is UIGPSItem item && unseen.Remove(item) ? item : null);

    public void Show(UIGPSItem? item)
    {
        if (PointTo(item, item is not null && item.IsTouchOn())) Fill(item!);
    }

    /// <summary>Points to the player's own tree or tower.</summary>
    public void Show(GroundThing seat)
    {
        if (PointTo(seat, false)) Fill("Icon_King_Me");
    }

    /// <summary>True when its picture is another's.</summary>
    bool PointTo(Component? target, bool inReach)
    {
        Node.SetActive(target is not null);
        if (target is null) return false;
        bool isNew = !ReferenceEquals(target, shown);
        shown = target;
        back.Image = inReach ? "round-gold" : "round-grey";
        arrow.LocalEuler = new(0, 0, -Bearing - UIAttackField.Existing!.mCameraControl.degree);
        return isNew;
    }

    /// <summary>Clockwise from north, in degrees.</summary>
    float Bearing => shown!.Node.Position - BrakkaAttackContainer.Instance.transformAvatar!.Position is var way
        ? MathF.Atan2(way.X, way.Z) * Turns.ToDegrees : 0;

    void Fill(UIGPSItem item)
    {
        Fill(item.GetMarkerType() == DeployVO.eType.Trap ? "icon-egg" : "icon-chest");
        if (!item.isRoraz()) return;
        portrait.Image = CommonUtil.GetPortrait(TableManager.GetRoraz(item.GetRorazKey())!._icon);
        portrait.Node.SetActive(true);
        icon.Node.SetActive(false);
    }

    void Fill(string image)
    {
        icon.Image = image;
        icon.Node.SetActive(true);
        portrait.Node.SetActive(false);
    }

    public void OnClick()
    {
        if (shown != null) UIAttackField.Existing!.mCameraControl.TurnTo(-Bearing);
    }
}
