namespace Game;

/// <summary>What a system popup is for: it decides which of two shows first.</summary>
public enum EPopupID { Notice, System, MAX }

/// <summary>The value is also the number of buttons.</summary>
public enum EPopupType { OK = 1, OKCANCEL = 2 }

/// <summary>Called by a button with the number that was given with it.</summary>
public delegate void CallbackFunc(int index);

/// <summary>A request for the system popup.</summary>
public struct SPopupInfo
{
    public EPopupID eID;
    public EPopupType eType;
    public int nLayer;
    /// <summary>Shows no close button.</summary>
    public bool bHideClose;
    /// <summary>A button leaves the popup open.</summary>
    public bool bNoPopupHide;
    public string strTitle, strMessage, strButton1, strButton2;
    public CallbackFunc?[] cbButtons;
    public int[] nButtonData;
    /// <summary>Says that the question no longer holds: it closes without an answer then.</summary>
    public Func<bool>? IsOver;

    public static readonly SPopupInfo None = new() { eID = EPopupID.MAX, nLayer = -1 };
    public readonly bool IsNone => eID == EPopupID.MAX;
}

public static partial class CommonUtil
{
    [Text] const int TextNotice = 575, TextOK = 128;

    /// <summary>Stands over every message that has no title of its own, also before the texts are there.</summary>
    public static string NoticeTitle =>
        TableManager.GetString(TextNotice) is { Length: > 0 } title ? title : ByLanguage("알림", "Notice");

    /// <summary>
    /// A request with the usual title and buttons; the caller adds the message and what the buttons do.
    /// </summary>
    public static SPopupInfo GetPopupInfo(EPopupID id, EPopupType type) => new()
    {
        eID = id,
        eType = type,
        nLayer = (int)id,
        strTitle = NoticeTitle,
        strMessage = "",
        strButton1 = TableManager.IsDoneLoading ? TableManager.GetString(TextOK) : ByLanguage("확인", "OK"),
        strButton2 = type == EPopupType.OKCANCEL ? "CANCEL" : "",
        cbButtons = new CallbackFunc?[(int)type],
        nButtonData = new int[(int)type],
    };
}
