/*
 * Runs requests from the sending call to the page that is waiting, with a ScriptedServer giving
 * the answers and Screens showing the outcome. Serve logs in, starts a server with prepared
 * answers and points WebAgent at it. StepUntil then waits until a request is done, after which the
 * tests look at callbacks, popups, the connection page or the scene.
 */
using Engine;
using GalderEvent;
using Game;
using Tests.App;
using static Tests.ScriptedServer;
using static Tests.WebAgentTests;

namespace Tests;

/// <summary>Tests requests and replies from the view of the pages that send them.</summary>
public sealed class RequestTests : ScreenTest
{
    static readonly string Works = Reply("""{"data":{"result":1}}""");
    static readonly string Fails = Reply("""{"data":{"result":-6}}""");
    /// <summary>
    /// An HTTP error without a body, unlike Fails, which is a proper reply that carries a refusal.
    /// </summary>
    static readonly string Lost = Reply("", "500 Lost");

    static NetManager Net => NetManager.Instance;

    /// <summary>
    /// Answers are used in the order in which requests arrive, so a test has to list them in that
    /// order. The caller disposes the server.
    /// </summary>
    static ScriptedServer Serve(params string[] answers)
    {
        Login("session");
        var server = new ScriptedServer(answers);
        WebAgent.url = server.Address;
        return server;
    }

    [Fact]
    public void Each_reply_has_its_own_request_even_after_one_without_a_reply()
    {
        var received = new List<string>();
        EventManager.Instance.AddListener<CResInvenReturnRoraz>(
            reply => received.Add(string.Join(' ', reply.request.inven_roraz_sid_list)));
        Login("session");
        // The answer depends on the content, because two requests are open at once and could reach
        // a shared script in either order.
        using var server =
            new ScriptedServer { CreateAnswer = static request => request.Contains("[1,2]") ? Silence : Works };
        WebAgent.url = server.Address;
        Net.RequestInvenRorazReturn([1, 2]);
        var second = Net.RequestInvenRorazReturn([3]);
        StepUntil(() => second.Done);
        // Had the reply been paired with the oldest open request, this would be "1 2".
        Assert.Equal(["3"], received);
        Assert.True(Screens.IsOpen(EUIPage.UIConnectServer), "the first request is still pending");
    }

    [Fact]
    public void A_success_is_called_back_unless_the_asker_is_destroyed_and_a_failure_is_shown()
    {
        using var server = Serve(Works, Works, Fails);
        var page = new Node("page").Add<Widget>();
        var destroyed = new Node("destroyed").Add<Widget>();
        var received = new List<long>();
        foreach (var (asker, sid) in new[] { (page, 1), (destroyed, 2), (page, 3) })
        {
            var request = Net.RequestInvenRorazLock(sid);
            request.Then(asker, reply => received.Add(reply.request.inven_roraz_sid));
            // Called in every pass, so the second asker is already destroyed when its request is
            // made. Its reply succeeds, yet sid 2 must not appear in the list.
            destroyed.Node.Destroy();
            // Also holds in the third pass, because the refusal has not been received yet.
            Assert.False(Screens.IsOpen(EUIPage.UIPopup));
            StepUntil(() => request.Done);
        }
        Assert.Equal([1], received);
        // The refusal opens the popup, and with no request pending the connection page is closed.
        Assert.Equal((true, false), (Screens.IsOpen(EUIPage.UIPopup), Screens.IsOpen(EUIPage.UIConnectServer)));
    }

    [Fact]
    public void Returning_to_the_window_does_not_block_input()
    {
        // A request that is never answered stays pending, so a connection page opened for it would
        // still be visible at the end.
        using var server = Serve(Silence);
        GameManagerContainer.Instance.Init();
        Net.bInitialized = true;
        Stage.Focus(false);
        Stage.Focus(true);
        Frames();
        Assert.False(Screens.IsOpen(EUIPage.UIConnectServer));
    }

    [Fact]
    public void A_logout_counts_even_if_its_reply_was_lost()
    {
        // the second attempt is refused, because the first has ended the session
        using var server = Serve(Lost, Reply("""{"error":9999}"""));
        Net.RequestLogout();
        // Waits for the session to end, not for the request, since neither attempt brings a
        // success.
        StepUntil(() => !Session.isLogin);
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.GetCurrentScene());
    }

    [Fact]
    public void A_lesson_keeps_its_step_if_the_server_refuses_the_new_one()
    {
        // The refusal repeats the new step 9, so a handler that stored it without checking the
        // result would be caught.
        using var server = Serve(Reply("""{"data":{"result":-1,"tutorial_type":1,"complete_tutorial":9}}"""));
        var request = Net.RequestTutorialClear(ReqTutorial.TUTORIAL_TYPE_NORMAL, 9);
        StepUntil(() => request.Done);
        Assert.All(GameManagerContainer.Instance.m_nTutorialStep, static step => Assert.Equal(0, step));
    }
}
