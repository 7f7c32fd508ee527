using Engine;

namespace Game;

/// <summary>
/// The report of a victory, kept on the device until the server has answered it. One that is still there when the lobby
/// loads is sent again; the server books it once.
/// </summary>
public sealed class UnansweredFinish : VOBase
{
    public string path = "", body = "";
    /// <summary>The account before the victory: while it still stands so, the victory is not in it.</summary>
    public int level, exp;

    static CPlayerAccount Account => DataManager.Instance.GetAccount();
    internal static string Name => $"UNANSWERED_FINISH_{Account.nSid}";

    static UnansweredFinish? Kept => Prefs.Has(Name) ? Json.Read<UnansweredFinish>(Prefs.GetText(Name)) : null;

    /// <summary>An earlier attempt was booked, and the login has brought all that came of it.</summary>
    public static bool IsBooked => Kept is { } kept && (kept.level, kept.exp) != (Account.nLevel, Account.nCurrExp);

    public static void Keep(ReqBase finish) => Prefs.Set(Name, Json.Write(new UnansweredFinish
    {
        path = finish.Path, body = Json.Write(finish), level = Account.nLevel, exp = Account.nCurrExp,
    }));

    public static void Forget() => Prefs.Remove(Name);

    /// <summary>Null when there is nothing to send.</summary>
    public static ReqBase? SendAgain()
    {
        ReqBase? finish = null;
        try
        {
            if (Kept is { } kept)
                finish = kept.path == new ReqMahaFinish().Path ? Json.Read<ReqMahaFinish>(kept.body) : Json.Read<ReqAdventureStageFinish>(kept.body);
        }
        catch (System.Text.Json.JsonException) { Forget(); }
        finish?.SendRequest();
        return finish;
    }
}
