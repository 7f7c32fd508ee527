using System.Numerics;
using Engine;

namespace Game;

/// <summary>Floats over somebody else's building. The holder of the area may remove it.</summary>
public class UIPopupBrakkaObjectM : UIBase
{
    const float Above = 200, Edge = 30;

    [Linked] Widget m_goCard = null!;
    [Linked] Label m_txtTitle = null!, m_txtEffect = null!;
    [Linked] OwnerLine m_Owner = null!;
    [Linked] UICustomButton m_btnDestroy = null!;

    AccountZoneObjVO thing = new();
    Vector3? anchor;

    /// <param name="anchor">The top of the building, in the world.</param>
    public void Open(AccountZoneObjVO thing, Vector3? anchor = null)
    {
        this.thing = thing;
        this.anchor = anchor;
        m_txtTitle.Text = thing.Title();
        m_txtEffect.Text = Decorations.Effect(thing.deploy_key);
        m_Owner.Show(thing);
        bool mayRemove = ZoneOwner.Here.IsMe;
        m_btnDestroy.SetEnable(mayRemove, mayRemove);
        Show(true);
        OnUpdate();
    }

    /// <summary>It stays whole on the screen, and goes when the building is behind the camera.</summary>
    protected override void OnUpdate()
    {
        if (anchor is not { } top || Camera.Main is not { } eye || Camera.Ui is not { } screen) return;
        m_goCard.Node.SetActive(m_UIManager.IsOpen(EUIPage.UIAttackInven)); // a catch has the screen to itself
        var seen = eye.WorldToViewport(top);
        if (seen.Z <= 0) Show(false);
        var place = Node.ToLocal(screen.ViewportToWorld(seen));
        var room = (Get<Widget>()!.Size - m_goCard.Size) / 2 - new Vector2(Edge);
        m_goCard.Node.LocalPosition = new(Vector2.Clamp(new(place.X, place.Y + Above), -room, room), 0);
    }

    public void OnClickDestroy() => UIPopupBrakkaObjectDestroy.Open(thing);
}
