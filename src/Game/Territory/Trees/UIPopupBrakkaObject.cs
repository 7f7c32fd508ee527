/*
 * Keeps the building that Open receives and writes its texts, picture and owner in Refresh.
 * OnRenamed changes the kept building and calls Refresh itself, so a new name appears without
 * opening the popup again. Renaming and removal are handed to other popups, and rotation to the
 * caller's callback.
 */
using Engine;

namespace Game;

/// <summary>One of the player's buildings, which can be rotated, renamed or removed.</summary>
public class UIPopupBrakkaObject : TerritoryPopup
{
    [Linked] Label m_txtTitle = null!, m_txtName = null!, m_txtEffect = null!;
    [Linked] TreeFigure m_Picture = null!;
    [Linked] OwnerLine m_Owner = null!;

    AccountZoneObjVO building = new();
    Action<long>? m_OnClickRotation;

    public void Open(AccountZoneObjVO building, Action<long>? onClickRotation)
    {
        this.building = building;
        m_OnClickRotation = onClickRotation;
        Show(true);
    }

    public void OnRenamed(string name)
    {
        building.deploy_name = name;
        // Counted here too, because OnClickChangeName passes this number to the naming popup the
        // next time.
        building.deploy_name_change_count++;
        Refresh();
    }

    protected override void Refresh()
    {
        m_txtTitle.Text = building.Title();
        m_txtName.Text = Decorations.Name(building.deploy_key);
        m_txtEffect.Text = Decorations.Effect(building.deploy_key);
        m_txtTitle.MayCut = building.deploy_name != "";
        m_txtName.Node.SetActive(building.deploy_name != ""); // otherwise the title is already the type
        m_Picture.Show(Decorations.Model(building.deploy_key));
        m_Owner.Show(building);
    }

    public void OnClickRotation()
    {
        // Without a callback a tap does nothing, and the popup stays open.
        if (m_OnClickRotation is null) return;
        Show(false);
        m_OnClickRotation(building.sid);
    }

    public void OnClickChangeName() => m_UIManager.GetUI<UIPopupAreaName>()!
        .OpenObject(building.sid, building.Title(), building.deploy_name_change_count);

    public void OnClickDestroy() => UIPopupBrakkaObjectDestroy.Open(building);
}
