using Engine;

namespace Game;

/// <summary>One of the player's buildings, which can be rotated, renamed or removed.</summary>
public class UIPopupBrakkaObject : TerritoryPopup
{
    [Linked] Label m_txtTitle = null!, m_txtName = null!, m_txtEffect = null!;
    [Linked] TreeFigure m_Picture = null!;
    [Linked] OwnerLine m_Owner = null!;

    AccountZoneObjVO thing = new();
    Action<long>? m_OnClickRotation;

    public void Open(AccountZoneObjVO thing, Action<long>? onClickRotation)
    {
        this.thing = thing;
        m_OnClickRotation = onClickRotation;
        Show(true);
    }

    public void Renamed(string name)
    {
        thing.deploy_name = name;
        thing.deploy_name_change_count++;
        Refresh();
    }

    protected override void Refresh()
    {
        m_txtTitle.Text = thing.Title();
        m_txtName.Text = Decorations.Name(thing.deploy_key);
        m_txtEffect.Text = Decorations.Effect(thing.deploy_key);
        m_txtTitle.MayCut = thing.deploy_name != "";
        m_txtName.Node.SetActive(thing.deploy_name != ""); // otherwise the title is already the type
        m_Picture.Show(Decorations.Model(thing.deploy_key));
        m_Owner.Show(thing);
    }

    public void OnClickRotation()
    {
        if (m_OnClickRotation is null) return;
        Show(false);
        m_OnClickRotation(thing.sid);
    }

    public void OnClickChangeName() => m_UIManager.GetUI<UIPopupAreaName>()!
        .OpenObject(thing.sid, thing.Title(), thing.deploy_name_change_count);

    public void OnClickDestroy() => UIPopupBrakkaObjectDestroy.Open(thing);
}
