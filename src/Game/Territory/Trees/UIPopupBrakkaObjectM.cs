using System.Numerics;
using Engine;

namespace Game;

/// <summary>A popup above a building of another player, which the owner of the area may remove.</summary>
public class UIPopupBrakkaObjectM : UIBase
{
    const float HeightAbove = 200, ScreenMargin = 30;

    [Linked] Widget m_goCard = null!;
    [Linked] Label m_txtTitle = null!, m_txtEffect = null!;
    [Linked] OwnerLine m_Owner = null!;
    [Linked] UICustomButton m_btnDestroy = null!;

    AccountZoneObjVO building = new();
    Vector3? anchor;

    /// <param name="anchor">The top of the building in world coordinates.</param>
    public void Open(AccountZoneObjVO building, Vector3? anchor = null)
    {
        this.building = building;
        this.anchor = anchor;
        m_txtTitle.Text = building.Title();
        m_txtEffect.Text = Decorations.Effect(building.deploy_key);
        m_Owner.Show(building);
        m_btnDestroy.SetEnable(ZoneOwner.Here.IsMe);
        Show(true);
        OnUpdate();
    }

    /// <summary>Follows the building, but stays on the screen. Closes if the building is behind the camera.</summary>
    protected override void OnUpdate()
    {
        if (anchor is not { } top || Camera.Main is not { } eye || Camera.Ui is not { } screen) return;
        m_goCard.Node.SetActive(m_UIManager.IsOpen(EUIPage.UIAttackInven)); // hidden during a catch
        var viewportPosition = eye.WorldToViewport(top);
        if (viewportPosition.Z <= 0) Show(false);
        var position = Node.ToLocal(screen.ViewportToWorld(viewportPosition));
        var limit = (Get<Widget>()!.Size - m_goCard.Size) / 2 - new Vector2(ScreenMargin);
        m_goCard.Node.LocalPosition = new(Vector2.Clamp(new(position.X, position.Y + HeightAbove), -limit, limit), 0);
    }

    public void OnClickDestroy() => UIPopupBrakkaObjectDestroy.Open(building);
}
