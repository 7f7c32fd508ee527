/*
 * Runs the start-up as a chain of coroutines: CoStart waits for each step in turn, so a step that
 * does not finish holds back the rest. The chain ends with a login request; NetLogin receives the
 * reply and calls NextStep or LoginRefused. CoStartNextStep then waits for a new player's
 * character, fills the bar and shows the tap panel, and the tap opens the first scene. Meanwhile
 * OnLateUpdate carries the bar's value to the sunrise and translates the status line.
 */
using Engine;

namespace Game;

/// <summary>
/// The path from a cold start to the title: checks version and maintenance, loads the content, and logs in. If a step
/// fails, a popup offers to retry, or only to quit. Logouts and lost sessions lead back here.
/// </summary>
public sealed class Scene_Loading : SceneBase
{
    const float IntroHiddenY = -1200, IntroVisibleY = -150;

    /// <summary>
    /// The keys must match the texts given to SetLoadingText exactly; a text without an entry
    /// appears in English.
    /// </summary>
    static readonly Dictionary<string, string> koreanStatus = new()
    {
        ["Verifying internet connection"] = "인터넷 연결을 확인하고 있어요",
        ["Check Version"] = "버전을 확인하고 있어요",
        ["Checking server"] = "서버를 확인하고 있어요",
        ["Loading resource"] = "게임 데이터를 불러오고 있어요",
        ["Loading completed"] = "모두 불러왔어요",
        ["Login"] = "로그인하고 있어요",
        ["Please try again later."] = "잠시 후 다시 시도해 주세요",
    };

    [Linked] ProgressBar progressBarLoading = null!;
    /// <summary>The status in English, which is hidden, and its translation for the player.</summary>
    [Linked] Label m_txtStatus = null!, m_txtLine = null!;
    [Linked] Label m_txtTip = null!;
    [Linked] Morning morning = null!;
    [Linked] Node title = null!, dazzle = null!;

    Panel_MessageDialog? quitPopup;

    static GameManagerContainer Container => GameManagerContainer.Instance;

    protected override void OnStart()
    {
        Container.currentSceneType = eSCENE_TYPE.LOADING;
        WebAgent.Instance.IsSignedOut = false;
        InitScene();
        m_UIMgr.m_eCurScene = eSCENE_TYPE.LOADING; // also if the scene was not loaded through UIManager
        GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_title, 1);
        ShowTip();
        // Both are needed to skip the start-up: loaded content and a live session. Logout clears
        // both, so the whole chain runs again after it.
        if (Container.isLoadingCompleted && Session.isLogin) NextStep();
        else StartRoutine(CoStart());
    }

    public void SetLoadingText(string text) => m_txtStatus.Text = text;

    /// <summary>Shows a tip. Tips are downloaded with the content, so the first start has none until then.</summary>
    void ShowTip()
    {
        // A tip that is already shown stays, so the second call, after the download, only fills an
        // empty label.
        if (m_txtTip.Text == "" && UILoading.FindTip(EUIPage.MAX) is { } tip)
            m_txtTip.Text = TableManager.GetString(tip._text_key);
    }

    IEnumerator<Wait> CoStart()
    {
        // Stays false until the tap panel is placed; until then the Back key does not offer to
        // quit.
        Container.isLoadingCompleted = false;
        FadeBar(1);
        yield return StartRoutine(CheckVersion());
        yield return StartRoutine(CoAgreeTerm());
        yield return StartRoutine(CoCheckMaintenance());
        // Must follow the maintenance check, which stores the address of the bundles.
        yield return StartRoutine(CoLoadBundle());
        Login();
    }

    /// <summary>Fades the progress bar without moving it, because the version is shown below it.</summary>
    void FadeBar(float alpha) => Tween.Alpha(progressBarLoading.Node, alpha, 0.3f);

    // ---- version, terms and maintenance

    IEnumerator<Wait> CheckVersion()
    {
        SetLoadingText("Check Version");
        var major = GameOption.appversion[0];
        var minor = GameOption.appversion[1];
        Log.Info($"LOCAL CLIENT VERSION {major}.{minor}");
        var version = m_NetMgr.RequestCheckVersion(major, minor);
        yield return Wait.Until(() => version.Result == eResult.Success); // an outdated version only offers its update
    }

    /// <summary>Asks Korean players, once, to accept the terms.</summary>
    IEnumerator<Wait> CoAgreeTerm()
    {
        if (Container.m_SettingInfo.IsAgreeTerms || Device.Language != Language.Korean) yield break;
        LoadPanel("Panel_AgreeTerms");
        // The panel's confirm button sets this value; there is no other way past this step.
        yield return Wait.Until(() => Container.m_SettingInfo.IsAgreeTerms);
    }

    IEnumerator<Wait> CoCheckMaintenance()
    {
        SetLoadingText("Checking server");
        ResSystemCheckMaintenance status;
        // Each pass sends a new request. The retry variable belongs to one pass, so an earlier tap
        // on "Try again" cannot skip a later question.
        while (true)
        {
            var check = m_NetMgr.RequestCheckMaintenance();
            yield return Wait.For(check);
            status = check.Reply.data;
            if (status.error == 0) break;
            bool retry = false;
            ShowRetry(
                CommonUtil.ByLanguage("서버 상태를 확인하지 못했어요.", "The server's status couldn't be checked."),
                () => retry = true);
            yield return Wait.Until(() => retry);
        }
        if (status.is_maintenance)
        {
            SetLoadingText("Please try again later.");
            string message = CommonUtil.ByLanguage(status.message, status.message_en);
            // The server may send no text for the player's language; the popup must not be empty.
            if (message == "") message = CommonUtil.ByLanguage("서버를 점검하고 있어요.", "The server is under maintenance.");
            ShowMessage(message, MessageType.OK, Leave);
            // Never becomes true: it stops the chain here, so that during maintenance the player
            // can only leave.
            yield return Wait.Until(static () => false);
        }
        WebAgent.bundle_server_url = ResourceManager.AssetBundleServerURL + "bundle_url.json";
        var address = m_NetMgr.RequestBundleUrl();
        yield return Wait.For(address);
        Container.ResourceManager.bundle_url = address.Reply.data.bundle_url;
    }

    // ---- content

    IEnumerator<Wait> CoLoadBundle()
    {
        SetLoadingText("Loading resource");
        var resources = Container.ResourceManager;
        resources.StartLoadBundles(progressBarLoading, OnNeedDownload);
        yield return Wait.Until(() => resources.loadComplete);
        SetLoadingText("Loading completed");
        ShowTip();
    }

    /// <summary>
    /// Called by the loading of the bundles. A download that is needed is confirmed at once,
    /// without asking the player. After a failure the message tells a disk problem from a network
    /// problem, and both offer only to quit.
    /// </summary>
    void OnNeedDownload(bool hasFailed, int count)
    {
        if (!hasFailed) Container.ResourceManager.isConfirmDownload = true;
        else if (Container.ResourceManager.IsDiskError)
            ShowMessage(CommonUtil.ByLanguage("게임 데이터를 저장하지 못했어요. 디스크가 가득 찼거나 폴더에 쓸 수 없어요.",
                "The game's data couldn't be saved. The disk is full, or its folder is read-only."), MessageType.OK, Leave);
        else ShowMessage(CommonUtil.ByLanguage("추가 다운로드 데이터를 설치하지 못했습니다. 네트워크 상태를 다시 확인해 주세요.",
            "Failed to install additional download data. Please check your network connection again."), MessageType.OK, Leave);
    }

    // ---- the player

    public void Login()
    {
        SetLoadingText("Login");
        // A failed sign-in leads back to this scene. Without the second case it would immediately
        // try again by itself, so the player gets the login panel instead.
        if (Session.isLogin) NextStep();
        else if (GamePlayer.Instance.IsSignInFailed) LoadPanel("UILogin");
        else GamePlayer.Instance.Login(isGuest: false);
    }

    public void LoginRefused(string reason) =>
        ShowRetry(CommonUtil.ByLanguage("로그인하지 못했어요.", "Signing in failed.") + $"\n({reason})", Login);

    /// <summary>Continues after the login.</summary>
    /// <param name="mustChooseSummoner">True if the player is new and must choose a summoner first.</param>
    public void NextStep(bool mustChooseSummoner = false) => StartRoutine(CoStartNextStep(mustChooseSummoner));

    IEnumerator<Wait> CoStartNextStep(bool mustChooseSummoner)
    {
        // Loading alone raises the target only to 0.9; this releases the last tenth, so the gate
        // wakes only after the login.
        morning.TargetProgress = 1;
        if (mustChooseSummoner) yield return StartRoutine(CoOfferSummoners());
        // Passes at once for a player who has a character. For a new one it waits until the server
        // has accepted the name, and only then is the type read below the chosen one.
        yield return Wait.Until(() => !m_UIMgr.bNoNickname);
        morning.ShowSummoner(CommonUtil.GetModel(DataManager.Instance.GetAccount().ePlayerType));
        // Fills the rest of the bar by 0.01 a frame: from 0.5 that takes about 50 frames.
        for (; progressBarLoading.Value < 1; progressBarLoading.Value += 0.01f) yield return Wait.FrameEnd;
        // Compares the day of the month: with 14 stored, the banner stays hidden on the 14th and
        // returns on the 15th.
        if (Container.m_SettingInfo.BannerHideDay != Device.WallClock.GetLocalNow().Day)
        {
            m_UIMgr.GetUI<UIPopupBanner>()?.Show(true);
        }
        FadeBar(0);
        if (LoadPanel("Panel_Intro") is not { } intro) yield break;
        intro.Get<Panel_Intro>()!.eventTapToPlay = OnTapToPlay;
        intro.LocalPosition = new(0, IntroHiddenY, 0);
        Tween.MoveY(intro, IntroVisibleY, 1).After(0.1f).With(Ease.InOutBack);
        // From here on, the Back key offers to quit, and a return to this scene with a live
        // session skips the start-up.
        Container.isLoadingCompleted = true;
    }

    /// <summary>Lets a new player choose a summoner after the whole title animation.</summary>
    IEnumerator<Wait> CoOfferSummoners()
    {
        FadeBar(0);
        m_UIMgr.GetUI(EUIPage.UICharacterSelect); // its pictures are rendered meanwhile
        yield return Wait.Until(() => morning.Progress >= 1);
        yield return Wait.Seconds(0.8f);
        // Asked again because the waits above take seconds, and the page must not open if the
        // character exists by then.
        if (m_UIMgr.bNoNickname) m_UIMgr.ShowUIPage(EUIPage.UICharacterSelect, stack: false);
    }

    bool OnTapToPlay()
    {
        // Chosen once and kept for the delayed call, so the scene that was checked is the one that
        // opens. False leaves the panel in place for another tap.
        var scene = FirstScene.Choose(Container);
        if (!m_UIMgr.CheckScene(scene)) return false;
        morning.FlyThroughGate();
        Tween.Alpha(title, 0, 0.3f);
        dazzle.SetActive(true);
        Tween.Alpha(dazzle, 1, 0.4f).After(0.35f);
        // The timings overlap: the title is gone after 0.3 seconds, the dazzle covers the view
        // from 0.35 to 0.75, and the scene changes at 0.8, behind it.
        CallAfter(Morning.FlightSeconds, () => FirstScene.Open(scene));
        return true;
    }

    protected override void OnLateUpdate()
    {
        // A bar at 0.5 gives a target of 0.45. Max keeps the target from falling, also after
        // CoStartNextStep has set it to 1.
        morning.TargetProgress = Math.Max(morning.TargetProgress, 0.9f * progressBarLoading.Value);
        m_txtLine.Text = CommonUtil.ByLanguage(koreanStatus.GetValueOrDefault(m_txtStatus.Text, m_txtStatus.Text),
            m_txtStatus.Text);
    }

    // ---- retry or quit

    void ShowRetry(string message, MessageDialogCallBack retry) =>
        ShowMessage(message, MessageType.YESNO, retry, Leave, CommonUtil.ByLanguage("다시 시도", "Try again"),
            CommonUtil.ByLanguage("종료", "Quit"));

    static void Leave() => Container.ProcessShutdown(0);

    /// <summary>
    /// One press of Back closes one thing, and the order of the checks decides which. A popup that
    /// is not closable still uses up the press, so nothing behind it reacts. With no page open, the
    /// key cancels the quit question or, once loading is complete, asks it.
    /// </summary>
    protected override void OnUpdate()
    {
        if (!Keys.Pressed(Key.Back)) return;
        if (Opened<UIPopup>(EUIPage.UIPopup) is { } popup) { if (popup.Closable) popup.Hide(); }
        else if (Opened<UIPopupNickname>(EUIPage.UIPopupNickname) is { } nickname) nickname.OnClickClose();
        else if (Opened<UICharSelectDetail>(EUIPage.UICharSelectDetail) is { } summoner) summoner.OnClickPrev();
        else if (Opened<UIPopupBanner>(EUIPage.UIPopupBanner) is { } banner) banner.OnClickClose();
        else if (quitPopup != null) quitPopup.Click_Cancel();
        else if (Container.isLoadingCompleted)
            quitPopup = ShowMessage(
                CommonUtil.ByLanguage("정말 게임을 종료하시겠습니까?", "Are you sure you want to quit the game?"),
                MessageType.YESNO, Leave,
                yes: CommonUtil.ByLanguage("예", "Yes"), no: CommonUtil.ByLanguage("아니요", "No"));

        // Gives the page only if it exists, has the expected type and is active; a page that was
        // loaded but is not active counts as closed.
        T? Opened<T>(EUIPage ePage) where T : UIBase =>
            m_UIMgr.FindUI(ePage) is T { IsActivate: true } page ? page : null;
    }
}
