/*
 * Offers the sound switch, the field reset and the ways out of the field. A reset is confirmed
 * first; ResetField then creates the new field at once if the waiting time is over, or else asks
 * for payment in Kolva. While that second question is open, a callback waits for the time to run
 * out, and either answer removes it.
 */
using Engine;
using Kind = Game.UIPopupAttackDialog.MessageType;

namespace Game;

/// <summary>The field's menu: sound, resetting the field, and leaving it.</summary>
public class UIPopupAttackMenu : FieldPopup
{
    [Text] const int AskLobby = 80037, AskQuit = 80038, AskReset = 80039, AskPaidReset = 80040, AllWillBeGone = 80042;
    [Text] const int FreeAgainIn = 80048, NotEnoughKolva = 80049, ResetNow = 85012;
    const string WarningColour = "[D63A00]", TextColour = "[405158]";

    [Linked] Choice sound = null!;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    /// <summary>
    /// Music or effects alone count as on, so choosing "on" then changes nothing, while "off"
    /// silences both.
    /// </summary>
    static bool IsSoundOn => Settings.IsBGM || Settings.IsSFX;

    protected override void Refresh() => sound.Chosen = IsSoundOn ? 0 : 1;

    public void Click_SoundOnOff(int btnIdx)
    {
        bool on = btnIdx == 0;
        if (on == IsSoundOn) return;
        Settings.SetBGM(on);
        Settings.SetSFX(on);
        CommonUtil.SaveSettingFile();
    }

    public void Click_Lobby() => Field.AskToLeave(AskLobby, ButtonWords.ToTheLobby, Field.LeaveForLobby);
    public void Click_QuitGame() =>
        Field.AskToLeave(AskQuit, ButtonWords.Quit, static () => GameManagerContainer.Instance.ProcessShutdown(0));

    public void Click_FieldReset() =>
        Field.ShowMessage(Kind.YESNO, null, TableManager.GetString(AskReset),
            WarningColour + TableManager.GetString(AllWillBeGone), ResetField,
            btnYesTitle: TableManager.GetString(ResetNow));

    void ResetField()
    {
        if (Field.curRemainFieldResetTime <= 0)
        {
            CreateNewField();
            return;
        }
        int price = Field.RESET_FIELD_USE_KOLVA;
        // If the wait ends while the price is on screen, the player is asked again without one.
        Field.SetCallbackRemainFieldResetTimeZero(OnReceiveCanFieldReset);
        Field.ShowMessage(Kind.YESNOICON, null, CommonUtil.Format(AskPaidReset, price),
            TextColour + CommonUtil.Format(FreeAgainIn, $"{WarningColour}{Field.GetRemainFieldResetTime()}[-]"),
            UseKolva, CancleResetField, TableManager.GetString(ResetNow), btnIconCount: $"{price}");
    }

    void UseKolva()
    {
        // Removed before anything else, so that the end of the wait cannot bring the question back
        // after the answer.
        CancleResetField();
        if (m_DataManager.IsCheckGoods(EGoodsType.Kolva, Field.RESET_FIELD_USE_KOLVA)) CreateNewField();
        else Field.AddToast(TableManager.GetString(NotEnoughKolva));
    }

    void CancleResetField() => Field.SetCallbackRemainFieldResetTimeZero(null);

    /// <summary>Called when the reset becomes free while the player is asked to pay for it.</summary>
    void OnReceiveCanFieldReset()
    {
        CancleResetField();
        if (this == null) return;
        m_UIManager.HideUI(EUIPage.UIPopupAttackDialog);
        // Starts over with the first question; agreeing now finds no remaining time and takes the
        // free path in ResetField.
        Click_FieldReset();
    }

    void CreateNewField()
    {
        Show(false);
        // The popup only asks for the new field; the receiver creates it. Without a receiver the
        // menu just closes.
        Field.fieldReceiver?.OnEvent(eFieldEventType.Create_New_Field);
    }
}
