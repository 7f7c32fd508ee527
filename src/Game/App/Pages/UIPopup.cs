using Engine;

namespace Game;

/// <summary>
/// The system popup: one short message at a time for the whole game. A request of a higher layer takes the place of
/// the shown one, which waits until it is its turn again.
/// </summary>
public class UIPopup : UIBase
{
    [Linked] Label m_txtTitle = null!, m_txtMessage = null!, m_txtButtonOK = null!, m_txtButtonCancel = null!;
    [Linked] Node m_goBtnClose = null!, m_goButtonCancel = null!;

    SPopupInfo m_sCurInfo = SPopupInfo.None;
    readonly List<SPopupInfo> m_listPopupInfo = [];
    /// <summary>The line behind it, which takes no keys until it has been answered.</summary>
    TextInput? m_Typing;

    /// <summary>The player may leave it without an answer.</summary>
    public bool Closable => !m_sCurInfo.bHideClose;

    public override bool OnlyTells =>
        Closable && m_sCurInfo.eType == EPopupType.OK && m_sCurInfo.cbButtons?.ElementAtOrDefault(0) is null;

    /// <summary>The message with these buttons is shown, or waits for its turn.</summary>
    public bool Holds(CallbackFunc?[] buttons) =>
        m_sCurInfo.cbButtons == buttons || m_listPopupInfo.Exists(waiting => waiting.cbButtons == buttons);

    /// <summary>This message is before the player's eyes.</summary>
    public bool Says(string message) => !m_sCurInfo.IsNone && m_sCurInfo.strMessage == message;

    public void ShowPopup(SPopupInfo info) { if (CheckPopup(info)) SetDisplay(); }

    /// <summary>True when the request becomes the shown one.</summary>
    bool CheckPopup(SPopupInfo info)
    {
        if (m_listPopupInfo.Exists(waiting => waiting.eID == info.eID)) return false;
        if (info.nLayer < m_sCurInfo.nLayer)
        {
            m_listPopupInfo.Add(info);
            return false;
        }
        if (!m_sCurInfo.IsNone && !m_listPopupInfo.Exists(waiting => waiting.eID == m_sCurInfo.eID)) m_listPopupInfo.Add(m_sCurInfo);
        m_sCurInfo = info;
        return true;
    }

    void SetDisplay()
    {
        if (TextInput.Focused is { } typing)
        {
            m_Typing = typing;
            typing.IsFocused = false;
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

    /// <summary>Closes the shown popup and shows the most important waiting one.</summary>
    public void Hide()
    {
        int same = m_listPopupInfo.FindIndex(waiting => waiting.eID == m_sCurInfo.eID);
        if (same >= 0) m_listPopupInfo.RemoveAt(same);
        if (m_listPopupInfo.Count > 0)
        {
            m_sCurInfo = m_listPopupInfo.MaxBy(waiting => waiting.nLayer);
            SetDisplay(); // it stays in the list, so that no second one of its kind comes in between
            return;
        }
        m_sCurInfo = SPopupInfo.None;
        Show(false);
        if (m_Typing != null && m_Typing.IsActiveAndEnabled) m_Typing.IsFocused = true;
        m_Typing = null;
    }

    public void HideAllPopup()
    {
        m_listPopupInfo.Clear();
        Hide();
    }

    /// <summary>Ends the popups of one kind, shown or waiting.</summary>
    public void HidePopup(EPopupID id)
    {
        m_listPopupInfo.RemoveAll(info => info.eID == id);
        if (m_sCurInfo.eID == id) Hide();
    }
}
