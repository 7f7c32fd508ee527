using Kind = Game.UIPopupAttackDialog.MessageType;

namespace Game;

// Messages and questions to the player in the field.
public partial class BrakkaAttackContainer
{
    [Text] const int FindingPosition = 85023, WinIsLost = 105070;

    readonly Queue<Attack_CatchResult> arrResultPopup = [];

    public UIPopupAttackDialog? ShowMessage(Kind messagetype, string? captionName, string msg, string? subMsg = null,
        Action? eventOKYesCallback = null, Action? eventNoCancelCallback = null, string? btnYesTitle = null,
        string? btnNoTitle = null, string? btnIconCount = null)
    {
        var dialog = UIManager.Instance.GetUI<UIPopupAttackDialog>();
        dialog?.SetMessage(messagetype, captionName, msg, subMsg, eventOKYesCallback, eventNoCancelCallback,
            btnYesTitle, btnNoTitle, btnIconCount);
        dialog?.Show(true);
        return dialog;
    }

    public void Notice(int text, Action? then = null) =>
        ShowMessage(Kind.OK, null, TableManager.GetString(text), null, then);
    /// <param name="button">Key of the text on the button that agrees.</param>
    public void Confirm(int question, int button, Action yes) =>
        ShowMessage(Kind.YESNO, null, TableManager.GetString(question), null, yes,
            btnYesTitle: TableManager.GetString(button));

    /// <summary>A warning that the land won from Diri here is lost if the player leaves; "" if none was won.</summary>
    string LeaveWarning => ZoneOwner.Here is { IsMineToTake: true, TakeoverSeconds: 0 }
        ? TextTint.Of(TableManager.GetString(WinIsLost), "warning")
        : "";

    /// <summary>Adds a warning to the text of a button that leaves the field, if won land would be lost.</summary>
    public string WithLeaveWarning(string text) => $"{text}\n{LeaveWarning}".TrimEnd();

    public void AskToLeave(int question, int button, Action leave) =>
        ShowMessage(Kind.YESNO, null, TableManager.GetString(question), LeaveWarning, leave,
            btnYesTitle: TableManager.GetString(button));

    /// <summary>Leaves for the lobby. Does nothing unless the field's page is open.</summary>
    public void LeaveForLobby() => UIAttackField.Existing?.LeaveForLobby();

    public void ShowGPSLoading(bool show)
    {
        if (show) UIManager.Instance.GetUI<UIPopupGPSLoading>()?.Open(FindingPosition);
        else UIManager.Instance.HideUI(EUIPage.UIPopupGPSLoading);
    }

    /// <summary>Queues a result together with the current marker. Results are shown one at a time, in order.</summary>
    public void AddResultPopup(CatchResultType resultType, params long[]? value_list)
    {
        arrResultPopup.Enqueue(new(resultType, value_list) { Marker = curMarkerData?.data });
        if (!UIManager.Instance.IsOpen(EUIPage.UIPopupCatchResult)) ShowNextResult();
    }

    void ShowNextResult()
    {
        if (!arrResultPopup.TryDequeue(out var result)) return;
        var popup = UIManager.Instance.GetUI<UIPopupCatchResult>();
        popup?.SetResult(result, ShowNextResult);
        popup?.Show(true);
    }
}
