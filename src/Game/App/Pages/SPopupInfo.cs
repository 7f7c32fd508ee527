namespace Game;

/// <summary>The kind of a system popup. A higher value takes precedence.</summary>
public enum EPopupID { Notice, System, MAX }

/// <summary>The value is also the number of buttons.</summary>
public enum EPopupType { OK = 1, OKCANCEL = 2 }

/// <summary>Callback of a button. It receives the number that was set for the button.</summary>
public delegate void CallbackFunc(int index);

/// <summary>A request to show a message in the system popup.</summary>
public struct SPopupInfo
{
    public EPopupID eID;
    public EPopupType eType;
    public int nLayer;
    /// <summary>True if there is no close button, so that the player must answer.</summary>
    public bool bHideClose;
    /// <summary>True if the popup stays open when a button is pressed.</summary>
    public bool bNoPopupHide;
    public string strTitle, strMessage, strButton1, strButton2;
    public CallbackFunc?[] cbButtons;
    public int[] nButtonData;
    /// <summary>Returns true once the question is obsolete. The popup then closes without an answer.</summary>
    public Func<bool>? IsOver;

    public static readonly SPopupInfo None = new() { eID = EPopupID.MAX, nLayer = -1 };
    public readonly bool IsNone => eID == EPopupID.MAX;
}

public static partial class CommonUtil
{
    [Text] const int Notice = 575, OK = 128;

    /// <summary>The title of messages without their own title. Available before the string table is loaded.</summary>
    public static string NoticeTitle =>
        TableManager.GetString(Notice) is { Length: > 0 } title ? title : ByLanguage("알림", "Notice");

    /// <summary>Creates a request with default title and buttons. The caller adds message and callbacks.</summary>
    public static SPopupInfo GetPopupInfo(EPopupID id, EPopupType type) => new()
    {
        eID = id,
        eType = type,
        nLayer = (int)id,
        strTitle = NoticeTitle,
        strMessage = "",
        strButton1 = TableManager.IsDoneLoading ? TableManager.GetString(OK) : ByLanguage("확인", "OK"),
        strButton2 = type == EPopupType.OKCANCEL ? "CANCEL" : "",
        cbButtons = new CallbackFunc?[(int)type],
        nButtonData = new int[(int)type],
    };
}
