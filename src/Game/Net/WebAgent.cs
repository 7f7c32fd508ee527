namespace Game;

/// <summary>Carries requests to the game server and their replies back.</summary>
public class WebAgent
{
    public static void SendRequest(ReqBase request, ResponseEvent reply) => throw new NotImplementedException();
}
