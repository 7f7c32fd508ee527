/*
 * Registers samples of the loading, login, character choice, terms and title screens. Most are
 * plain panels, while the two title variants run the same LoadTitle and differ just in their time,
 * 1.2 against 4.
 */
using Engine;
using Game;

namespace Workbench;

sealed class StartSamples : Samples
{
    public StartSamples()
    {
        Add("UILoading", static () => Screens.ShowLoading(true));
        AddPanel<UILogin>("UILogin");
        AddPanel<Panel_Login>("Panel_Login");
        AddPanel<Panel_SelectCharacter>("Panel_SelectCharacter");
        AddPanel<Panel_SelectCharacter>("Panel_SelectCharacter",
            static panel => panel.CallAfter(0.1f, panel.Click_Character1), "chosen", 1.5f);
        AddPanel<Panel_AgreeTerms>("Panel_AgreeTerms");
        AddPanel<Panel_AppVersion>("Panel_AppVersion");
        AddPanel<Panel_Intro>("Panel_Intro");
        Add("Panel_Intro", LoadTitle, "dawn", 1.2f);
        Add("Panel_Intro", LoadTitle, "day", 4);
    }

    static void LoadTitle()
    {
        // The container's state is set before the scene change, so that the new scene starts with
        // it.
        var container = GameManagerContainer.Instance;
        container.isLoadingCompleted = true;
        container.m_SettingInfo.SetBannerHideDay(Device.WallClock.GetLocalNow().Day);
        Screens.ChangeScene(eSCENE_TYPE.LOADING);
    }
}
