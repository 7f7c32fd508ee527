namespace GalderEvent;

/// <summary>Base of everything the response bus carries.</summary>
public class CBaseEvent
{
    public int nIndex;
}

/// <summary>The player confirmed a craft order; <see cref="CBaseEvent.nIndex"/> is the craft slot.</summary>
public class CUIEventCraftConfirm : CBaseEvent
{
    public int nItemID, nMakeVolume, nType, nCostValue;
}

public class CUIEventTutorialNext : CBaseEvent;
