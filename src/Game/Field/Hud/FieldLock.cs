namespace Game;

/// <summary>One unit of the field's count of open popups, which is neither taken nor given back twice.</summary>
public sealed class FieldLock
{
    BrakkaAttackContainer? locked;

    public bool IsHeld => locked is not null;

    public void Take()
    {
        if (!IsHeld) (locked = BrakkaAttackContainer.Instance).AddPopupOpen();
    }

    public void Release()
    {
        if (locked != null) locked.RemovePopup();
        locked = null;
    }
}
