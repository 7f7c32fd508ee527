namespace Game;

/// <summary>A popup for both the map and the field. The field ignores taps while it is open.</summary>
public abstract class TerritoryPopup : UIBase
{
    readonly FieldLock fieldLock = new();

    public override void Show(bool show)
    {
        if (show) fieldLock.Take(); else fieldLock.Release();
        base.Show(show);
    }

    public override void ExcuteDestroy() => fieldLock.Release();
}
