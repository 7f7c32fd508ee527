using System.Net;
using System.Net.Sockets;
using Content;
using Game;
using Server;

namespace Tests.Server;

/// <summary>A game server with the real tables, and a client that sends the game's own requests.</summary>
public abstract class ServerTest : TempFolder
{
    /// <summary>The content folder of all servers, built once for all tests.</summary>
    internal static readonly Lazy<string> content = new(() =>
    {
        var folder = Directory.CreateTempSubdirectory("roraz").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, true);
        var build = new Build(Path.Combine(Build.Root, "content"), folder);
        new BundlesStep().Run(build);
        new WebStep().Run(build);
        var banners = Directory.CreateDirectory(Path.Combine(folder, "pictures/banners")).FullName;
        foreach (var banner in Directory.GetFiles(Path.Combine(Build.Root, "artifacts/content/pictures/banners")))
            File.Copy(banner, Path.Combine(banners, Path.GetFileName(banner)));
        return folder;
    });

    /// <summary>A request that the server does not know.</summary>
    protected sealed class ReqUnknown() : ReqBase<CResSessionCheck>("nobody/answers.do");

    protected sealed class Clock : TimeProvider
    {
        public DateTime Time = new(2026, 3, 4, 12, 0, 0);
        public override DateTimeOffset GetUtcNow() => new(Time, TimeSpan.Zero);
        public TimeZoneInfo Zone = TimeZoneInfo.Utc;
        public override TimeZoneInfo LocalTimeZone => Zone;
    }

    /// <summary>Returns the same number each time, or the highest that is allowed.</summary>
    protected sealed class FixedRandom(int value) : Random
    {
        public override int Next(int maxValue) => Math.Min(value, maxValue - 1);
    }

    protected readonly Clock clock = new();
    protected GameServer server;

    readonly HttpClient http = ClientAt("127.0.0.1");

    /// <summary>Creates a client that connects from one of this machine's own addresses.</summary>
    protected static HttpClient ClientAt(string address) => new(new SocketsHttpHandler
    {
        UseProxy = false,
        ConnectCallback = (connection, _) =>
            new(new NetworkStream(Connect(address, connection.DnsEndPoint), ownsSocket: true)),
    });

    protected static Socket Connect(string address, DnsEndPoint server)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
        socket.Connect(server);
        return socket;
    }

    /// <summary>The session of the next requests.</summary>
    protected string session = "";

    /// <summary>The sid of the account that logged in last.</summary>
    protected long accountSid;

    /// <summary>The key of the next requests; null gives each its own, like the client, and "" none.</summary>
    protected string? idempotencyKey;

    protected string language = "en";

    /// <summary>The envelope of the latest reply.</summary>
    protected ResData envelope = new ResData<ResSessionCheck>();

    protected HttpResponseMessage Get(string path) => http.Send(new(HttpMethod.Get, new Uri(server.Address, path)));

    protected T Get<T>(string path) where T : ResBase, new() =>
        Json.Read<ResData<T>>(Get(path).Content.ReadAsStringAsync().Result).data;

    protected ServerTest() => server = Start(folder);

    /// <summary>Copies the data folder as it would be after the server was killed now.</summary>
    protected string CopyOfRunningServer()
    {
        var copy = Directory.CreateDirectory(Path.Combine(folder, "killed")).FullName;
        foreach (var file in Directory.GetFiles(folder)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        return copy;
    }

    protected GameServer Start(string data) => GameServer.Start(0, data, content.Value, clock: clock);

    public override void Dispose()
    {
        http.Dispose();
        server.Dispose();
        base.Dispose();
    }

    protected string Post(ReqBase request, string body, HttpClient? from = null)
    {
        using var message =
            new HttpRequestMessage(HttpMethod.Post, new Uri(server.Address, "brakka/api/" + request.Path));
        message.Content = new StringContent(body);
        message.Headers.Add("QUENVO_APV", request.EnvelopeCodes);
        message.Headers.Add("session", session);
        message.Headers.Add("Accept-Language", language);
        message.Headers.Add("exchange", idempotencyKey ?? Guid.NewGuid().ToString("N"));
        using var answer = (from ?? http).Send(message);
        return answer.EnsureSuccessStatusCode().Content.ReadAsStringAsync().Result;
    }

    protected TEvent Send<TEvent>(ReqBase<TEvent> request) where TEvent : ResponseEvent, new()
    {
        var reply = new TEvent();
        envelope = reply.Read(Post(request, Json.Write(request)));
        return reply;
    }

    /// <summary>Sends a request that must succeed.</summary>
    protected TEvent Ask<TEvent>(ReqBase<TEvent> request) where TEvent : ResponseEvent, new()
    {
        var reply = Send(request);
        Assert.Equal((request.Path, 0, eResult.Success), (request.Path, envelope.error, reply.Payload.result));
        return reply;
    }

    protected ResAccountLogin Login(string id)
    {
        session = "";
        var login = Send(new ReqAccountLogin { account_id = id }).data;
        session = login.session;
        accountSid = login.sid;
        return login;
    }

    /// <summary>Logs in to a new account and gives it a summoner.</summary>
    protected ResAccountLogin Join(string name)
    {
        Login("id of " + name);
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = name, character_key = 1 });
        return Login("id of " + name);
    }

    /// <summary>Sends a request and returns its result.</summary>
    protected eResult Result<TEvent>(ReqBase<TEvent> request) where TEvent : ResponseEvent, new() =>
        Send(request).Payload.result;

    /// <summary>Changes or checks the account directly on the server.</summary>
    private protected void Arrange(Action<Player> change) => server.RunTransaction(accountSid, change);

    /// <summary>Lets time pass, by default enough for a battle.</summary>
    protected void PassTime(double seconds = 30) => clock.Time = clock.Time.AddSeconds(seconds);

    /// <summary>Requests the player's mails of a type.</summary>
    protected List<AccountMailboxVO> Mails(int type) =>
        Ask(new ReqMailboxGetMailboxList()).data.mailboxList.FindAll(mail => mail.mailbox_type == type);

    protected AccountDeckVO Deck(int type)
    {
        AccountDeckVO? deck = null;
        Arrange(player => deck = player.Read<Decks>().List.Find(deck => deck.deck_type == type));
        return deck!;
    }

    /// <summary>The player's amount of goods on the server, whatever the latest reply said.</summary>
    protected long Owned(int goods)
    {
        long count = 0;
        Arrange(player => count = player.Count(goods));
        return count;
    }

    /// <summary>The player's amount of goods according to the latest reply.</summary>
    protected long Goods(int key) =>
        envelope.accountGoodsList.Single(goods => goods.goods_item_key == key).goods_item_count;
}
