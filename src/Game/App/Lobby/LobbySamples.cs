/*
 * Registers the lobby's pages and two popups as samples.
 */
using Game;

namespace Desktop;

sealed class LobbySamples : Samples
{
    public LobbySamples()
    {
        Pages(EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom, EUIPage.UILobbyDim, EUIPage.UIOption);
        // The second argument is 5, or the account's maximum level if Overfull is set.
        Page<UIPopupLevelUp>(after: static page => page.SetData(4, Overfull ? Data.GetAccount().nMaxLevel : 5), seconds: 5);
        Page<UIPopupRavarudeGuide>(after: static page => page.Open(ResourceManager.AssetBundleServerURL + "guide.html"));
    }
}
