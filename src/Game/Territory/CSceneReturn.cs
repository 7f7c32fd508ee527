using System.Numerics;

namespace Game;

/// <summary>The territory page from which the player went to the inventory, so as to lead them back there.</summary>
public class CSceneReturn
{
    public eSCENE_TYPE eScene;
    public EUIPage eUIpage = EUIPage.UIPopupBrakkaDeckList;
    /// <summary>The monster that was shown, how far it was turned, and whether on the second page.</summary>
    public long nSID;
    public float fModelAngle;
    public bool bPageChange;
    public int nAreaX, nAreaY;
    /// <summary>How far the page and the list of monsters were scrolled.</summary>
    public Vector3 scrPos1, scrPos2;
    public bool isPopupBrakkaRorazList;
    public int nDeckIndex, nSlotIndex;
}
