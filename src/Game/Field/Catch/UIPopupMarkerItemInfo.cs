/*
 * Fills the popup with title, notice and model for the current marker, one set for traps and
 * another for both kinds of box. Refresh keeps the marker, so Click_Open opens the one that was
 * shown even if the field's current marker has changed since.
 */
using Engine;

namespace Game;

/// <summary>Shows a box or a trap that was tapped from out of reach.</summary>
public class UIPopupMarkerItemInfo : FieldPopup
{
    [Text] const int BoxTitle = 85013, TrapTitle = 85014, BoxNotice = 85017, TrapNotice = 85018;

    [Linked] ModelView view = null!;
    [Linked] Label txtTitle = null!, m_txtNotice = null!;

    Attack_Marker? mMarker;

    bool IsTrap => mMarker?.data.type == DeployVO.eType.Trap;

    protected override void Refresh()
    {
        // Without a marker the type is null, which matches none of the three, so nothing is filled
        // in.
        if (Field.curMarkerData?.data.type
            is not (DeployVO.eType.Trap or DeployVO.eType.ItemHeart or DeployVO.eType.ItemRecovery))
        {
            return;
        }
        mMarker = Field.curMarkerData;
        var (title, notice, model) = IsTrap
            ? (TrapTitle, TrapNotice, "item_trap")
            : (BoxTitle, BoxNotice, "item_itembox");
        txtTitle.Text = TableManager.GetString(title);
        m_txtNotice.Text = TableManager.GetString(notice);
        view.ShowObject(model);
    }

    public void Click_Open()
    {
        Show(false);
        if (mMarker is not null) UIAttackField.Existing?.OpenBoxOrTrap(mMarker);
    }
}

/// <summary>Shows another player's team that is in the field.</summary>
public class UIPopupMarkerRorazDeckInfo : FieldPopup;
