using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;
using Engine;
using Game;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;

namespace Server;

/// <summary>The game server: the interface below /brakka/api/, what clients download below /content/.</summary>
public sealed class GameServer : IDisposable
{
    /// <summary>In bytes. The sale of a whole bag is the longest that a game sends.</summary>
    const int LongestBody = 1 << 16;

    /// <summary>Of the requests of one address. One is answered while the next is read; the others wait for them.</summary>
    const int MostAtOnce = 2;

    /// <summary>
    /// Connections that one address may hold; further ones are closed at once. A game opens four at most, and a server
    /// for which no more files can be opened ends.
    /// </summary>
    const int MostConnections = 64;

    internal const string DataFile = "server.db";

    readonly WebApplication web;
    readonly Store store;
    readonly Api api;
    bool isDisposed;

    /// <summary>Where clients reach it, ending in a slash.</summary>
    public Uri Address { get; }

    /// <summary>While it lies in the data folder clients are told of maintenance. It may hold the message.</summary>
    public const string MaintenanceFile = "maintenance.txt";

    GameServer(WebApplication web, Store store, Api api)
    {
        this.web = web;
        this.store = store;
        this.api = api;
        web.Start();
        Address = new Uri(web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First() + "/");
    }

    /// <summary>Starts a server on this machine's own address, or on another one for other machines.</summary>
    /// <param name="port">0 takes a free one.</param>
    /// <param name="data">Folder of the server's memory.</param>
    /// <param name="content">Folder of the built content.</param>
    /// <exception cref="IOException">With a sentence that names the file or the address at fault.</exception>
    public static GameServer Start(int port, string data, string content, IPAddress? listen = null, TimeProvider? clock = null,
        Lessons lessons = Lessons.None)
    {
        LoadTables(content);
        Directory.CreateDirectory(data);
        var store = new Store(Path.Combine(data, DataFile));
        try
        {
            var world = new World(store) { Lessons = lessons };
            world.Mend();
            Standing.Load(world, store.IsUpgraded);
            world.KeepCopy();
            var api = new Api(world, clock ?? TimeProvider.System);
            var web = Serve(api, listen ?? IPAddress.Loopback, port);
            ContentFiles.Map(web, data, content);
            return new(web, store, api);
        }
        catch (Exception fault)
        {
            store.Dispose();
            if (fault is not SocketException) throw;
            throw new IOException(CommonUtil.ByLanguage($"이 컴퓨터에서는 {listen}:{port} 주소를 열 수 없어요({fault.Message}).",
                $"this machine cannot listen at {listen}:{port} ({fault.Message})."));
        }
    }

    /// <summary>Goes back to the latest sound copy of the accounts if they cannot be used. Tells what it has done.</summary>
    public static string Restore(string data) => Backup.Restore(Path.Combine(data, DataFile));

    static WebApplication Serve(Api api, IPAddress address, int port)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(address, port, static listen =>
            {
                var doors = listen.ApplicationServices.GetRequiredService<PartitionedRateLimiter<ConnectionContext>>();
                listen.Use(async (connection, next) =>
                {
                    using var door = doors.AttemptAcquire(connection);
                    if (door.IsAcquired) await next(connection);
                });
            });
            kestrel.Limits.MaxRequestBodySize = LongestBody;
        });
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, Guest>()
            .AddSingleton(static _ => Queues()).AddSingleton(static _ => Doors());
        var web = builder.Build();
        web.Use(LogFaults);
        web.MapPost("/brakka/api/{**path}", async (HttpContext exchange, string path, PartitionedRateLimiter<HttpContext> queues) =>
        {
            using var reader = new StreamReader(exchange.Request.Body);
            var body = await reader.ReadToEndAsync();
            string Header(string name) => exchange.Request.Headers[name].ToString();
            var language = Header("Accept-Language").StartsWith("ko", StringComparison.Ordinal)
                ? Engine.Language.Korean
                : Engine.Language.English;
            string answer;
            // the place is free again before the answer is sent, as a client may never read it
            using (await queues.AcquireAsync(exchange, cancellationToken: exchange.RequestAborted))
                answer = api.Answer(path, Header("session"), Header("QUENVO_APV"), Header("exchange"), body, language);
            await Reply(exchange, answer);
        });
        return web;
    }

    /// <summary>Has each address wait for its own requests, so that one with very many does not hold up the others.</summary>
    static PartitionedRateLimiter<HttpContext> Queues() => PartitionedRateLimiter.Create<HttpContext, IPAddress>(static exchange =>
        RateLimitPartition.GetConcurrencyLimiter(exchange.Connection.RemoteIpAddress!,
            static _ => new() { PermitLimit = MostAtOnce, QueueLimit = int.MaxValue }));

    static PartitionedRateLimiter<ConnectionContext> Doors() =>
        PartitionedRateLimiter.Create<ConnectionContext, IPAddress>(static connection =>
            RateLimitPartition.GetConcurrencyLimiter(
                (connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None,
                static _ => new() { PermitLimit = MostConnections }));

    /// <summary>Leaves Ctrl+C and other signals to the program in which the server runs.</summary>
    sealed class Guest : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }

    /// <summary>Logs what nothing else has caught, unless it is the client's doing.</summary>
    static async Task LogFaults(HttpContext exchange, RequestDelegate next)
    {
        try { await next(exchange); }
        catch (Exception fault) when (fault is not BadHttpRequestException && !exchange.RequestAborted.IsCancellationRequested)
        {
            Journal.Error($"{exchange.Request.Path}: {fault}");
            throw;
        }
    }

    static void LoadTables(string content)
    {
        var path = Path.Combine(content, "bundles", BundleManifest.Folder, TableManager.BundleName);
        try
        {
            using var bundle = new Bundle(path);
            TableManager.Load(bundle.Load);
        }
        catch (Exception fault) when (fault is not (FileNotFoundException or DirectoryNotFoundException or UnauthorizedAccessException))
        {
            throw new IOException(CommonUtil.ByLanguage($"{path} 파일이 손상됐어요({fault.Message}). 게임을 다시 빌드하거나, 받은 게임 폴더를 다시 받아 주세요.",
                $"{path} is damaged ({fault.Message}). Build the game again, or get its folder again from where you have it."));
        }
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

    /// <inheritdoc cref="Api.Act"/>
    internal void Act(long sid, Action<Player> act) => api.Act(sid, act);

    public void Dispose()
    {
        if (isDisposed) return;
        isDisposed = true;
        web.StopAsync().Wait();
        ((IDisposable)web).Dispose();
        api.Act(0, nobody => nobody.World.KeepCopy(isEnding: true));
        store.Dispose();
    }
}
