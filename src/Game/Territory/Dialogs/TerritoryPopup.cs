namespace Game;

/// <summary>A popup that may open on the map as well as in the field, which ignores taps for as long as it is seen.</summary>
public abstract class TerritoryPopup : UIBase
{
    BrakkaAttackContainer? countedBy;

    public override void Show(bool bShow)
    {
        Count(bShow);
        base.Show(bShow);
    }

    public override void ExcuteDestroy() => Count(false);

    void Count(bool bOpen)
    {
        if (countedBy != null) countedBy.RemovePopup();
        countedBy = bOpen ? BrakkaAttackContainer.Instance : null;
        if (countedBy != null) countedBy.AddPopupOpen();
    }
}
