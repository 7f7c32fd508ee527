using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The crown above the tree or tower that the zone is fought for, which otherwise looks like the others. The player's
/// own is marked from afar too, with its distance; another owner's only nearby, so that guides are still needed.
/// </summary>
public class SeatSign : Component
{
    /// <summary>Maximum height on the screen, as a fraction, so that the sign stays below the HUD.</summary>
    const float MaxScreenHeight = 0.8f;

    [Linked] Node sign = null!;
    [Linked] Sprite crown = null!;
    [Linked] Label distance = null!;

    int displayedMetres;

    /// <summary>The tree or tower to mark; null if there is none.</summary>
    public ZoneObject? Target;

    /// <summary>The player's own tree or tower while it is off-screen, otherwise null.</summary>
    public ZoneObject? OffScreen { get; private set; }

    protected override void OnLateUpdate()
    {
        OffScreen = null;
        sign.SetActive(Target != null
            && Target.Node.Active
            && !BrakkaAttackContainer.Instance.isBuildCamMode
            && MoveAbove(Target));
    }

    void OnClick()
    {
        if (Target != null) UIAttackField.Existing?.Tap(Target);
    }

    /// <summary>Moves the sign above its target. Returns false if it must not be visible.</summary>
    bool MoveAbove(ZoneObject target)
    {
        if (UIAttackField.Existing is not { } page || Camera.Main is not { } camera || Camera.Ui is not { } uiCamera)
            return false;
        var viewportPosition = camera.WorldToViewport(target.Top);
        var metresAway = Vector3.Distance(page.mOurFavor.Position, target.Node.Position);
        bool isMine = ZoneOwner.Here.IsMe;
        if (!isMine && metresAway > UIAttackField.MaxTapDistance) return false;
        if (viewportPosition is not { Z: > 0, X: >= 0 and <= 1, Y: >= 0 })
        {
            OffScreen = isMine ? target : null;
            return false;
        }
        crown.Image = isMine ? "Icon_King_Me" : "Icon_King";
        distance.Node.SetActive(metresAway > UIAttackField.MaxTapDistance);
        viewportPosition.Y = Math.Min(viewportPosition.Y, MaxScreenHeight);
        sign.Position = uiCamera.ViewportToWorld(viewportPosition) with { Z = 0 };
        int roundedMetres = (int)(metresAway / 10) * 10;
        if (displayedMetres != roundedMetres)
        {
            displayedMetres = roundedMetres;
            distance.Text = $"{roundedMetres} m";
        }
        return true;
    }
}
