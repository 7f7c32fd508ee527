/*
 * Checks how the game's HTTP client turns server answers into events, retries, logouts and log
 * lines. A test typically scripts a server, points the static WebAgent.url at it, sends a request
 * and then calls StepUntil, which keeps stepping the stage until the result has arrived. Effects
 * are gathered in order as short strings in recorder.Calls, partly by the listeners that the
 * constructor adds, and the tests compare these strings. Since the timeout, the session and the
 * url are static, Dispose puts the first two back after each test.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Engine;
using GalderEvent;
using Game;
using QZO.TBL;
using Tests.Engine;
using static Tests.ScriptedServer;

namespace Tests;

public sealed class WebAgentTests : StageTest
{
    /// <summary>
    /// The whole entry in recorder.Calls after WebAgent has given up on the connection: "logout "
    /// followed by the message.
    /// </summary>
    const string Disconnected = "logout To restart due to unstable network connection";
    const int SignedOut = 81329, SignedInElsewhere = 4; // keys of texts
    /// <summary>
    /// Same empty body as Broken, and both are tried again. They differ in status, so that the
    /// retry is shown for both.
    /// </summary>
    static readonly string Busy = Reply("", "429 Too Many Requests");
    static readonly string Broken = Reply("", "500 Internal Server Error");
    /// <summary>
    /// Smallest useful answer: one request that gets it leaves two entries, the time from the
    /// envelope and then the reply.
    /// </summary>
    static readonly string Works = Reply("""{"error":0,"resCurrentTime":"2026-01-02 03:04:05","data":{"result":1}}""");

    readonly NetRecorder recorder;
    /// <summary>
    /// Read while the test object is created, before a test body can shorten the timeout.
    /// </summary>
    readonly TimeSpan defaultTimeout = WebAgent.Timeout;

    public WebAgentTests()
    {
        recorder = new();
        // Gives the two texts a known English wording, so that a logout for error 9999 reads
        // "logout text 81329" and one for error 1 reads "logout text 4".
        foreach (int key in (int[])[SignedOut, SignedInElsewhere])
            table_string.Data.Add(new() { _key = key, _en_US = $"text {key}" });
        // The number of the result is recorded too, because a failed request also raises this
        // event, for example as "reply -1".
        EventManager.Instance.AddListener<CResAccountCheckNickName>(
            e => recorder.Calls.Add($"reply {(int)e.data.result}"));
        EventManager.Instance.AddListener<CResAccountUseBooster>(e => recorder.Calls.Add("reply booster"));
    }

    /// <summary>
    /// A timeout of one second or a session left over from one test would change the next, as both
    /// are static.
    /// </summary>
    public override void Dispose()
    {
        WebAgent.Timeout = defaultTimeout;
        Session.End();
        recorder.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Steps the stage until the condition holds. It is checked before the first step, so a
    /// condition that is already true costs no stage time. The pause of a millisecond gives the
    /// network threads time to work, while the limit of 60 seconds is measured in real time, not on
    /// the stage's clock.
    /// </summary>
    internal static void StepUntil(Func<bool> done)
    {
        for (var watch = Stopwatch.StartNew(); !done(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 60, "The expected state was not reached.");
            Stage.Step(0.05f);
        }
    }

    /// <summary>Lets some time pass, in which nothing unexpected must happen.</summary>
    static void StepForAWhile()
    {
        // A hundred steps of 0.05 make 5 units of stage time, but take little more than the pauses
        // in real time.
        for (int i = 0; i < 100; i++, Thread.Sleep(1)) Stage.Step(0.05f);
    }

    /// <summary>
    /// Starts a session without a server, by applying a successful login reply directly.
    /// </summary>
    internal static void Login(string session) =>
        new ResAccountLogin { result = eResult.Success, session = session }.finishDeserialize();

    /// <summary>
    /// Each row holds the server's answers in order, the number of requests it must have seen, and
    /// the recorded entries joined by "|". Error statuses, silence and empty or broken-off bodies
    /// are tried again, up to three requests: after three times Broken, the waiting Works is never
    /// fetched. A complete answer with the wrong content, such as HTML or "[]", ends the session
    /// after one request. Works[..^9] loses its last nine characters, `sult":1}}`, and so breaks
    /// off inside a name.
    /// </summary>
    public static TheoryData<string[], int, string> Outcomes => new()
    {
        { [Works], 1, "time 2026-01-02 03:04:05|reply 1" },
        { [Busy, Busy, Works], 3, "time 2026-01-02 03:04:05|reply 1" },
        { [Broken, Broken, Broken, Works], 3, Disconnected },
        { ["", Reply(""), Works], 3, "time 2026-01-02 03:04:05|reply 1" },
        { [Works[..^9], Silence, Works], 3, "time 2026-01-02 03:04:05|reply 1" },
        { [Silence, Silence, Silence], 3, Disconnected },
        { [Reply("<html>Log in to the hotel's network</html>"), Works], 1, Disconnected },
        { [Reply("[]")], 1, Disconnected },
        { [Reply("{}")], 1, "reply -1|error Failed" },
        { [Reply("\uFEFF{}", "200 OK\r\nContent-Type: text/html;charset=utf8")], 1, "reply -1|error Failed" },
        {
            [Reply("""{"error":null,"new":[{}],"shopRating":null,"resOneDayRemainTime":5.0,"data":{"result":-6,"other":{}}}""")],
            1, "day 5|reply -6|error NotEnoughCoin"
        },
        { [Reply("""{"error":9999,"resCurrentTime":"x","data":{"result":1}}""")], 1, $"logout text {SignedOut}" },
        { [Reply("""{"error":1,"resCurrentTime":"x","data":{"result":1}}""")], 1, $"logout text {SignedInElsewhere}" },
    };

    [Theory]
    [MemberData(nameof(Outcomes))]
    public void Whatever_the_server_does_the_result_is_reported_once(string[] answers, int attempts, string outcome)
    {
        using var server = new ScriptedServer(answers);
        WebAgent.url = server.Address;
        // A silent server is noticed only by the timeout, so the row with three silences would
        // otherwise wait three times the default.
        if (answers.Contains(Silence)) WebAgent.Timeout = TimeSpan.FromSeconds(1);

        new ReqAccountCheckNickName().SendRequest();
        // Waits for the first entry only. The comparison below thus counts on "time" and "reply"
        // being recorded in the same step.
        StepUntil(() => recorder.Calls.Count > 0);

        Assert.Equal(outcome, string.Join('|', recorder.Calls));
        Assert.Equal(attempts, server.Requests.Count);
        // Single demands exactly one "exchange" header per request, and Distinct must leave one
        // value: a retry carries the same value as the first attempt, which marks it as a
        // repetition.
        Assert.Single(server.Requests.Select(request => request.Split("\r\n").Single(line => line.StartsWith("exchange: "))).Distinct());
    }

    /// <summary>
    /// Stands for data that parses well but fails when it is applied, since finishDeserialize
    /// throws.
    /// </summary>
    sealed class UnusablePayload : ResBase
    {
        public override void finishDeserialize() => throw new OverflowException();
    }

    sealed class UnusableReply : ResponseEvent<UnusableRequest, UnusablePayload>;

    sealed class UnusableRequest() : ReqBase<UnusableReply>("it.do");

    [Fact]
    public void A_reply_that_cannot_be_applied_to_the_players_data_ends_the_session()
    {
        using var server = new ScriptedServer(Works);
        WebAgent.url = server.Address;
        Login("abc");
        new UnusableRequest().SendRequest();
        // Looks for the logout among the entries instead of taking the first one, because Works
        // also carries a time that may be recorded earlier.
        StepUntil(() => recorder.Calls.Contains(Disconnected));
        Assert.False(Session.isLogin);
    }

    [Fact]
    public void A_request_ends_as_failed_when_a_listener_throws_an_exception()
    {
        using var server = new ScriptedServer(Works);
        WebAgent.url = server.Address;
        EventManager.Instance.AddListener<CResAccountCheckNickName>(static _ => throw new OverflowException());
        var request = new ReqAccountCheckNickName();
        request.SendRequest();
        // The listener's exception passes through Stage.Step into StepUntil. It has to come out of
        // the same step that completes the request: if Done became true without it, StepUntil
        // would return normally and Throws would fail.
        Assert.Throws<OverflowException>(() => StepUntil(() => request.Done));
        Assert.Equal((true, eResult.Failed), (request.Done, request.Result));
    }

    [Fact]
    public void An_unreachable_server_is_retried_and_then_ends_all_requests_with_one_logout()
    {
        double start = Clock.RealTime;
        // The address is read before the using statement disposes the server, which leaves a valid
        // address where nobody answers any more.
        using (var closed = new ScriptedServer()) WebAgent.url = closed.Address;
        Login("abc");
        for (int i = 0; i < 3; i++) new ReqAccountCheckNickName().SendRequest();
        StepUntil(() => recorder.Calls.Count > 0);
        Assert.True(Clock.RealTime >= start + 2);
        // Gives the other two requests time to cause a second logout, which the comparison with a
        // single entry would reveal.
        StepForAWhile();

        Assert.Equal([Disconnected], recorder.Calls);
        Assert.False(Session.isLogin);
    }

    /// <summary>
    /// Fails every request with the given exception and opens no connection, so the kind of network
    /// error can be chosen exactly.
    /// </summary>
    sealed class UnreachableNetwork(HttpRequestException exception) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            throw exception;
    }

    /// <summary>
    /// A missing name, network or host may be a network that is still starting, and is retried for
    /// ten seconds. A refused connection comes from a machine that was reached, so three seconds
    /// are enough.
    /// </summary>
    [Theory]
    [InlineData(HttpRequestError.NameResolutionError, SocketError.TryAgain, 10)]
    [InlineData(HttpRequestError.ConnectionError, SocketError.NetworkUnreachable, 10)]
    [InlineData(HttpRequestError.ConnectionError, SocketError.HostUnreachable, 10)]
    [InlineData(HttpRequestError.ConnectionError, SocketError.ConnectionRefused, 3)]
    public void A_laptop_that_wakes_up_before_its_network_has_ten_seconds(
        HttpRequestError error, SocketError cause, int seconds)
    {
        Http.Client = new(new UnreachableNetwork(new(error, inner: new SocketException((int)cause))));
        // Finishes each transfer within one step. Otherwise the number of steps, and with it the
        // stage's clock, would depend on how fast the threads run.
        WebAgent.WaitForTransfer = static transfer =>
        {
            transfer.Wait();
            return Wait.Frame;
        };
        new ReqAccountCheckNickName().SendRequest();
        StepUntil(() => recorder.Calls.Count > 0);

        Assert.Equal([Disconnected], recorder.Calls);
        // No start time is subtracted, so this relies on the clock standing at 0 when the test
        // begins. The tolerance of 0.5 equals ten steps.
        Assert.InRange(Clock.RealTime, seconds, seconds + 0.5);
    }

    [Fact]
    public void A_reply_after_the_logout_changes_nothing()
    {
        using var server = new ScriptedServer(Works, Works);
        // Holds the answers back until Set, so that the logout can happen between request and
        // reply.
        server.Gate.Reset();
        WebAgent.url = server.Address;
        Login("abc");
        new ReqAccountCheckNickName().SendRequest();
        // Without this wait the session could end before the request was sent, which would be
        // another case than the late reply.
        StepUntil(() => server.Requests.Count == 1);

        Session.End();
        server.Gate.Set();
        StepForAWhile();
        Assert.Empty(recorder.Calls);

        // Shows that the logout dropped just the old request: a new one is answered as usual, even
        // without a session.
        new ReqAccountCheckNickName().SendRequest();
        StepUntil(() => recorder.Calls.Count > 0);
        Assert.Contains("reply 1", recorder.Calls);
    }

    [Fact]
    public void A_server_on_this_machine_is_reached_without_the_proxy()
    {
        var proxy = HttpClient.DefaultProxy;
        // This proxy does not lead to the scripted server, so "reply 1" can arrive only if the
        // proxy is bypassed. The setting holds for the whole process and is therefore restored in
        // the finally block.
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:9");
        try
        {
            using var server = new ScriptedServer(Works);
            WebAgent.url = server.Address;
            new ReqAccountCheckNickName().SendRequest();
            StepUntil(() => recorder.Calls.Contains("reply 1"));
        }
        finally { HttpClient.DefaultProxy = proxy; }
    }

    [Fact]
    public void The_session_and_the_envelope_codes_are_sent_while_logged_in()
    {
        using var server = new ScriptedServer(Works, Works);
        WebAgent.url = server.Address;

        new ReqAccountCheckNickName { nick_name = "로라즈" }.SendRequest();
        // One exchange leaves two entries, time and reply. Waiting for both ensures that the login
        // below cannot affect the first request.
        StepUntil(() => recorder.Calls.Count == 2);
        Login("abc");
        new ReqAccountUseBooster { use_item_key = 3, use_item_count = 2 }.SendRequest();
        StepUntil(() => recorder.Calls.Count == 4);

        var requests = server.Requests.ToArray();
        Assert.StartsWith("POST /brakka/api/account/check_name.do HTTP/1.1", requests[0]);
        Assert.DoesNotContain("session", requests[0]);
        Assert.DoesNotContain("QUENVO_APV", requests[0]);
        Assert.EndsWith("\r\n\r\n{\"nick_name\":\"로라즈\"}", requests[0]);
        // One string with several header lines also fixes their order and that nothing stands
        // between them.
        Assert.Contains("os: Android\r\nQUENVO_APV: g|t|at|bt\r\nsession: abc\r\nContent-Type: application/json\r\n",
            requests[1]);
        Assert.EndsWith("{\"use_item_key\":3,\"use_item_count\":2}", requests[1]);
    }

    [Fact]
    public void The_envelope_is_applied_in_order_before_the_reply_is_raised()
    {
        // The members are deliberately in another order than the expected entries: "data" comes
        // first but is raised last, and refresh_friend precedes refresh_mailbox while MAIL
        // precedes FRIEND. The order is thus the client's, not the document's. A shopRating of 0
        // is reported, unlike the null in Outcomes.
        using var server = new ScriptedServer(Reply("""
            {"data":{"result":1,"use_item_list":[{"sid":1},{"sid":2}]},"refresh_friend":4,"refresh_mailbox":9,"shopRating":0,
             "resInvenAllList":{"result":1,"roraz_list":[{"sid":5}]},"resInvenDeckList":{"deck_list":[{}]},
             "accountGoodsList":[{"goods_item_key":1}],"resOneDayRemainTime":7,"resStaminaStartTime":"s","resBananaStartTime":"b","resCurrentTime":"c",
             "sc":true,"sc_title":"제목","sc_title_en":"Title","sc_msg_en":"Text"}
            """));
        WebAgent.url = server.Address;

        new ReqAccountUseBooster().SendRequest();
        StepUntil(() => recorder.Calls.Contains("reply booster"));

        Assert.Equal(
            ["notice Title: Text", "time c", "banana b", "stamina s", "day 7", "goods 1", "MAIL 9", "FRIEND 4",
                "rating 0", "inventory 1", "item 1", "item 2", "reply booster"],
            recorder.Calls);
    }

    [Theory]
    [InlineData(eResult.Success, true)]
    [InlineData(eResult.AccountNeedToCreateCharacter, true)]
    [InlineData(eResult.Failed, false)]
    public void Only_a_successful_login_starts_a_session(eResult result, bool isLoggedIn)
    {
        // The session is in the reply in all three cases, so only the result can decide whether it
        // is used. With three dollar signs, single and double braces stay JSON and triple ones
        // insert the number.
        using var server = new ScriptedServer(
            Reply(
                $$$"""{"accountGoodsList":[{}],"refresh_all":3,"resCurrentTime":"c","data":{"result":{{{(int)result}}},"sid":1234,"session":"abc"}}"""));
        WebAgent.url = server.Address;
        // Records the state at the moment of the event, which proves that the session has already
        // started when listeners hear of the login.
        EventManager.Instance.AddListener<CResAccountLogin>(
            e => recorder.Calls.Add($"{e.data.account_name} {Session.isLogin}"));

        NetManager.Instance.RequestLogin("guest");
        StepUntil(() => recorder.Calls.Count == 2);

        // The reply has no account_name, and the sid 1234 appears in its place.
        Assert.Equal(["time c", $"1234 {isLoggedIn}"], recorder.Calls);
    }

    [Fact]
    public void Secrets_stay_out_of_the_log()
    {
        var lines = new List<string>();
        var write = Logger.Write;
        var debug = Log.isDebug;
        Logger.Write = lines.Add;
        // Turned on so that the exchanges are logged at all. Both settings are static and are
        // restored below.
        Log.isDebug = true;
        try
        {
            // Secrets begin with "hidden" and come in several shapes: directly in the data, nested
            // in an account, with spaces around the colon, with an escaped quote inside, and as
            // the login id in a request.
            using var server = new ScriptedServer(
                Reply("""{"data":{"result":1,"session":"hidden1"}}"""),
                Reply("""{"data":{"result":1,"account":{"session":"hidden2","account_id" : "hidden\"3","account_name":"shown"}}}"""));
            WebAgent.url = server.Address;
            NetManager.Instance.RequestLogin("hidden4");
            StepUntil(() => Session.isLogin);
            new ReqAttackGetUserDeck().SendRequest();
            // Waiting for a harmless value of the second reply proves that it was logged. On an
            // empty log the last assertion would hold without meaning anything.
            StepUntil(() => lines.Exists(line => line.Contains("shown")));
        }
        finally
        {
            Logger.Write = write;
            Log.isDebug = debug;
        }
        Assert.DoesNotContain(lines, line => line.Contains("hidden"));
    }
}
