using System.Net;

namespace Game;

/// <summary>The one client for everything that comes from the network.</summary>
public static class Http
{
    const int LongestReply = 1 << 26;

    public static HttpClient Client { get; internal set; } =
        new(new SocketsHttpHandler { Proxy = new ProxyForOthers() }) { MaxResponseContentBufferSize = LongestReply };

    /// <summary>The system's proxy, which cannot reach a server on this machine.</summary>
    sealed class ProxyForOthers : IWebProxy
    {
        public ICredentials? Credentials { get; set; }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
