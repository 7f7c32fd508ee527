using Engine;

namespace Game;

/// <summary>Two buttons to log in, below the title. A waiting sign replaces them during the login.</summary>
/// <remarks>The game does not use this panel at present.</remarks>
public sealed class Panel_Login : Panel_Base
{
    [Text] const int NoServer = 59;

    [Linked] UICustomButton button_account_login = null!, button_guest_login = null!;

    protected override void OnStart() => ShowButtons(true);

    void ShowButtons(bool show)
    {
        button_account_login.Node.SetActive(show);
        button_guest_login.Node.SetActive(show);
        ShowWaitMessage(!show);
    }

    public void Click_Login() => Login(ELoginType.GameCenter);
    public void Click_GuestLogin() => Login(ELoginType.Guest);

    void Login(ELoginType type)
    {
        ShowButtons(false);
        GamePlayer.LoginType = type;
        GamePlayer.Instance.Login(isGuest: type == ELoginType.Guest);
    }

    /// <summary>Tells the player that there is no server. The button quits the game.</summary>
    public void LoginFailed()
    {
        ShowButtons(true);
        ShowMessage(TableManager.GetString(NoServer), MessageType.OK,
            static () => GameManagerContainer.Instance.ProcessShutdown(0));
    }
}
