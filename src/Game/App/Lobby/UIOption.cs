/*
 * Shows the settings as toggles and offers actions on the account. A toggle changes the shared
 * SettingInfo, updates its node and saves the file at once. Logging out and linking an account go
 * through Ask, which sets up a popup whose first button calls the given method.
 */
using Engine;

namespace Game;

/// <summary>The options page: sound, notifications, the account and legal texts.</summary>
public class UIOption : UIBase
{
    [Text] const int AskLogout = 824, AskLink = 81364, LoginFailed = 81362;

    /// <summary>Nodes that are visible while an option is on, in the order of <see cref="EOptionToggle"/>.</summary>
    [Linked] Node[] m_goOn = [];
    [Linked] Node m_goLink = null!;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;

    protected override void Refresh()
    {
        for (int i = 0; i < m_goOn.Length; i++) m_goOn[i].SetActive(IsOn(i));
        m_goLink.SetActive(GamePlayer.LoginType == ELoginType.Guest); // all others have signed in with an account
    }

    /// <summary>
    /// Any index other than BGM and SFX reads the push setting, so a new toggle needs its own case
    /// here.
    /// </summary>
    static bool IsOn(int index) => (EOptionToggle)index switch
    {
        EOptionToggle.BGM => Settings.IsBGM,
        EOptionToggle.SFX => Settings.IsSFX,
        _ => Settings.IsAllowPushNotify,
    };

    public void OnClickToggle(int index)
    {
        Settings.SetToggleOption((EOptionToggle)index, !IsOn(index));
        // Reads the setting back, so that the node shows what was really stored.
        m_goOn[index].SetActive(IsOn(index));
        CommonUtil.SaveSettingFile();
    }

    public override void OnClickClose()
    {
        CommonUtil.SaveSettingFile();
        Show(false);
    }

    public void OnClickTerms() => m_UIManager.ShowWebPage("provision.html");
    public void OnClickPolicy() => m_UIManager.ShowWebPage("privacy.html");

    public void OnClickLogout() => Ask(AskLogout, ButtonWords.SignOut, OnCallbackLogout);
    public void OnClickAccountInterlock() => Ask(AskLink, ButtonWords.LinkAccount, OnCallbackConnectAccount);

    void Ask(int message, int button, CallbackFunc OnCallback)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OK);
        info.strMessage = TableManager.GetString(message);
        info.strButton1 = TableManager.GetString(button);
        info.cbButtons[0] = OnCallback;
        m_UIManager.LoadPopup(info);
    }

    void OnCallbackLogout(int btnIdx) => m_NetManager.RequestLogout();

    /// <summary>
    /// Links the account that the device signs in with. If SignIn returns null, a second popup
    /// reports the failure, and its button runs ProcessShutdown.
    /// </summary>
    void OnCallbackConnectAccount(int btnIdx)
    {
        if (Device.SignIn() is { } id) m_NetManager.RequestConnectAccount(id);
        else Ask(LoginFailed, ButtonWords.Quit, GameManagerContainer.Instance.ProcessShutdown);
    }
}
