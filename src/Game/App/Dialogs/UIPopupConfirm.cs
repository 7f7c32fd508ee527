using Engine;

namespace Game;

/// <summary>Asks for a confirmation. It opens empty: the caller sets what is shown.</summary>
public class UIPopupConfirm : UIBase
{
    [Linked] Label m_txtTitleName = null!, m_txtValue = null!, m_txtMessage = null!, m_txtConfirm = null!;
    [Linked] Node m_goItemBG = null!;
    [Linked] Picture m_texIcon = null!;
    [Linked] Sprite m_sprIcon = null!;
    [Linked] UICustomButton m_btnConfirm = null!;

    CallbackFunc? m_OnCallback;
    int m_nData;

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) return;
        SetConfirmState(true);
        m_goItemBG.SetActive(false);
        foreach (var part in (ReadOnlySpan<Widget>)[m_txtTitleName, m_texIcon, m_sprIcon, m_txtValue, m_txtMessage, m_txtConfirm])
            part.Node.SetActive(false);
    }

    public void SetTitle(string title) => Set(m_txtTitleName, title);
    public void SetMessage(string message) => Set(m_txtMessage, message);
    public void SetConfirmName(string name) => Set(m_txtConfirm, name);
    public void SetValue(int value) => Set(m_txtValue, NumberFormat.Times(value));

    static void Set(Label label, string text)
    {
        label.Text = text;
        label.Node.SetActive(true);
    }

    public void SetItemIcon(string icon)
    {
        m_goItemBG.SetActive(true);
        m_texIcon.Image = "Bundle/item_icon/" + icon;
        m_texIcon.Node.SetActive(true);
    }

    public void SetSpriteIcon(string icon)
    {
        m_goItemBG.SetActive(false);
        m_sprIcon.Image = icon;
        m_sprIcon.Node.SetActive(true);
    }

    /// <summary>Enables or dims the button. A dimmed one still calls back: the caller explains the reason.</summary>
    public void SetConfirmState(bool enable) => m_btnConfirm.SetEnable(enableCollider: true, enable);

    /// <summary>Sets the callback and the number that it receives. Null keeps the previous callback.</summary>
    public void SetCallbackFunc(int data, CallbackFunc? OnCallback)
    {
        m_nData = data;
        m_OnCallback = OnCallback ?? m_OnCallback;
    }

    public void OnClickConfirm()
    {
        Show(false);
        m_OnCallback?.Invoke(m_nData); // it may ask the next question
    }
}
