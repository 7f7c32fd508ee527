namespace Game;

/// <summary>The current login, under which requests are sent.</summary>
public static class Session
{
    public static ResAccountLogin? accountInfo { get; private set; }

    public static bool isLogin => accountInfo is { session: not "" };

    /// <summary>Number of logins that have ended. Replies to requests of an earlier login are ignored.</summary>
    internal static int Number { get; private set; }

    internal static void Begin(ResAccountLogin login) => accountInfo = login;

    /// <summary>Ends the login. Replies to requests that are still pending will be ignored.</summary>
    public static void End()
    {
        accountInfo = null;
        Number++;
    }
}
