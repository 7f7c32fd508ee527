using System.Net;

namespace Game;

/// <summary>The HTTP client that the whole program shares.</summary>
public static class Http
{
    const int MaxReplyBytes = 1 << 26;

    public static HttpClient Client { get; internal set; } =
        new(new SocketsHttpHandler { Proxy = new RemoteHostsProxy() })
        {
            MaxResponseContentBufferSize = MaxReplyBytes,
        };

    /// <summary>Uses the system's proxy, except for servers on this machine, which no proxy could reach.</summary>
    sealed class RemoteHostsProxy : IWebProxy
    {
        public ICredentials? Credentials { get; set; }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
