/*
 * Fills the loading screen and the yes-or-no dialogs of a battle with example texts and numbers.
 * The constructor registers them, and AddMessageBox gives the dialogs their common set-up in a
 * callback, which picks ordinary or very large numbers when it runs.
 */
using Game;

namespace Workbench;

sealed class BattleSamples : Samples
{
    [Text] const int MenuTitle = 801, AskLeave = 499, AskSave = 709, LeavingLoses = 108028;
    [Text] const int AskRevival = 167, Revive = 165, GiveUpButton = 166;

    public BattleSamples()
    {
        AddPanel<UI_StageLoading>("UI_StageLoading", static banner => banner.SetLoadingLabel(Data.GetStageList()[0]));
        AddMessageBox("Panel_ExterminatedMsgBox", AskRevival, Revive, Revive, GiveUpButton);
        AddMessageBox("Panel_MenuMsgBox", AskLeave, note: LeavingLoses);
        AddMessageBox("Panel_MenuBrakkaMsgBox", AskLeave, MenuTitle, ButtonWords.Leave, ButtonWords.KeepPlaying);
        AddMessageBox("Panel_SaveMsgBox", AskSave, MenuTitle, ButtonWords.Quit, ButtonWords.KeepPlaying);
    }

    /// <summary>
    /// Zero stands for a text that is not given: yes and no are then passed as empty strings, and
    /// the note label is left alone, so a template needs one only if a note is given.
    /// </summary>
    void AddMessageBox(string template, int message, int title = MenuTitle, int yes = 0, int no = 0, int note = 0) =>
        AddPanel<Panel_MessageDialog>(template, box =>
        {
            if (note != 0) box.note!.Text = CommonUtil.Format(note, 1_000, 25, UsesMaxValues ? 120 : 33);
            box.SetMessage(ChooseText(message), MessageType.YESNO, yes: yes == 0 ? "" : ChooseText(yes),
                no: no == 0 ? "" : ChooseText(no));
            box.labelTitle.Text = ChooseText(title);
            box.SetGoodsSprite("Kolva");
            box.SetValueData(UsesMaxValues ? 99_999 : 20);
        });
}
