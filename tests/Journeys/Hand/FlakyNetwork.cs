using System.Net;
using System.Text.Json.Nodes;
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>
/// Simulates a bad connection between game and server until it is disposed. The game waits for each transfer, so that
/// a seed always gives the same faults. A delayed reply takes seconds of play, not of the test.
/// </summary>
sealed class FlakyNetwork : DelegatingHandler
{
    enum Fault { None, Delayed, Duplicated, RequestLost, ReplyLost, ReplyTimedOut, ServerDown, Refused }

    readonly HttpClient previousClient = Http.Client;
    readonly Func<Task, Wait> previousWaitForTransfer = WebAgent.WaitForTransfer;
    readonly Random random;

    /// <summary>Idempotency keys of requests that the server has processed, but whose reply was lost.</summary>
    readonly HashSet<string> processedKeys = [];

    /// <summary>Seconds by which the current reply is delayed.</summary>
    float delay;

    /// <summary>How many more requests fail because the server is down.</summary>
    int remainingOutage;

    /// <summary>The fraction of requests with which something goes wrong, from 0 to 1.</summary>
    public double FaultRate { get; set; }

    /// <summary>Called with the path of each request and its outcome.</summary>
    public Action<string, string> OnRequest { get; init; } = static (_, _) => { };

    /// <summary>Called with each reply before the game receives it, and may change it.</summary>
    public Action<JsonNode> EditReply { get; init; } = static _ => { };

    public FlakyNetwork(int seed = 0) : base(new SocketsHttpHandler { UseProxy = false })
    {
        random = new(seed);
        Http.Client = new(this);
        WebAgent.WaitForTransfer = transfer =>
        {
            transfer.Wait();
            return Wait.RealSeconds(Interlocked.Exchange(ref delay, 0));
        };
    }

    /// <summary>True if the game has logged a fault that was simulated here, which is no error of the game.</summary>
    public static bool Caused(string logLine) => logLine.Contains(nameof(FlakyNetwork));

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        if (request.Method != HttpMethod.Post) return await base.SendAsync(request, cancel);
        string path = request.RequestUri!.AbsoluteUri[WebAgent.url.Length..];
        var fault = DrawFault();
        string idempotencyKey = request.Headers.GetValues("exchange").Single();
        // a server does not refuse what it has already processed; and to refuse the version would say that the game is
        // too old
        bool canBeRefused = !processedKeys.Contains(idempotencyKey) && path != "check_version.do";
        if (fault is Fault.Refused && !canBeRefused) fault = Fault.None;
        if (fault is Fault.ReplyLost or Fault.ReplyTimedOut) processedKeys.Add(idempotencyKey);
        if (fault is Fault.RequestLost or Fault.ServerDown or Fault.Refused) OnRequest(path, $"{fault}");
        if (fault is Fault.RequestLost or Fault.ServerDown) throw new HttpRequestException(nameof(FlakyNetwork));
        if (fault is Fault.Refused) return CreateResponse("""{"data":{"result":-1}}""");

        if (fault is Fault.Duplicated) (await base.SendAsync(request, cancel)).Dispose();
        using var response = await base.SendAsync(request, cancel);
        var reply = JsonNode.Parse(await response.Content.ReadAsStringAsync(cancel))!;
        string result = (int)reply["error"]! != 0 ? "no session" : $"{(eResult)(int)reply["data"]!["result"]!}";
        OnRequest(path, fault is Fault.None ? result : $"{result}, {fault} {delay:0.0} s");
        if (fault is Fault.ReplyLost) throw new HttpRequestException(nameof(FlakyNetwork));
        if (fault is Fault.ReplyTimedOut) throw new OperationCanceledException(nameof(FlakyNetwork));
        EditReply(reply);
        return CreateResponse(reply.ToJsonString());
    }

    Fault DrawFault()
    {
        if (FaultRate == 0) remainingOutage = 0;
        if (remainingOutage-- > 0) return Fault.ServerDown;
        if (random.NextDouble() >= FaultRate) return Fault.None;
        var fault = random.Next(40) switch
        {
            < 22 => Fault.Delayed,
            < 25 => Fault.Duplicated,
            < 27 => Fault.RequestLost,
            < 30 => Fault.ReplyLost,
            < 31 => Fault.ReplyTimedOut,
            < 32 => Fault.ServerDown,
            _ => Fault.Refused,
        };
        delay = fault switch
        {
            Fault.Delayed => 0.2f + 6 * MathF.Pow(random.NextSingle(), 2),
            Fault.ReplyTimedOut => (float)WebAgent.Timeout.TotalSeconds,
            _ => 0,
        };
        if (fault is Fault.ServerDown) remainingOutage = 2;
        return fault;
    }

    static HttpResponseMessage CreateResponse(string text) =>
        new(HttpStatusCode.OK) { Content = new StringContent(text) };

    protected override void Dispose(bool disposing)
    {
        Http.Client = previousClient;
        WebAgent.WaitForTransfer = previousWaitForTransfer;
        base.Dispose(disposing);
    }
}
