using System.Numerics;

namespace Game;

/// <summary>The territory page from which the player went to the bag, and its state, to reopen it later.</summary>
public class CSceneReturn
{
    public eSCENE_TYPE eScene;
    public EUIPage eUIpage = EUIPage.UIPopupBrakkaDeckList;
    /// <summary>The monster that was shown, its rotation, and whether its details were open.</summary>
    public long nSID;
    public float fModelAngle;
    public bool bPageChange;
    public int nAreaX, nAreaY;
    /// <summary>Scroll offsets of the page and of the monster picker.</summary>
    public Vector3 scrPos1, scrPos2;
    /// <summary>True if the monster picker was open.</summary>
    public bool isPopupBrakkaRorazList;
    /// <summary>The deck and the slot for which the monster was shown.</summary>
    public int nDeckIndex, nSlotIndex;
}
