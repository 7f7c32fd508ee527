using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Runs a <see cref="LessonPlan"/> on top of the real pages of any scene, and blocks all input that the current step
/// does not need.
/// </summary>
public class UILobbyTutorial : UIBase
{
    [Text] const int AskSkip = 81357, Skip = 109000;
    const string TimeScaleName = "lesson";
    /// <summary>Seconds until a missing target is an error, and until the player may close a popup over it.</summary>
    const float MissingTimeout = 5, CoveredTimeout = 0.7f;
    /// <summary>How dark the screen gets: less without a dialogue, because the page itself has to be read.</summary>
    const float DimForDialogue = 0.55f, DimForTap = 0.22f;
    /// <summary>The lesson continues after this many taps without the expected effect.</summary>
    const int MaxTaps = 3;

    static readonly Vector3 skipPosition = new(410, 880, 0), skipPositionBelowWater = new(410, 684, 0);

    /// <summary>All that the overlay shows, and in it the full-screen button that keeps input from the game.</summary>
    [Linked] Node m_goBody = null!, m_goBlind = null!;
    [Linked] Widget m_goBtnTutorialAllSkip = null!;
    [Linked] Spotlight m_Light = null!;
    [Linked] Speech m_Speech = null!;
    [Linked] Prologue m_Prologue = null!;

    Routine? m_Script;
    /// <summary>Seconds for which the step's target has been missing or covered.</summary>
    float m_fMissingTime;
    /// <summary>The last step whose missing target made the lesson resume; -1 if there is none.</summary>
    int m_nRecoveredStep;
    int m_nTaps;

    /// <summary>The overlay while a lesson is running, otherwise null.</summary>
    public static UILobbyTutorial? Running => Spot.FindOpen<UILobbyTutorial>(EUIPage.UILobbyTutorial);

    public LessonPlan Plan { get; private set; } = null!;
    public int m_nTutorialStep { get; private set; }

    Step Current => Plan.Steps[m_nTutorialStep];
    bool AsksForTap => Current.WantsTap && (Current.Dialogue == 0 || m_Speech.IsAtLastLine);

    /// <summary>Starts a lesson, unless it is already running.</summary>
    public static void OpenTutorial(ETutorialType type)
    {
        if (Running?.Plan.Progress != type) Open(LessonPlans.Of(type));
    }

    /// <summary>Starts a lesson at its stored progress. Replaces any other lesson.</summary>
    /// <param name="isSet">True if the scene is already set up for that progress.</param>
    public static void Open(LessonPlan plan, bool isSet = false)
    {
        if (UIManager.Instance.GetUI<UILobbyTutorial>() is not { } page) return;
        page.Plan = plan;
        page.m_nRecoveredStep = -1;
        page.m_UIManager.m_bTutorial = true;
        page.Show(true);
        if (isSet) page.Enter(page.StoredStep); else page.Resume();
    }

    public override void Show(bool show)
    {
        bool ends = !show && IsActivate;
        if (ends) m_UIManager.m_bTutorial = false;
        base.Show(show);
        // the daily reward had to wait for this lesson; until the main lessons are finished, it waits for their end
        if (ends
            && m_UIManager.m_eCurScene == eSCENE_TYPE.LOBBY
            && !GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.NewBrakkaGo_2))
        {
            m_NetManager.RequestAttend();
        }
    }

    protected override void OnDisabled() => Clock.ReleaseScale(TimeScaleName);

    int StoredStep => Plan.StepAt(GameManagerContainer.Instance.m_nTutorialStep[(int)Plan.Progress]);

    void Resume()
    {
        int step = StoredStep;
        Plan.Steps[step].Restore?.Invoke();
        Enter(step);
    }

    public void OnClickNextStep() { if (IsActivate) Enter(m_nTutorialStep + 1); }

    void Enter(int nStep)
    {
        StopRoutine(m_Script);
        for (; nStep < Plan.Steps.Length; nStep++)
        {
            var step = Plan.Steps[nStep];
            if (step.ShouldSkip?.Invoke() == true) continue;
            m_nTutorialStep = nStep;
            m_fMissingTime = 0;
            m_nTaps = 0;
            step.Enter?.Invoke();
            if (m_nTutorialStep != nStep || !IsActivate) return;
            if (step.IsInstant) continue;
            if (step.IsFrozen) Clock.RequestScale(TimeScaleName, 0);
            else Clock.ReleaseScale(TimeScaleName);
            m_Speech.Begin(step.Dialogue);
            m_Prologue.Begin(step.Prologue, step.Stage);
            m_Script = step.Script is null ? null : StartRoutine(step.Script());
            UpdateOverlay();
            return;
        }
        Show(false);
    }

    protected override void OnUpdate()
    {
        if (Running != this) Node.SetActive(false); // the scene or the session is over
        else if (Current.IsOver?.Invoke() ?? m_Script is { Done: true }) OnClickNextStep();
        else UpdateOverlay();
        if (m_fMissingTime > MissingTimeout) Recover();
    }

    void UpdateOverlay()
    {
        var step = Current;
        var target = step.Target?.Invoke();
        // a page that has just opened is normally laid out only when it is drawn
        if (target != null && target.GetInParents<UIBase>()?.LastShownFrame == Clock.Frame) Stage.LayOut();
        var spot = Spot.Of(target, step.Height, Node, step is { WantsTap: true, Tapped: null });
        bool isVisible = spot is { Cover: null };
        bool isWaiting = m_UIManager.IsOpen(EUIPage.UIConnectServer);
        bool hasMessage = m_UIManager.IsOpen(EUIPage.UIPopup) && spot?.Page is not UIPopup;
        if (hasMessage && Keys.Pressed(Key.Back)) m_UIManager.ProcEscape();
        m_fMissingTime = AsksForTap && !isVisible && !isWaiting && !hasMessage ? m_fMissingTime + Clock.RealDelta : 0;
        bool isCovered = m_fMissingTime > CoveredTimeout && spot?.Cover is { Stands: EUILayer.Above };
        if (isCovered) m_fMissingTime = Math.Min(m_fMissingTime, 2 * CoveredTimeout); // never reaches MissingTimeout

        m_goBody.SetActive(!hasMessage && !isCovered);
        m_goBlind.SetActive(!step.IsInteractive);
        // no highlight while it is tiny: the lobby's buttons grow out of one point
        bool isTiny = spot is { IsRound: false } && target!.WorldScale.X < 0.5f;
        bool isHighlighted = isVisible && !isTiny && (AsksForTap || !step.WantsTap);
        float dim = step.IsInteractive || step.IsBright ? 0
            : step.HasText ? DimForDialogue
            : isHighlighted ? DimForTap : 0;
        m_Light.Show(isHighlighted ? spot : null, dim,
            showsHand: AsksForTap || step.IsInteractive, takesTap: AsksForTap && !step.IsInteractive);
        // the speakers stay in place while the server works
        var subject = Spot.Of(step.Subject?.Invoke(), step.Height, Node, mustTakeTouch: false);
        m_Speech.Arrange(isVisible || isWaiting ? spot : null, subject,
            canContinue: !AsksForTap && !step.IsInteractive);
        PlaceSkip();
        m_goBtnTutorialAllSkip.Node.SetActive(Plan.MaySkip && step.HasText
            && !(isHighlighted && spot!.Value.Overlaps(m_goBtnTutorialAllSkip)));
    }

    /// <summary>Puts the Skip button in the corner, or below the field's water and power if they are there.</summary>
    void PlaceSkip()
    {
        m_goBtnTutorialAllSkip.Node.LocalPosition = skipPosition;
        var stamina = Spot.FindNode(EUIPage.UIAttackInven, "Stamina");
        if (Spot.Of(stamina, 0, Node, mustTakeTouch: false) is { Cover: null } area
            && area.Overlaps(m_goBtnTutorialAllSkip))
        {
            m_goBtnTutorialAllSkip.Node.LocalPosition = skipPositionBelowWater;
        }
    }

    /// <summary>Handles a missing target: resumes from the stored progress; the next time, skips the step.</summary>
    void Recover()
    {
        Logger.Error($"lesson {Plan.Progress}: step {m_nTutorialStep} does not find its target");
        if (m_nTutorialStep <= m_nRecoveredStep) OnClickNextStep();
        else
        {
            m_nRecoveredStep = m_nTutorialStep;
            Resume();
        }
    }

    /// <summary>Handles a tap anywhere but on the highlighted target.</summary>
    public void OnClickMsgBoxButton()
    {
        if (AsksForTap) m_Light.PulseHand();
        else
        {
            bool wasLastPage = Current.Dialogue != 0
                ? !m_Speech.Next()
                : Current.Prologue != 0 && !m_Prologue.Next();
            if (wasLastPage && Current.IsOver is null) OnClickNextStep();
        }
    }

    public void OnClickButton()
    {
        var step = Current;
        var nStep = m_nTutorialStep;
        if (!AsksForTap) return;
        if (step.Tapped is null) m_Light.PressTarget();
        else
        {
            m_SoundManager.PlaySFX(GameSoundManager.GameSound.snd_ui_btn);
            step.Tapped();
        }
        if (m_nTutorialStep != nStep) return;
        if (step.IsOver is not null)
        {
            m_nTaps++;
            if (m_nTaps != MaxTaps) return;
        }
        OnClickNextStep();
    }

    public void OnClickTutorialAllSkip() =>
        m_UIManager.Confirm(AskSkip, static () => Open(LessonPlans.SkipAll()), Skip);
}
