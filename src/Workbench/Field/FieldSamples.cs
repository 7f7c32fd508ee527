/*
 * Registers samples of the field page and of a gallery popup, and for the field moves existing
 * markers to fixed offsets from the player, so that near and distant ones are in view.
 */
using System.Numerics;
using Game;
using static Game.DeployVO;

namespace Workbench;

sealed class FieldSamples : Samples
{
    static readonly (eType Kind, Vector3 Offset)[] markerOffsets =
    [
        (eType.Roraz, new(-6, 0, 16)), (eType.ItemHeart, new(6, 0, 24)), (eType.Roraz, new(-4, 0, 42)), (eType.Trap, new(11, 0, 55)),
        (eType.Attack, new(-16, 0, 70)), (eType.Roraz, new(5, 0, 120)), (eType.ItemRecovery, new(40, 0, 260)),
        (eType.Roraz, new(22, 0, -4)), (eType.ItemHeart, new(-35, 0, 5)),
    ];

    public FieldSamples()
    {
        Add("UIAttackField", static () =>
        {
            Player.EnterField();
            Screens.HideAllPopup();
            Screens.HideAllPopup(); // closing one greeting may open the next
            MoveMarkersIntoView(UIAttackField.Existing!);
        });
        AddPage<UIPopupBrakkaGallery>(before: static page => page.SetData("Moongreen.png"));
    }

    /// <summary>Moves markers of every type into the camera's view, near and far.</summary>
    static void MoveMarkersIntoView(UIAttackField page)
    {
        // A copy of the list, from which each used marker is removed. The four Roraz offsets
        // therefore move four different markers, and an offset whose type has run out is skipped.
        // The position is the nearest free point, so it can differ from the offset.
        var markers = page.mGPSItemBox.Markers.ToList();
        foreach (var (kind, offset) in markerOffsets)
            if (markers.Find(marker => marker.data.type == kind) is { } marker && markers.Remove(marker))
                marker.objMarker.Position = page.mLocationMgr.NearestFreePoint(page.mOurFavor.Position + offset,
                    UIGPSItemPackage.MarkerSpacing);
    }
}
