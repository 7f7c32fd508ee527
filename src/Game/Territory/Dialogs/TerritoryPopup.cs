namespace Game;

/// <summary>A popup that may open on the map as well as in the field, which ignores taps for as long as it is seen.</summary>
public abstract class TerritoryPopup : UIBase
{
    readonly FieldLock held = new();

    public override void Show(bool show)
    {
        if (show) held.Take(); else held.Release();
        base.Show(show);
    }

    public override void ExcuteDestroy() => held.Release();
}
