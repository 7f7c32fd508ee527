using Game;

namespace Server.Operations;

static class SystemOperations
{
    /// <summary>The client versions that this server accepts.</summary>
    const int Major = 0, MinMinor = 1;

    public static ResSystemCheckVersion CheckVersion(Player player, ReqSystemCheckVersion request)
    {
        RefusedException.ThrowIf(request.major != Major || request.minor < MinMinor);
        return new();
    }

    /// <summary>Has nothing to send: news comes with the list of events.</summary>
    public static ResSystemGetNotice Notice(Player player, ReqSystemGetNotice request) => new();
}
