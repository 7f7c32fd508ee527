using System.Net;
using Game;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;

namespace Server;

/// <summary>The game server: the interface below /brakka/api/, what clients download below /content/.</summary>
public sealed class GameServer : IDisposable
{
    const int LongestBody = 1 << 20;

    readonly WebApplication web;
    readonly Store store;
    readonly Api api;

    /// <summary>Where clients reach it, ending in a slash.</summary>
    public Uri Address { get; }

    /// <summary>While it lies in the data folder clients are told of maintenance. It may hold the message.</summary>
    public const string MaintenanceFile = "maintenance.txt";

    GameServer(WebApplication web, Store store, Api api)
    {
        (this.web, this.store, this.api) = (web, store, api);
        web.Start();
        Address = new Uri(web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First() + "/");
    }

    /// <summary>Starts a server on this machine's own address, or on another one for other machines.</summary>
    /// <param name="port">0 takes a free one.</param>
    /// <param name="data">Folder of the server's memory.</param>
    /// <param name="content">Folder of the built content.</param>
    public static GameServer Start(int port, string data, string content, IPAddress? listen = null, TimeProvider? clock = null)
    {
        LoadTables(content);
        Directory.CreateDirectory(data);
        var store = new Store(Path.Combine(data, "server.db"));
        var api = new Api(new World(store), clock ?? TimeProvider.System);
        api.Settle();

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(listen ?? IPAddress.Loopback, port);
            kestrel.Limits.MaxRequestBodySize = LongestBody;
        });
        builder.Services.AddRoutingCore();
        var web = builder.Build();
        web.MapPost("/brakka/api/{**path}", async (HttpContext exchange, string path) =>
        {
            using var reader = new StreamReader(exchange.Request.Body);
            var body = await reader.ReadToEndAsync();
            string Header(string name) => exchange.Request.Headers[name].ToString();
            await Reply(exchange, api.Answer(path, Header("session"), Header("QUENVO_APV"), Header("exchange"), body));
        });
        ContentFiles.Map(web, data, content);
        return new(web, store, api);
    }

    static void LoadTables(string content)
    {
        using var bundle = new Bundle(Path.Combine(content, "bundles", BundleManifest.Folder, TableManager.BundleName));
        TableManager.Load(bundle.Load);
    }

    internal static Task Reply(HttpContext exchange, string text)
    {
        var bytes = System.Text.Encoding.UTF8.GetBytes(text);
        exchange.Response.ContentType = "application/json; charset=utf-8";
        exchange.Response.ContentLength = bytes.Length;
        return exchange.Response.Body.WriteAsync(bytes).AsTask();
    }

    /// <summary>Ends all logins, as their age would: clients hear that their session is over.</summary>
    public void EndSessions() => api.EndSessions();

    public void WaitForEnd() => web.WaitForShutdown();

    public void Dispose()
    {
        web.StopAsync().Wait();
        ((IDisposable)web).Dispose();
        store.Dispose();
    }
}
