using Game;

namespace Server.Operations;

static class SystemOperations
{
    /// <summary>The versions that can talk to this server.</summary>
    const int Major = 0, LeastMinor = 1;

    public static ResSystemCheckVersion CheckVersion(Player player, ReqSystemCheckVersion request)
    {
        Refusal.If(request.major != Major || request.minor < LeastMinor);
        return new();
    }

    /// <summary>Answers that it is there. What is new comes with the list of events.</summary>
    public static ResSystemGetNotice Notice(Player player, ReqSystemGetNotice request) => new();
}
