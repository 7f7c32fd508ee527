/*
 * Runs the field screen from opening to leaving. Show leads to Open, which finds the stage's
 * components, makes the page the container's fieldReceiver, hooks up taps and messages and starts
 * the Begin routine; Close undoes the registration. In between, input arrives by three ways: taps
 * through OnTap, direct field events and broadcast messages through the two OnEvent overloads, and
 * the back key through OnUpdate. The state that decides who may react, such as TakesTaps and
 * isBuildCamMode, lives in the shared BrakkaAttackContainer.
 */
using Engine;
using EventSystem;
using EventSystem.Msg;

namespace Game;

/// <summary>The field's page. Connects avatar, camera, markers and taps with the server and the popups.</summary>
public partial class UIAttackField : UIBase, IAttackFieldReceiver
{
    [Text] const int AskLobby = 80037;

    /// <summary>
    /// The numbers do not run in parallel (Item_Use_3 plays 004), so a name cannot be built from
    /// the type.
    /// </summary>
    static readonly Dictionary<eFieldEffectType, string> effects = new()
    {
        [eFieldEffectType.Recovery] = "ef_Allhill_001_big", [eFieldEffectType.Item_Use_1] = "ef_1item_use_001",
        [eFieldEffectType.Item_Use_2] = "ef_1item_use_002", [eFieldEffectType.Item_Use_3] = "ef_1item_use_004",
    };

    /// <summary>
    /// This and the three references below are null until Open has found them on the stage.
    /// </summary>
    public FieldAvatar mAvatar = null!;
    public GyroCamCtrl mCameraControl = null!;
    public UIGPSItemPackage mGPSItemBox = null!;
    public LocationManager mLocationMgr = null!;

    /// <summary>
    /// True if the field took taps at the end of the last frame. In this one, a popup may already have handled the
    /// back key.
    /// </summary>
    bool tookTaps;

    /// <summary>The page if the field is open, otherwise null.</summary>
    public static UIAttackField? Existing => Field.fieldReceiver is UIAttackField page && page != null ? page : null;

    public Node mOurFavor => mAvatar.Node;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;

    public override void Show(bool show)
    {
        // A repeated call must not reach Open again, which would count another popup, register the
        // listeners again and start a second Begin.
        if (show == m_bShow) return;
        base.Show(show);
        Field.isFieldState = show;
        if (show) Open(); else Close();
    }

    public override void ExcuteDestroy()
    {
        // A page that was hidden first has already been closed.
        if (m_bShow) Close();
    }

    void Open()
    {
        mAvatar = Stage.Find<FieldAvatar>()!;
        mCameraControl = Stage.Find<GyroCamCtrl>()!;
        mGPSItemBox = Stage.Find<UIGPSItemPackage>()!;
        mLocationMgr = Stage.Find<LocationManager>()!;
        Field.fieldReceiver = this;
        Field.AddPopupOpen(); // until the field has loaded
        ShowHud(true);
        mAvatar.ShowSummoner(m_DataManager.GetAccount().ePlayerType);
        mAvatar.Touched = () => m_UIManager.OpenPopup(EUIPage.UIPopupAttackDeckInfo);
        mGPSItemBox.SetClickListener(Click_Marker);
        Stage.Find<FieldTaps>()!.UnhandledTap = OnTap;
        Handler.RegListner(OnEvent, eType.BrakkaAttackMgrEvent);
        Handler.RegListner(OnEvent, eType.BrakkaFieldEvent);
        StartRoutine(Begin());
    }

    void Close()
    {
        // Comes before the return below, because the listener has to go even when the containers
        // no longer exist.
        Handler.RemoveListner(OnEvent);
        if (!BrakkaAttackContainer.IsThisClassExist || GameManagerContainer.Existing is null) return;
        SavePosition();
        Field.fieldReceiver = null;
        Field.isDiriBattleWin = false;
        if (this != null) m_UIManager.RemoveUI(EUIPage.UIAttackInven);
    }

    protected override void OnUpdate()
    {
        if (Keys.Pressed(Key.Back) && !m_UIManager.m_bTutorial) OnBackKey();
        // Must follow OnBackKey. If a popup closes itself on this key press, TakesTaps may already
        // be true again, but tookTaps is still false, so the same press does not also ask to
        // leave.
        tookTaps = Field.TakesTaps;
    }

    /// <summary>
    /// One press does one thing, and the first match wins: drawer, popup, build mode, object
    /// window, then the question about leaving.
    /// </summary>
    void OnBackKey()
    {
        if (!m_UIManager.IsAnyPopupOpen && Stage.Find<GoodsDrawer>() is { IsOpen: true } drawer)
            drawer.Click_ToggleInfo();
        else if (!tookTaps || !Field.TakesTaps)
        {
            // for a result that is not fully shown yet, the key counts as a tap
            if (m_UIManager.TopPage is UIPopupCatchResult result && !m_UIManager.IsOpen(EUIPage.UIPopup))
                result.Click_AutoClose();
            else if (m_UIManager.IsAnyPopupOpen) m_UIManager.ProcEscape();
        }
        else if (Field.isBuildCamMode) ObjectPlantFinish();
        else if (m_UIManager.IsOpen(EUIPage.UIPopupBrakkaObjectM)) m_UIManager.HideUI(EUIPage.UIPopupBrakkaObjectM);
        else Field.AskToLeave(AskLobby, ButtonWords.ToTheLobby, LeaveForLobby);
    }

    public void LeaveForLobby()
    {
        // The build flag is kept in the container, not in the camera, so it is reset before the
        // scene changes.
        mCameraControl.SetBuildCameraMode(false);
        Field.GPSMgr.stopAttackMgr();
        Field.StopPollingRemainFieldResetTime();
        m_UIManager.ChangeScene(eSCENE_TYPE.LOBBY);
    }

    void ShowHud(bool show) => m_UIManager.GetUI(EUIPage.UIAttackInven)?.Show(show);

    /// <summary>Handles a tap that has hit neither a marker nor the avatar.</summary>
    void OnTap(FieldTap tap)
    {
        // In build mode FieldTaps looks only for the ground, so Hit is null there and the mode has
        // to be tested too. WalkTo shortens long ways: a tap 300 m away gives a walk of 150 m.
        if (Field.isBuildCamMode || tap.Hit != null) HandleGroundTap(tap);
        else if (mAvatar.IsSteered) mAvatar.WalkTo(tap.Point);
    }

    public void OnEvent(eFieldEventType type)
    {
        switch (type)
        {
            case eFieldEventType.Field_Hide: ShowField(false); break;
            case eFieldEventType.Field_Show: ShowField(true); break;
            // The event carries no marker, so curMarkerData must be set before it is sent.
            case eFieldEventType.Remove_Marker: mGPSItemBox.RemoveMarkerData(Field.curMarkerData); break;
            case eFieldEventType.Create_New_Field: ResetField(); break;
            case eFieldEventType.Start_Roraz_Battle: StartBattleCatch(); break;
            // The new reach must already be in TOUCH_IN_METER: 40 m gives a scale of 2 * 40 / 10 =
            // 8.
            case eFieldEventType.Change_Direct_Range: mAvatar.ScaleDirectRangeEff(); break;
        }
    }

    void OnEvent(Base msg)
    {
        if (!IsActiveAndEnabled) return;
        switch (msg)
        {
            case BrakkaAttackMgrEvent gps: fix = gps.gpsEvent.gpsLocationInfo.Position; break;
            case BrakkaFieldEvent { eventType: BrakkaFieldEvent.eEventType.welcomePopup }:
                UIPopupFieldWelcome.Open();
                break;
            case BrakkaFieldEvent { eventType: BrakkaFieldEvent.eEventType.buildKolvaTree }:
                BeginBuild(ZoneObjectType.eTree, 0);
                break;
            case BrakkaFieldEvent { eventType: BrakkaFieldEvent.eEventType.buildObject } build:
                BeginBuild(ZoneObjectType.eBuilding, build.arg1);
                break;
            // Despite the event's name, arg1 goes to TurnBuilding and not to the camera's zoom.
            case BrakkaFieldEvent { eventType: BrakkaFieldEvent.eEventType.zoomButton } rotation:
                TurnBuilding(rotation.arg1);
                break;
        }
    }

    /// <summary>
    /// Hiding keeps the listeners and the receiver, so that Field_Show can still arrive. Fight mode
    /// ends only on the way back.
    /// </summary>
    void ShowField(bool show)
    {
        Field.isFieldState = show;
        ShowHud(show);
        mOurFavor.SetActive(show);
        mGPSItemBox.Node.SetActive(show);
        if (!show) return;
        Field.isRorazFightMode = false;
        m_SoundManager.PlayMusic(GameSoundManager.GameMusic.bgm_explore, 1);
    }

    public static void ShowFieldEffect(eFieldEffectType type, Node target)
    {
        // A type without an entry shows nothing.
        if (effects.TryGetValue(type, out var name))
            ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab(name), target)?.DestroyAfter(10);
    }

    public void PlayItemRecoveryEffect()
    {
        if (mAvatar.Lead != null) ShowFieldEffect(eFieldEffectType.Recovery, mAvatar.Lead);
    }

    /// <summary>
    /// An empty deck gives key 0, which removes the companion; an unchanged key keeps the present
    /// figure.
    /// </summary>
    public void UpdateUserRoraz() => mAvatar.ShowLead(Field.arrAttackDeck.FirstOrDefault()?.roraz_key ?? 0);
}
