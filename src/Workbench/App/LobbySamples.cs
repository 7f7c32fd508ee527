/*
 * Registers samples of the lobby, its menus and the popups for a new level and a guide page.
 */
using Engine;
using Game;

namespace Workbench;

sealed class LobbySamples : Samples
{
    public LobbySamples()
    {
        AddPages(EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom, EUIPage.UILobbyDim,
            EUIPage.UIOption);
        // The village takes the hour as a number with a fraction, so 18.7 is about 18:42.
        Add("UILobby", static () => Stage.Find<Village>()!.Show(18.7f), "evening");
        Add("UILobby", static () => Stage.Find<Village>()!.Show(23), "night");
        AddPage<UIPopupLevelUp>(after: static page => page.SetData(4, UsesMaxValues ? Data.GetAccount().nMaxLevel : 5),
            seconds: 5);
        AddPage<UIPopupRavarudeGuide>(after: static page =>
            page.Open(ResourceManager.AssetBundleServerURL + "guide.html"));
    }
}
