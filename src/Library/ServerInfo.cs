namespace QizoUtilities;

/// <summary>Addresses of the game server and the web agent.</summary>
public sealed class ServerInfo : NativeSingleton<ServerInfo>
{
    public string game_host = "127.0.0.1", webagent_ip = "127.0.0.1", webagent_url = "";
    public int game_port, webagent_port;
}
