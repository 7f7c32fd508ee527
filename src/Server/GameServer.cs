using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;
using Engine;
using Game;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;

namespace Server;

/// <summary>The game server, with the API under /brakka/api/ and files to download under /content/.</summary>
public sealed class GameServer : IDisposable
{
    /// <summary>Maximum size of a request in bytes. The longest one that the game sends sells a whole bag.</summary>
    const int MaxBodySize = 1 << 16;

    /// <summary>Concurrent requests per IP address: one runs while the next is parsed. The others queue.</summary>
    const int MaxConcurrentRequests = 2;

    /// <summary>
    /// Open connections per IP address; further ones are closed immediately. A game opens four at most. Without a
    /// limit, one client could use up the server's file handles, which would end it.
    /// </summary>
    const int MaxConnections = 64;

    internal const string DataFile = "server.db";

    readonly WebApplication web;
    readonly Store store;
    readonly Api api;
    bool isDisposed;

    /// <summary>The server's URL, ending in a slash.</summary>
    public Uri Address { get; }

    /// <summary>
    /// While this file is in the data folder, clients are told that the server is under maintenance. Its text, if any,
    /// is the message that they show.
    /// </summary>
    public const string MaintenanceFile = "maintenance.txt";

    GameServer(WebApplication web, Store store, Api api)
    {
        this.web = web;
        this.store = store;
        this.api = api;
        web.Start();
        Address = new Uri(web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First() + "/");
    }

    /// <summary>Starts a server. Without <paramref name="listen"/>, only this machine can connect to it.</summary>
    /// <param name="port">0 picks a free one.</param>
    /// <param name="data">Folder of the database and its backups.</param>
    /// <param name="content">Folder of the built content.</param>
    /// <exception cref="IOException">With a message for the user that names the file or address at fault.</exception>
    public static GameServer Start(int port, string data, string content, IPAddress? listen = null, TimeProvider? clock = null,
        Lessons lessons = Lessons.None)
    {
        LoadTables(content);
        Directory.CreateDirectory(data);
        var store = new Store(Path.Combine(data, DataFile));
        try
        {
            var world = new World(store) { Lessons = lessons };
            world.Repair();
            Standing.Load(world, store.IsMigrated);
            world.MakeBackup();
            var api = new Api(world, clock ?? TimeProvider.System);
            var web = Serve(api, listen ?? IPAddress.Loopback, port);
            ContentFiles.Map(web, data, content);
            return new(web, store, api);
        }
        catch (Exception exception)
        {
            store.Dispose();
            if (exception is not SocketException) throw;
            throw new IOException(CommonUtil.ByLanguage($"이 컴퓨터에서는 {listen}:{port} 주소를 열 수 없어요({exception.Message}).",
                $"this computer cannot listen on {listen}:{port} ({exception.Message})."));
        }
    }

    /// <summary>Replaces a damaged database with its latest intact backup. Returns a message for the user.</summary>
    public static string Restore(string data) => Backup.Restore(Path.Combine(data, DataFile));

    static WebApplication Serve(Api api, IPAddress address, int port)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(address, port, static listen =>
            {
                var services = listen.ApplicationServices;
                var limiter = services.GetRequiredService<PartitionedRateLimiter<ConnectionContext>>();
                listen.Use(async (connection, next) =>
                {
                    using var permit = limiter.AttemptAcquire(connection);
                    if (permit.IsAcquired) await next(connection);
                });
            });
            kestrel.Limits.MaxRequestBodySize = MaxBodySize;
        });
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, EmbeddedLifetime>()
            .AddSingleton(static _ => CreateRequestLimiter()).AddSingleton(static _ => CreateConnectionLimiter());
        var web = builder.Build();
        web.Use(LogExceptions);
        web.MapPost("/brakka/api/{**path}", async (
            HttpContext context, string path, PartitionedRateLimiter<HttpContext> limiter) =>
        {
            using var reader = new StreamReader(context.Request.Body);
            var body = await reader.ReadToEndAsync();
            string Header(string name) => context.Request.Headers[name].ToString();
            var language = Header("Accept-Language").StartsWith("ko", StringComparison.Ordinal)
                ? Engine.Language.Korean
                : Engine.Language.English;
            string answer;
            // the permit is returned before the reply is sent, because a client may never read it
            using (await limiter.AcquireAsync(context, cancellationToken: context.RequestAborted))
                answer = api.Answer(path, Header("session"), Header("QUENVO_APV"), Header("exchange"), body, language);
            await Reply(context, answer);
        });
        return web;
    }

    /// <summary>Queues requests per IP address, so that one that sends very many does not delay the others.</summary>
    static PartitionedRateLimiter<HttpContext> CreateRequestLimiter() =>
        PartitionedRateLimiter.Create<HttpContext, IPAddress>(static context =>
            RateLimitPartition.GetConcurrencyLimiter(
                context.Connection.RemoteIpAddress!,
                static _ => new() { PermitLimit = MaxConcurrentRequests, QueueLimit = int.MaxValue }));

    static PartitionedRateLimiter<ConnectionContext> CreateConnectionLimiter() =>
        PartitionedRateLimiter.Create<ConnectionContext, IPAddress>(static connection =>
            RateLimitPartition.GetConcurrencyLimiter(
                (connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None,
                static _ => new() { PermitLimit = MaxConnections }));

    /// <summary>Leaves Ctrl+C and other signals to the program in which the server runs.</summary>
    sealed class EmbeddedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }

    /// <summary>Logs unhandled exceptions, except for malformed requests and dropped connections.</summary>
    static async Task LogExceptions(HttpContext context, RequestDelegate next)
    {
        try { await next(context); }
        catch (Exception exception)
            when (exception is not BadHttpRequestException && !context.RequestAborted.IsCancellationRequested)
        {
            Logger.Error($"{context.Request.Path}: {exception}");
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
        catch (Exception exception)
            when (exception is not (FileNotFoundException or DirectoryNotFoundException or UnauthorizedAccessException))
        {
            throw new IOException(CommonUtil.ByLanguage($"{path} 파일이 손상됐어요({exception.Message}). 게임을 다시 빌드하거나, 받은 게임 폴더를 다시 받아 주세요.",
                $"{path} is damaged ({exception.Message}). Build the game again, or download its folder again."));
        }
    }

    internal static Task Reply(HttpContext context, string text)
    {
        var bytes = System.Text.Encoding.UTF8.GetBytes(text);
        context.Response.ContentType = "application/json; charset=utf-8";
        context.Response.ContentLength = bytes.Length;
        return context.Response.Body.WriteAsync(bytes).AsTask();
    }

    /// <summary>Logs everybody out. Clients are told that their session has expired.</summary>
    public void EndSessions() => api.EndSessions();

    /// <inheritdoc cref="Api.RunTransaction"/>
    internal void RunTransaction(long sid, Action<Player> action) => api.RunTransaction(sid, action);

    public void Dispose()
    {
        if (isDisposed) return;
        isDisposed = true;
        web.StopAsync().Wait();
        ((IDisposable)web).Dispose();
        api.RunTransaction(0, static player => player.World.MakeBackup(isEnding: true));
        store.Dispose();
    }
}
