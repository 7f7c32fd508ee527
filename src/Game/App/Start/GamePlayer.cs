using Engine;

namespace Game;

/// <summary>Signs the player in and out.</summary>
public class GamePlayer : SingletonBehaviour<GamePlayer>
{
    [Text] const int NoServer = 59;
    const int m_cnMaxLoginFailCount = 3;

    /// <summary>How many times in a row signing in has failed since the program started.</summary>
    int m_nLoginFailCount;
    public bool IsSignInFailed => m_nLoginFailCount > 0;

    public static ELoginType LoginType
    {
        get => (ELoginType)Prefs.GetInt("LOGIN_TYPE");
        set => Prefs.Set("LOGIN_TYPE", (int)value);
    }

    /// <summary>Requests a session from the server. <see cref="NetLogin"/> handles the reply.</summary>
    /// <param name="isGuest">True to play under an id made for this device, without signing in.</param>
    public void Login(bool isGuest)
    {
        if (isGuest) LoginProcess(Identity.Guest);
        else if (Device.SignIn() is { } id)
        {
            m_nLoginFailCount = 0;
            LoginProcess(id);
        }
        else LoginFail();
    }

    static void LoginProcess(string id)
    {
        // must come first: a login carries the current session, and End() discards the replies to all earlier requests
        Session.End();
        NetManager.Instance.RequestLogin(id);
    }

    /// <summary>Returns to the loading scene. After several failures in a row, offers only to quit.</summary>
    void LoginFail()
    {
        m_nLoginFailCount++;
        if (m_nLoginFailCount < m_cnMaxLoginFailCount)
        {
            ReturnToLoading();
            return;
        }
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OK);
        info.bHideClose = true;
        info.strMessage = TableManager.GetString(NoServer);
        info.cbButtons[0] = GameManagerContainer.Instance.ProcessShutdown;
        UIManager.Instance.LoadPopup(info);
    }

    /// <summary>Ends the session and clears everything that belongs to it.</summary>
    public void Logout()
    {
        GameManagerContainer.Instance.isLoadingCompleted = false;
        UIManager.Instance.ResetGame();
        Session.End();
    }

    /// <summary>Logs out and returns to the loading scene.</summary>
    public void ReturnToLoading()
    {
        Logout();
        UIManager.Instance.ChangeScene(eSCENE_TYPE.LOADING);
    }
}
