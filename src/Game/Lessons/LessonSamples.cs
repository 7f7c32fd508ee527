/*
 * Registers three one-step lessons as samples. Each opens in the lesson overlay when run, and
 * leaves its closing in Afterwards, so its step can be seen alone.
 */
using Game;

namespace Desktop;

sealed class LessonSamples : Samples
{
    public LessonSamples()
    {
        Show("talk", Step.Say(2700));
        Show("tale", Step.Tell(2840));
        Show("tap", Step.Tap(EUIPage.UIMenuBottom, "OnClickMenuItem(3)").Saying(2850));
    }

    void Show(string variant, Step step) => Add(nameof(UILobbyTutorial), () =>
    {
        UILobbyTutorial.Open(new(ETutorialType.NewRenew, [step]));
        Afterwards = static () => Screens.HideUI(EUIPage.UILobbyTutorial);
    }, variant);
}
