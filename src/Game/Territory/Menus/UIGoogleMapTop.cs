using Engine;

namespace Game;

/// <summary>The lobby's tabs on the map, and a button back to the player's last position in the field.</summary>
public class UIGoogleMapTop : UIMenuBottom
{
    [Linked] Node m_goBrakkaGoFakie = null!;

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        SetButtonTab(EMenuTab.Lobby); // highlights no tab, as the map has none
        m_goBrakkaGoFakie.SetActive(GoogleMap_BrakkaKing.VirtualPosition is not null);
    }

    protected override void GoHome() => m_UIManager.ChangeScene(eSCENE_TYPE.LOBBY);

    public void OnClickBrakkaGoFakie()
    {
        if (GoogleMap_BrakkaKing.VirtualPosition is { } position)
            Scene_GoogleMap.LeaveForField(position, paid: false, visit: false);
    }
}
