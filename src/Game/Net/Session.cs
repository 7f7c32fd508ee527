namespace Game;

/// <summary>The login under which requests travel.</summary>
public static class Session
{
    public static ResAccountLogin? Login { get; private set; }

    public static bool IsHeld => Login is { session: not "" };

    /// <summary>Counts the logins that ended: a reply to a request of an older one no longer concerns the player.</summary>
    internal static int Number { get; private set; }

    internal static void Begin(ResAccountLogin login) => Login = login;

    public static void End()
    {
        Login = null;
        Number++;
    }
}
