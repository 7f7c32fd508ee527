namespace Game;

/// <summary>A popup of the field. Closed, it is gone: every opening makes it afresh.</summary>
public abstract class FieldPopup : TerritoryPopup
{
    protected static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    public override void Show(bool show)
    {
        bool closes = m_bShow && !show;
        base.Show(show);
        if (!closes) return;
        m_UIManager.RemoveUI(Number);
        OnClosed();
    }

    /// <summary>Once, whoever has closed it. Its page is free again.</summary>
    protected virtual void OnClosed() { }
}
