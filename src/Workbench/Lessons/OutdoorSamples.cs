/*
 * Registers lessons at chosen steps of the tutorial scene. AddLesson writes the step into the
 * shared progress array, enters the scene and waits until a lesson is running; CleanUp hides it
 * and restores the array for later samples.
 */
using Game;

namespace Workbench;

sealed class OutdoorSamples : Samples
{
    public OutdoorSamples()
    {
        AddLesson("catch", ETutorialType.NewRenew, 1);
        AddLesson("site", ETutorialType.NewBrakkaGo_1, 3);
        AddLesson("hill", ETutorialType.NewBrakkaGo_1, 4);
    }

    void AddLesson(string variant, ETutorialType type, int nProgress) => Add(nameof(UIBrakkaGOTutorial), () =>
    {
        int[] progress = GameManagerContainer.Instance.m_nTutorialStep;
        int before = progress[(int)type];
        // Written before the scene change, so that the scene finds this step.
        progress[(int)type] = nProgress;
        Screens.ChangeScene(eSCENE_TYPE.TUTORIALBRAKKAGO);
        Player.Until(static () => UILobbyTutorial.Running is not null);
        CleanUp = () =>
        {
            Screens.HideUI(EUIPage.UILobbyTutorial);
            progress[(int)type] = before;
            GameManagerContainer.Instance.m_SettingInfo.IsAttackGPS = false;
        };
    }, variant);
}
