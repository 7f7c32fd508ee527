/*
 * Draws the field's HUD from the state in BrakkaAttackContainer and the saved settings, and turns
 * taps on its buttons into mode switches, questions and popups. Show registers the HUD with the
 * container and draws it in full; later changes arrive through OnEvent, which redraws the parts
 * that belong to the event type. Switching GPS and opening the mailbox run as callbacks of a
 * question, so nothing changes until the player agrees.
 */
using Engine;
using static Game.eAttackInvenEventType;

namespace Game;

/// <summary>The field's HUD: water, footprints, power, and the buttons along the edges.</summary>
public partial class UIAttackInven : UIBase, IUpdateInventory
{
    [Text] const int AskMailbox = 81266, AskGpsOff = 81036, AskGpsOn = 81037, CatchOutside = 101008;
    [Text] const int CatchOnMeadow = 101009;
    const int MaxWater = BrakkaAttackContainer.BRAKKA_WATER_MAX_COUNT;

    [Linked] public Node m_goMoveStick = null!;
    [Linked] Node m_goUI = null!, m_goNewPost = null!, gps = null!;
    [Linked] Layout water = null!;
    [Linked] Label txtWaterCnt = null!, labelFightingPower = null!;
    [Linked] Gauge barMileage = null!;
    [Linked] Sprite m_iconARMode = null!, m_iconGpsMode = null!, m_iconCompassNiddle = null!;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    /// <summary>True if no popup of the field is open.</summary>
    static bool AcceptsTaps => !Field.IsPopupOpen();
    static UIAttackField? FieldPage => UIAttackField.Existing;

    public override void Show(bool show)
    {
        base.Show(show);
        // Passing null when hiding unregisters the HUD, so that the container holds a listener
        // only while the HUD is shown.
        Field.SetUpdateInventory(show ? this : null);
        if (!show) return;
        UpdateARMode();
        UpdateGPSMode(false);
        Stage.Find<GyroCamCtrl>()?.SetCompass(m_iconCompassNiddle.Node);
        // Writes the stored count back unchanged; the call is here to redraw the drops and the
        // number.
        ChangeWaterCount(Field.curStaminaPoint);
        OnEvent(UpdateAll);
    }

    public override void ExcuteDestroy()
    {
        // A hidden HUD has already unregistered in Show, and clearing again could remove a
        // listener that was set since. The container itself may be gone by now.
        if (BrakkaAttackContainer.IsThisClassExist && m_bShow) Field.SetUpdateInventory(null);
    }

    protected override EData Shows => EData.Items | EData.Creatures | EData.Decks | EData.Mail;

    protected override void Refresh()
    {
        UpdateItem();
        ShowPostIcon(m_DataManager.HasMail());
    }

    public void OnEvent(eAttackInvenEventType type)
    {
        if (type == UpdateAll)
        {
            UpdateItem();
            UpdateKingNickName();
        }
        if (type is UpdateAll or UpdateMileage or UpdateMileageFightPoint) UpdateMilleage();
        // The enum member needs its type name here, because the plain name would mean the method
        // UpdateFightPoint of this class.
        if (type is UpdateAll or eAttackInvenEventType.UpdateFightPoint or UpdateMileageFightPoint) UpdateFightPoint();
        if (buttonOfEvent.TryGetValue(type, out var button)) Item(button).CheckUsing(true);
    }

    // ---- numbers

    public void ChangeWaterCount(int count)
    {
        // Stores the count as well as drawing it, so callers need not set the container's value.
        // With a count of 3, drops 0 to 2 are solid and the rest are grey at quarter opacity.
        Field.curStaminaPoint = count;
        water.Fill(Enumerable.Range(0, MaxWater),
            (Sprite drop, int i) => (drop.Alpha, drop.Grey) = i < count ? (1, false) : (0.25f, true));
        txtWaterCnt.Text = NumberFormat.Times(count);
    }

    /// <summary>
    /// Shows the progress within the current round: 250 with a maximum of 100 fills the bar to 50,
    /// and exactly 200 shows it empty. The check avoids a division by zero while the maximum is 0.
    /// </summary>
    public void UpdateMilleage() =>
        TutorialMilleage(Field.MAILLEAGE_MAX > 0 ? Field.curMillieage % Field.MAILLEAGE_MAX : Field.curMillieage);
    public void TutorialMilleage(int mileage) => barMileage.Show(mileage, Field.MAILLEAGE_MAX);
    public void UpdateFightPoint() => labelFightingPower.Text = $"{Field.curFightPoint:N0}";
    public void ShowPostIcon(bool isShow) => m_goNewPost.SetActive(isShow);

    // ---- switches

    public void UpdateARMode() => m_iconARMode.Image = Settings.IsAttackAR ? "AR_On" : "AR_Off";

    public void UpdateGPSMode(bool isTutorial)
    {
        m_iconGpsMode.Image = Settings.IsAttackGPS ? "Gps_On" : "Gps_Off";
        gps.SetActive(SensorManager.Fix is not null); // without a position there is nothing to switch
        // The stick is for walking without GPS. A tutorial controls it separately, so it stays as
        // it is then.
        if (!isTutorial) m_goMoveStick.SetActive(!Settings.IsAttackGPS);
    }

    public void Click_Compass() => FieldPage?.mCameraControl.InitializeCompass();

    public void Click_ARMode()
    {
        if (!AcceptsTaps) return;
        Settings.SetAttackAR(!Settings.IsAttackAR);
        CommonUtil.SaveSettingFile();
        UpdateARMode();
        // Reads the setting after the switch, so the message describes the new mode.
        m_UIManager.ShowActionMessage(TableManager.GetString(Settings.IsAttackAR ? CatchOutside : CatchOnMeadow),
            isBrakkaKing: true);
    }

    public void Click_GPSMode()
    {
        if (!AcceptsTaps) return;
        // Turning GPS off keeps the player in the field and needs a plain confirmation, while
        // turning it on changes the scene and therefore asks about leaving.
        if (Settings.IsAttackGPS) Field.Confirm(AskGpsOff, ButtonWords.GpsOff, SwitchGPS);
        else Field.AskToLeave(AskGpsOn, ButtonWords.GpsOn, SwitchGPS);
    }

    void SwitchGPS()
    {
        Settings.SetAttackGPS(!Settings.IsAttackGPS);
        CommonUtil.SaveSettingFile();
        UpdateGPSMode(false);
        if (Settings.IsAttackGPS) m_UIManager.BrakkaNomalToBrakkaKingScene();
        else FieldPage?.UpdateGPSMode();
    }

    // ---- links to other pages

    public void Click_Menu() { if (AcceptsTaps) m_UIManager.OpenPopup(EUIPage.UIPopupAttackMenu); }
    public void Click_Focus() { if (AcceptsTaps) m_UIManager.OpenPopup(EUIPage.UIPopupBrakkaHelp); }

    public void Click_Post()
    {
        if (AcceptsTaps) Field.AskToLeave(AskMailbox, ButtonWords.ToTheMailbox, () =>
        {
            // Must be set before leaving, as it tells the UI manager which popup to open
            // afterwards.
            m_UIManager.SetOpeningPopup(EUIPage.UIMailBox);
            Field.LeaveForLobby();
        });
    }
}
