using Game;

namespace Workbench;

sealed class BattleSamples : Samples
{
    [Text] const int AllFallen = 167, Leave = 499, Save = 709, Menu = 801, Revival = 165, Forgo = 166, LeavingLoses = 108028;

    public BattleSamples()
    {
        AddPanel<UI_StageLoading>("UI_StageLoading", static banner => banner.SetLoadingLabel(Data.GetStageList()[0]));
        AddMessageBox("Panel_ExterminatedMsgBox", AllFallen, Revival, Revival, Forgo);
        AddMessageBox("Panel_MenuMsgBox", Leave, note: LeavingLoses);
        AddMessageBox("Panel_MenuBrakkaMsgBox", Leave, Menu, ButtonWords.Leave, ButtonWords.KeepPlaying);
        AddMessageBox("Panel_SaveMsgBox", Save, Menu, ButtonWords.Quit, ButtonWords.KeepPlaying);
    }

    void AddMessageBox(string template, int message, int title = Menu, int yes = 0, int no = 0, int note = 0) =>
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
