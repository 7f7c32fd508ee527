namespace Game;

/// <summary>The login under which requests travel.</summary>
public static class Session
{
    public static ResAccountLogin? accountInfo { get; private set; }

    public static bool isLogin => accountInfo is { session: not "" };

    /// <summary>Counts the logins that ended: a reply to a request of an older one no longer concerns the player.</summary>
    internal static int Number { get; private set; }

    internal static void Begin(ResAccountLogin login) => accountInfo = login;

    public static void End()
    {
        accountInfo = null;
        Number++;
    }
}
