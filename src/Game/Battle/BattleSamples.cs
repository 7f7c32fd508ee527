/*
 * Registers samples of the battle's loading banner and of its message boxes, which share the Box
 * helper.
 */
using Game;

namespace Desktop;

sealed class BattleSamples : Samples
{
    [Text] const int AllFallen = 167, Leave = 499, Save = 709, Menu = 801, Revival = 165;

    public BattleSamples()
    {
        // Uses the first stage of the list, which therefore must not be empty.
        Panel<UI_StageLoading>("UI_StageLoading", static banner => banner.SetLoadingLabel(Data.GetStageList()[0]));
        Box("Panel_ExterminatedMsgBox", AllFallen, Revival);
        Box("Panel_MenuMsgBox", Leave);
        Box("Panel_MenuBrakkaMsgBox", Leave);
        Box("Panel_SaveMsgBox", Save);
    }

    void Box(string template, int message, int title = Menu) => Panel<Panel_MessageDialog>(template, box =>
    {
        box.SetMessage(Words(message), MessageType.YESNO);
        box.labelTitle.Text = Words(title);
        box.SetGoodsSprite("Kolva");
        // The number shown is 99,999 when Overfull is set and 20 otherwise.
        box.SetValueData(Overfull ? 99_999 : 20);
    });
}
