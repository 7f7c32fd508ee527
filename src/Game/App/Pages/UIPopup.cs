using Engine;

namespace Game;

/// <summary>
/// The system popup, which shows one message at a time. A request of a higher layer replaces the current message,
/// which is shown again afterwards.
/// </summary>
public class UIPopup : UIBase
{
    [Linked] Label m_txtTitle = null!, m_txtMessage = null!, m_txtButtonOK = null!, m_txtButtonCancel = null!;
    [Linked] Node m_goBtnClose = null!, m_goButtonCancel = null!;

    SPopupInfo m_sCurInfo = SPopupInfo.None;
    readonly List<SPopupInfo> m_listPopupInfo = [];
    /// <summary>The text field that had the focus. It gets the focus back when the popup closes.</summary>
    TextInput? m_FocusedInput;

    /// <summary>True if the player can close it without an answer.</summary>
    public bool Closable => !m_sCurInfo.bHideClose;

    public override bool ClosesOnEnter =>
        Closable && m_sCurInfo.eType == EPopupType.OK && m_sCurInfo.cbButtons?.ElementAtOrDefault(0) is null;

    /// <summary>True if the message with these buttons is shown or waiting.</summary>
    public bool HasMessage(CallbackFunc?[] buttons) =>
        m_sCurInfo.cbButtons == buttons || m_listPopupInfo.Exists(waiting => waiting.cbButtons == buttons);

    /// <summary>True if this message is shown now.</summary>
    public bool IsShowing(string message) => !m_sCurInfo.IsNone && m_sCurInfo.strMessage == message;

    public void ShowPopup(SPopupInfo info) { if (CheckPopup(info)) SetDisplay(); }

    /// <summary>
    /// Returns true if the request is to be shown now. Otherwise it waits, or is dropped if one of its kind is already
    /// waiting.
    /// </summary>
    bool CheckPopup(SPopupInfo info)
    {
        if (m_listPopupInfo.Exists(waiting => waiting.eID == info.eID)) return false;
        if (info.nLayer < m_sCurInfo.nLayer)
        {
            m_listPopupInfo.Add(info);
            return false;
        }
        bool isListed = m_listPopupInfo.Exists(waiting => waiting.eID == m_sCurInfo.eID);
        if (!m_sCurInfo.IsNone && !isListed) m_listPopupInfo.Add(m_sCurInfo);
        m_sCurInfo = info;
        return true;
    }

    void SetDisplay()
    {
        if (TextInput.Focused is { } input)
        {
            m_FocusedInput = input;
            input.IsFocused = false;
        }
        Show(true);
        m_txtTitle.Text = m_sCurInfo.strTitle;
        m_txtMessage.Text = m_sCurInfo.strMessage;
        m_goBtnClose.SetActive(!m_sCurInfo.bHideClose);
        m_txtButtonOK.Text = m_sCurInfo.strButton1;
        m_goButtonCancel.SetActive(m_sCurInfo.eType == EPopupType.OKCANCEL);
        m_txtButtonCancel.Text = m_sCurInfo.strButton2;
    }

    public void OnButtonPress(int index)
    {
        var pressed = m_sCurInfo;
        if (!pressed.bNoPopupHide) Hide();
        // after hiding: the callback may show the next popup
        if (pressed.cbButtons?.ElementAtOrDefault(index) is { } callback) callback(pressed.nButtonData[index]);
    }

    public void OnButtonClose() => Hide();

    protected override void OnUpdate() { if (m_sCurInfo.IsOver?.Invoke() == true) Hide(); }

    /// <summary>Closes the current message and shows the waiting one of the highest layer.</summary>
    public void Hide()
    {
        int index = m_listPopupInfo.FindIndex(waiting => waiting.eID == m_sCurInfo.eID);
        if (index >= 0) m_listPopupInfo.RemoveAt(index);
        if (m_listPopupInfo.Count > 0)
        {
            m_sCurInfo = m_listPopupInfo.MaxBy(waiting => waiting.nLayer);
            SetDisplay(); // it stays in the list, to keep out another one of its kind
            return;
        }
        m_sCurInfo = SPopupInfo.None;
        Show(false);
        if (m_FocusedInput != null && m_FocusedInput.IsActiveAndEnabled) m_FocusedInput.IsFocused = true;
        m_FocusedInput = null;
    }

    public void HideAllPopup()
    {
        m_listPopupInfo.Clear();
        Hide();
    }

    /// <summary>Removes messages of one kind, shown or waiting.</summary>
    public void HidePopup(EPopupID id)
    {
        m_listPopupInfo.RemoveAll(info => info.eID == id);
        if (m_sCurInfo.eID == id) Hide();
    }
}
