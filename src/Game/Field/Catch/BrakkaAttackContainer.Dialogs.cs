using Kind = Game.UIPopupAttackDialog.MessageType;

namespace Game;

// What the field tells and asks the player.
public partial class BrakkaAttackContainer
{
    [Text] const int FindingPosition = 85023, WinIsLost = 105070;

    readonly Queue<Attack_CatchResult> arrResultPopup = [];

    public UIPopupAttackDialog? ShowMessage(Kind messagetype, string? captionName, string msg, string? subMsg = null,
        Action? eventOKYesCallback = null, Action? eventNoCancelCallback = null, string? btnYesTitle = null, string? btnNoTitle = null,
        string? btnIconCount = null)
    {
        var dialog = UIManager.Instance.GetUI<UIPopupAttackDialog>();
        dialog?.SetMessage(messagetype, captionName, msg, subMsg, eventOKYesCallback, eventNoCancelCallback,
            btnYesTitle, btnNoTitle, btnIconCount);
        dialog?.Show(true);
        return dialog;
    }

    public void Tell(int text, Action? then = null) => ShowMessage(Kind.OK, null, TableManager.GetString(text), null, then);
    /// <param name="button">Says what is agreed to.</param>
    public void Ask(int question, int button, Action yes) =>
        ShowMessage(Kind.YESNO, null, TableManager.GetString(question), null, yes, btnYesTitle: TableManager.GetString(button));

    /// <summary>What was won from Diri, and is not taken yet, is lost on every way out of the field; "" when nothing is.</summary>
    string LossByLeaving => ZoneOwner.Here is { IsMineToTake: true, GuardSeconds: 0 }
        ? TextTint.Of(TableManager.GetString(WinIsLost), "warning")
        : "";

    /// <summary>A text whose button leads out of the field, with that loss below it.</summary>
    public string WithLoss(string text) => $"{text}\n{LossByLeaving}".TrimEnd();

    public void AskToLeave(int question, int button, Action leave) =>
        ShowMessage(Kind.YESNO, null, TableManager.GetString(question), LossByLeaving, leave, btnYesTitle: TableManager.GetString(button));

    /// <summary>Does nothing while no field is open.</summary>
    public void LeaveForLobby() => UIAttackField.Existing?.LeaveForLobby();

    public void ShowGPSLoading(bool show)
    {
        if (show) UIManager.Instance.GetUI<UIPopupGPSLoading>()?.Open(FindingPosition);
        else UIManager.Instance.HideUI(EUIPage.UIPopupGPSLoading);
    }

    /// <summary>Results are shown one at a time, in the order of their arrival. Each is about the marker that is current now.</summary>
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
