using System.Net;

namespace Game;

/// <summary>The one client for everything that comes from the network.</summary>
public static class Http
{
    const int LongestReply = 1 << 26;

    public static HttpClient Client { get; internal set; } =
        new(new SocketsHttpHandler { Proxy = new ProxyForOthers() }) { MaxResponseContentBufferSize = LongestReply };

    /// <summary>
    /// Goes through the system's proxy, but not to a server on this machine, which no proxy could reach.
    /// </summary>
    sealed class ProxyForOthers : IWebProxy
    {
        public ICredentials? Credentials { get; set; }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
