/*
 * Starts a server on a new temporary folder, points the client at it and sends version checks one
 * at a time. A listener sets a flag when the reply's event arrives, and the stage steps until
 * then.
 */
using System.Diagnostics;
using Engine;
using GalderEvent;
using Game;
using Server;

namespace Workbench.Benches;

/// <summary>Measures how many frames pass between a request and the event of its reply, with a local server.</summary>
static class ExchangeBench
{
    const int Requests = 120;

    public static void Run(Options options, Report report)
    {
        string data = Directory.CreateTempSubdirectory("roraz-bench").FullName;
        using (var server = GameServer.Start(0, data, Play.ContentFolder))
        {
            WebAgent.url = server.Address + "brakka/api/";
            bool received = false;
            EventManager.Instance.AddListener<CResSystemCheckVersion>(_ => received = true);
            int frames = 0;
            for (int i = -10; i < Requests; i++)
            {
                // Cleared before the request, or the previous reply would end this wait at once.
                received = false;
                NetManager.Instance.RequestCheckVersion(0, 1);
                // Steps are paced in real time at 60 per second, so 240 counted steps for 120
                // requests report 2.
                for (var frame = Stopwatch.StartNew(); !received; frame.Restart())
                {
                    while (frame.Elapsed.TotalSeconds < 1 / 60.0) Thread.Sleep(1);
                    Stage.Step(1 / 60f);
                    if (i >= 0) frames++; // the first ones warm up
                }
            }
            report("exchange-frames", frames / (double)Requests);
        }
        Stage.Reset();
        Directory.Delete(data, true);
    }
}
