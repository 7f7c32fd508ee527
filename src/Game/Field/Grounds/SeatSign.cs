using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The crown over the zone's tree or tower, which looks like any other. To the player's own it also tells the way from
/// afar, where houses and the HUD would hide that; another's is for a guide to find.
/// </summary>
public class SeatSign : Component
{
    /// <summary>Of the screen's height: the sign's tip stays below the HUD.</summary>
    const float Highest = 0.8f;

    [Linked] Node sign = null!;
    [Linked] Sprite crown = null!;
    [Linked] Label distance = null!;

    int metres;

    /// <summary>What it marks at the moment, if anything.</summary>
    public GroundThing? Target;

    /// <summary>The player's own, while the camera looks another way; null while it is seen.</summary>
    public GroundThing? OffScreen { get; private set; }

    protected override void OnLateUpdate()
    {
        OffScreen = null;
        sign.SetActive(Target != null && Target.Node.Active && !BrakkaAttackContainer.Instance.isBuildCamMode && Point(Target));
    }

    void OnClick()
    {
        if (Target != null) UIAttackField.Existing?.Tap(Target);
    }

    bool Point(GroundThing target)
    {
        if (UIAttackField.Existing is not { } page || Camera.Main is not { } eye || Camera.Ui is not { } screen) return false;
        var seen = eye.WorldToViewport(target.Top);
        var away = Vector3.Distance(page.mOurFavor.Position, target.Node.Position);
        bool isMine = ZoneOwner.Here.IsMe;
        if (!isMine && away > UIAttackField.TapReach) return false;
        if (seen is not { Z: > 0, X: >= 0 and <= 1, Y: >= 0 })
        {
            OffScreen = isMine ? target : null;
            return false;
        }
        crown.Image = isMine ? "Icon_King_Me" : "Icon_King";
        distance.Node.SetActive(away > UIAttackField.TapReach);
        sign.Position = screen.ViewportToWorld(seen with { Y = Math.Min(seen.Y, Highest) }) with { Z = 0 };
        if (metres != (int)(away / 10) * 10) distance.Text = $"{metres = (int)(away / 10) * 10} m";
        return true;
    }
}
