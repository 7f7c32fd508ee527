using System.Numerics;
using Engine;

namespace Game;

/// <summary>The camera sees a narrow strip. Signs around the avatar point to the nearest markers beside and behind it.</summary>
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
        // the nearest lies on top
        for (int i = 0; i < signs.Count; i++) signs[^(i + 1)].Show(i < unseen.Count ? unseen[i] : null);
    }

    static bool IsSeen(UIGPSItem item, Camera eye) =>
        eye.WorldToViewport(item.Node.Position) is { Z: > 0 } at && Math.Abs(at.X - 0.5f) < view.X && Math.Abs(at.Y - 0.5f) < view.Y;
}

/// <summary>Gold while its marker is in reach. A tap turns the camera there.</summary>
public sealed class MarkerSign : Component
{
    /// <summary>The oval on which the signs stand, clear of the HUD.</summary>
    static readonly Vector2 middle = new(20, -110), oval = new(275, 640);

    [Linked] Sprite back = null!, icon = null!;
    [Linked] Picture portrait = null!;
    [Linked] Node arrow = null!;

    UIGPSItem? shown;

    public void Show(UIGPSItem? item)
    {
        Node.SetActive(item is not null);
        if (item is null) return;
        if (!ReferenceEquals(item, shown)) Fill(shown = item);
        back.Image = item.IsTouchOn() ? "round-gold" : "round-grey";
        var (sin, cos) = MathF.SinCos((Bearing + UIAttackField.Existing!.mCameraControl.degree) * Turns.ToRadians);
        Node.LocalPosition = new(middle + oval * new Vector2(Math.Clamp(1.6f * sin, -1, 1), cos), 0);
        arrow.LocalEuler = new(0, 0, -MathF.Atan2(sin, cos) * Turns.ToDegrees);
    }

    /// <summary>Clockwise from north, in degrees.</summary>
    float Bearing => shown!.Node.Position - BrakkaAttackContainer.Instance.transformAvatar!.Position is var way
        ? MathF.Atan2(way.X, way.Z) * Turns.ToDegrees : 0;

    void Fill(UIGPSItem item)
    {
        portrait.Node.SetActive(item.isRoraz());
        icon.Node.SetActive(!item.isRoraz());
        if (item.isRoraz()) portrait.Image = CommonUtil.GetPortrait(TableManager.GetRoraz(item.GetRorazKey())!._icon);
        else icon.Image = item.GetMarkerType() == DeployVO.eType.Trap ? "icon-egg" : "icon-chest";
    }

    public void OnClick()
    {
        if (shown != null) UIAttackField.Existing!.mCameraControl.TurnTo(-Bearing);
    }
}
