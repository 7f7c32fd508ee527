namespace Game;

// Offers to retry what has failed. All failures share one question, and the answer applies to all of them.
public partial class UIManager
{
    /// <summary>The retry actions, by the request or scene that has failed.</summary>
    readonly Dictionary<object, Action> retries = [];
    CallbackFunc?[] retryButtons = [];

    /// <summary>Offers to retry something optional that has failed. The player can also decline.</summary>
    public void OfferRetry(string question, object failed, Action retry)
    {
        if (!TryJoinOpenQuestion(failed, retry)) ShowRetryQuestion(EPopupID.Notice, EPopupType.OK, question);
    }

    /// <summary>Reports that something required has failed. The player must retry or sign out.</summary>
    public void AskRetry(string question, object failed, Action retry)
    {
        TryJoinOpenQuestion(failed, retry);
        if (m_uiPopup != null) m_uiPopup.HidePopup(EPopupID.Notice); // the reply's own message adds nothing
        if (m_uiPopup is not { Closable: false }) ShowRetryQuestion(EPopupID.System, EPopupType.OKCANCEL, question);
        // otherwise a popup that must be answered is already open, and its buttons decide how to continue
    }

    bool TryJoinOpenQuestion(object failed, Action retry)
    {
        bool isOpen = m_uiPopup != null && m_uiPopup.HasMessage(retryButtons);
        if (!isOpen) retries.Clear();
        retries[failed] = retry;
        return isOpen;
    }

    void ShowRetryQuestion(EPopupID id, EPopupType type, string question)
    {
        bool loading = m_uiLoading is { IsActivate: true };
        var info = CommonUtil.GetPopupInfo(id, type);
        info.bHideClose = id == EPopupID.System;
        info.strMessage = question;
        info.strButton1 = TableManager.GetString(TryAgain);
        info.cbButtons[0] = _ =>
        {
            if (id == EPopupID.System) ShowLoading(loading); // LoadPopup has hidden it
            Action[] all = [.. retries.Values];
            retries.Clear();
            foreach (var retry in all) retry();
        };
        if (type == EPopupType.OKCANCEL)
        {
            info.strButton2 = TableManager.GetString(ButtonWords.SignOut);
            info.cbButtons[1] = static _ => GamePlayer.Instance.ReturnToLoading();
        }
        retryButtons = info.cbButtons;
        LoadPopup(info);
    }
}
