using Engine;
using GalderEvent;
using Game;
using Tests.App;
using static Tests.ScriptedServer;
using static Tests.WebAgentTests;

namespace Tests;

/// <summary>A request and its reply, as the screens see them.</summary>
public sealed class RequestTests : ScreenTest
{
    static readonly string Works = Reply("""{"data":{"result":1}}""");
    static readonly string Fails = Reply("""{"data":{"result":-6}}""");
    static readonly string Lost = Reply("", "500 Lost");

    static NetManager Net => NetManager.Instance;

    static ScriptedServer Serve(params string[] answers)
    {
        Login("session");
        var server = new ScriptedServer(answers);
        WebAgent.url = server.Address;
        return server;
    }

    [Fact]
    public void Each_reply_brings_its_own_request_even_after_one_that_got_no_answer()
    {
        var heard = new List<string>();
        EventManager.Instance.AddListener<CResInvenReturnRoraz>(reply => heard.Add(string.Join(' ', reply.request.inven_roraz_sid_list)));
        Login("session");
        using var server = new ScriptedServer { Reader = static request => request.Contains("[1,2]") ? Silence : Works };
        WebAgent.url = server.Address;
        Net.RequestInvenRorazReturn([1, 2]);
        var second = Net.RequestInvenRorazReturn([3]);
        StepUntil(() => second.Done);
        Assert.Equal(["3"], heard);
        Assert.True(Screens.IsOpen(EUIPage.UIConnectServer), "the first one is still waited for");
    }

    [Fact]
    public void Who_asked_hears_of_a_success_unless_they_are_gone_and_a_failure_is_shown_without_a_handler()
    {
        using var server = Serve(Works, Works, Fails);
        var page = new Node("page").Add<Widget>();
        var gone = new Node("gone").Add<Widget>();
        var heard = new List<long>();
        foreach (var (asker, sid) in new[] { (page, 1), (gone, 2), (page, 3) })
        {
            var request = Net.RequestInvenRorazLock(sid);
            request.Then(asker, reply => heard.Add(reply.request.inven_roraz_sid));
            gone.Node.Destroy();
            Assert.False(Screens.IsOpen(EUIPage.UIPopup));
            StepUntil(() => request.Done);
        }
        Assert.Equal([1], heard);
        Assert.Equal((true, false), (Screens.IsOpen(EUIPage.UIPopup), Screens.IsOpen(EUIPage.UIConnectServer)));
    }

    [Fact]
    public void Who_comes_back_to_the_window_can_press_at_once()
    {
        using var server = Serve(Silence);
        GameManagerContainer.Instance.Init();
        Net.bInitialized = true;
        Stage.Focus(false);
        Stage.Focus(true);
        Frames();
        Assert.False(Screens.IsOpen(EUIPage.UIConnectServer));
    }

    [Fact]
    public void A_logout_whose_answer_was_lost_is_a_logout()
    {
        using var server = Serve(Lost, Reply("""{"error":9999}"""));
        Net.RequestLogout();
        StepUntil(() => !Session.isLogin);
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.GetCurrentScene());
    }

    [Fact]
    public void A_lesson_that_the_server_has_not_taken_keeps_its_step()
    {
        using var server = Serve(Reply("""{"data":{"result":-1,"tutorial_type":1,"complete_tutorial":9}}"""));
        var request = Net.RequestTutorialClear(ReqTutorial.TUTORIAL_TYPE_NORMAL, 9);
        StepUntil(() => request.Done);
        Assert.All(GameManagerContainer.Instance.m_nTutorialStep, static step => Assert.Equal(0, step));
    }
}
