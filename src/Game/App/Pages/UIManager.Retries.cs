namespace Game;

// Questions whether to try again what has failed. One question is asked for all of it, and one answer counts for all.
public partial class UIManager
{
    /// <summary>How to try again what has failed, by the object that it failed for.</summary>
    readonly Dictionary<object, Action> retries = [];
    CallbackFunc?[] retryButtons = [];

    /// <summary>Something did not arrive that the player can do without: they may ask for it again.</summary>
    public void OfferRetry(string question, object failed, Action retry)
    {
        if (!IsAsked(failed, retry)) AskAll(EPopupID.Notice, EPopupType.OK, question);
    }

    /// <summary>Something that the scene cannot do without has failed: the player tries again or signs out.</summary>
    public void AskRetry(string question, object failed, Action retry)
    {
        IsAsked(failed, retry);
        if (m_uiPopup != null) m_uiPopup.HidePopup(EPopupID.Notice); // the reply's own message says no more
        if (m_uiPopup is not { Closable: false }) AskAll(EPopupID.System, EPopupType.OKCANCEL, question);
        // otherwise a popup that must be answered is open already, and its buttons lead on
    }

    bool IsAsked(object failed, Action retry)
    {
        bool isOpen = m_uiPopup != null && m_uiPopup.Holds(retryButtons);
        if (!isOpen) retries.Clear();
        retries[failed] = retry;
        return isOpen;
    }

    void AskAll(EPopupID id, EPopupType type, string question)
    {
        bool loading = m_uiLoading is { IsActivate: true };
        var info = CommonUtil.GetPopupInfo(id, type);
        info.bHideClose = id == EPopupID.System;
        info.strMessage = question;
        info.strButton1 = TableManager.GetString(TextTryAgain);
        info.cbButtons[0] = _ =>
        {
            if (id == EPopupID.System) ShowLoading(loading);
            Action[] all = [.. retries.Values];
            retries.Clear();
            foreach (var again in all) again();
        };
        if (type == EPopupType.OKCANCEL)
        {
            info.strButton2 = TableManager.GetString(TextSignOut);
            info.cbButtons[1] = static _ => GamePlayer.Instance.ReturnToLoading();
        }
        retryButtons = info.cbButtons;
        LoadPopup(info);
    }
}
