/*
 * Registers samples of the lesson dialogue, built from single steps that AddStep wraps in a lesson
 * and adds as a still or as a strip. The delegate that opens a lesson also sets CleanUp, so that
 * the dialogue is hidden again afterwards.
 */
using Game;

namespace Workbench;

sealed class LessonSamples : Samples
{
    public LessonSamples()
    {
        AddStep("talk", Step.Say(2700));
        AddStep("tale", Step.Tell(2840, nameof(TaleOfMana)));
        AddStep("morning", Step.Tell(2000, nameof(TaleOfMorning)), pictures: 18);
        AddStep("mana", Step.Tell(2840, nameof(TaleOfMana)), pictures: 24);
        foreach (int line in (int[])[2700, 2760, 3370, 3380, 3420, 3450]) AddStep($"mood-{line}", Step.Say(line));
        Add(nameof(UILobbyTutorial), static () =>
        {
            // Skipping acts on the running lesson, so one has to be opened first.
            UILobbyTutorial.Open(new(ETutorialType.NewRenew, [Step.Say(2850)]));
            UILobbyTutorial.Running!.OnClickTutorialAllSkip();
            CleanUp = static () => Screens.HideUI(EUIPage.UILobbyTutorial);
        }, "skip");
        AddStep("tap", Step.Tap(EUIPage.UIMenuBottom, "OnClickMenuItem(3)").Saying(2850));
    }

    void AddStep(string variant, Step step, int pictures = 1)
    {
        // One picture, the default, gives a still; "morning" with its 18 becomes a strip.
        if (pictures > 1) AddStrip(nameof(UILobbyTutorial), Open, variant, pictures, 0.9f);
        else Add(nameof(UILobbyTutorial), Open, variant);

        void Open()
        {
            UILobbyTutorial.Open(new(ETutorialType.NewRenew, [step]));
            CleanUp = static () => Screens.HideUI(EUIPage.UILobbyTutorial);
        }
    }
}
