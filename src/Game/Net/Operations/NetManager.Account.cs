/*
 * Logs the player in and out, creates the character, and sends account settings such as push
 * notifications. The NetManager methods build a request, send it and return it, so that a
 * coroutine can wait for it or a caller can add a callback with Then. Login and account connection
 * go out in the background, while the other methods block input until the reply arrives. A login
 * reply begins the session while it is being read, before handlers see its event, and
 * RequestEventList depends on that session.
 */
using System.Globalization;
using Engine;

namespace Game;

/// <summary>
/// Asks for the optional envelope fields all at once, except the start of the field's water ("st"),
/// so one reply fills the goods, inventory, decks, timers and daily counts.
/// </summary>
public class ReqAccountLogin() : ReqBase<CResAccountLogin>("account/login.do", "g|i|d|t|r|s|b|bt|at|ranking|sr")
{
    public string account_id = "", onesignal_id = "", token = "";
}

public class ResAccountLogin : ResBase
{
    public long sid;
    public string account_id = "", account_name = "", account_create_date = "", account_last_login_date = "";
    public int account_blocked;
    public string account_blocked_date = "";
    public int avatar_key, account_level, account_exp_value, avatar_skill_key, account_exp_next_value;
    public int tutorial_preview_1, tutorial_preview_2, tutorial_preview_3, tutorial_preview_4;
    public int tutorial_normal, tutorial_altar, tutorial_making, tutorial_attack, tutorial_renew, tutorial_new_renew;
    public int tutorial_king_1, tutorial_king_2, tutorial_king_3;
    public int tutorial_new_brakka_go_1, tutorial_new_brakka_go_2, tutorial_how_to_brakka;
    public List<AccountEvtTutorialCompVO> evt_tutorial_complete = [];
    public string session = "";
    public int is_admin;

    public override void finishDeserialize()
    {
        // An account without a name shows its number instead: sid 1042 becomes "1042", formatted
        // the same in every system language. This comes before Session.Begin, which receives this
        // payload with the name filled in.
        if (account_name == "") account_name = sid.ToString(CultureInfo.InvariantCulture);
        // An account that still needs a character gets a session too, not just a full success.
        // With another result no session begins here.
        if (result is eResult.Success or eResult.AccountNeedToCreateCharacter) Session.Begin(this);
    }
}

public class CResAccountLogin : ResponseEvent<ReqAccountLogin, ResAccountLogin>;

public class ReqConnectAccount() : ReqBase<CResConnectAccount>("account/connectAccount.do")
{
    public string account_id = "";
}

public class ResConnectAccount : ResBase;

public class CResConnectAccount : ResponseEvent<ReqConnectAccount, ResConnectAccount>;

/// <summary>
/// Has no fields and requests no envelope data; the answer is the result of the reply.
/// </summary>
public class ReqSessionCheck() : ReqBase<CResSessionCheck>("account/sessionCheck.do");

public class ResSessionCheck : ResBase;

public class CResSessionCheck : ResponseEvent<ReqSessionCheck, ResSessionCheck>;

public class ReqAccountUpdateCharacterInfo() : ReqBase<CResAccountUpdateCharacterInfo>("account/update_character_info.do")
{
    public string nick_name = "";
    public int character_key;
}

public class ResAccountUpdateCharacterInfo : ResBase;

public class CResAccountUpdateCharacterInfo : ResponseEvent<ReqAccountUpdateCharacterInfo, ResAccountUpdateCharacterInfo>;

/// <summary>Changes the player's summoner.</summary>
public class ReqAccountChangeCharacter() : ReqBase<CResAccountChangeCharacter>("account/change_character.do")
{
    public int character_key;
}

public class ResAccountChangeCharacter : ResBase;

public class CResAccountChangeCharacter : ResponseEvent<ReqAccountChangeCharacter, ResAccountChangeCharacter>;

/// <summary>Sets which push notifications the player wants, by day and by night.</summary>
public class ReqAccountPushAlarm() : ReqBase<CResAccountPushAlarm>("account/update_push_alarm.do")
{
    public bool alarmMainOnOff, alarmNightOnOff;
}

public class ResAccountPushAlarm : ResBase;

public class CResAccountPushAlarm : ResponseEvent<ReqAccountPushAlarm, ResAccountPushAlarm>;

/// <summary>Sets which push notifications the player wants, and the addresses to which they are sent.</summary>
public class ReqAccountPushToken() : ReqBase<CResAccountPushToken>("account/update_pushtoken.do")
{
    public string onesignal = "", pushToken = "";
    public bool alarmMainOnOff, alarmNightOnOff;

    public override void SendRequest()
    {
        // Both addresses are read from the preferences at each sending, so values that a caller
        // has set are overwritten, and a repeated sending picks up addresses that have changed
        // since.
        onesignal = Prefs.GetText("ONESIGNAL");
        pushToken = Prefs.GetText("TOKEN");
        base.SendRequest();
    }
}

public class ResAccountPushToken : ResBase;

public class CResAccountPushToken : ResponseEvent<ReqAccountPushToken, ResAccountPushToken>;

public class ReqAccountCheckNickName() : ReqBase<CResAccountCheckNickName>("account/check_name.do")
{
    public string nick_name = "";
}

public class ResAccountCheckNickName : ResBase;

public class CResAccountCheckNickName : ResponseEvent<ReqAccountCheckNickName, ResAccountCheckNickName>;

public class ReqAccountLogout() : ReqBase<CResAccountLogout>("account/logout.do")
{
    public string account_id = "";
}

public class ResAccountLogout : ResBase;

public class CResAccountLogout : ResponseEvent<ReqAccountLogout, ResAccountLogout>;

public class ReqEventList() : ReqBase<CResEventList>("account/event_list.do");

public class ResEventList : ResBase
{
    public List<EventVO> event_list = [];
}

public class CResEventList : ResponseEvent<ReqEventList, ResEventList>;

public partial class NetManager
{
    /// <summary>
    /// The push addresses are read once, when the request is built; sending the same object again
    /// repeats them. Input stays free during the login, so the caller has to wait for the returned
    /// request before it relies on the session or the player's data.
    /// </summary>
    public ReqAccountLogin RequestLogin(string uniqueID) => Send(new ReqAccountLogin
    {
        account_id = uniqueID,
        onesignal_id = Prefs.GetText("ONESIGNAL"),
        token = Prefs.GetText("TOKEN"),
    }, blocksInput: false);

    public ReqConnectAccount RequestConnectAccount(string uniqueID) =>
        Send(new ReqConnectAccount { account_id = uniqueID }, blocksInput: false);

    public ReqSessionCheck RequestSessionCheck() => Send(new ReqSessionCheck());

    /// <summary>
    /// Name and character go out in one request, so the server accepts or refuses them together
    /// with a single result.
    /// </summary>
    public ReqAccountUpdateCharacterInfo RequestCreateCharacter(int charKey, string nickname) =>
        Send(new ReqAccountUpdateCharacterInfo { nick_name = nickname, character_key = charKey });

    public ReqAccountCheckNickName RequestCheckNickname(string nickname) =>
        Send(new ReqAccountCheckNickName { nick_name = nickname });

    public ReqAccountLogout RequestLogout() => Send(new ReqAccountLogout());

    /// <summary>
    /// Without a login nothing is sent and the result is null, so a caller must check for null
    /// before it waits or adds a callback.
    /// </summary>
    public ReqEventList? RequestEventList() => Session.isLogin ? Send(new ReqEventList()) : null;
}
