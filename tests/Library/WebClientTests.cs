/*
 * Sends a request through WebClient to a scripted local server and records the order in which its
 * callbacks run. Each case scripts one reply, steps until loading has ended and compares the
 * joined list of events. The recorded request then shows what was sent.
 */
using Library;
using QizoUtilities;
using Tests.Engine;
using static Tests.ScriptedServer;

namespace Tests.Library;

public class WebClientTests : StageTest
{
    /// <summary>
    /// A reply without "result" still counts as a success, with 0 entries and an Error of -1. Text
    /// that is not JSON fails, and so does status 500, although its body could be parsed.
    /// </summary>
    [Theory]
    [InlineData("200 OK", """{"result":{"a":1}}""", "loading|success 1|done 0|loaded")]
    [InlineData("200 OK", "{}", "loading|success 0|done -1|loaded")]
    [InlineData("200 OK", """{"error":"5","result":{}}""", "loading|loaded")] // an error code is only logged
    [InlineData("200 OK", "<html>", "loading|failed|loaded")]
    [InlineData("500 Oh", "{}", "loading|failed|loaded")]
    public void Loading_ends_after_every_reply_and_all_but_error_codes_are_reported(
        string status, string reply, string outcome)
    {
        using var keys = new CipherSettings();
        using var server = new ScriptedServer(Reply(reply, status));
        ServerInfo.Instance.webagent_url = server.Address;
        var events = new List<string>();
        WebClient.eventWebRequestShowLoading = on => events.Add(on ? "loading" : "loaded");
        WebClient.eventWebRequestSuccess = result => events.Add($"success {result.Count}");

        WebClient.Instance.AddFieldData("extra", "field");
        WebClient.Instance.RequestData("buy", 0, null, null); // not sent: no player has the number 0
        WebClient.Instance.RequestData("buy", "player", result => events.Add($"done {result.Error}"),
            error => events.Add(error.RequestID == "buy" ? "failed" : "?"));
        WebAgentTests.StepUntil(() => events.Contains("loaded"));

        Assert.Equal(outcome, string.Join('|', events));
        // Exactly one request may arrive, which also proves that the one with the number 0 was
        // held back.
        var request = Assert.Single(server.Requests);
        Assert.Contains("name=extra\r\n\r\nfield", request);
        Assert.DoesNotContain("player", request); // the id is encrypted
    }

    /// <summary>
    /// These callbacks are static and write to the list of a finished test, so they must not stay
    /// set for the next one.
    /// </summary>
    public override void Dispose()
    {
        WebClient.eventWebRequestShowLoading = null;
        WebClient.eventWebRequestSuccess = null;
        base.Dispose();
    }
}
