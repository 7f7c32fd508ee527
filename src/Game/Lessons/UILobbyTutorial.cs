using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Runs a <see cref="Track"/> over the real pages of any scene, and keeps the pointer from all that its step is not
/// about.
/// </summary>
public class UILobbyTutorial : UIBase
{
    [Text] const int AskSkip = 81357, Skip = 109000;
    const string Freeze = "lesson";
    /// <summary>
    /// Seconds for which a target may be missing, and for which a popup may cover it before the player gets to close
    /// that.
    /// </summary>
    const float Patience = 5, Courtesy = 0.7f;
    /// <summary>Where nobody speaks, the page itself is to be read.</summary>
    const float DimForWords = 0.55f, DimForTap = 0.22f;
    /// <summary>After so many taps that have brought nothing about, the lesson goes on.</summary>
    const int MostTaps = 3;

    static readonly Vector3 corner = new(410, 880, 0), underWater = new(410, 684, 0);

    [Linked] Node m_goBody = null!, m_goBlind = null!;
    [Linked] Widget m_goBtnTutorialAllSkip = null!;
    [Linked] Spotlight m_Light = null!;
    [Linked] Speech m_Speech = null!;
    [Linked] Prologue m_Prologue = null!;

    Routine? m_Script;
    float m_fUnseen;
    int m_nLostAt, m_nTaps;

    /// <summary>The overlay, while a lesson runs.</summary>
    public static UILobbyTutorial? Running => Spot.Open<UILobbyTutorial>(EUIPage.UILobbyTutorial);

    public Track Track { get; private set; } = null!;
    public int m_nTutorialStep { get; private set; }

    Step Current => Track.Steps[m_nTutorialStep];
    bool AsksForTap => Current.WantsTap && (Current.Dialogue == 0 || m_Speech.IsAtLastLine);

    /// <summary>A lesson that runs already goes on.</summary>
    public static void OpenTutorial(ETutorialType type)
    {
        if (Running?.Track.Progress != type) Open(Tracks.Of(type));
    }

    /// <summary>Begins where the stored progress says, in place of any other lesson.</summary>
    /// <param name="isSet">The scene is set for that progress already.</param>
    public static void Open(Track track, bool isSet = false)
    {
        if (UIManager.Instance.GetUI<UILobbyTutorial>() is not { } page) return;
        page.Track = track;
        page.m_nLostAt = -1;
        page.m_UIManager.m_bTutorial = true;
        page.Show(true);
        if (isSet) page.Enter(page.StoredStep); else page.Resume();
    }

    public override void Show(bool show)
    {
        bool ends = !show && IsActivate;
        if (ends) m_UIManager.m_bTutorial = false;
        base.Show(show);
        // the day's present has waited; on the road to the field it waits for the end of that
        if (ends
            && m_UIManager.m_eCurScene == eSCENE_TYPE.LOBBY
            && !GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.NewBrakkaGo_2))
        {
            m_NetManager.RequestAttend();
        }
    }

    protected override void OnDisabled() => Clock.Release(Freeze);

    int StoredStep => Track.StepAt(GameManagerContainer.Instance.m_nTutorialStep[(int)Track.Progress]);

    void Resume()
    {
        int step = StoredStep;
        Track.Steps[step].Restore?.Invoke();
        Enter(step);
    }

    public void OnClickNextStep() { if (IsActivate) Enter(m_nTutorialStep + 1); }

    void Enter(int nStep)
    {
        StopRoutine(m_Script);
        for (; nStep < Track.Steps.Length; nStep++)
        {
            var step = Track.Steps[nStep];
            if (step.IsNeedless?.Invoke() == true) continue;
            m_nTutorialStep = nStep;
            m_fUnseen = 0;
            m_nTaps = 0;
            step.Enter?.Invoke();
            if (m_nTutorialStep != nStep || !IsActivate) return;
            if (step.IsInstant) continue;
            if (step.IsFrozen) Clock.Ask(Freeze, 0);
            else Clock.Release(Freeze);
            m_Speech.Begin(step.Dialogue);
            m_Prologue.Begin(step.Prologue, step.Stage);
            m_Script = step.Script is null ? null : StartRoutine(step.Script());
            Present();
            return;
        }
        Show(false);
    }

    protected override void OnUpdate()
    {
        if (Running != this) Node.SetActive(false); // the scene or the session is over
        else if (Current.IsOver?.Invoke() ?? m_Script is { Done: true }) OnClickNextStep();
        else Present();
        if (m_fUnseen > Patience) Recover();
    }

    void Present()
    {
        var step = Current;
        var target = step.Target?.Invoke();
        // a page that has just opened gets its places only when it is drawn
        if (target != null && target.GetInParents<UIBase>()?.Opened == Clock.Frame) Stage.LayOut();
        var spot = Spot.Of(target, step.Height, Node, step is { WantsTap: true, Tapped: null });
        bool seen = spot is { Cover: null };
        bool server = m_UIManager.IsOpen(EUIPage.UIConnectServer);
        bool message = m_UIManager.IsOpen(EUIPage.UIPopup) && spot?.Page is not UIPopup;
        if (message && Keys.Pressed(Key.Back)) m_UIManager.ProcEscape();
        m_fUnseen = AsksForTap && !seen && !server && !message ? m_fUnseen + Clock.RealDelta : 0;
        bool covered = m_fUnseen > Courtesy && spot?.Cover is { Stands: EUILayer.Above };
        if (covered) m_fUnseen = Math.Min(m_fUnseen, 2 * Courtesy);

        m_goBody.SetActive(!message && !covered);
        m_goBlind.SetActive(!step.IsOpen);
        // the lobby's buttons grow out of one point
        bool isTiny = spot is { IsRound: false } && target!.WorldScale.X < 0.5f;
        bool lit = seen && !isTiny && (AsksForTap || !step.WantsTap);
        float dim = step.IsOpen || step.IsBright ? 0 : step.HasWords ? DimForWords : lit ? DimForTap : 0;
        m_Light.Show(lit ? spot : null, dim, finger: AsksForTap || step.IsOpen, takesTap: AsksForTap && !step.IsOpen);
        // who speaks stays in place while the server works
        m_Speech.Stand(seen || server ? spot : null, Spot.Of(step.Subject?.Invoke(), step.Height, Node, mustTakeTouch: false),
            goesOn: !AsksForTap && !step.IsOpen);
        PlaceSkip();
        m_goBtnTutorialAllSkip.Node.SetActive(Track.MaySkip && step.HasWords && !(lit && spot!.Value.Overlaps(m_goBtnTutorialAllSkip)));
    }

    /// <summary>In an upright window the field counts water and power in the corner.</summary>
    void PlaceSkip()
    {
        m_goBtnTutorialAllSkip.Node.LocalPosition = corner;
        if (Spot.Of(Spot.On(EUIPage.UIAttackInven, "Stamina"), 0, Node, mustTakeTouch: false) is { Cover: null } water
            && water.Overlaps(m_goBtnTutorialAllSkip))
        {
            m_goBtnTutorialAllSkip.Node.LocalPosition = underWater;
        }
    }

    /// <summary>
    /// The target does not come: the lesson repeats from its stored progress, and the next time goes on without the
    /// step.
    /// </summary>
    void Recover()
    {
        Journal.Error($"lesson {Track.Progress}: step {m_nTutorialStep} does not find its target");
        if (m_nTutorialStep <= m_nLostAt) OnClickNextStep();
        else
        {
            m_nLostAt = m_nTutorialStep;
            Resume();
        }
    }

    /// <summary>A tap anywhere but on the light.</summary>
    public void OnClickMsgBoxButton()
    {
        if (AsksForTap) m_Light.Beckon();
        else if (Current.Dialogue != 0 ? !m_Speech.Next() : Current.Prologue != 0 && !m_Prologue.Next())
            if (Current.IsOver is null) OnClickNextStep();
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
        if (m_nTutorialStep == nStep && (step.IsOver is null || ++m_nTaps == MostTaps)) OnClickNextStep();
    }

    public void OnClickTutorialAllSkip() => m_UIManager.Confirm(AskSkip, static () => Open(Tracks.SkipAll()), Skip);
}
