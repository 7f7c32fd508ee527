/*
 * Runs a server twice on the same temporary folder. The first run logs in a few players and counts
 * how many requests they get through at once. After it has stopped, the data file is filled with a
 * crowd of accounts, and a second run measures the start, single requests and memory. All requests
 * go through one blocking method, so a measured time covers writing the request, the exchange and
 * reading the reply.
 */
using System.Diagnostics;
using Game;
using QZO.TBL;
using Server;

namespace Workbench.Benches;

/// <summary>Measures a local server: requests per second, and response times with 100,000 accounts.</summary>
static class ServerBench
{
    const int Players = 8, Accounts = 100_000, Rounds = 100;
    [KeyOf<table_shop>] const int Coins = 2201;
    static readonly TimeSpan warmUp = TimeSpan.FromSeconds(1);
    static readonly TimeSpan time = TimeSpan.FromSeconds(3);
    /// <summary>
    /// Shared by all player threads and raised atomically, so each tutorial request carries a new
    /// number, from 101 on.
    /// </summary>
    static int lesson = 100;

    public static void Run(Options options, Report report)
    {
        var data = Directory.CreateTempSubdirectory("roraz").FullName;
        try
        {
            // This block ends before the crowd is added, because the store may only be opened once
            // the server has stopped.
            using (var server = GameServer.Start(0, data, Play.ContentFolder))
            {
                using var http = ClientOf(server);
                var sessions = Enumerable.Range(0, Players).Select(player => LogIn(http, $"{player}")).ToArray();
                // The count of this first second is dropped.
                CountRequests(http, sessions, warmUp);
                report("server-ops-per-second", CountRequests(http, sessions, time) / time.TotalSeconds);
            }
            Crowd.AddAccounts(data, Accounts);
            MeasureCrowd(data, report);
        }
        finally
        {
            // Runs after a failure too; by then the using statements have disposed the servers.
            Directory.Delete(data, true);
        }
    }

    /// <summary>
    /// Without a proxy, requests go straight to the local server, and system settings do not affect
    /// the times.
    /// </summary>
    static HttpClient ClientOf(GameServer server) =>
        new(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(server.Address, "brakka/api/") };

    /// <summary>
    /// Measures the start, and the slowest of the requests that might search all accounts (its median time).
    /// </summary>
    static void MeasureCrowd(string data, Report report)
    {
        // The same watch times the requests later, which works because the start is reported
        // before its first restart.
        var watch = Stopwatch.StartNew();
        using var server = GameServer.Start(0, data, Play.ContentFolder);
        report("server-start-s", watch.Elapsed.TotalSeconds);
        using var http = ClientOf(server);
        var login = Send<ResAccountLogin>(http, "", new ReqAccountLogin { account_id = "0" });
        string session = login.session;
        // A request that does not succeed ends the benchmark, so the player gets a supply of goods
        // before buying 100 times.
        server.RunTransaction(login.sid, static player =>
        {
            player.Add(AccountGoodsVO.GOODS_TYPE_MANABIT, 1_000_000);
            player.Add(AccountGoodsVO.GOODS_TYPE_KOLVA, 1_000_000);
        });
        // Returns the median of 100 runs. The request is created anew for each run.
        double Milliseconds(Func<ReqBase> request) => Enumerable.Range(0, Rounds).Select(_ =>
        {
            watch.Restart();
            var reply = Send<ResAccountLogin>(http, session, request());
            if (reply.result != eResult.Success)
                throw new InvalidOperationException($"{request().Path}: {reply.result}");
            // A reply may bring a new session, which the following requests must use; an empty one
            // leaves the current session in place.
            if (reply.session != "") session = reply.session;
            return watch.Elapsed.TotalMilliseconds;
        }).Order().ElementAt(Rounds / 2);

        // Max measures one kind after the other; medians of 2, 5, 3 and 4 ms report 5.
        report("server-slowest-ms", new Func<ReqBase>[]
        {
            () => new ReqAccountLogin { account_id = "0" },
            () => new ReqRankingList { ranking_type = ReqRankingList.RANKING_TYPE_ALTAR, list_count = 100 },
            () => new ReqAltarFindOpponent(), () => new ReqShopBuy { shop_key = Coins },
        }.Max(Milliseconds));
        report("server-memory-mb", Environment.WorkingSet / 1e6);
    }

    /// <summary>Sends requests for the given time and returns how many succeeded.</summary>
    static int CountRequests(HttpClient http, string[] sessions, TimeSpan time)
    {
        int done = 0;
        // Sending blocks, so each session gets a thread of its own. The time is checked only
        // before each group of three requests, so the last group may end a little late.
        Task.WaitAll(sessions.Select(session => Task.Factory.StartNew(() =>
        {
            for (var watch = Stopwatch.StartNew(); watch.Elapsed < time;)
                foreach (var request in new ReqBase[]
                {
                    new ReqMissionList(),
                    new ReqTutorial { tutorial_type = 1, complete_tutorial = Interlocked.Increment(ref lesson) },
                    new ReqShopGetItemList(),
                })
                {
                    // Only the result matters here, so one reply type serves all three requests.
                    if (Send<ResSessionCheck>(http, session, request).result == eResult.Success)
                        Interlocked.Increment(ref done);
                }
        }, TaskCreationOptions.LongRunning)));
        return done;
    }

    static string LogIn(HttpClient http, string id)
    {
        // The login is sent with an empty session; its reply supplies the one for naming the
        // player.
        var session = Send<ResAccountLogin>(http, "", new ReqAccountLogin { account_id = id }).session;
        Send<ResSessionCheck>(http, session,
            new ReqAccountUpdateCharacterInfo { nick_name = "Player" + id, character_key = 1 });
        return session;
    }

    static T Send<T>(HttpClient http, string session, ReqBase request) where T : ResBase, new()
    {
        using var message =
            new HttpRequestMessage(HttpMethod.Post, request.Path) { Content = new StringContent(Json.Write(request)) };
        message.Headers.Add("QUENVO_APV", request.EnvelopeCodes);
        message.Headers.Add("session", session);
        message.Headers.Add("exchange", Guid.NewGuid().ToString("N"));
        using var answer = http.Send(message);
        using var reader = new StreamReader(answer.Content.ReadAsStream());
        return Json.Read<ResData<T>>(reader.ReadToEnd()).data;
    }
}
