using Engine;

namespace Game;

/// <summary>The state of the field, shared by page, markers, popups and reply handlers. Outlives the scene.</summary>
public partial class BrakkaAttackContainer : Component
{
    public enum FieldState { Area_Start, Area_EnterLoading, Area_Enter, Area_Timeout, Area_UpdateLoading, Area_Getout }

    public const int BRAKKA_WATER_MAX_COUNT = 10;
    [Text] public const int NoRoom = 101002, NoWater = 101003;

    static BrakkaAttackContainer? instance;

    public int SEE_IN_METER = 1, TOUCH_IN_METER = 1, SPIRIT_MIN_DISTANCE = 70, MAILLEAGE_MAX = 100;
    public int RESET_FIELD_USE_KOLVA = 100;
    public float ATTECH_SPEED = 8, MARKER_REMOVE_DELAY_TIME = 2;

    public FieldState fieldState;
    /// <summary>True if the field is visible.</summary>
    public bool isFieldState = true;
    /// <summary>True while the notice of <see cref="OpenNoticing"/> is shown. The field ignores taps then.</summary>
    public bool isFieldOut;
    /// <summary>True while a lesson covers the field, which ignores taps then. Nothing sets it at present.</summary>
    public bool isTutorialOpen;
    public bool isRorazFightMode, isBuildCamMode;
    /// <summary>True from the start of a battle in the field until the player is back in the field.</summary>
    public bool isDeckBatteStart;
    /// <summary>True while markers are being created.</summary>
    public bool _isResLoading;

    public Node? transformAvatar;
    public IAttackFieldReceiver? fieldReceiver;
    IUpdateInventory? lsnUpdateInventory;

    /// <summary>The marker that was tapped last.</summary>
    public Attack_Marker? curMarkerData;
    /// <summary>True if the marker that was tapped last was within reach at that time.</summary>
    public bool curMarkerIsTouchOn;

    /// <summary>The player's water. Each attempt to catch a creature costs one.</summary>
    public int curStaminaPoint;
    /// <summary>The part of <see cref="RefilledWater"/> that <see cref="curStaminaPoint"/> includes.</summary>
    int includedRefill;
    public int curFightPoint, curMaxFightPoint, curMillieage;
    /// <summary>Milliseconds for which the player's reach remains extended. Always 0 at present.</summary>
    public long curRemainExpandRange;
    public List<AccountInventoryRorazVO> arrAttackDeck = [];
    public ResAttackTodayMissionInfo todayMissionInfo = new();
    /// <summary>How many boxes and traps of each type can still be found today.</summary>
    public List<DeployInfoVO> remainingToday = [];

    /// <summary>Where in the field the player has opened the territory map; all 0 if they were not there.</summary>
    public SPos sPos;
    /// <summary>True if the player comes from the map to see an area that they have picked.</summary>
    public bool isVisit;
    /// <summary>True if the field opens at <see cref="sStartPos"/> instead of the player's last position.</summary>
    public bool IsStartPos;
    public SPos sStartPos;
    /// <summary>The player's last position in the field since the game was started; null if there is none.</summary>
    public Coordinates? _sBrakkaFakiePos;

    public static BrakkaAttackContainer Instance
    {
        get
        {
            if (instance == null) instance = Stage.Find<BrakkaAttackContainer>();
            if (instance == null)
            {
                var node = new Node("_BrakkaAttackContainer");
                node.KeepAcrossScenes();
                instance = node.Add<BrakkaAttackContainer>();
            }
            return instance;
        }
    }

    public static bool IsThisClassExist => instance != null;

    public BrakkaAttackGPSMgr GPSMgr => Node.GetOrAdd<BrakkaAttackGPSMgr>();

    /// <summary>True if nothing covers the field, so that taps and keys are meant for it.</summary>
    public bool TakesTaps =>
        isFieldState && !IsPopupOpen() && !isTutorialOpen && !isFieldOut && !UIManager.Instance.IsAnyPopupOpen;

    /// <summary>Key of the text that explains why the player cannot catch a creature now; null if they can.</summary>
    public int? CatchObstacle =>
        DataManager.Instance.IsCheckInventoryFull(EItemCategory.Roraz, 0) ? NoRoom
            : curStaminaPoint < 1 ? NoWater
            : null;

    /// <summary>Resets the state for a new visit. Called whenever the player enters the field.</summary>
    public void Init()
    {
        _ = GPSMgr;
        SEE_IN_METER = SystemValues.SightRange;
        TOUCH_IN_METER = SystemValues.TouchRange;
        SPIRIT_MIN_DISTANCE = SystemValues.SpiritDistance;
        MAILLEAGE_MAX = SystemValues.MaxMileage;
        RESET_FIELD_USE_KOLVA = SystemValues.FieldResetPrice;
        GameManagerContainer.Instance.GPSDistanceRange = SystemValues.GpsRange;
        arrResultPopup.Clear();
        nCountPopup = 0;
        curStaminaPoint = 0;
        curMarkerData = null;
        isFieldOut = isRorazFightMode = isBuildCamMode = _isResLoading = false;
    }

    public void InitAttackVO(long power, long maxPower)
    {
        curFightPoint = (int)power;
        curMaxFightPoint = (int)maxPower;
    }

    public void SetCurrentMarkerData(Attack_Marker marker, bool isTouchOn)
    {
        curMarkerData = marker;
        curMarkerIsTouchOn = isTouchOn;
    }

    /// <summary>
    /// Shows a notice that comes and goes repeatedly. The field ignores taps until it is closed. Nothing calls this at
    /// present.
    /// </summary>
    public static void OpenNoticing(int titleTableCode, int noticeTableCode)
    {
        CloseNoticing();
        var notice = UIManager.Instance.GetUI<UIPopupNoticing>()!;
        notice.SetNoticing(titleTableCode, noticeTableCode);
        notice.Show(true);
    }

    public static void CloseNoticing()
    {
        if (UIManager.Instance.FindUI(EUIPage.UIPopupNoticing) is { IsActivate: true } notice) notice.Show(false);
    }

    // ---- calls to the HUD, ignored while there is none

    public void SetUpdateInventory(IUpdateInventory? listener) => lsnUpdateInventory = listener;
    public void OnEventInventory(eAttackInvenEventType type) => lsnUpdateInventory?.OnEvent(type);
    public void StartItemCooltime(int type) => lsnUpdateInventory?.StartItemCooltime(type);

    static int RefilledWater => DataManager.Instance.STAMINA_LAST_TIME / (SystemValues.MinutesPerWater * 60);

    /// <summary>Adds the water that has refilled over time. The HUD cannot do this: a catch hides it.</summary>
    protected override void OnUpdate()
    {
        if (fieldReceiver is null || RefilledWater == includedRefill) return;
        // RefilledWater falls when a reply restarts its timer
        int refilled = Math.Max(0, RefilledWater - includedRefill);
        // refilling stops at the maximum, but takes no water away that is above it
        WaterCountChange(Math.Max(curStaminaPoint, Math.Min(BRAKKA_WATER_MAX_COUNT, curStaminaPoint + refilled)));
    }

    public void WaterCountChange(long count)
    {
        curStaminaPoint = (int)count;
        includedRefill = RefilledWater;
        lsnUpdateInventory?.ChangeWaterCount(curStaminaPoint);
    }
}
