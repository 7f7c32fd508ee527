using Game;

namespace Workbench;

sealed class LessonSamples : Samples
{
    public LessonSamples()
    {
        Show("talk", Step.Say(2700));
        Show("tale", Step.Tell(2840, nameof(TaleOfMana)));
        Show("morning", Step.Tell(2000, nameof(TaleOfMorning)), pictures: 18);
        Show("mana", Step.Tell(2840, nameof(TaleOfMana)), pictures: 24);
        foreach (int line in (int[])[2700, 2760, 3370, 3380, 3420, 3450]) Show($"mood-{line}", Step.Say(line));
        Add(nameof(UILobbyTutorial), static () =>
        {
            UILobbyTutorial.Open(new(ETutorialType.NewRenew, [Step.Say(2850)]));
            UILobbyTutorial.Running!.OnClickTutorialAllSkip();
            Afterwards = static () => Screens.HideUI(EUIPage.UILobbyTutorial);
        }, "skip");
        Visit("invites", static _ => { }, nameof(UIPopupRorazInfo));
        Visit("visit-grow", static page => page.OnClickToggleGrowth());
        Visit("visit-skills", static page => page.OnClickToggleSkill());
        Visit("visit-card", static page => page.OnClickOptionCard(0));
        Show("tap", Step.Tap(EUIPage.UIMenuBottom, "OnClickMenuItem(3)").Saying(2850));
    }

    /// <summary>The first friend's page, when the road has just ended.</summary>
    void Visit(string variant, Action<UIPopupRorazInfo> then, string template = nameof(UILobbyTutorial)) => Add(template, () =>
    {
        ref int reached = ref GameManagerContainer.Instance.m_nTutorialStep[(int)ETutorialType.NewRenew];
        int before = reached;
        reached = GrowthLessons.RoadDone;
        Screens.ShowUIPage(EUIPage.UIInven, true);
        then(UIPopupRorazInfo.Open(Tracks.Pupil(0)!, hideButton: false));
        Afterwards = () =>
        {
            Screens.HideUI(EUIPage.UILobbyTutorial);
            GameManagerContainer.Instance.m_nTutorialStep[(int)ETutorialType.NewRenew] = before;
        };
    }, variant);

    void Show(string variant, Step step, int pictures = 1)
    {
        if (pictures > 1) Strip(nameof(UILobbyTutorial), Open, variant, pictures, 0.9f);
        else Add(nameof(UILobbyTutorial), Open, variant);

        void Open()
        {
            UILobbyTutorial.Open(new(ETutorialType.NewRenew, [step]));
            Afterwards = static () => Screens.HideUI(EUIPage.UILobbyTutorial);
        }
    }
}
