/*
 * Sends a tap on a marker to the popup or request for its type. The marker becomes the field's
 * current one first, as popups and capture requests rely on it.
 */
namespace Game;

// Reactions to taps on markers.
public partial class UIAttackField
{
    void Click_Marker(Attack_Marker marker, bool isTouchOn)
    {
        if (!Field.TakesTaps) return;
        Field.SetCurrentMarkerData(marker, isTouchOn);
        switch (marker.data.type)
        {
            // Must stay above the plain cases for these types, or an empty deck would never be
            // noticed.
            case DeployVO.eType.Roraz or DeployVO.eType.Attack when Field.arrAttackDeck is []:
                ShowWarning(deck: true);
                break;
            case DeployVO.eType.Roraz: OpenMarkerPopup(EUIPage.UIPopupMarkerRorazInfo); break;
            case DeployVO.eType.DeckBattle: OpenMarkerPopup(EUIPage.UIPopupMarkerRorazDeckInfo); break;
            case DeployVO.eType.Attack:
                if (Field.isDeckBatteStart) return;
                // Fight mode is set only if the popup has really opened, because Travel pauses
                // during it and the player would otherwise be stuck.
                if (Field.CatchObstacle is { } obstacle)
                    Announce(obstacle);
                else Field.isRorazFightMode = OpenMarkerPopup(EUIPage.UIPopupHiddenRorazAppear);
                break;
            default:
                // Out of reach, a box or trap only shows its information.
                if (isTouchOn) OpenBoxOrTrap(marker); else m_UIManager.OpenPopup(EUIPage.UIPopupMarkerItemInfo);
                break;
        }
    }

    bool OpenMarkerPopup(EUIPage popup)
    {
        StopMove();
        m_UIManager.OpenPopup(popup);
        return m_UIManager.IsOpen(popup);
    }

    /// <summary>Opens a box or a trap.</summary>
    public void OpenBoxOrTrap(Attack_Marker marker)
    {
        if (marker.data.type == DeployVO.eType.Trap) m_NetManager.requestCaptureTrap(marker.data.uuid, marker.data);
        else m_NetManager.requestCaptureItemBox(marker.data.uuid, marker.data);
        marker.OpenMarker();
    }
}
