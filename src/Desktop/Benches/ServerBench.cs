/*
 * Starts a game server on a temporary data folder, logs in eight players and lets each send
 * requests on a thread of its own, one after another. Ask runs twice with the same sessions: the
 * first run only warms up and its count is dropped, the second gives the reported rate. Only
 * requests answered with Success count.
 */
using System.Diagnostics;
using Game;
using Server;

namespace Desktop.Benches;

/// <summary>Players who ask the local server one thing after another; every third request changes what it remembers.</summary>
static class ServerBench
{
    const int Players = 8;
    static readonly TimeSpan warmUp = TimeSpan.FromSeconds(1), time = TimeSpan.FromSeconds(3);
    /// <summary>
    /// Shared by all player threads and never reset between the two runs, so Interlocked hands each
    /// tutorial request a number that no other request has had.
    /// </summary>
    static int lesson = 100;

    public static void Run(Options options, Report report)
    {
        var data = Directory.CreateTempSubdirectory("roraz").FullName;
        try
        {
            using var server = GameServer.Start(0, data, Play.ContentFolder);
            using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(server.Address, "brakka/api/") };
            var sessions = Enumerable.Range(0, Players).Select(player => LogIn(http, $"{player}")).ToArray();
            Ask(http, sessions, warmUp);
            report("server-ops-per-second", Ask(http, sessions, time) / time.TotalSeconds);
        }
        finally
        {
            // Runs after the server is disposed, as its using scope ends inside the try block.
            Directory.Delete(data, true);
        }
    }

    /// <summary>How many requests the server carries out in this time.</summary>
    static int Ask(HttpClient http, string[] sessions, TimeSpan time)
    {
        int done = 0;
        Task.WaitAll(sessions.Select(session => Task.Factory.StartNew(() =>
        {
            // The clock is read only between rounds of three requests, so a round that has begun
            // is finished and counted even if time runs out meanwhile.
            for (var watch = Stopwatch.StartNew(); watch.Elapsed < time;)
                foreach (var request in new ReqBase[] { new ReqMissionList(), new ReqTutorial { tutorial_type = 1, complete_tutorial = Interlocked.Increment(ref lesson) }, new ReqShopGetItemList() })
                    if (Send<ResSessionCheck>(http, session, request).result == eResult.Success) Interlocked.Increment(ref done);
        }, TaskCreationOptions.LongRunning)));
        return done;
    }

    /// <summary>
    /// Logs in first, because the request that sets nickname and character needs the session from
    /// that answer.
    /// </summary>
    static string LogIn(HttpClient http, string id)
    {
        var session = Send<ResAccountLogin>(http, "", new ReqAccountLogin { account_id = id }).session;
        Send<ResSessionCheck>(http, session, new ReqAccountUpdateCharacterInfo { nick_name = "Player" + id, character_key = 1 });
        return session;
    }

    static T Send<T>(HttpClient http, string session, ReqBase request) where T : ResBase, new()
    {
        // Blocks until the answer is read, so a player never has two requests under way.
        using var message = new HttpRequestMessage(HttpMethod.Post, request.Path) { Content = new StringContent(Json.Write(request)) };
        message.Headers.Add("QUENVO_APV", request.Envelope);
        message.Headers.Add("session", session);
        message.Headers.Add("exchange", Guid.NewGuid().ToString("N"));
        using var answer = http.Send(message);
        using var reader = new StreamReader(answer.Content.ReadAsStream());
        return Json.Read<ResData<T>>(reader.ReadToEnd()).data;
    }
}
