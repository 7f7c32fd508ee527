using Engine;

namespace Game;

/// <summary>The state of the field, which outlives its scene. Page, markers, popups and reply handlers meet here.</summary>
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
    /// <summary>The field is shown.</summary>
    public bool isFieldState = true;
    /// <summary>A notice or a lesson lies over the field, which ignores taps meanwhile.</summary>
    public bool isFieldOut, isTutorialOpen;
    public bool isRorazFightMode, isBuildCamMode;
    /// <summary>A battle was begun from the field, and the field has not been entered since.</summary>
    public bool isDeckBatteStart;
    /// <summary>Markers are being made.</summary>
    public bool _isResLoading;

    public Node? transformAvatar;
    public IAttackFieldReceiver? fieldReceiver;
    IUpdateInventory? lsnUpdateInventory;

    /// <summary>The marker that was tapped last, and whether it was in reach then.</summary>
    public Attack_Marker? curMarkerData;
    public bool curMarkerIsTouchOn;

    /// <summary>Water; every try at a catch takes one.</summary>
    public int curStaminaPoint;
    /// <summary>How much of what comes back by itself is in that number.</summary>
    int waterCounted;
    public int curFightPoint, curMaxFightPoint, curMillieage;
    /// <summary>Milliseconds for which the player still reaches further.</summary>
    public long curRemainExpandRange;
    public List<AccountInventoryRorazVO> arrAttackDeck = [];
    public ResAttackTodayMissionInfo todayMissionInfo = new();
    /// <summary>How many boxes and traps of each kind can still be found today.</summary>
    public List<DeployInfoVO> findsLeft = [];

    /// <summary>Where the map of territories opens.</summary>
    public SPos sPos;
    /// <summary>The player comes from the map to see an area that they have picked.</summary>
    public bool isVisit;
    /// <summary>The field opens at <see cref="sStartPos"/>, not where the player is.</summary>
    public bool IsStartPos;
    public SPos sStartPos;
    /// <summary>Where the field was left in this run; see <see cref="SensorManager.LastPlace"/>.</summary>
    public Coordinates? _sBrakkaFakiePos;

    public static BrakkaAttackContainer Instance
    {
        get
        {
            if (instance == null) instance = Stage.Find<BrakkaAttackContainer>();
            if (instance == null)
            {
                var node = new Node("_BrakkaAttackContainer");
                node.Keep();
                instance = node.Add<BrakkaAttackContainer>();
            }
            return instance;
        }
    }

    public static bool IsThisClassExist => instance != null;

    public BrakkaAttackGPSMgr GPSMgr => Node.GetOrAdd<BrakkaAttackGPSMgr>();

    /// <summary>Nothing lies between the player and the field: taps and keys are meant for it.</summary>
    public bool TakesTaps => isFieldState && !IsPopupOpen() && !isTutorialOpen && !isFieldOut && !UIManager.Instance.IsAnyPopupOpen;

    /// <summary>The text that says why nobody can be caught just now, if so.</summary>
    public int? LacksForCatch =>
        DataManager.Instance.IsCheckInventoryFull(EItemCategory.Roraz, 0) ? NoRoom : curStaminaPoint < 1 ? NoWater : null;

    /// <summary>Called at every entry to the field.</summary>
    public void Init()
    {
        _ = GPSMgr;
        SEE_IN_METER = SystemValues.SightRange;
        TOUCH_IN_METER = SystemValues.TouchRange;
        SPIRIT_MIN_DISTANCE = SystemValues.SpiritDistance;
        MAILLEAGE_MAX = SystemValues.MostMileage;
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

    /// <summary>A notice comes and goes over the field, which stands still meanwhile.</summary>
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

    // ---- to the HUD, while there is one

    public void SetUpdateInventory(IUpdateInventory? listener) => lsnUpdateInventory = listener;
    public void OnEventInventory(eAttackInvenEventType type) => lsnUpdateInventory?.OnEvent(type);
    public void StartItemCooltime(int type) => lsnUpdateInventory?.StartItemCooltime(type);

    static int WaterOnClock => DataManager.Instance.STAMINA_LAST_TIME / (SystemValues.StaminaMinutes * 60);

    /// <summary>Water comes back by itself, also while a catch hides the HUD.</summary>
    protected override void OnUpdate()
    {
        if (fieldReceiver is null || WaterOnClock == waterCounted) return;
        int grown = Math.Max(0, WaterOnClock - waterCounted);
        WaterCountChange(Math.Max(curStaminaPoint, Math.Min(BRAKKA_WATER_MAX_COUNT, curStaminaPoint + grown)));
    }

    public void WaterCountChange(long count)
    {
        curStaminaPoint = (int)count;
        waterCounted = WaterOnClock;
        lsnUpdateInventory?.ChangeWaterCount(curStaminaPoint);
    }
}
