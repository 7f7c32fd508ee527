/*
 * Registers the start-up screens as samples; the loading screen needs a call, the others are
 * panels named after their types.
 */
using Game;

namespace Desktop;

sealed class StartSamples : Samples
{
    public StartSamples()
    {
        Add("UILoading", static () => Screens.ShowLoading(true));
        Panel<UILogin>("UILogin");
        Panel<Panel_AgreeTerms>("Panel_AgreeTerms");
        Panel<Panel_AppVersion>("Panel_AppVersion");
        Panel<Panel_Intro>("Panel_Intro");
    }
}
