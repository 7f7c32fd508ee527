using System.Net;
using System.Text.Json.Nodes;
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>
/// Lies between game and server until it is disposed. It carries one request at a time, so that a seed gives the same
/// troubles again, and lets a slow answer take seconds of the game, not of the test.
/// </summary>
sealed class BadLine : DelegatingHandler
{
    enum Fate { Fine, Slow, Doubled, RequestLost, AnswerLost, AnswerOverdue, ServerDown, Refused }

    readonly (HttpClient, Func<Task, Wait>) before = (Http.Client, WebAgent.WaitForTransfer);
    readonly Random random;
    readonly HashSet<string> unanswered = [];
    float delay;
    int outage;

    /// <summary>The share of the requests with which something goes wrong.</summary>
    public double Trouble { get; set; }

    /// <summary>Hears each request's path with what has become of it.</summary>
    public Action<string, string> Carried { get; init; } = static (_, _) => { };

    /// <summary>May change an answer on its way.</summary>
    public Action<JsonNode> Forge { get; init; } = static _ => { };

    public BadLine(int seed = 0) : base(new SocketsHttpHandler { UseProxy = false })
    {
        random = new(seed);
        Http.Client = new(this);
        WebAgent.WaitForTransfer = transfer =>
        {
            transfer.Wait();
            return Wait.RealSeconds(Interlocked.Exchange(ref delay, 0));
        };
    }

    /// <summary>What the game logs of this line's doing is no fault of the game.</summary>
    public static bool Caused(string logLine) => logLine.Contains(nameof(BadLine));

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        if (request.Method != HttpMethod.Post) return await base.SendAsync(request, cancel);
        string path = request.RequestUri!.AbsoluteUri[WebAgent.url.Length..];
        var fate = Draw();
        // no server refuses what it has carried out already, and to refuse the version would say that the game is too old
        string number = request.Headers.GetValues("exchange").Single();
        if (fate is Fate.Refused && (unanswered.Contains(number) || path == "check_version.do")) fate = Fate.Fine;
        if (fate is Fate.AnswerLost or Fate.AnswerOverdue) unanswered.Add(number);
        if (fate is Fate.RequestLost or Fate.ServerDown or Fate.Refused) Carried(path, $"{fate}");
        if (fate is Fate.RequestLost or Fate.ServerDown) throw new HttpRequestException(nameof(BadLine));
        if (fate is Fate.Refused) return Answer("""{"data":{"result":-1}}""");

        if (fate is Fate.Doubled) (await base.SendAsync(request, cancel)).Dispose();
        using var response = await base.SendAsync(request, cancel);
        var answer = JsonNode.Parse(await response.Content.ReadAsStringAsync(cancel))!;
        Carried(path,
            $"{((int)answer["error"]! != 0 ? "no session" : (eResult)(int)answer["data"]!["result"]!)}{(fate is Fate.Fine ? "" : $", {fate} {delay:0.0} s")}");
        if (fate is Fate.AnswerLost) throw new HttpRequestException(nameof(BadLine));
        if (fate is Fate.AnswerOverdue) throw new OperationCanceledException(nameof(BadLine));
        Forge(answer);
        return Answer(answer.ToJsonString());
    }

    Fate Draw()
    {
        if (Trouble == 0) outage = 0;
        if (outage-- > 0) return Fate.ServerDown;
        if (random.NextDouble() >= Trouble) return Fate.Fine;
        var fate = random.Next(40) switch
        {
            < 22 => Fate.Slow,
            < 25 => Fate.Doubled,
            < 27 => Fate.RequestLost,
            < 30 => Fate.AnswerLost,
            < 31 => Fate.AnswerOverdue,
            < 32 => Fate.ServerDown,
            _ => Fate.Refused,
        };
        delay = fate switch
        {
            Fate.Slow => 0.2f + 6 * MathF.Pow(random.NextSingle(), 2),
            Fate.AnswerOverdue => (float)WebAgent.Timeout.TotalSeconds,
            _ => 0,
        };
        if (fate is Fate.ServerDown) outage = 2;
        return fate;
    }

    static HttpResponseMessage Answer(string text) => new(HttpStatusCode.OK) { Content = new StringContent(text) };

    protected override void Dispose(bool disposing)
    {
        (Http.Client, WebAgent.WaitForTransfer) = before;
        base.Dispose(disposing);
    }
}
