/*
 * Shows the small dialogs about land: messages, questions, help and naming an area. Texts come
 * from keys through ChooseText, and AreaName supplies a name that other samples use too. Both
 * depend on the current Player unless NameOverride is set for the name, so they are read only once
 * a sample opens.
 */
using Game;

namespace Workbench;

sealed class TerritoryDialogSamples : Samples
{
    [Text] const int NoLand = 81124, AskGiveUp = 81004, OthersLand = 81000, LessonHill = 81264;

    /// <summary>Name of an area; with maximum values, as long as it can be.</summary>
    public static string AreaName => GameHarness.NameOverride
        ?? (UsesMaxValues
            ? CommonUtil.ByLanguage("마을끝놀이터옆에있는커다랗고오래된느릅나무아래쪽", "UnderTheBigOldVillageElm")
            : ChooseText(LessonHill));

    public TerritoryDialogSamples()
    {
        Add(nameof(UIPopupBrakkaMsg), static () => UIPopupBrakkaMsg.Open(NoLand));
        Add(nameof(UIPopupBrakkaConfirm),
            static () => UIPopupBrakkaConfirm.Open(ChooseText(AskGiveUp), ButtonWords.GiveUpLand, null, loses: true));
        AddPage<UIPopupBrakkaNotice>(before: static page =>
        {
            page.SetName(AreaName, Data.GetAccount().strNickname);
            page.SetMsg(ChooseText(OthersLand));
        });
        // The ordinary player sees the topic that the page opens with; maximum values select
        // another.
        AddPage<UIPopupBrakkaHelp>(after: static page => { if (UsesMaxValues) Choose(page, 12); });
        AddPage<UIPopupGoogleHelp>(after: static page => { if (UsesMaxValues) Choose(page, 3); });
        AddPage<UIPopupAreaName>(before: static page =>
            page.OpenArea(new() { strAreaName = AreaName, nNameChangeCount = UsesMaxValues ? 1 : 0 }));
        // The name is set before the page is shown, and editing starts only afterwards.
        AddPage<UIPopupAreaName>(before: static page => page.OpenObject(1, AreaName, 0),
            after: static page => page.OpenEdit(), variant: "typing");
    }

    /// <summary>
    /// Counts topics from 0, so 12 is the thirteenth child, which has to exist and carry a button.
    /// It clicks that button, as a player would, instead of setting the choice.
    /// </summary>
    static void Choose(HelpPopup page, int topic) =>
        page.Node.GetInChildren<Choice>()!.Node.Children[topic].Get<UICustomButton>()!.Click();
}
