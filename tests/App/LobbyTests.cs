/*
 * Runs the start of the lobby against a ScriptedServer and checks the order of its requests and
 * its reaction to failures. The constructor logs in and loads the tables; EnterLobby then points
 * WebAgent at the server and changes the scene. From there the tests step frames until a page
 * opens, a question appears or NetManager reports that it is initialized, and compare the
 * requested paths with requestPaths.
 */
using System.Text.RegularExpressions;
using Engine;
using Game;
using static Tests.ScriptedServer;

namespace Tests.App;

/// <summary>The start of the lobby, with a server that sends prepared replies.</summary>
public sealed class LobbyTests : ScreenTest
{
    /// <summary>
    /// The order is part of the test: requests are compared with this sequence. The last two,
    /// attendance and the mailbox, may still be outstanding when the lobby opens.
    /// </summary>
    static readonly string[] requestPaths =
    [
        "making/get_making_list", "shop/get_item_list", "shop/package_list", "adventure/get_stagelist", "maha/get_mahalist",
        "account/mission_list", "dictionary/get_dictionary_list", "community/friendList", "adventure/get_helper_list",
        "crowd/get_crowd_info", "absrank/abs_rank_list", "moonPond/get_moonPond_info", "moonPond/moonPondDailyMissionList",
        "attack/king_deck_list", "king/king_my_info", "account/attend", "mailbox/get_mailbox_list",
    ];

    static readonly string Works = Reply("""{"data":{"result":1}}""");
    static readonly string Fails = Reply("""{"data":{"result":-1}}""");

    public LobbyTests()
    {
        RealTables.Load();
        WebAgentTests.Login("session");
        NetManager.Instance.InitEventList = true;
        GameManagerContainer.Instance.CompulsionTutorialComplete();
    }

    /// <summary>
    /// Reduces a raw request to its path: "/api/shop/get_item_list.do" becomes
    /// "shop/get_item_list". A request of another form gives an empty string, which matches no
    /// expected path.
    /// </summary>
    static IEnumerable<string> RequestedPaths(ScriptedServer server) =>
        server.Requests.Select(request => Regex.Match(request, @"/api/(\S+)\.do").Groups[1].Value);

    ScriptedServer EnterLobby(params string[] answers)
    {
        // The address must be set before the scene changes, because entering the lobby starts the
        // requests. The caller disposes of the server.
        var server = new ScriptedServer(answers);
        WebAgent.url = server.Address;
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        Frames(2);
        return server;
    }

    UIPopup Question => Screens.GetUI<UIPopup>()!;

    [Fact]
    public void The_lists_are_loaded_one_after_another_behind_the_loading_screen()
    {
        using var server = EnterLobby([.. requestPaths.Select(_ => Works)]);
        WebAgentTests.StepUntil(() => Screens.IsOpen(EUIPage.UILobby));
        // Take limits the comparison to the first 15 of the 17 paths, since later requests may
        // already have arrived.
        Assert.Equal(requestPaths[..^2], RequestedPaths(server).Take(requestPaths.Length - 2));
        WebAgentTests.StepUntil(() => NetManager.Instance.bInitialized);
        Assert.Equal(requestPaths, RequestedPaths(server));

        // lists that are still up to date are not requested again
        using var secondServer = EnterLobby([.. requestPaths.Select(_ => Works)]);
        WebAgentTests.StepUntil(() => Screens.IsOpen(EUIPage.UILobby));
        // The making list and the item list are skipped the second time, so loading starts with
        // the third path.
        Assert.Equal(requestPaths[2], RequestedPaths(secondServer).First());
    }

    [Fact]
    public void A_guide_that_is_due_after_a_defeat_is_dropped_during_a_lesson()
    {
        Screens.SetGuideOpened(EGuideType.Ravarude, true);
        using var server = EnterLobby([.. requestPaths.Select(_ => Works)]);
        // The lesson is active only while the lists load. The guide must stay closed even when it
        // is asked for after the lesson, so it was dropped and not just postponed.
        Screens.m_bTutorial = true;
        WebAgentTests.StepUntil(() => NetManager.Instance.bInitialized);
        Screens.m_bTutorial = false;
        Screens.ShowArasGuide();
        Assert.False(Screens.IsOpen(EUIPage.UIPopupRavarudeGuide));
    }

    [Fact]
    public void After_a_list_has_failed_the_player_retries_or_signs_out()
    {
        using var server = EnterLobby([Works, Fails, Fails, Works, Works]);
        // The first list works and the second fails, which stops the loading after two requests.
        // The question cannot be closed, so the player has to choose one of its buttons.
        WebAgentTests.StepUntil(() => Question is { IsActivate: true, Closable: false });
        Assert.Equal(2, server.Requests.Count);
        PressBack(); // there is nothing behind the question
        Assert.True(Question.IsActivate);

        Question.OnButtonPress(0);
        // The count is part of the condition because the question from the first failure could
        // otherwise satisfy it before the retry was sent.
        WebAgentTests.StepUntil(() => server.Requests.Count == 3 && Question is { IsActivate: true, Closable: false });
        Assert.Equal(requestPaths[1], RequestedPaths(server).Last());
        Screens.SetReservePage(EUIPage.UIAltarReady); // a logout also discards its opponent
        Question.OnButtonPress(1);
        Assert.Equal(EUIPage.MAX, Screens.m_eReservePage);
        Assert.Equal((false, eSCENE_TYPE.LOADING), (Session.isLogin, Screens.GetCurrentScene()));
    }

    [Fact]
    public void The_lobby_opens_even_if_friends_and_attendance_have_failed()
    {
        using var server = EnterLobby(
            [.. requestPaths.Select(path => path is "community/friendList" or "account/attend" ? Fails : Works)]);
        WebAgentTests.StepUntil(() => NetManager.Instance.bInitialized);
        Assert.Equal(requestPaths, RequestedPaths(server));
        // These two failures do not stop the sequence. Their message can be closed, unlike the
        // question after a required list.
        Assert.True(Question is { IsActivate: true, Closable: true });
    }

    [Fact]
    public void A_lost_connection_is_reported_on_top_of_the_loading_screen()
    {
        // There is one reply for a sequence that needs many, so the loading breaks off after the
        // first list.
        using var server = EnterLobby(Works);
        WebAgentTests.StepUntil(() => Stage.Find<UIPopup>() is { IsActivate: true });
        Assert.False(Stage.Find<UILoading>() is { IsActivate: true });
        Stage.Find<UIPopup>()!.OnButtonPress(0);
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.GetCurrentScene());
    }

    [Fact]
    public void Without_a_login_the_lobby_sends_no_requests()
    {
        Session.End();
        using var server = EnterLobby();
        Assert.Equal("Scene_Loading", Stage.SceneName);
        Assert.Empty(server.Requests);
    }
}
