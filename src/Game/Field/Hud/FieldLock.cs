namespace Game;

/// <summary>Counts as one open popup of the field while taken. Taking or releasing it twice has no effect.</summary>
public sealed class FieldLock
{
    BrakkaAttackContainer? container;

    public bool IsHeld => container is not null;

    public void Take()
    {
        if (!IsHeld) (container = BrakkaAttackContainer.Instance).AddPopupOpen();
    }

    public void Release()
    {
        if (container != null) container.RemovePopup();
        container = null;
    }
}
