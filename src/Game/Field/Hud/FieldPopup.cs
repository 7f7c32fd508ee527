namespace Game;

/// <summary>A popup of the field. It is destroyed when it closes and created again when it opens.</summary>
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

    /// <summary>Called once when it has closed, for whatever reason. The same page can be opened again here.</summary>
    protected virtual void OnClosed() { }
}
